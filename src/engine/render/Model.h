#pragma once

#include "engine/render/ModelLook.h"
#include "engine/render/Renderer.h"

namespace rovane {

/// A solid, coloured thing: figure, vehicle, building, weapon. Legs and wheels follow the distance that the
/// object travels, so they never slide; all else moves by calls or by an Animator's poses.
class Model final : public Renderer {
public:
    Shared<ModelLook> look;  // may be exchanged at any time
    Dict<Color> colors;      // in place of the look's: {"vest": "#2f9be0"}
    Color tint;
    float figureScale = 1;
    bool castsShadow = true;
    bool movesByDistance = true;  // strides and wheels by the way travelled

    // Poses, from 0 to 1 unless said otherwise.
    float strike = 0;
    float steer = 0;  // degrees, to the right
    float aim = 0;    // degrees, to the right
    float fall = 0;   // lies on its back at 1
    float distance = 0;

    /// Turns a joint on top of its rest pose; an Animator's clips do this.
    void SetPose(std::string_view joint, Vec3 angles, Vec3 offset = Vec3(0));
    void ClearPoses();
    /// Where a joint is in the world: the hand that holds a weapon, the muzzle.
    Vec3 GetJointPosition(std::string_view joint) const;
    Quat GetJointRotation(std::string_view joint) const;
    Vec3 GetSeat(int index) const;

    Bounds GetBounds() const override;
    static void Describe(Class<Model>& c);

protected:
    void Draw(WorldPainter& painter) override;

private:
    struct Pose {
        int joint;
        Vec3 angles, offset;
    };
    std::vector<Pose> poses;
    Vec3 lastPosition{0};
    int lastFrame = -1;
};

}  // namespace rovane

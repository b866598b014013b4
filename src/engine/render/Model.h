#pragma once

#include "engine/render/ModelLook.h"
#include "engine/render/Renderer.h"

namespace rovane {

class ClipPlayer;
struct ModelPose;
struct Place3D;

/// A solid, coloured thing: figure, vehicle, building, weapon. Legs and wheels follow the distance that the
/// object travels, so they never slide; all else moves by calls or by an Animator's poses.
class Model final : public Renderer {
    // What each step changes comes first: so it lies on one line of memory.
    Vec3 lastPosition{0};
    float distance = 0;
    float walking = 0;   // share of a full stride, at lastMove
    float lastMove = 0;  // game time

public:
    bool strides = true;    // legs and wheels turn with the way travelled
    Asset<ModelLook> look;  // may be exchanged at any time
    Dict<Color> colors;     // in place of the look's: {"vest": "#2f9be0"}
    Color tint;             // multiplies them all; with an alpha below 1 one sees through
    float glow = 0;         // 1: shines by itself
    bool castsShadow = true;

    /// Takes on this colour for a moment, as who is hit does; the more its alpha, the more.
    void Flash(const Color& flash);
    /// Flies to its object's place from `way` before it, as whom a car runs into; head over heels when high.
    void Toss(float height, Vec3 way = Vec3(0));

    // Poses.
    float strike = 0;  // 0 to 1: a blow of the striking arm
    float fall = 0;    // 1: lies on its back
    float steer = 0;   // degrees, to the right
    float aim = 0;

    /// Turns a joint on top of its rest pose and moves it: an Animator's clips do this. "strike" and "fall"
    /// go like joints, with the value as x; "model" is all of it.
    void SetPose(std::string_view joint, Vec3 angles, Vec3 offset = Vec3(0));
    void ClearPoses();
    Ref<ClipPlayer> player;  // who does so; it is asked when somebody looks

    /// Where a joint is in the world: the hand that holds a weapon. The object's own place when it has none.
    Vec3 GetJointPosition(std::string_view joint) const;
    Quat GetJointRotation(std::string_view joint) const;
    Vec3 GetSeat(int index) const;

    void OnCreate() override;
    void OnEnable() override;
    void OnMoved() override;
    Bounds GetBounds() const override;
    static void Describe(Class<Model>& c);

protected:
    void Draw(WorldPainter& painter) override;

private:
    struct Turn {
        int joint;
        Vec3 angles, offset;
    };
    float GetWalking() const;
    ModelPose GetPose() const;
    Place3D GetPlace() const;
    Place3D GetJoint(std::string_view joint) const;

    std::vector<Turn> turns;
    int number = 0;  // says which clothes it wears
    Color flashColor;
    float flashTime = -1e9f, tossTime = -1e9f;  // game time
    float tossHeight = 0;
    Vec3 tossWay{0};
};

}  // namespace rovane

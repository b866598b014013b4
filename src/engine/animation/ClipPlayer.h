#pragma once

#include "engine/animation/AnimationClip.h"
#include "engine/scene/Object.h"

namespace rovane {

class Model;

/// Plays clips on a model, each fading into the next, and sends their events to its object. An Animator
/// chooses them by states, a SimpleAnimation has one.
class ClipPlayer : public Component {
public:
    Ref<Model> model;  // none: the first one here or below
    float speed = 1;
    bool isFrozen = false;  // keeps its pose and costs nothing

    /// Step 6 of a frame: all that are switched on.
    static void StepAll(float seconds);
    /// Puts the model into the pose of this moment. The model asks for it when somebody looks: in a horde
    /// that is rare.
    void PoseModel();

    void OnEnable() override;
    void OnDisable() override;
    static void Describe(Class<ClipPlayer>& c);

protected:
    virtual void Step(float seconds) = 0;

    /// `clip` must live until the next one or `EndClip`; none: the rest pose.
    void StartClip(const AnimationClip* clip, bool loops, float offset, float blend);
    void EndClip();
    /// False when an event of the clip has started another one or switched this off.
    bool Advance(float seconds);
    void ChangePose(float seconds);
    float GetShare() const;  // of the clip that has passed; above 1 in a loop
    bool IsAtEnd() const;

private:
    struct Turn {
        std::string_view joint;
        Vec3 angles{0}, offset{0};
    };
    std::vector<Turn> FindPose() const;

    const AnimationClip* clip = nullptr;
    bool loops = false;
    float time = 0;
    int passes = 0;  // of a loop
    std::size_t nextEvent = 0;
    int starts = 0;
    float blend = 0, blended = 0;
    std::vector<Turn> before;  // the pose when the clip began; none once that has faded
    bool isPosed = false;      // the model has the pose of this moment
    std::int64_t turn = 0;     // among all players
};

}  // namespace rovane

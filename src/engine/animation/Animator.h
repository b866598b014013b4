#pragma once

#include "engine/animation/AnimatorAsset.h"
#include "engine/scene/Object.h"

namespace rovane {

class Model;

/// Runs a state machine: game code sets parameters, clips pose a model and send their events to this object.
/// It runs without a window and off screen. Parameters that its machine does not have are ignored.
///
///     static constexpr AnimId Attack("attack");
///     animator->SetTrigger(Attack);
class Animator final : public Component {
public:
    Asset<AnimatorAsset> machine;
    Ref<Model> model;  // none: the first one here or below
    float speed = 1;

    void SetTrigger(AnimId id);  // waits for a move that takes it; nothing while switched off
    void ResetTrigger(AnimId id);
    void SetBool(AnimId id, bool value);
    void SetFloat(AnimId id, float value);
    void SetInt(AnimId id, int value);
    bool GetBool(AnimId id) const;
    float GetFloat(AnimId id) const;
    int GetInt(AnimId id) const;

    std::string GetState() const;  // by its name in the file
    float GetStateTime() const;    // shares of the clip since it was entered; above 1 in a loop

    /// Switched off, it goes back to the first state, and its parameters to the file's values.
    void OnEnable() override;
    void OnDisable() override;
    static void Describe(Class<Animator>& c);
};

}  // namespace rovane

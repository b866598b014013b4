#pragma once

#include "engine/scene/Object.h"

namespace rovane {

class Model;

/// Keeps its object at a joint of a model: a weapon in the hand, a flash at the muzzle.
class JointFollower final : public Component {
public:
    Ref<Model> model;  // none: the nearest above
    std::string joint = "hand";

    void OnStart() override;
    void OnEnable() override { OnLateFrame(); }  // it may be drawn before its first late frame
    void OnLateFrame() override;
    static void Describe(Class<JointFollower>& c);
};

}  // namespace rovane

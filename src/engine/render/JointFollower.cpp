/*
 * Moves its object to a joint's position and rotation on each late frame, and does nothing without
 * a model.
 */
#include "engine/render/JointFollower.h"

#include "engine/render/Model.h"

namespace rovane {

void JointFollower::OnStart() {
    if (const Ref<Object> above = GetObject().GetParent(); !model && above)
        model = above->GetInParents<Model>();
}

void JointFollower::OnLateFrame() {
    if (!model) return;
    GetObject().SetPosition(model->GetJointPosition(joint));
    GetObject().SetRotation(model->GetJointRotation(joint));
}

void JointFollower::Describe(Class<JointFollower>& c) {
    FIELD(model);
    FIELD(joint);
}
COMPONENT(JointFollower);

}  // namespace rovane

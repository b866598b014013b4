/*
 * Turns an object by drag and lets it swing on after the release. OnPress takes the starting
 * angles, OnDrag turns the model and gathers momentum, and OnLateFrame uses that momentum up. Both
 * ways of turning go through Rotate.
 */
#include "ui/show/DragRotateModel.h"

#include <cmath>

#include "core/Maths.h"
#include "core/Time.h"
#include "engine/widgets/HitArea.h"

namespace rovane {

constexpr float Rest = 0.001f;  // a swing below this is none

void DragRotateModel::OnCreate() {
    HitArea::Ensure(GetObject());
}

void DragRotateModel::OnPress(bool pressed) {
    // A release is accepted even while the component is disabled, so isPressed cannot get stuck.
    if (!ItemRotate || (pressed && !IsActiveAndEnabled())) return;
    isPressed = pressed;
    if (!pressed) return;
    momentum = 0;
    angles = Angles(ItemRotate->GetLocalRotation());
}

/// How much a drag turns about the axis.
static float TurnBy(DragRotateModel::Axis axis, Vec2 delta) {
    switch (axis) {
        case DragRotateModel::Axis::X: return -delta.y;
        case DragRotateModel::Axis::Y: return -delta.x;
        case DragRotateModel::Axis::Z: return std::abs(delta.x) > std::abs(delta.y) ? delta.x : delta.y;
    }
    return 0;
}

void DragRotateModel::OnDrag(Vec2 delta) {
    if (!ItemRotate || !IsActiveAndEnabled()) return;
    const float degrees = TurnBy(RotateAxis, delta) * RotateSpeed;
    Rotate(degrees);
    // With the defaults, a drag that turns 10 degrees from rest aims at 10 * 20 * 0.01 = 2, and
    // momentum becomes 1.34.
    if (IsSpring) momentum = Lerp(momentum, momentum + degrees * MomentumAmount * 0.01f, 0.67f);
}

void DragRotateModel::Rotate(float degrees) {
    if (degrees == 0 || !ItemRotate) return;
    if (RefObj) {
        // Position and rotation get the same turn, so the model keeps the same side towards the
        // pivot. RotateAxis then only decides which part of the drag counts.
        const Quat turn = Turn(-degrees, {0, 1, 0});
        const Vec3 pivot = RefObj->GetPosition();
        ItemRotate->SetPosition(pivot + turn * (ItemRotate->GetPosition() - pivot));
        ItemRotate->SetRotation(turn * ItemRotate->GetRotation());
        return;
    }
    // The angles are summed here instead of read back, because a rotation can return as different
    // Euler angles. The index needs Axis to keep the order of x, y, z.
    angles[int(RotateAxis)] += degrees;
    ItemRotate->SetLocalRotation(Euler(angles));
}

void DragRotateModel::OnLateFrame() {
    if (momentum == 0) return;
    const float travel =
        SpringDampen(momentum, DampenStrength, IgnoreTimeScale ? Time::UnscaledDelta() : Time::Delta());
    // While pressed, the drag does the turning, but the momentum is damped all the same: holding
    // still before the release weakens the swing.
    if (!isPressed) Rotate(travel);
    if (std::abs(momentum) <= Rest) momentum = 0;
}

void DragRotateModel::Describe(Class<DragRotateModel>& c) {
    FIELD(RefObj);
    FIELD(ItemRotate);
    FIELD(RotateAxis);
    FIELD(RotateSpeed);
    FIELD(MomentumAmount).Range(0, 100);
    FIELD(DampenStrength).Range(0, 999);
    FIELD(IsSpring);
    FIELD(IgnoreTimeScale);
    METHOD(StopMomentum);
    METHOD(OnPress);
    METHOD(OnDrag);
}
COMPONENT(DragRotateModel);

}  // namespace rovane

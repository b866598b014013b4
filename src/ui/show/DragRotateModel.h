#pragma once

#include "engine/scene/Object.h"

namespace rovane {

/// Turns a model under the finger, which may give it a swing.
class DragRotateModel final : public Component {
public:
    NESTED_ENUM(Axis, X, Y, Z)
    Ref<Object> RefObj;  // a pivot: the model turns about the vertical axis through it
    Ref<Object> ItemRotate;
    Axis RotateAxis = Axis::Y;
    float RotateSpeed = 1;      // degrees for each unit of the drag
    float MomentumAmount = 20;  // how much of the drag goes into the swing, in percent
    float DampenStrength = 5;
    bool IsSpring = true;  // goes on turning after the release
    bool IgnoreTimeScale = true;

    void StopMomentum() { momentum = 0; }
    void OnPress(bool isPressed);
    void OnDrag(Vec2 delta);

    void OnCreate() override;
    void OnLateFrame() override;
    static void Describe(Class<DragRotateModel>& c);

private:
    void Rotate(float degrees);

    bool isPressed = false;
    float momentum = 0;
    Vec3 angles{0, 0, 0};
};

}  // namespace rovane

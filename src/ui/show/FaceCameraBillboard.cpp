#include "ui/show/FaceCameraBillboard.h"

#include "core/Maths.h"
#include "core/Time.h"
#include "engine/render/Camera.h"
#include "ui/tools/BattleState.h"

namespace rovane {

constexpr float TurnSpeed = 2;  // share of the way in a second

void FaceCameraBillboard::OnLateFrame() {
    // The battle finds its camera while the scene is still being built.
    if (!camera)
        if (const Ref<BattleState> battle = BattleState::Find()) camera = battle->GetCamera();
    if (!camera) return;
    Object& object = GetObject();
    Vec3 way = camera->GetObject().GetPosition() - object.GetPosition();
    way.y = 0;
    if (way == Vec3(0)) return;
    object.SetRotation(Nlerp(object.GetRotation(), Facing(way), Clamp01(TurnSpeed * Time::Delta())));
}

void FaceCameraBillboard::Describe(Class<FaceCameraBillboard>&) {}
COMPONENT(FaceCameraBillboard);

}  // namespace rovane

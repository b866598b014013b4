/*
 * Keeps a vehicle driving by itself and lets a tap on the ground send it elsewhere. OnStart finds
 * the vehicle and its agent and switches TouchDrawingInput off, though OnFrame goes on asking it
 * for taps. A tap on the ground comes first; otherwise the vehicle is sent forward whenever its
 * path runs out.
 */
#include "battle/scripting/mission/AutoMoveVehicle.h"

#include "battle/control/GameManager.h"
#include "battle/touch/TouchDrawingInput.h"
#include "battle/vehicles/VehicleUnit.h"
#include "core/Time.h"
#include "engine/input/Input.h"
#include "engine/navigation/NavAgent.h"
#include "engine/physics/Physics.h"
#include "engine/render/Camera.h"
#include "engine/widgets/TapSound.h"
#include "ui/tools/LayerIds.h"

namespace rovane {

void AutoMoveVehicle::OnStart() {
    if (!myVeh) myVeh = GetObject().Get<VehicleUnit>();
    agent = GetObject().Get<NavAgent>();
    if (myVeh && overrideSpeed > 0) {
        myVeh->currentSpeed = overrideSpeed;
        myVeh->SetMoveSpeed(overrideSpeed);
    }
    touch = TouchDrawingInput::Instance();  // not found any more once it is off
    if (touch) touch->SetEnabled(false);
}

void AutoMoveVehicle::OnFrame() {
    // Asked before the checks below, so a tap made while time stands still is dropped and not kept
    // for later.
    const bool isTapped = touch && touch->DetectTap();
    if (!myVeh || !BattleState::IsBattleOn() || Time::GetScale() == 0) return;
    if (const Ref<Camera> camera = GameManager::Instance()->cam3D; camera && isTapped) {
        const Ray ray = camera->ScreenRay(Input::Pointer());
        if (const std::optional<Hit> ground =
                Physics::Raycast(ray.origin, ray.direction, 1000, LayerMask::OfLayer(LayerIds::Background))) {
            TapSound::Play();
            // Returns at once, so the forward order below cannot replace the new target in the
            // same frame.
            return myVeh->MoveToPosition(ground->point);
        }
    }
    // A path still being worked out is left alone. Less than 1 to go counts as arrived, so the
    // next order comes before the vehicle reaches its end.
    if (agent && !agent->IsPathPending() && (!agent->HasPath() || agent->GetRemainingDistance() < 1))
        myVeh->MoveForward();
}

void AutoMoveVehicle::Describe(Class<AutoMoveVehicle>& c) {
    FIELD(myVeh);
    FIELD(overrideSpeed).Range(0, 100);
}
COMPONENT(AutoMoveVehicle);

}  // namespace rovane

/*
 * Lets the player fire one weapon at the ground under his finger. Once the battle is on, the first
 * frame sets up the screen and the weapon's effect; from then on each frame reads the finger,
 * either for steady fire or for single taps. Both ways end in FireAt, which turns the screen point
 * into a point on the ground.
 */
#include "battle/touch/ManualWeaponAim.h"

#include <utility>

#include "battle/BattleScreen.h"
#include "battle/control/GameManager.h"
#include "battle/touch/TouchDrawingInput.h"
#include "battle/units/weapons/UnitWeapon.h"
#include "core/Host.h"
#include "data/GameConfig.h"
#include "data/config/WeaponCfg.h"
#include "engine/camera/TouchCamera.h"
#include "engine/input/Input.h"
#include "engine/physics/Physics.h"
#include "engine/render/Camera.h"
#include "ui/tools/LayerIds.h"

namespace rovane {

void ManualWeaponAim::OnCreate() {
    mWeapon = GetObject().Get<UnitWeapon>();
}

void ManualWeaponAim::OnStart() {
    // Switched off so that the same taps don't also send vehicles.
    if (const Ref<TouchDrawingInput> touch = TouchDrawingInput::Instance()) touch->SetEnabled(false);
}

void ManualWeaponAim::StartGame() {
    aimActive = true;
    if (const Ref<BattleScreen> screen = BattleScreen::Find()) {
        screen->ShowVehicleButtons(false);
        screen->ShowTouchFiringMode(true);
        screen->AddUserWeapon(this);
    }
    if (!mWeapon || mWeapon->WeaponEffect.empty()) return;
    if (const auto effect = Single<GameConfig>().m_weaponEffectCfg.Find(mWeapon->WeaponEffect))
        mWeapon->SetEffect(effect);
}

void ManualWeaponAim::OnFrame() {
    if (!BattleState::IsBattleOn()) return;
    // Waits for the battle rather than running in OnStart; aimActive keeps it to one time.
    if (!aimActive) StartGame();
    if (FireOnHolding)
        UpdateHold();
    else
        UpdateTap();
}

static Vec2 GetAim() {
    return {Input::GetAxis("Mouse X"), Input::GetAxis("Mouse Y")};
}

/// The line of fire follows the finger, so the view must not.
void ManualWeaponAim::UpdateHold() {
    const bool wasFiring = std::exchange(isFiring, Input::IsPressed("Fire1"));
    const Ref<TouchCamera> view = GameManager::GetView();
    // Only a change of state is passed on, so the view is locked once at the press and freed once
    // at the release.
    if (view && isFiring != wasFiring) view->LockDragAndZoom(isFiring, isFiring);
    if (isFiring) FireAt(GetAim());
}

/// Who drags looks around.
void ManualWeaponAim::UpdateTap() {
    const Vec2 point = GetAim();
    if (Input::WasPressed("Fire1")) {
        pressPosition = point;
        isTap = true;
    }
    const Vec2 moved = point - pressPosition;
    // Compares the squared distance: a move of (1, 0) is still a tap, (1, 1) gives 2 and is a
    // drag. Coming back to the start doesn't make it a tap again.
    if (Dot(moved, moved) > 1) isTap = false;
    if (!Input::WasReleased("Fire1") || !isTap) return;
    isTap = false;
    FireAt(point);
}

void ManualWeaponAim::FireAt(Vec2 point) {
    constexpr float Reach = 1000;
    const Ref<GameManager> battle = GameManager::Instance();
    if (!mWeapon || !battle->cam3D) return;
    const Ray ray = battle->cam3D->ScreenRay(point);
    const std::optional<Hit> ground =
        Physics::Raycast(ray.origin, ray.direction, Reach, LayerMask::OfLayer(LayerIds::Background));
    // Where the ray meets no ground within reach, no shot is fired.
    if (ground) mWeapon->FireAt(ground->point);
}

void ManualWeaponAim::Describe(Class<ManualWeaponAim>& c) {
    FIELD(FireOnHolding);
    FIELD(isTap).ReadOnly();
}
COMPONENT(ManualWeaponAim);

}  // namespace rovane

/*
 * Holds a vehicle's record, level values and speed, and carries it from setup through ramming to
 * its end. A vehicle gets its values from SetupFromBattleData, which is called from outside or,
 * for one placed in a scene, by StartRoutine once the game has started up. Movement calls are
 * passed on to vehicleControl and do nothing without one. Speed has a base in currentSpeed, a
 * present value in moveSpeed and a factor in speedEff, and ApplySpeed brings the last two to the
 * agent.
 */
#include "battle/vehicles/VehicleUnit.h"

#include <algorithm>
#include <cmath>

#include "app/BaseManager.h"
#include "app/SoundManager.h"
#include "app/pools/ObjectPoolManager.h"
#include "battle/BattleScreen.h"
#include "battle/control/GameManager.h"
#include "battle/control/ListRandom.h"
#include "battle/control/UnitRegister.h"
#include "battle/scripting/triggers/HoldingVehicleTrigger.h"
#include "battle/units/UnitHealth.h"
#include "battle/units/soldiers/SoliderBase.h"
#include "battle/vehicles/LayoutVehicleBase.h"
#include "battle/vehicles/VehicleBuildWallController.h"
#include "battle/vehicles/VehicleControl.h"
#include "battle/vehicles/VehicleEffect.h"
#include "battle/zombies/ZombieBase.h"
#include "core/CodeName.h"
#include "core/Host.h"
#include "core/Maths.h"
#include "core/Time.h"
#include "data/AtLevel.h"
#include "data/GameConfig.h"
#include "data/config/VehicleCfg.h"
#include "data/player/BattleVehicleData.h"
#include "engine/audio/AudioSource.h"
#include "engine/navigation/NavAgent.h"
#include "engine/navigation/NavObstacle.h"
#include "engine/physics/BoxCollider.h"
#include "ui/tools/LayerIds.h"

namespace rovane {

void VehicleUnit::OnCreate() {
    UnitBase::OnCreate();
    AddSelectionBox();
    vehicleControl = GetObject().Get<VehicleControl>();
    vehicleLayout = GetObject().Get<LayoutVehicleBase>();
    vehicleVisualEffect = GetObject().GetInChildren<VehicleEffect>();  // a scene's own brings its model along
}

/// Fingers are broader than a vehicle is high: a flat box over its ground takes the taps.
void VehicleUnit::AddSelectionBox() {
    const Ref<BoxCollider> body = GetBoxCollider();
    // A box that the prefab brings along is kept, and without a body there is nothing to measure.
    if (!body || GetObject().FindChild("SelectVehicle")) return;
    const Ref<Object> place = NewObject("SelectVehicle", &GetObject());
    place->SetLayer(LayerIds::SelectVehicle);
    const Ref<BoxCollider> box = place->Add<BoxCollider>();
    // As a trigger it takes taps without pushing anything.
    box->isTrigger = true;
    const Vec3 center = body->GetCenter(), size = body->GetSize();
    // Centred at 0.2 and 0.4 high, it reaches from the vehicle's ground level up to 0.4.
    box->SetCenter({center.x, 0.2f, center.z});
    box->SetSize({size.x, 0.4f, size.z});
}

Routine VehicleUnit::StartRoutine() {
    co_await Until([] { return BaseManager::Instance()->IsStartupComplete(); });
    // A vehicle that was set up from the player's data is configured already and must not get a
    // second record. Joining comes before the base routine, which then finds the values in place.
    if (!configured && !VehicleName.empty()) JoinFromScene();
    co_await UnitBase::StartRoutine();
}

/// It stands in the scene and has no record of the player's column.
void VehicleUnit::JoinFromScene() {
    const Shared<BattleVehicleData> data = New<BattleVehicleData>();
    data->Level = Level;
    data->VehicleName = VehicleName;
    // Setup copies the ID out of the record, so whatever the register writes there has to be
    // written first.
    if (const Ref<UnitRegister> units = UnitRegister::Instance()) units->AddSceneVehicle(data);
    addedInScene = true;
    SetupFromBattleData(data);
}

void VehicleUnit::InitUnit() {
    moveSpeed = currentSpeed;
    UnitBase::InitUnit();
    // Only a vehicle of the scene reports to the battle screen.
    if (!addedInScene) return;
    if (const Ref<BattleScreen> screen = BattleScreen::Find()) screen->OnStartGame();
}

// --- What it is

void VehicleUnit::SetupFromBattleData(const Shared<BattleVehicleData>& data) {
    // Has to come first: it finds the config and the level values that the lines below read.
    Setup(data);
    // With IsOverrideConfig the speed and health set on the object itself stay.
    if (!IsOverrideConfig && vehicleCfg) {
        currentSpeed = vehicleCfg->Speed;
        if (unitHealth && levelStats) {
            data->MaxHP = std::floor(levelStats->HP);
            // A record with no health left starts full. With 250.7 in the level values the most is
            // 250: a remainder of 0 becomes 250, and one of 80 stays 80. Both numbers are also
            // written back to the record.
            if (data->RemainHP <= 0) data->RemainHP = data->MaxHP;
            unitHealth->HP = data->RemainHP;
            unitHealth->MaxHP = data->MaxHP;
        }
    }
    moveSpeed = currentSpeed;
    speedEff = 1;
    ApplySpeed();
    configured = true;
}

void VehicleUnit::Setup(const Shared<BattleVehicleData>& data) {
    battleData = data;
    VehicleName = data->VehicleName;
    ID = data->ID;
    if (!vehicleCfg) vehicleCfg = Single<GameConfig>().m_vehicleCfg.Find(VehicleName);
    // A name without a config leaves the level values unset, so later code has to test for both.
    if (!vehicleCfg) return;
    if (const Shared<VehicleLevelStats> stats = AtLevel(vehicleCfg->LevelStats, data->Level))
        SetLevelStats(*stats);
}

void VehicleUnit::SetLevelStats(const VehicleLevelStats& stats) {
    // A copy of its own, so that changes for this vehicle do not reach the config.
    levelStats = stats.Clone();
}

float VehicleUnit::GetAttributeBonus(int type, int target) const {
    if (!battleData) return 0;
    float percent = 0;
    for (const Shared<DongThuocTinhCfg>& line : battleData->ListDongThuocTinh) {
        const int lineTarget = int(line->Target);
        // A line with target 0 counts for every target. With 10 for target 0 and 5 for target 3,
        // asking for 3 gives 0.15 and asking for 2 gives 0.1.
        if (int(line->Type) == type && (lineTarget == 0 || lineTarget == target)) percent += line->Value;
    }
    return percent / 100;
}

Ref<BoxCollider> VehicleUnit::GetBoxCollider() const {
    // Looked up on first use and kept; while there is none, each call looks again.
    if (!mBoxCollider) mBoxCollider = GetObject().Get<BoxCollider>();
    return mBoxCollider;
}

bool VehicleUnit::IsWallBuilder() const {
    return bool(GetObject().Get<VehicleBuildWallController>());
}

// --- Its end

void VehicleUnit::Die() {
    // Makes a second call harmless, so the losses are reported only once.
    if (IsDead()) return;
    UnitBase::Die();
    LeaveHoldingAsLost();
    if (vehicleVisualEffect) PlayDeath(*vehicleVisualEffect);
    if (vehicleControl) {
        // REPAIR makes the control refuse any further order. The obstacle is switched off after
        // the change of state, so the wreck does not go on cutting the mesh.
        vehicleControl->SetState(VehicleMoveState::REPAIR);
        if (vehicleControl->obstacle) vehicleControl->obstacle->SetEnabled(false);
    }
    if (const Ref<GameManager> battle = GameManager::Instance()) battle->OnVehicleDied(ID);
    // Goes through a copy, so the list itself may change while the crew dies.
    for (const Ref<SoliderBase>& soldier : listSoliders.Copy())
        if (soldier && !soldier->IsDead()) soldier->Die();
    // Listeners hear of it last, when the crew is dead and the battle has been told.
    diedListeners.Fire();
}

void VehicleUnit::PlayDeath(const VehicleEffect& effects) const {
    const Object& middle = CenterOfMass ? *CenterOfMass : GetObject();
    if (!effects.FX_Die.empty())
        ObjectPoolManager::SpawnTimed("FX1/Prefabs/" + effects.FX_Die, middle.GetPosition(),
                                      middle.GetRotation(), 3);
    // Until the battle is over one sees where it was lost.
    const Ref<Object> remains = ObjectPoolManager::Spawn(
        "Prefabs/Vehicle/Remains"_template, GetObject().GetPosition(), GetObject().GetRotation());
    if (remains && GetBoxCollider()) {
        constexpr float UsualLength = 4.7f, Largest = 1.3f;  // a bus has no giant's wheels
        // The remains grow with the body up to a limit: a length of 4.7 gives 1, while 9.4 would
        // give 2 and is held at 1.3.
        remains->SetLocalScale(Vec3(std::min(GetBoxCollider()->GetSize().z / UsualLength, Largest)));
    }
    if (!SoundManager::instance || effects.SFX_Die.IsEmpty()) return;
    const Ref<Object> place =
        ObjectPoolManager::SpawnTimed("Prefabs/PlaySoundAtPos"_template, GetObject().GetPosition(), {}, 2);
    if (place)
        SoundManager::instance->PlayLimited(ListRandom::Pick(effects.SFX_Die), place->Get<AudioSource>());
}

void VehicleUnit::OnDestroy() {
    // The crew's objects do not outlive the vehicle.
    for (const Ref<SoliderBase>& soldier : listSoliders)
        if (soldier) Destroy(Ref<Object>(&soldier->GetObject()));
    UnitBase::OnDestroy();
}

// --- Ramming

void VehicleUnit::OnContact(Collider& other) {
    // A negative override switches ramming off, 0 takes the damage of the level, and a positive
    // one replaces it.
    if (overrideCollisionDamage < 0 || !vehicleCfg || !navAgent) return;
    const Vec3 velocity = navAgent->GetVelocity();
    const float least = vehicleCfg->MinimumSpeedToDamageZombie;
    // Compares squares and so needs no root: with a least speed of 3, a velocity of (2, 0, 2)
    // gives 8 against 9 and does no harm.
    if (Dot(velocity, velocity) <= least * least || other.GetObject().GetLayer() != LayerIds::Zombie) return;
    const Ref<ZombieBase> zombie = other.GetObject().Get<ZombieBase>();
    if (!zombie || !zombie->IsAlive() || !zombie->unitHealth) return;

    zombie->OnAttackedBy(this);
    const float ram = overrideCollisionDamage > 0 ? overrideCollisionDamage
                      : levelStats                ? levelStats->Damage
                                                  : 0;
    constexpr float Push = 2.2f;
    const float dealt = zombie->unitHealth->TakeDamage(ram, true);
    zombie->unitHealth->TakeForce(ram * Push, GetObject().GetPosition());
    if (SoundManager::instance && unitHealth)
        SoundManager::instance->PlayLimited("Ram"_sound, unitHealth->GetObject().Get<AudioSource>());
    const float share = overrideCollideDamageReturnCoef > 0 ? overrideCollideDamageReturnCoef
                                                            : vehicleCfg->CollideDamageReturnCoef;
    // The vehicle suffers a share of what the zombie really lost, not of the full blow: 40 dealt
    // at a share of 0.1 costs it 4.
    if (share > 0 && unitHealth) unitHealth->TakeDamage(dealt * share, true);
}

// --- Moving

void VehicleUnit::ApplySpeed() {
    // Both factors are kept here even without an agent. A moveSpeed of 6 at a speedEff of 0.5
    // drives at 3.
    if (navAgent) navAgent->speed = speedEff * moveSpeed;
}

void VehicleUnit::SetMoveSpeed(float speed) {
    moveSpeed = speed;
    ApplySpeed();
}

// Leaves currentSpeed alone, which is how ClearSpeedOverride finds the way back to the vehicle's
// own speed.
void VehicleUnit::OverrideSpeed(float groupSpeed) {
    speedOverridden = true;
    SetMoveSpeed(groupSpeed);
}

void VehicleUnit::ClearSpeedOverride() {
    speedOverridden = false;
    SetMoveSpeed(currentSpeed);
}

void VehicleUnit::Stop() {
    if (vehicleControl) vehicleControl->SetState(VehicleMoveState::STOP);
}

void VehicleUnit::SetRepair(int mode, float seconds) {
    if (vehicleControl) vehicleControl->SetRepair(mode, seconds);
}

// Keeps the end of the stun for IsStunned, and separately has the control hold the vehicle for the
// same time.
void VehicleUnit::Stun(float seconds) {
    stunEnd = Time::Now() + seconds;
    SetRepair(1, seconds);
}

/// Whoever is held at a post stands there for longer, stunned or not.
bool VehicleUnit::IsStunned() const {
    return !holdingTrigger && Time::Now() < stunEnd;
}

void VehicleUnit::MoveToPosition(Vec3 point) {
    if (vehicleControl) vehicleControl->MoveToPosition(point);
}

void VehicleUnit::MoveForward() {
    // Goes to a point 3 ahead by the direct way, which neither waits for the crew nor asks whether
    // orders are refused.
    MoveToPosition(GetObject().GetPosition() + GetObject().GetForward() * 3.0f);
}

void VehicleUnit::ClearPendingWalls() {
    if (const Ref<VehicleBuildWallController> builder = GetObject().Get<VehicleBuildWallController>())
        builder->ClearPending();
}

void VehicleUnit::Describe(Class<VehicleUnit>& c) {
    c.Base<UnitBase>();
    FIELD(CenterOfMass).Needed();
    FIELD(VehicleName);
    FIELD(Level);
    FIELD(IsOverrideConfig);
    FIELD(overrideCollisionDamage);
    FIELD(overrideCollideDamageReturnCoef);
    FIELD(listSoliders).ReadOnly();
    FIELD(ID).ReadOnly();
    FIELD(VIndex).ReadOnly();
    FIELD(IsAllSoldierDied).ReadOnly();
    FIELD(vehicleControl).ReadOnly();
    METHOD(Stop);
    METHOD(SetRepair);
    METHOD(Stun);
    METHOD(MoveToPosition);
    METHOD(MoveForward);
    METHOD(SetMoveSpeed);
    METHOD(SwitchLayout);
    METHOD(HideWithSoldiers);
    METHOD(ShowWithSoldiers);
}
COMPONENT(VehicleUnit);

}  // namespace rovane

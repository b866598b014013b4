/*
 * Puts vehicles and their soldiers onto the battlefield over many frames, and gives a seat a new
 * weapon later on. A record and a point become a vehicle, which is shifted off the others, entered
 * in `UnitRegister` and only then manned, one soldier after another. Both the first crew and a
 * later replacement come through `SpawnSoldier`, and the result is kept in the vehicle's
 * `listSoliders`. Objects may be destroyed while a routine waits, so references are tested again
 * after a wait before they are used.
 */
#include "battle/control/ColumnSpawn.h"

#include <algorithm>

#include "app/BaseManager.h"
#include "app/pools/ObjectPoolManager.h"
#include "battle/control/ListRandom.h"
#include "battle/control/NavMeshUtil.h"
#include "battle/control/SoldierEquipment.h"
#include "battle/control/UnitRegister.h"
#include "battle/control/UnitSpawner.h"
#include "battle/fog/FogOfWarRevealer.h"
#include "battle/touch/GridSnapHelper.h"
#include "battle/units/UnitHealth.h"
#include "battle/units/UnitVisual.h"
#include "battle/units/soldiers/SoliderBase.h"
#include "battle/units/weapons/UnitWeapon.h"
#include "battle/vehicles/LayoutVehicleBase.h"
#include "battle/vehicles/VehicleControl.h"
#include "battle/vehicles/VehicleUnit.h"
#include "core/CodeName.h"
#include "core/Format.h"
#include "core/Host.h"
#include "core/Log.h"
#include "data/GameConfig.h"
#include "data/config/VehicleCfg.h"
#include "data/player/BattleVehicleData.h"
#include "engine/navigation/NavAgent.h"
#include "engine/physics/BoxCollider.h"

namespace rovane::ColumnSpawn {

namespace {

// Compares the boxes of all registered vehicles with this one's, leaving out the vehicle itself
// and those without a box. The vehicle needs a box collider of its own for that.
bool StandsInAnother(const VehicleUnit& vehicle) {
    return std::ranges::any_of(UnitRegister::Instance()->GetVehicles(), [&](const Ref<VehicleUnit>& other) {
        return other && other.Get() != &vehicle && other->GetBoxCollider() &&
               other->GetBoxCollider()->GetSolid().Touches(vehicle.GetBoxCollider()->GetSolid());
    });
}

/// A bus reaches over the point behind it: who starts there makes way, to the side or farther back.
void KeepOutOfOthers(const VehicleUnit& vehicle) {
    // In the vehicle's own frame and in order of preference, with no cell ahead of it. For a
    // vehicle that looks along the world's x, {0, 0, -1} is one grid size towards negative x.
    constexpr Vec3 Cells[] = {{0, 0, 0},   {-1, 0, 0}, {1, 0, 0}, {0, 0, -1},
                              {-1, 0, -1}, {1, 0, -1}, {0, 0, -2}};
    Object& body = vehicle.GetObject();
    const Vec3 point = body.GetPosition();
    for (const Vec3 cell : Cells) {
        const Vec3 place = point + body.GetRotation() * cell * GridSnapHelper::GridSize;
        // A cell counts only if the straight way to it stays on the mesh, so nobody is moved to
        // the far side of a wall.
        if (!NavMeshUtil::HasStraightPath(point, place, vehicle.vehicleControl->GetNavFilter())) continue;
        // The body has to move first, as the test below reads the box where the vehicle stands.
        body.SetPosition(place);
        if (!StandsInAnother(vehicle)) return;
    }
    // No cell was free: it goes back to its point, even if it overlaps somebody there, instead of
    // staying at the last cell tried.
    body.SetPosition(point);
}

/// None when the tables or templates do not know it: its place stays empty, the others fight.
Ref<VehicleUnit> SpawnVehicle(const Shared<BattleVehicleData>& record, const Object& point, int team) {
    const Ref<VehicleUnit> vehicle =
        UnitSpawner::SpawnVehicle(record->VehicleName, point.GetPosition(), point.GetRotation());
    if (!vehicle) return nullptr;
    // Team 0 is what `SpawnVehicles` passes; with any other number the vehicle is marked as a
    // defender too.
    vehicle->TeamID = team;
    vehicle->isPvpDefVehicle = team != 0;
    vehicle->SetupFromBattleData(record);
    KeepOutOfOthers(*vehicle);
    return vehicle;
}

/// Who rides a vehicle that nobody sees looks as if it were there.
std::string PickVisualGroup(const VehicleUnit& vehicle) {
    const Shared<VehicleCfg> config = vehicle.IsInvisible
                                          ? Single<GameConfig>().m_vehicleCfg.Find(vehicle.GetObject().name)
                                          : vehicle.GetVehicleCfg();
    // A missing config and an empty list both give an empty group name, so nothing is picked from
    // an empty list.
    return config && config->SoldierVisualGrp.Count() > 0 ? ListRandom::Pick(config->SoldierVisualGrp) : "";
}

/// The dead stay in the list beside whoever took their seat.
Ref<SoliderBase> FindSoldierOnSeat(const VehicleUnit& vehicle, int seat) {
    for (const Ref<SoliderBase>& soldier : vehicle.listSoliders)
        if (soldier && !soldier->IsDead() && soldier->SoliderSlotIdx == seat) return soldier;
    return nullptr;
}

// Enters the soldier in the crew and hides it at its seat. Without a layout or a matching seat it
// is still part of the crew, but keeps the position it had.
void TakeSeat(const Ref<SoliderBase>& soldier, const Ref<VehicleUnit>& vehicle) {
    vehicle->listSoliders.Add(soldier);
    Object& body = soldier->GetObject();
    if (const Ref<Object> seat =
            vehicle->vehicleLayout ? vehicle->vehicleLayout->GetSeat(soldier->SoliderSlotIdx) : nullptr)
        body.SetPosition(seat->GetPosition());
    // As a child it is carried along by the vehicle; the others get no parent here.
    if (soldier->isCanAttackMove) body.SetParent(&vehicle->GetObject());
    body.SetActive(false);  // inside, until the vehicle lets it out
}

// The parameters are taken by value because the routine goes on after its caller's statement, and
// references could dangle across the waits. It ends early, without a soldier in the list, if the
// template does not load or if the soldier or the vehicle is gone after loading.
Routine SpawnSoldier(Shared<WeaponCfg> weapon, Ref<VehicleUnit> vehicle, Shared<BattleSoliderData> record) {
    const Ref<BaseManager> app = BaseManager::Instance();
    const Shared<AssetLoadRequest<Object>> body =
        app->LoadAssetAsync("Prefabs/Soldiers/SoldierBase"_template);
    co_await body;
    if (!body->GetAsset()) co_return Log::Error("Fail load Prefabs/Soldiers/SoldierBase");
    const Ref<Object> object = Instantiate(body->GetAsset());
    object->name = record->WeaponName;

    // The soldier is awake meanwhile: one that was hidden in its first frame would never start.
    ObjectPoolManager::EnsureInstance();
    for (const std::string& effect : weapon->ListCacheParticles)
        co_await ObjectPoolManager::instance->PrewarmFromBundleAsync("FX1/Prefabs/" + effect, 1);
    co_await app->LoadAssetAsync("Prefabs/Weapons/" + weapon->Visual3DName);
    if (!object) co_return;
    // The vehicle was lost during loading: the soldier has nowhere to sit and must not be left
    // behind in the scene.
    if (!vehicle) co_return Destroy(object);

    const Ref<SoliderBase> soldier = object->Get<SoliderBase>();
    EquipSoldier(*soldier, *weapon, PickVisualGroup(*vehicle));
    soldier->SoliderSlotIdx = record->PosSlot;
    // Vehicle 2 with seat 3 gives 3 + 20 + 10 = 33. The numbers differ between vehicles as long as
    // seats stay below 10, and `VIndex` must be set before the crew is spawned.
    if (soldier->navAgent) soldier->navAgent->priority = record->PosSlot + vehicle->VIndex * 10 + 10;
    soldier->TeamID = vehicle->TeamID;
    // Looked up once, by the first soldier that finds it unset; `TakeSeat` needs it to find the
    // seat.
    if (!vehicle->vehicleLayout)
        vehicle->vehicleLayout = vehicle->GetObject().GetInChildren<LayoutVehicleBase>();
    soldier->OwnerVehicle = vehicle;
    // The seat decides this, not the weapon: the vehicle's config lists the seats it holds for.
    const bool canAttackMove = vehicle->GetVehicleCfg()->ListAttackMove.Contains(record->PosSlot);
    soldier->InitFromConfig(weapon, record, canAttackMove);
    TakeSeat(soldier, vehicle);
}

// Replaces the whole crew: whoever is still in the list, dead or alive, is destroyed before the
// new ones come. A record with a bad seat or an unknown weapon is skipped and the rest still
// board.
Routine SpawnSoldiers(List<Shared<BattleSoliderData>> soldiers, Ref<VehicleUnit> vehicle) {
    for (const Ref<SoliderBase>& soldier : vehicle->listSoliders)
        if (soldier) Destroy(&soldier->GetObject());
    vehicle->listSoliders = List<Ref<SoliderBase>>::Empty();
    // The vehicle is tested on each round, as it may be gone after the waits of the round before.
    for (int i = 0; i < soldiers.Count() && vehicle; ++i) {
        const Shared<BattleSoliderData> record = soldiers[i];
        // Seats count from 0, so a vehicle with a `Count` of 4 takes 0 to 3.
        if (record->PosSlot < 0 || record->PosSlot >= vehicle->GetVehicleCfg()->Count) {
            Log::Warning(Format("{0} has no seat {1}", vehicle->VehicleName, record->PosSlot));
            continue;
        }
        const Shared<WeaponCfg> weapon = Single<GameConfig>().m_weaponCfg.Find(record->WeaponName);
        if (!weapon) continue;
        co_await SpawnSoldier(weapon, vehicle, record);
        co_await NextFrame();
    }
}

}  // namespace

Routine SpawnVehicles(Records records, Points points) {
    for (int i = 0; i < records.Count(); ++i) {
        const Shared<BattleVehicleData> record = records[i];
        const Ref<VehicleUnit> vehicle =
            record && i < points.Count() ? SpawnVehicle(record, *points[i], 0) : nullptr;
        if (vehicle) {
            // The place in the list, not a count of those spawned: if the second of three records
            // fails, the others get 0 and 2. It is set before registering and before the crew
            // derives its priorities from it.
            vehicle->VIndex = i;
            UnitRegister::Instance()->RegisterUnit(vehicle);
        }
        co_await NextFrame();
        // The frame above has passed, so this also catches a vehicle that was destroyed in the
        // meantime.
        if (!vehicle || record->ListSoliders.IsEmpty()) continue;
        co_await SpawnSoldiers(record->ListSoliders, vehicle);
        co_await NextFrame();
    }
}

// Ends with the shorter of the two lists. Unlike `SpawnVehicles` it leaves `VIndex` alone.
Routine SpawnOpponents(Records records, Points points, int team) {
    for (int i = 0; i < records.Count() && i < points.Count(); ++i) {
        const Ref<VehicleUnit> vehicle = SpawnVehicle(records[i], *points[i], team);
        if (!vehicle) continue;
        UnitRegister::Instance()->RegisterUnit(vehicle);
        // Both values are doubled, so the share of health stays the same: 80 of 100 becomes 160 of
        // 200. This has to follow the setup from the record inside `SpawnVehicle`.
        vehicle->unitHealth->HP *= 2;
        vehicle->unitHealth->MaxHP *= 2;
        Object& object = vehicle->GetObject();
        if (const Ref<FogOfWarRevealer> revealer = object.Get<FogOfWarRevealer>())
            revealer->SetEnabled(false);
        vehicle->unitVisual = object.Get<UnitVisual>();
        if (!vehicle->unitVisual) vehicle->unitVisual = object.Add<UnitVisual>();
        co_await SpawnSoldiers(records[i]->ListSoliders, vehicle);
    }
}

// Nothing changes for an unknown weapon, a missing or dead vehicle, or a seat out of range. A
// living soldier keeps its object and is equipped anew; otherwise a new one is spawned for the
// seat.
Routine ReplaceSoldierWeapon(int vehicleIndex, int seat, std::string weaponName, int level) {
    const Shared<WeaponCfg> weapon = Single<GameConfig>().m_weaponCfg.Find(weaponName);
    const Ref<VehicleUnit> vehicle = UnitRegister::Instance()->FindVehicleAt(vehicleIndex);
    if (!weapon || !vehicle || vehicle->IsDead()) co_return;
    if (seat < 0 || seat >= vehicle->GetVehicleCfg()->Count) co_return;
    const Shared<BattleSoliderData> record = New<BattleSoliderData>();
    record->WeaponName = weaponName;
    record->Level = level;
    record->PosSlot = seat;

    const Ref<SoliderBase> soldier = FindSoldierOnSeat(*vehicle, seat);
    if (!soldier) {
        co_await SpawnSoldier(weapon, vehicle, record);
        if (vehicle) vehicle->OnSoldierDied(nullptr);  // counts its crew again
        co_return;
    }
    co_await BaseManager::Instance()->LoadAssetAsync("Prefabs/Weapons/" + weapon->Visual3DName);
    // It may have died or vanished while the weapon was loading.
    if (!soldier || soldier->IsDead()) co_return;
    // Held before `EquipSoldier` runs, so that the old weapon can still be returned to the pool
    // afterwards.
    const Ref<UnitWeapon> oldWeapon = soldier->unitWeapon;
    std::string group = soldier->unitVisual ? soldier->unitVisual->VisualGrpName : "";
    // Both endings have five letters, so one replacement serves both ways: a group "ScoutMelee"
    // becomes "ScoutRange" for a ranged weapon. Names with another ending stay as they are.
    if (group.ends_with("Melee") || group.ends_with("Range"))
        group.replace(group.size() - 5, 5, weapon->IsMelee() ? "Melee" : "Range");
    EquipSoldier(*soldier, *weapon, group);
    if (oldWeapon) ObjectPoolManager::Despawn(&oldWeapon->GetObject());
    // Read before `InitFromConfig` and put back after it, so that call cannot change where the
    // soldier is.
    const bool isAboard = soldier->IsOnVehicle;
    soldier->InitFromConfig(weapon, record, soldier->isCanAttackMove);
    soldier->IsOnVehicle = isAboard;  // who found it on foot stays there
}

}  // namespace rovane::ColumnSpawn

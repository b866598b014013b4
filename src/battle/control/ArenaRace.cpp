/*
 * Runs the arena race of the player's lane 0 against the opponents' lanes 1 and 2. Zone events
 * raise the counters in lanes, and CheckLaneOutcome then decides whether the battle goes on.
 * Coroutines drive the opponents: RacingRoutine sends a team one zone further, at the start and
 * after each zone it reaches, while SeekingRoutine watches for a standstill as long as the team
 * has a living vehicle. OnOpponentZone also picks the rival whose progress TellOfRival reports.
 */
#include "battle/control/ArenaRace.h"

#include <algorithm>

#include "battle/control/GameManager.h"
#include "battle/control/UnitRegister.h"
#include "battle/touch/GridSnapHelper.h"
#include "battle/vehicles/VehicleControl.h"
#include "battle/vehicles/VehicleUnit.h"
#include "battle/zombies/ZombieBase.h"
#include "core/CodeName.h"
#include "core/Maths.h"
#include "core/Texts.h"
#include "data/player/PVPSeasonData.h"
#include "engine/physics/Physics.h"
#include "ui/tools/SentText.h"

namespace rovane {

void ArenaRace::OnLane0ZoneIncrease() {
    ++lanes.zones[0];
    CheckLaneOutcome();
}

void ArenaRace::OnOpponentZone(int team) {
    ++lanes.zones[team];
    // Teams here are 1 and 2, so 3 - team is the other one. A tie leaves the former rival in
    // place.
    if (lanes.zones[team] > lanes.zones[3 - team]) {
        rival = team;
        TellOfRival();
    }
    Run(RacingRoutine(team));
    CheckLaneOutcome();
}

/// Their lanes are out of sight: the player hears how far the better one is, in what his own goal counts.
void ArenaRace::TellOfRival() {
    constexpr float ReadingTime = 3;
    const Ref<GameManager> battle = GameManager::Instance();
    const std::string name = GetRival();
    // Only a count above the last one told is news: after 12 has been told, a new rival with 9
    // kills is not mentioned.
    if (battle->IsGameOver() || name.empty() || lanes.kills[rival] <= toldKills) return;
    toldKills = lanes.kills[rival];
    battle->OnShowGameMessage(L("Event_Rival"_text, name, toldKills), ReadingTime);
}

std::string ArenaRace::GetRival() const {
    const List<Shared<NewPvPBattleData>>& opponents = GameManager::Instance()->ListPvPOps;
    // Teams count from 1 and the list from 0, so rival 2 is opponents[1]. No rival yet, or a team
    // without an entry, gives an empty name, which TellOfRival takes as a reason for silence.
    return rival > 0 && rival <= opponents.Count() ? GetSentText(opponents[rival - 1]->PlayerName) : "";
}

void ArenaRace::OnStartPvPRacing() {
    // A team without living vehicles needs no check here, as both routines then end by themselves.
    for (const int team : {1, 2}) {
        Run(RacingRoutine(team));
        Run(SeekingRoutine(team));
    }
}

void ArenaRace::CheckLaneOutcome() {
    constexpr float WaitingTime = 8;
    const Ref<GameManager> battle = GameManager::Instance();
    if (battle->ListPvPOps.IsEmpty()) {  // alone on the road: to its end
        if (!HasLivingVehicleOfTeam(0)) battle->LoseGame();
        return;
    }
    const bool hasPlayer = HasLivingVehicleOfTeam(0);
    const bool hasOpponent = HasLivingVehicleOfTeam(1) || HasLivingVehicleOfTeam(2);
    // The player must be at least level in both counts. Zones 2, 1, 2 and kills 10, 8, 9 put him
    // ahead, so he wins once no opponent has a vehicle. With kills 10, 8, 11 he is behind and
    // loses as soon as he has none himself.
    switch (lanes.GetOutcome(hasPlayer, hasOpponent)) {
        case ArenaLanes::Outcome::Open:  // nothing moves in his lane any more, and yet it is not over
            if (!hasPlayer) battle->OnShowGameMessage(L("Event_StillAhead"_text), WaitingTime);
            return;
        case ArenaLanes::Outcome::Won: return battle->CAOIXYZSIH();
        case ArenaLanes::Outcome::Lost: return battle->LoseGame();
    }
}

bool ArenaRace::HasLivingVehicleOfTeam(int team) {
    return std::ranges::any_of(UnitRegister::Instance()->GetVehicles(),
                               [team](const Ref<VehicleUnit>& vehicle) {
                                   return vehicle && vehicle->TeamID == team && !vehicle->IsDead();
                               });
}

/// Sends a team's vehicles through their next zone, all as fast as the slowest. The lanes run along +x.
Routine ArenaRace::RacingRoutine(int team) {
    constexpr float Reach = 60, FrontOfVehicle = 1.45f, BeyondTheZone = 6;
    static const LayerMask zones = LayerMask::Of({"Trigger"});
    // The vehicles are gathered before the first wait, because the register may change during the
    // frames that the loop below takes.
    VehicleList racing = VehicleList::Empty();
    float speed = 0;
    for (const Ref<VehicleUnit>& vehicle : UnitRegister::Instance()->GetVehicles()) {
        if (!vehicle || vehicle->TeamID != team || vehicle->IsDead()) continue;
        // The first vehicle sets the speed, since the initial 0 would win every comparison: speeds
        // of 5, 3 and 4 give 3.
        speed = racing.IsEmpty() ? vehicle->currentSpeed : std::min(speed, vehicle->currentSpeed);
        racing.Add(vehicle);
    }
    // One vehicle is handled per frame, so a later one may have died or gone since it was gathered
    // and is checked again.
    for (int i = 0; i < racing.Count(); ++i, co_await NextFrame()) {
        const Ref<VehicleUnit> vehicle = racing[i];
        if (!vehicle || vehicle->IsDead()) continue;
        const Object& object = vehicle->GetObject();
        const Vec3 front = object.GetPosition() + object.GetForward() * FrontOfVehicle;
        const std::optional<Hit> zone = Physics::Raycast(front, {1, 0, 0}, Reach, zones);
        // With no zone within reach the vehicle gets neither the common speed nor a new order.
        if (!zone) continue;
        vehicle->OverrideSpeed(speed);
        // The goal lies beyond the point that was hit, so the vehicle drives into the zone and
        // does not stop at its edge: a hit at x = 40 gives x = 46 before snapping.
        vehicle->vehicleControl->TryMoveTo(
            GridSnapHelper::SnapToGrid(zone->point + Vec3(BeyondTheZone, 0, 0)));
    }
}

/// Who has some of his crowd left and sees none of them would stand there for ever: he drives up to them.
Routine ArenaRace::SeekingRoutine(int team) {
    constexpr float Patience = 3, Near = 6;
    // Busy is a unit of the team with a live target, or a vehicle of the team that is underway. A
    // single one is enough to hold back new orders for the whole team.
    const auto isBusy = [team](const Ref<UnitBase>& unit) {
        const auto* const vehicle = dynamic_cast<const VehicleUnit*>(unit.Get());
        return unit && unit->TeamID == team &&
               (unit->HasLiveTarget() || (vehicle && vehicle->vehicleControl->IsUnderway()));
    };
    while (HasLivingVehicleOfTeam(team)) {
        // The wait comes first, so orders just given have time to take effect before the team is
        // judged idle.
        co_await Seconds(Patience);
        const Ref<UnitRegister> units = UnitRegister::Instance();
        if (std::ranges::any_of(units->GetCombatUnits(), isBusy)) continue;
        for (const Ref<VehicleUnit>& vehicle : units->GetVehicles()) {
            if (!vehicle || vehicle->TeamID != team || vehicle->IsDead()) continue;
            const Vec3 place = vehicle->GetObject().GetPosition();
            // The goal is 6 units short of the enemy on the straight line to him: from x = 0
            // towards x = 20 it is x = 14 before snapping. Without an enemy the vehicle gets no
            // order.
            if (const std::optional<Vec3> enemy = FindNearestEnemy(place, team))
                vehicle->vehicleControl->TryMoveTo(
                    GridSnapHelper::SnapToGrid(*enemy - Normalized(*enemy - place) * Near));
        }
    }
}

/// Of those who stand in that team's lane.
std::optional<Vec3> ArenaRace::FindNearestEnemy(Vec3 place, int team) {
    std::optional<Vec3> nearest;
    for (const Ref<UnitBase>& unit : UnitRegister::Instance()->GetZombieUnits()) {
        const auto* const zombie = dynamic_cast<const ZombieBase*>(unit.Get());
        // LimitTargetTeamIDs ties a zombie to a lane; one that does not list the team is passed
        // over, however near it stands.
        if (!zombie || zombie->IsDead() || !zombie->LimitTargetTeamIDs.Contains(team)) continue;
        const Vec3 there = zombie->GetObject().GetPosition();
        // Of two at the same distance the one found first stays.
        if (!nearest || Distance(there, place) < Distance(*nearest, place)) nearest = there;
    }
    return nearest;
}

void ArenaRace::Describe(Class<ArenaRace>& c) {
    METHOD(OnLane0ZombieDie);
    METHOD(OnLane1ZombieDie);
    METHOD(OnLane2ZombieDie);
    METHOD(OnLane0ZoneIncrease);
    METHOD(OnLane1ZoneIncrease);
    METHOD(OnLane2ZoneIncrease);
    METHOD(OnStartPvPRacing);
}
COMPONENT(ArenaRace);

}  // namespace rovane

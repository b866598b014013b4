#pragma once

#include <optional>
#include <string>

#include "battle/control/ArenaLanes.h"
#include "engine/scene/Object.h"

namespace rovane {

/// The arena: three columns, each on its lane, from one zone to the next. The scene counts for each lane, and
/// calls it on the battle's controller, beside which it stands.
class ArenaRace final : public Component {
public:
    void OnLane0ZombieDie(int count) { lanes.kills[0] = count; }
    void OnLane1ZombieDie(int count) { lanes.kills[1] = count; }
    void OnLane2ZombieDie(int count) { lanes.kills[2] = count; }
    void OnLane0ZoneIncrease();
    void OnLane1ZoneIncrease() { OnOpponentZone(1); }
    void OnLane2ZoneIncrease() { OnOpponentZone(2); }
    void OnStartPvPRacing();

    void CheckLaneOutcome();
    static bool HasLivingVehicleOfTeam(int team);
    bool IsPlayerAheadInLanes() const { return lanes.IsPlayerAhead(); }
    int GetZones() const { return lanes.zones[0]; }  // that the player has reached
    std::string GetRival() const;                    // the name of who is to be beaten; empty: nobody yet

    static void Describe(Class<ArenaRace>& c);

private:
    void OnOpponentZone(int team);
    void TellOfRival();
    Routine RacingRoutine(int team);
    Routine SeekingRoutine(int team);
    static std::optional<Vec3> FindNearestEnemy(Vec3 place, int team);

    ArenaLanes lanes;
    int rival = 0;      // the team that is ahead of the other opponent
    int toldKills = 0;  // of the rival
};

}  // namespace rovane

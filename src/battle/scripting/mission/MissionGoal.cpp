/*
 * Keeps the rules of a running mission goal, one small class for each kind. Begin picks the class
 * by the mission's type; from then on Step takes time off, the On methods hear what happens in the
 * battle, and either may call End. End only records a result, and the first one stays; the owner
 * reads it with GetEnd and later calls Leave to undo what the goal had set up.
 */
#include "battle/scripting/mission/MissionGoal.h"

#include <algorithm>

#include "battle/control/GameManager.h"
#include "battle/control/UnitRegister.h"
#include "battle/scripting/SpawnerBase.h"
#include "battle/scripting/mission/MissionMessageHelper.h"
#include "battle/scripting/switches/VehicleSwitches.h"
#include "battle/units/UnitHealth.h"
#include "battle/vehicles/VehicleUnit.h"
#include "battle/zombies/ZombieBase.h"
#include "core/CodeName.h"
#include "core/Numbers.h"
#include "core/Texts.h"

namespace rovane {

// A goal without a time limit is left alone here. The rest stops at 0: with 0.01 left, a step of
// 0.02 gives 0 and not a negative time. Further steps call End again, which changes nothing.
void MissionGoal::Step(float time) {
    if (!HasTime()) return;
    secondsLeft = std::max(secondsLeft - time, 0.0f);
    if (secondsLeft <= 0) End(whenTimeIsUp);
}

// Both parts are rounded down: 125.7 seconds give 2 minutes and 5 seconds, shown as 02:05. During
// the last second it reads 00:00, and 0 once the time is up.
std::string MissionGoal::GetTimeText() const {
    if (secondsLeft <= 0) return "0";
    const int minutes = Floor(secondsLeft / 60);
    return Format("{0:00}:{1:00}", minutes, Floor(secondsLeft - float(minutes) * 60));
}

namespace {

using enum EMissionEndType;

/// Only told; the scene ends it.
struct MessageGoal final : MissionGoal {
    // With 0 seconds and no handlers of its own, it never records an end by itself.
    MessageGoal() : MissionGoal(0) {}
};

// Without a time limit it ends at once, since Step would never end it. Inside a goal the bare word
// End means the method, so the enum's value has to be spelled out.
struct TimeGoal final : MissionGoal {
    explicit TimeGoal(const MissionMessageHelper& mission)
        : MissionGoal(mission.Seconds, EMissionEndType::End) {
        if (!HasTime()) End(EMissionEndType::End);
    }
};

struct HealthGoal final : MissionGoal {
    explicit HealthGoal(const MissionMessageHelper& mission)
        : MissionGoal(mission.Seconds, EMissionEndType::End), health(mission.UHealth) {
        // Looks at the health straight away, so a missing or already beaten one ends the goal
        // before the first frame.
        Step(0);
    }
    std::string GetCount() const override { return HasTime() ? GetTimeText() : ""; }
    void Step(float time) override {
        MissionGoal::Step(time);
        if (!health || health->HP <= 0) End(EMissionEndType::End);
    }
    Ref<UnitHealth> health;
};

// Repairing lasts as long as the goal: it is switched on here and off in Leave, whatever the end.
// Running out of time counts as Complete, the base's default.
struct RepairGoal final : MissionGoal {
    explicit RepairGoal(const MissionMessageHelper& mission)
        : MissionGoal(mission.Seconds), vehicle(mission.VehicleIndex) {
        SetRepair(true);
    }
    void Leave() override { SetRepair(false); }
    void SetRepair(bool isRepairing) const {
        if (const Ref<VehicleSwitches> switches = VehicleSwitches::Instance())
            switches->SetRepairVehicle(vehicle, isRepairing);
    }
    int vehicle;
};

struct BringAllGoal final : MissionGoal {
    explicit BringAllGoal(const MissionMessageHelper& mission)
        : MissionGoal(mission.Seconds), mayLose(mission.NumVehicleLose) {}
    // With mayLose at 1 the first loss is borne and the second fails the goal.
    void OnVehicleDie(int vehiclesLost) override {
        if (vehiclesLost > mayLose) End(Fail);
    }
    int mayLose;
};

struct ProtectGoal final : MissionGoal {
    explicit ProtectGoal(const MissionMessageHelper& mission)
        : MissionGoal(mission.Seconds), index(mission.VehicleIndex) {}
    Ref<VehicleUnit> FindVehicle() const {
        const Ref<UnitRegister> units = UnitRegister::Instance();
        return units ? units->FindVehicleAt(index) : nullptr;
    }
    // The death may be another vehicle's, so the one at the index is looked up and asked itself.
    void OnVehicleDie(int) override {
        const Ref<VehicleUnit> vehicle = FindVehicle();
        if (vehicle && vehicle->IsDead()) End(Fail);
    }
    void OnSoldierDie() override {
        const Ref<VehicleUnit> vehicle = FindVehicle();
        // Goes on only if the vehicle is dead or has lost its whole crew.
        if (!vehicle || (!vehicle->IsDead() && !vehicle->IsAllSoldierDied)) return;
        if (!vehicle->IsDead()) vehicle->Die();  // nobody is left to drive it
        End(Fail);
    }
    int index;
};

// Here running out of time is a Fail, unlike the default, because the kills had to be made before
// that.
struct KillGoal final : MissionGoal {
    explicit KillGoal(const MissionMessageHelper& mission)
        : MissionGoal(mission.Seconds, Fail), spawners(mission.ListSpawners), wanted(mission.NumZombieKill) {}
    void OnZombieDie(int, const Ref<ZombieBase>& zombie) override {
        if (!SpawnerBase::IsFromOneOf(spawners, zombie)) return;
        ++killed;
        if (killed >= wanted) End(Complete);
    }
    std::string GetCount() const override { return L("Zombie2CLabel"_text, killed, wanted); }
    List<Ref<SpawnerBase>> spawners;
    int wanted, killed = 0;
};

struct KillAllGoal final : MissionGoal {
    KillAllGoal() : MissionGoal(0) {
        const Ref<GameManager> battle = GameManager::Instance();
        wanted = battle ? battle->GetZombieCount() : 0;
        // Without zombies at the start there would be no death to end the goal.
        if (wanted < 1) End(Complete);
    }
    void OnNewZombie() override { ++wanted; }
    void OnZombieDie(int zombiesLeft, const Ref<ZombieBase>&) override {
        ++killed;
        // After 5 of 10 it stands at 50; if ten more come, the sixth kill would give 6 * 100 / 20
        // = 30, so 50 stays.
        percent = std::max(percent, wanted > 0 ? killed * 100 / wanted : 100);  // more come, it never falls
        // The end hangs on the zombies left, not on the percentage.
        if (zombiesLeft <= 0) End(Complete);
    }
    std::string GetCount() const override { return Format(killed > 0 ? "{0:00} %" : "{0:00}%", percent); }
    int wanted = 0, killed = 0, percent = 0;
};

}  // namespace

// Message, and whatever value has no case, gets a MessageGoal, so the caller always receives a
// goal.
std::shared_ptr<MissionGoal> MissionGoal::Begin(const MissionMessageHelper& mission) {
    switch (mission.MissionMessageType) {
        case EMissionMessageType::Time: return std::make_shared<TimeGoal>(mission);
        case EMissionMessageType::UnitHealth: return std::make_shared<HealthGoal>(mission);
        case EMissionMessageType::Message: break;
        case EMissionMessageType::RepairVehicle: return std::make_shared<RepairGoal>(mission);
        case EMissionMessageType::BringAllVehicle: return std::make_shared<BringAllGoal>(mission);
        case EMissionMessageType::KillZombie: return std::make_shared<KillGoal>(mission);
        case EMissionMessageType::KillAllZombie: return std::make_shared<KillAllGoal>();
        case EMissionMessageType::ProtectVehicle: return std::make_shared<ProtectGoal>(mission);
    }
    return std::make_shared<MessageGoal>();
}

}  // namespace rovane

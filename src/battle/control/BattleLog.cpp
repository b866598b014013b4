/*
 * Prints a running account of a battle by polling it every frame, and builds a snapshot of the
 * units on request. OnLateFrame compares what the controller and the units report with what was
 * kept from earlier frames, and prints only what differs. Before play begins only set-up progress
 * appears, and the result line closes the account. The printed changes and the snapshot both take
 * a unit's state from GetActivity, so they use the same words.
 */
#include "battle/control/BattleLog.h"

#include <cstdio>
#include <utility>

#include "battle/control/Column.h"
#include "battle/control/GameManager.h"
#include "battle/control/UnitRegister.h"
#include "battle/units/soldiers/SoliderBase.h"
#include "battle/vehicles/VehicleControl.h"
#include "battle/vehicles/VehicleUnit.h"
#include "core/Format.h"
#include "core/Time.h"

namespace rovane {

static void Write(const std::string& line) {
    std::printf("%s\n", line.c_str());
}

// A vehicle's state is read from its VehicleControl, since that is where its movement states are
// kept; other units answer for themselves.
static std::string GetActivity(const UnitBase& unit) {
    if (const auto* const vehicle = dynamic_cast<const VehicleUnit*>(&unit))
        return NameOf(vehicle->vehicleControl->GetState());
    return NameOf(unit.GetState());
}

static std::string TellAwaited(const VehicleUnit& vehicle) {
    if (vehicle.vehicleControl->GetState() != VehicleMoveState::WAIT_SOLIDERS) return "";
    std::string ids;
    for (const Ref<SoliderBase>& soldier : vehicle.listSoliders)
        if (soldier && !soldier->IsDead() && !VehicleUnit::IsAboard(*soldier))
            ids += " " + std::to_string(soldier->unitID);
    const Ref<VehicleUnit> last = Column::Instance()->FindLast(vehicle.TeamID);
    // When the whole living crew is aboard, the wait is put down to the last vehicle of the team's
    // column.
    if (ids.empty() && last) ids = " " + std::to_string(last->unitID);
    return ids.empty() ? "" : " waits for" + ids;
}

List<std::string> BattleLog::TellUnits() {
    List<std::string> lines = List<std::string>::Empty();
    if (Time::GetScale() == 0) lines.Add("time stands still: a pause, or somebody speaks");
    for (const Ref<UnitBase>& unit : UnitRegister::Instance()->GetAllUnits()) {
        if (!unit) continue;
        std::string line = Format("{0} {1} {2}", unit->unitID, unit->unitType, GetActivity(*unit));
        if (unit->target) line += " -> " + std::to_string(unit->target->unitID);
        if (const auto* const vehicle = dynamic_cast<const VehicleUnit*>(unit.Get()))
            line += TellAwaited(*vehicle);
        lines.Add(line);
    }
    return lines;
}

// progress starts at -1, so even a set-up progress of 0 is printed. WriteChanges comes before the
// test for the end, so changes seen in the final frame still precede the result.
void BattleLog::OnLateFrame() {
    const Ref<GameManager> battle = GameManager::Instance();
    if (battle->GetLoadingProgress() != progress) {
        progress = battle->GetLoadingProgress();
        Write(Format("set-up: {0:F1}", progress));
    }
    if (!battle->IsPlaying() || isOver) return;
    WriteChanges();
    if ((second += Time::Delta()) >= 1) WriteLiving();
    if (!battle->IsGameOver()) return;
    isOver = true;
    Write("battleResult " + std::to_string(battle->GetBattleResult()));
}

void BattleLog::WriteChanges() {
    for (const Ref<UnitBase>& unit : UnitRegister::Instance()->GetAllUnits()) {
        if (!unit || !unit->initFinished) continue;
        // A unit seen for the first time gets the id -1 here, so it is passed over for one frame
        // and its first activity is printed in the next.
        Known& known = units[unit];
        // A newcomer's number changes in its first frames.
        if (std::exchange(known.id, unit->unitID) != unit->unitID) continue;
        const std::string activity = GetActivity(*unit);
        if (std::exchange(known.activity, activity) == activity) continue;
        const std::string& name = unit->GetObject().name;
        // The name is cut at its first bracket: "Walker(Clone)" becomes "Walker", and a name
        // without one stays whole.
        Write(Format("{0:F2} {1} {2}: {3}", Time::SinceSceneLoad(), name.substr(0, name.find('(')), known.id,
                     activity));
    }
}

void BattleLog::WriteLiving() {
    // Taking off 1 instead of setting 0 carries the rest over: 1.02 leaves 0.02, so the lines
    // don't drift away from the seconds.
    second -= 1;
    const Ref<GameManager> battle = GameManager::Instance();
    int people = 0;
    for (const Ref<UnitBase>& unit : UnitRegister::Instance()->GetCombatUnits())
        if (unit && !unit->IsDead() && unit->IsSoldierOrAllied()) ++people;
    Write(Format("{0:F0} s: {1} zombies, {2} soldiers", Time::SinceSceneLoad(), battle->GetZombieCount(),
                 people));
}

void BattleLog::Describe(Class<BattleLog>&) {}
COMPONENT(BattleLog);

}  // namespace rovane

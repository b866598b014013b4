/*
 * Throws random orders and mishaps at a column and then asks whether its vehicles are still fit to
 * use. Outing loads a campaign map, switches off what could end or disturb the drive and trims the
 * column. Muddle then acts, waits and clears zombies step by step, and ends with everything
 * unlocked and a quiet half minute. FindFault belongs after that, since it takes a vehicle still
 * under way for a fault. The outing's number seeds the generator before the first draw, and the
 * history of orders is printed along with a fault.
 */
#include <cstdlib>

#include "TestScene.h"
#include "app/TrialStart.h"
#include "battle/control/Column.h"
#include "battle/control/GameManager.h"
#include "battle/control/NavMeshUtil.h"
#include "battle/control/UnitRegister.h"
#include "battle/scripting/Pausable.h"
#include "battle/scripting/switches/VehicleSwitches.h"
#include "battle/scripting/triggers/HoldingVehicleTrigger.h"
#include "battle/touch/GridSnapHelper.h"
#include "battle/units/soldiers/SoliderBase.h"
#include "battle/vehicles/VehicleControl.h"
#include "battle/vehicles/VehicleUnit.h"
#include "battle/zombies/ZombieBase.h"
#include "core/Format.h"
#include "core/Random.h"
#include "engine/navigation/NavObstacle.h"
#include "engine/resources/Resources.h"
#include "engine/services/Device.h"

namespace rovane {
namespace {

/// A column alone on a map of the campaign: nobody attacks it, and no clock ends the battle.
class Outing : public TestScene {
public:
    Outing(const std::string& map, int seed) {
        AllowErrors();  // many orders lead nowhere
        Random::Seed(std::uint64_t(seed));
        Resources::SetFolder("content");
        Scenes::Load("Trial");
        Advance(0.5f);
        Scenes::Find<TrialStart>()->Play(map);
        while (!BattleState::IsBattleOn()) Frame();
        column = Column::Instance();
        switches = VehicleSwitches::Instance();
        GameManager::Instance()->LoseWhenAllVehicleDie = false;
        for (const Ref<Component>& part : Scenes::FindAll<Component>(true))
            if (dynamic_cast<Pausable*>(part.Get())) part->SetEnabled(false);
        // Holding zones may keep a vehicle for 5 seconds at most: 20 becomes 5, while 3 stays 3.
        // That ends well within the 30 quiet seconds of Muddle, so no zone is mistaken for a
        // vehicle that is stuck.
        for (const Ref<HoldingVehicleTrigger>& zone : Scenes::FindAll<HoldingVehicleTrigger>(true))
            zone->TimeBlockVehicle = std::min(zone->TimeBlockVehicle, 5.0f);
        SendZombiesAway();
        vehicles = column->GetPlayerVehicles();
        // Random::Int leaves out its upper bound, so 2 to 4 vehicles remain. Of five with a draw
        // of 3, two die; without a surplus the loop does not run. Those lost here also leave the
        // list, so that no order is wasted on them.
        for (int surplus = vehicles.Count() - Random::Int(2, 5); surplus > 0; --surplus) {
            vehicles.Last()->Die();
            vehicles.RemoveAt(vehicles.Count() - 1);
        }
        Advance(2);
    }

    void Muddle(int steps) {
        for (; steps > 0; --steps) {
            Note(DoAnything());
            // Int(0, 3) gives 0, 1 or 2: about every third order has 6 seconds to play out, and
            // the others are overtaken by the next one within 2 seconds.
            Advance(Random::Int(0, 3) == 0 ? 6 : Random::Float(0, 2));
            SendZombiesAway();
        }
        // Locks given by DoAnything may still stand here and would be reported as faults. Stuns
        // need no such help, since they last 6 seconds at most and run out during the wait.
        switches->UnLockAllVehicles();
        Advance(30);
    }

    /// What is wrong with the column after a quiet half minute; nothing is empty.
    std::string FindFault() {
        for (const Ref<VehicleUnit>& vehicle : vehicles)
            if (const std::string fault = vehicle ? FindFault(*vehicle) : ""; !fault.empty())
                return vehicle->VehicleName + " " + std::to_string(vehicle->VIndex + 1) + fault + history;
        return "";
    }

private:
    static void SendZombiesAway() {
        // Runs over a copy, because unregistering takes units out of the register's own list. A
        // zombie leaves the register before its object is destroyed, so that nobody is left aiming
        // at it.
        for (const Ref<UnitBase>& zombie : UnitRegister::Instance()->GetZombieUnits().Copy()) {
            UnitRegister::Instance()->UnregisterUnit(zombie);
            Destroy(&zombie->GetObject());
        }
    }

    void Note(const std::string& what) { history += "\n  " + what; }

    static Vec3 PickPlace(Vec3 around, int reach) {
        return around + Vec3(float(Random::Int(-reach, reach)), 0, float(Random::Int(-reach, reach)));
    }

    std::string DoAnything() {
        const int place = Random::Int(0, vehicles.Count());
        const Ref<VehicleUnit> vehicle = vehicles[place];
        // Vehicles lost on the way stay in the list, so a draw may hit a dead one; the step then
        // passes without an order.
        if (!vehicle || vehicle->IsDead()) return "nothing";
        const std::string name = std::to_string(vehicle->VIndex + 1);
        // The draw is 0 to 39, so the borders below are weights out of 40: 12 for moving one
        // vehicle, 12 for moving all, 5 for a stun, 3 each for lock and unlock, 2 for the seating,
        // and 1 each for the loss of a crew, a vehicle or a single soldier.
        const int what = Random::Int(0, 40);
        if (what < 12) {
            const Vec3 to = PickPlace(vehicle->GetObject().GetPosition(), 30);
            column->SelectVehicle(vehicle);
            column->MoveTo(to, true);
            return Format("{0} to {1}, {2}", name, to.x, to.z);
        }
        if (what < 24) {
            const Vec3 to = PickPlace(vehicle->GetObject().GetPosition(), 30);
            if (!column->IsAllSelected()) column->SelectAllVehicles();
            column->MoveTo(to, true);
            return Format("all to {0}, {1}", to.x, to.z);
        }
        if (what < 29) {
            const float seconds = Random::Float(0.1f, 6);
            vehicle->SetRepair(1, seconds);
            return Format("{0} stunned for {1}", name, seconds);
        }
        // The switches for locks count vehicles from one, VIndex from zero. The comma gives the
        // order first and then returns its description.
        if (what < 32) return switches->LockVehicle(vehicle->VIndex + 1), "lock " + name;
        if (what < 35) return switches->UnLockVehicle(vehicle->VIndex + 1), "unlock " + name;
        if (what < 37) {
            vehicle->SwitchLayout(ELayoutVehicle(Random::Int(0, 3)));
            return name + " sits otherwise";
        }
        if (what == 37) {
            for (const Ref<SoliderBase>& soldier : vehicle->listSoliders.Copy())
                if (soldier) soldier->Die();
            return "the crew of " + name + " falls";
        }
        if (what == 38) return vehicle->Die(), name + " is lost";
        for (const Ref<SoliderBase>& soldier : vehicle->listSoliders.Copy())
            if (soldier && !soldier->IsDead()) return soldier->Die(), "one of " + name + " falls";
        return "nothing";
    }

    std::string FindFault(VehicleUnit& vehicle) {
        if (vehicle.IsDead()) return "";
        VehicleControl& control = *vehicle.vehicleControl;
        if (control.IsUnderway()) return " does not park";
        // Without a crew a vehicle stays locked even after UnLockAllVehicles. It is therefore only
        // asked not to be selected, and is spared the checks below, which hold for manned ones.
        if (!vehicle.IsManned())
            return control.VehicleSelectPlane->IsActive() ? " is selected, and empty" : "";
        if (control.GetState() != VehicleMoveState::STOP) return " is held for ever";
        if (!control.obstacle->IsEnabled()) return " can be driven through";
        for (const Ref<SoliderBase>& soldier : vehicle.listSoliders)
            if (soldier && !soldier->IsDead() && !soldier->isCanAttackMove && VehicleUnit::IsAboard(*soldier))
                return " does not let out its crew";
        // Comes last because it drives the vehicle away, while the checks above look at it as it
        // stood after the quiet time.
        return Obeys(vehicle) ? "" : " does not obey";
    }

    /// Sends it to a free cell near by.
    bool Obeys(VehicleUnit& vehicle) {
        const Vec3 from = vehicle.GetObject().GetPosition();
        const VehicleControl& control = *vehicle.vehicleControl;
        for (int tries = 0; tries < 200; ++tries) {
            const Vec3 to = GridSnapHelper::SnapToGrid(PickPlace(from, 15));
            // A target nearer than 6 is passed over, so that whoever gets there has certainly gone
            // the 2 units that count as having left. Taken cells and places without a complete way
            // are passed over too, since staying put would then prove nothing.
            if (Distance(from, to) < 6 || control.IsCellOccupied(to) || control.IsCellCrowded(to)) continue;
            const Nav::Filter filter = control.GetNavFilter();
            if (!NavMeshUtil::SnapToNavMesh(to, filter)) continue;
            if (Nav::GetReach(from, to, filter) != Nav::Path::Complete) continue;
            column->SelectVehicle(&vehicle);
            column->MoveTo(to, true);
            Note(Format("last, {0} to {1}, {2}", vehicle.VIndex + 1, to.x, to.z));
            // There are two waits, up to 600 frames to get away and up to 900 to park. Right after
            // the order the vehicle may not be under way yet, and a single wait for parking could
            // end at once.
            for (int i = 0; i < 600 && Distance(from, vehicle.GetObject().GetPosition()) < 2; ++i) Frame();
            const bool hasLeft = Distance(from, vehicle.GetObject().GetPosition()) >= 2;
            for (int i = 0; i < 900 && control.IsUnderway(); ++i) Frame();
            return hasLeft && !control.IsUnderway();
        }
        return true;  // walled in
    }

    Ref<Column> column;
    Ref<VehicleSwitches> switches;
    Column::Vehicles vehicles;
    std::string history;
};

// Text that is not a number reads as 0, which for OUTINGS means that no outing is played.
int ReadNumber(const char* name, int usual) {
    const char* const set = std::getenv(name);
    return set ? std::atoi(set) : usual;
}

}  // namespace

/// `tools/outings.sh` plays a thousand of them.
TEST(Column, stands_ready_after_whatever_has_happened_to_it) {
    constexpr const char* Maps[] = {"C2L1", "C2L2", "C3L2", "C3L3"};
    const int first = ReadNumber("FIRST_OUTING", 1), count = ReadNumber("OUTINGS", 4);
    for (int seed = first; seed < first + count; ++seed) {
        // The usual outings 1 to 4 play C2L2, C3L2, C3L3 and C2L1, so each map comes once.
        const char* const map = Maps[seed % 4];
        Outing outing(map, seed);
        outing.Muddle(20);
        EXPECT_EQ(outing.FindFault(), "") << map << ", outing " << seed;
    }
}

}  // namespace rovane

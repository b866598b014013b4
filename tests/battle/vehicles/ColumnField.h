/*
 * Builds a small battle from a JSON scene and gives tests short calls for driving the vehicles in
 * it. The constructor loads the sample tables, writes a spawn point and a vehicle record for each
 * name, loads the scene and runs frames until the battle plays. A test then gives orders through
 * the column, lets frames pass until some condition holds, and reads place, angle or state from
 * the vehicle. Vehicles are addressed by index and looked up in the register anew at each call.
 */
#pragma once

#include <algorithm>

#include "app/StartedApp.h"
#include "battle/control/Column.h"
#include "battle/control/GameManager.h"
#include "battle/control/UnitRegister.h"
#include "battle/control/UnitSpawner.h"
#include "battle/scripting/switches/VehicleSwitches.h"
#include "battle/touch/TouchDrawingInput.h"
#include "battle/units/UnitHealth.h"
#include "battle/units/soldiers/SoliderBase.h"
#include "battle/vehicles/VehicleControl.h"
#include "battle/vehicles/VehicleUnit.h"
#include "core/Format.h"
#include "data/GameConfig.h"
#include "data/SampleTables.h"
#include "engine/navigation/NavAgent.h"
#include "engine/navigation/NavObstacle.h"
#include "engine/physics/BoxCollider.h"

namespace rovane {

/// A battle that has begun on flat ground of 90 by 90 metres. These vehicles, each with two soldiers, stand
/// in a row at z = 0, 6 metres apart, the first at x = 0, or at these places. They look north, and nothing is
/// selected.
class ColumnField : public StartedApp {
public:
    explicit ColumnField(const std::vector<std::string>& names = {"Sedan_B1"},
                         const std::string& scenery = "", const std::string& settings = "",
                         const std::vector<Vec3>& places = {}) {
        Single<GameConfig>().LoadAll(SampleTables());
        std::string records, points, starts;
        for (std::size_t i = 0; i < names.size(); ++i) {
            // Empty for the first entry, so that the two lists stay valid JSON.
            const std::string comma = i ? ", " : "";
            records += comma + R"({"VehicleName": ")" + names[i] + R"(", "Level": 1, "ListSoliders": [
                {"WeaponName": "BLUNT_BASIC1", "Level": 1}, {"WeaponName": "HANDGUN_BASIC1", "Level": 1}]})";
            points += comma + Format("\"@start{0}\"", int(i));
            // Without places the third vehicle, i = 2, stands at x = 12. Otherwise there must be a
            // place for each name, and its y is ignored.
            const Vec3 place = places.empty() ? Vec3(6 * i, 0, 0) : places[i];
            // Begins with a comma even for the first one, because it follows the mesh object in
            // the list.
            starts += Format(R"(, {"id": "start{0}", "pos": [{1}, 0, {2}]})", int(i), place.x, place.z);
        }
        // The settings land behind the last entry of the manager's set and the scenery behind the
        // ground, so either must begin with a comma unless it is empty. The ground box is 1 high
        // with its middle at -0.5, which puts its top at y = 0.
        Load(R"({"objects": [
            {"id": "camera", "tag": "MainCamera", "pos": [0, 40, -23], "components": [{"is": "Camera"}]},
            {"id": "battle", "components": [
                {"is": "GameManager", "set": {"cam3D": "@camera", "NavmeshSurfaceObject": "@mesh",
                    "DontUseGamerData": true, "LoseWhenAllVehicleDie": false, "VehicleSpawnPoints": [)" +
             points + R"(], "ListVehicleData": [)" + records + "]" + settings + R"(}},
                {"is": "TouchDrawingInput"}]},
            {"id": "mesh", "components": [
                {"is": "NavSurface", "set": {"agentType": 0}}, {"is": "NavSurface", "set": {"agentType": 1}}],
             "children": [{"id": "ground", "layer": "Background", "components": [
                {"is": "BoxCollider", "set": {"center": [0, -0.5, 0], "size": [90, 1, 90]}}]})" +
             scenery + "]}" + starts + "]}");
        battle = GameManager::Instance();
        touch = TouchDrawingInput::Instance();
        column = Column::Instance();
        // Gives up after 100 frames without failing; a test would then notice by its own checks.
        for (int i = 0; i < 100 && !battle->IsPlaying(); ++i) Frame();
        column->DeselectAll();
        Advance(1.5f);  // parked, the crews beside their vehicles
    }

    /// A house of this size.
    static std::string Wall(Vec3 place, Vec3 size) {
        // Starts with a comma so that it can be passed as scenery, also several in a row.
        // StandsInWall finds such houses by the "wall" their names begin with.
        return Format(R"(, {"id": "wall{0}_{1}", "pos": [{0}, 0, {1}], "components": [
            {"is": "BoxCollider", "set": {"size": [{2}, 4, {3}]}}]})",
                      place.x, place.z, size.x, size.z);
    }

    VehicleUnit& Vehicle(int index = 0) const { return *UnitRegister::Instance()->GetVehicles()[index]; }
    VehicleControl& Control(int index = 0) const { return *Vehicle(index).vehicleControl; }
    Vec3 Place(int index = 0) const { return Vehicle(index).GetObject().GetPosition(); }
    float Yaw(int index = 0) const { return Angles(Vehicle(index).GetObject().GetRotation()).y; }
    const Solid& Body(int index = 0) const { return Vehicle(index).GetBoxCollider()->GetSolid(); }
    bool StandsInWall(int index = 0) const {
        return std::ranges::any_of(Scenes::FindAll<BoxCollider>(), [&](const Ref<BoxCollider>& box) {
            return box->GetObject().name.starts_with("wall") && box->GetSolid().Touches(Body(index));
        });
    }

    // MoveTo names no vehicle, so the selection has to come first.
    void Send(int index, Vec3 point) {
        column->SelectVehicle(&Vehicle(index));
        column->MoveTo(point, true);
    }
    void SendAll(Vec3 point) {
        if (!column->IsAllSelected()) column->SelectAllVehicles();
        column->MoveTo(point, true);
    }
    /// Plays until it holds; false when it does not within so many seconds.
    template <class Test>
    bool PlayUntil(Test test, float seconds = 20) {
        // Counts in frames of a thirtieth: 0.5 seconds are 15 frames. The test is asked before
        // each frame, so one that already holds costs no frame. When it holds, it is asked once
        // more for the result, which matters to tests that count something.
        for (int left = int(seconds * 30); left > 0 && !test(); --left) Frame();
        return test();
    }
    bool PlayUntilParked(int index = 0) {
        // A vehicle that has just got its order is still in STOP, and the wait below would end at
        // once. The result is dropped on purpose: one that never sets off is judged by the next
        // line alone.
        PlayUntil([&] { return Control(index).GetState() == VehicleMoveState::FORWARD; }, 5);
        const bool isParked = PlayUntil([&] { return Control(index).GetState() == VehicleMoveState::STOP; });
        Advance(2);  // slides onto its cell, turns, lets the crew out
        return isParked;
    }

    Ref<GameManager> battle;
    Ref<TouchDrawingInput> touch;
    Ref<Column> column;
};

MATCHER_P2(IsNear, point, tolerance, "") {
    return Distance(Vec3(arg), Vec3(point)) <= tolerance;
}

}  // namespace rovane

/*
 * Sets up a small battle that tests can play in. The constructor loads the sample tables, then a
 * scene with a camera, level ground, two navigation surfaces and the GameManager, and runs frames
 * until play has begun. Put and Arm then add plain units and weapons to it, running a frame after
 * adding their components so that these can start.
 */
#pragma once

#include "app/StartedApp.h"
#include "battle/control/Column.h"
#include "battle/control/GameManager.h"
#include "battle/control/UnitRegister.h"
#include "battle/control/UnitSpawner.h"
#include "battle/scripting/switches/VehicleSwitches.h"
#include "battle/units/UnitHealth.h"
#include "battle/units/weapons/UnitWeapon.h"
#include "core/Format.h"
#include "data/GameConfig.h"
#include "data/SampleTables.h"
#include "data/player/BattleVehicleData.h"

namespace rovane {

/// A battle that has begun on an empty field. `column` is the text of its vehicles.
class BattleField : public StartedApp {
public:
    // `column` is pasted into the scene as it stands, so it must be a complete JSON list. The
    // default is a battle without vehicles.
    explicit BattleField(const std::string& column = "[]") {
        Single<GameConfig>().LoadAll(SampleTables());
        // The ground box is 1 high with its centre at -0.5, so its surface is at height 0 and
        // reaches 40 units from the origin each way.
        Load(R"({"objects": [
            {"id": "camera", "tag": "MainCamera", "pos": [0, 40, -20], "components": [{"is": "Camera"}]},
            {"id": "mesh", "components": [{"is": "NavSurface"}, {"is": "NavSurface", "set": {"agentType": 1}}],
             "children": [
                {"id": "ground", "layer": "Background", "components": [
                    {"is": "BoxCollider", "set": {"center": [0, -0.5, 0], "size": [80, 1, 80]}}]}]},
            {"id": "battle", "components": [{"is": "GameManager", "set": {"cam3D": "@camera", "NavmeshSurfaceObject": "@mesh",
                "ListVehicleData": )" +
             column + "}}]}]}");
        battle = GameManager::Instance();
        // Gives up after 100 frames, so that a battle which does not start cannot hang the run.
        for (int i = 0; i < 100 && !battle->IsPlaying(); ++i) Frame();
    }

    /// Somebody of this kind with 100 hit points who does nothing himself. `fields` are those of UnitBase.
    Ref<UnitBase> Put(UnitType kind, Vec3 place, const std::string& fields = "") {
        // Only zombies get the Zombie layer. Walls, obstacles and other kinds share the layer of
        // the soldiers.
        const std::string json = R"({"id": "unit", "pos": [)" +
                                 Format("{0}, {1}, {2}", place.x, place.y, place.z) + R"(], "layer": ")" +
                                 (kind == UnitType::ZOMBIE ? "Zombie" : "Solider") + R"(", "components": [
                {"is": "SphereCollider", "set": {"radius": 0.4}},
                {"is": "UnitHealth", "set": {"HP": 100, "MaxHP": 100}},
                {"is": "UnitBase", "set": {"unitType": ")" +
                                 NameOf(kind) + "\"" + (fields.empty() ? "" : ", ") + fields + "}}]}";
        // `fields` is written without a leading comma, as in `"TeamID": 0`, since one is put in
        // when it is not empty.
        const Ref<UnitBase> unit = Load(json)[0]->Get<UnitBase>();
        Frame();
        return unit;
    }

    /// Gives a unit a weapon of the tables, as the one in its hands.
    Ref<UnitWeapon> Arm(const Ref<UnitBase>& unit, const std::string& weapon) {
        // The weapon hangs on the unit as a child at its own origin. `weapon` must be a name in
        // the loaded tables, and is taken at level 1.
        const Ref<Object> body = NewObject("weapon", &unit->GetObject());
        body->SetLocalPosition(Vec3(0));
        unit->unitWeapon = body->Add<UnitWeapon>();
        Frame();
        unit->unitWeapon->InitFromConfig(Single<GameConfig>().m_weaponCfg.Find(weapon),
                                         BattleWeaponData(weapon, 1));
        unit->unitWeapon->ResetAmmo();
        return unit->unitWeapon;
    }

    Ref<GameManager> battle;
};

}  // namespace rovane

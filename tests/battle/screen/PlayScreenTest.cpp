/*
 * Exercises the battle screen over a small column: goals, vehicle buttons, aimed weapons, signs,
 * health bars, floating words and the view that follows the column. ShownField brings the column,
 * the texts and the screen. SignField adds the interface and a tilted camera for tests that
 * compare positions, and Goals raises mission messages and gathers their ends in one string. Tests
 * act on the battle, a button or the touch feed and then mostly let frames pass before they read
 * labels, alphas or positions; where they read at once, the screen has to answer within the call.
 */
#include "battle/screen/PlayScreen.h"

#include <algorithm>

#include "app/pools/PooledObject.h"
#include "battle/control/ColumnInView.h"
#include "battle/screen/BesideFight.h"
#include "battle/screen/UnitHealthProgressBar.h"
#include "battle/scripting/SpawnerBase.h"
#include "battle/scripting/mission/MissionMessageHelper.h"
#include "battle/touch/ManualWeaponAim.h"
#include "battle/vehicles/ColumnField.h"
#include "battle/vehicles/LayoutVehicleBase.h"
#include "battle/zombies/ZombieBase.h"
#include "core/FileTools.h"
#include "core/Texts.h"
#include "data/player/BattleVehicleData.h"
#include "engine/camera/Gestures.h"
#include "engine/camera/TouchCamera.h"
#include "engine/input/Input.h"
#include "engine/input/InputFeed.h"
#include "engine/render/Camera.h"
#include "engine/render/Screen.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Sprite.h"
#include "engine/widgets/Toggle.h"
#include "engine/widgets/Widget.h"
#include "ui/ScreenManager.h"

namespace rovane {
namespace {

/// A column in battle, with the battle's screen over it.
struct ShownField : ColumnField {
    explicit ShownField(const std::vector<std::string>& names = {"Sedan_B1", "SUV_B1"}) : ColumnField(names) {
        // The checks compare finished words, such as "Clear the bend" for Goal_C1L1, so both
        // tables have to be merged before a test asks for a goal or a weapon's name.
        for (const char* table : {"GUI", "InGameMessage"})
            Texts::Merge(
                ReadFile(std::string("content/texts/Localization/Localization_") + table + ".json").value());
        screen = ScreenManager::Find<PlayScreen>();
    }
    // Paths start below the screen's "safe" child. Parts such as "aiming/weapons" and "hud" are
    // looked up from the screen's object instead.
    Ref<Object> Part(const std::string& path) const { return screen->GetObject().FindChild("safe/" + path); }
    // Hands out the label's own string by reference, so a test can keep it and see later changes
    // without asking again.
    const std::string& TextOf(const std::string& path) const { return Part(path)->Get<Label>()->GetText(); }

    // The zombie appears about 42 m from the origin and gets one frame to start before a caller
    // kills, moves or disables it.
    Ref<ZombieBase> AddZombie() {
        ZombieSpawn spawn;
        spawn.position = {-30, 0, -30};
        const Ref<ZombieBase> zombie = UnitSpawner::SpawnZombie(spawn)->Get<ZombieBase>();
        Frame();
        return zombie;
    }
    void Lose(int vehicle) { Vehicle(vehicle).Die(); }
    void LoseCrew(int vehicle) {
        // Walks over a copy, because a death may change the crew's list during the loop.
        for (const Ref<SoliderBase>& soldier : Vehicle(vehicle).listSoliders.Copy()) soldier->Die();
    }

    Ref<PlayScreen> screen;
};

/// The camera stands 23 m south of the first vehicle and looks down on it.
struct SignField : ShownField {
    SignField() {
        interface = Load(R"({"id": "UI", "use": "GUI/UI"})")[0];
        // Signs and touches are compared in the interface's space, so the screen is hung into its
        // container and its own scale is set to one, which leaves its size to the parents.
        screen->GetObject().SetParent(interface->FindChild("ScreenContainer"), false);
        screen->GetObject().SetLocalScale(Vec3(1));
        Object& camera = battle->cam3D->GetObject();
        // Tilted 60 degrees downwards, the view shows a larger z higher up and a larger x further
        // right. The sides that the sign tests expect rest on this.
        camera.SetRotation(Euler(60, 0, 0));
        camera.Add<Gestures>();
        camera.Add<TouchCamera>()->cameraAxes = CameraPlaneAxes::XZ_TOP_DOWN;
    }
    // Returns the sign, not the place. The distance is switched on so that a test can tell by the
    // words whether it is shown.
    Ref<Object> Mark(Vec3 point) {
        const Ref<Object> place = NewObject("place");
        place->SetPosition(point);
        IndicatorLook look;
        look.showsDistance = true;
        return screen->ShowIndicator(look, place);
    }
    /// On the sign's own plane.
    Vec3 WhereSeen(Vec3 point, const Object& sign) const {
        // Goes through the viewport, which both cameras share as a measure: from the battle's
        // camera to the one that draws the sign's layer. The result can then be compared with the
        // sign's position.
        return Camera::ForLayer(sign.GetLayer())->FromViewport(battle->cam3D->ToViewport(point));
    }

    Ref<Object> interface;
};

struct Goals : ShownField {
    /// Shows a goal; `ended` tells how it ends.
    void Ask(EMissionMessageType type, const std::string& fields) {
        // The fields are pasted in as bare JSON pairs, after a comma if there are any, so
        // "NumZombieKill": 2 simply follows the type. An empty string leaves no comma behind.
        mission =
            Add<MissionMessageHelper>(R"({"Message": "Goal_C1L1", "MissionMessageType": ")" + NameOf(type) +
                                      "\"" + (fields.empty() ? "" : ", ") + fields + "}");
        // The listeners have to be there before Show, as a goal with nothing left to do may end
        // very early. Names are appended and not cleared by a new Ask, so two goals completed in a
        // row read "CompleteComplete" and an end told twice would show.
        mission->EventOnMissionEnd.Add(mission, [this] { ended += "End"; });
        mission->EventOnMissionComplete.Add(mission, [this] { ended += "Complete"; });
        mission->EventOnMissionFail.Add(mission, [this] { ended += "Fail"; });
        if (type == EMissionMessageType::UnitHealth) {
            // 10.3 of 20 is expected as "11 / 20", so a fraction of health has to be rounded up.
            mission->UHealth = Add<UnitHealth>(R"({"HP": 10.3, "MaxHP": 20})");
            mission->UHealth->SetEnabled(false);
        }
        mission->Show();
    }
    Ref<MissionMessageHelper> mission;
    std::string ended;
};

}  // namespace

TEST(PlayScreen, goals_wait_until_a_shout_has_been_read) {
    Goals goals;
    goals.Ask(EMissionMessageType::Message, "");
    const Ref<Widget> panels = goals.Part("goals")->Get<Widget>();
    EXPECT_EQ(panels->alpha, 1);
    goals.screen->ShowGameMessage("Event_Clear", 2);
    EXPECT_EQ(panels->alpha, 0);
    EXPECT_TRUE(Scenes::Find("shout"));
    // A little longer than the two seconds the shout was given.
    goals.Advance(2.2f);
    EXPECT_EQ(panels->alpha, 1);
    EXPECT_FALSE(Scenes::Find("shout"));
    goals.screen->ShowGameMessage("Event_Clear", 2);
    // Calling the shout off has to bring the goals back within the call, as no frame passes before
    // the check.
    goals.screen->HideGameMessage();
    EXPECT_EQ(panels->alpha, 1) << "it was called off";
}

TEST(PlayScreen, a_refusal_is_not_told_again_in_the_next_battle) {
    ShownField field;
    field.screen->ShowRefusal("No way there", Vec3(0));
    field.screen->ShowResult(false, 0, LoseType::LOSE);
    // Going inactive and active again stands for the change of battles. The screen object is kept,
    // so a refusal still on it would be seen again unless it is cleared on the way.
    field.screen->OnDeactive();
    field.screen->OnActive();
    EXPECT_FALSE(field.Part("refusal")->IsActive());
}

TEST(Goals, each_kind_shows_how_it_goes_and_knows_its_end) {
    using enum EMissionMessageType;
    struct Case {
        EMissionMessageType type;
        std::string fields;
        std::string panel, shows;
        void (*happens)(Goals&);
        std::string end;
    };
    // A countdown first reads a second below its length: 90 seconds give 01:29 and 5 give 00:04.
    // What running out of time means depends on the kind: Time merely ends, KillZombie fails and
    // ProtectVehicle completes. The last two cases do nothing, because a goal without zombies or
    // without seconds is over by itself.
    const Case cases[] = {
        {Time, R"("Seconds": 90)", "goals/goalTime/rows/bar", "01:29",
         [](Goals& field) { field.Advance(91); }, "End"},
        {UnitHealth, "", "goals/goalHealth/rows/bar", "11 / 20",
         [](Goals& field) { field.mission->UHealth->HP = 0; }, "End"},
        {Message, "", "goals/goalMessage/rows/words/message", "Clear the bend",
         [](Goals& field) { field.mission->HideComplete(); }, "Complete"},
        {RepairVehicle, R"("Seconds": 5, "VehicleIndex": 1)", "goals/goalRepair/rows/bar", "00:04",
         [](Goals& field) {
             // The goal itself puts the vehicle into repair. Six seconds are more than the five
             // asked for, so by then it has to be released.
             EXPECT_EQ(field.Control(1).GetState(), VehicleMoveState::REPAIR);
             field.Advance(6);
             EXPECT_NE(field.Control(1).GetState(), VehicleMoveState::REPAIR);
         },
         "Complete"},
        {BringAllVehicle, R"("NumVehicleLose": 1)", "homeward/goalBring/rows/words/message", "Clear the bend",
         [](Goals& field) {
             // With NumVehicleLose at 1 the first loss is allowed and the second fails the goal.
             // The frame between them gives a goal that fails too early the chance to show it.
             field.Lose(0);
             field.Frame();
             EXPECT_EQ(field.ended, "") << "one may be lost";
             field.Lose(1);
         },
         "Fail"},
        {KillZombie, R"("NumZombieKill": 2, "Seconds": 3)", "goals/goalKill/rows/words/count", "0 / 2",
         [](Goals& field) { field.Advance(4); }, "Fail"},
        {KillZombie, R"("NumZombieKill": 1)", "goals/goalKill/rows/words/count", "0 / 1",
         [](Goals& field) { field.AddZombie()->Die(); }, "Complete"},
        {ProtectVehicle, R"("Seconds": 5, "VehicleIndex": 1)", "goals/goalProtect/rows/bar", "00:04",
         [](Goals& field) { field.Advance(6); }, "Complete"},
        {ProtectVehicle, R"("VehicleIndex": 1)", "goals/goalProtect/rows/words/message", "Clear the bend",
         [](Goals& field) {
             // The vehicle itself takes no damage here; the loss of its whole crew has to count as
             // its death and so fail the goal.
             field.LoseCrew(1);
             EXPECT_TRUE(field.Vehicle(1).IsDead()) << "nobody is left to drive it";
         },
         "Fail"},
        {KillAllZombie, "", "goals/goalKillAll/rows/words/count", "00%", [](Goals&) {}, "Complete"},
        {Time, "", "goals/goalTime/rows/words/message", "Clear the bend", [](Goals&) {}, "End"},
    };
    for (const Case& each : cases) {
        SCOPED_TRACE(NameOf(each.type) + " " + each.fields);
        Goals field;
        field.Ask(each.type, each.fields);
        // Read before any frame has passed, so Show has to fill the panel by itself.
        EXPECT_EQ(field.TextOf(each.panel), each.shows);
        each.happens(field);
        // Some ends are found by looking, not told by an event: HP that is just set to 0 needs a
        // frame to be noticed.
        field.Frame();
        EXPECT_EQ(field.ended, each.end);
    }
}

TEST(Goals, more_zombies_never_take_back_what_was_achieved) {
    Goals field;
    std::vector<Ref<ZombieBase>> zombies;
    // These four stand there before the goal is asked for and still count for it: two deaths of
    // four make 50 %.
    for (int i = 0; i < 4; ++i) zombies.push_back(field.AddZombie());
    field.Ask(EMissionMessageType::KillAllZombie, "");
    const std::string& shown = field.TextOf("goals/goalKillAll/rows/words/count");
    zombies[0]->Die();
    zombies[1]->Die();
    EXPECT_EQ(shown, "50 %");
    // Now there are eight, and a third death would make 37.5 %. The figure may not fall, so 50 %
    // stays until the true share is higher.
    for (int i = 0; i < 4; ++i) zombies.push_back(field.AddZombie());
    zombies[2]->Die();  // 3 of 8
    EXPECT_EQ(shown, "50 %");
    for (std::size_t i = 3; i < zombies.size(); ++i) zombies[i]->Die();
    EXPECT_EQ(shown, "100 %");
    EXPECT_EQ(field.ended, "Complete");
}

TEST(Goals, a_new_one_waits_until_the_former_has_left) {
    Goals field;
    field.Ask(EMissionMessageType::Message, "");
    field.mission->HideComplete();
    // Both goals are of one kind and so share this panel, which is why the second has to wait.
    const Ref<Object> panel = field.Part("goals/goalMessage");
    field.Advance(0.5f);
    field.Ask(EMissionMessageType::Message, "");
    field.Advance(0.5f);
    // One second after the first goal's end its panel is back at 0, the height at which it is
    // hidden. A second later the waiting goal has brought it down by more than 50.
    EXPECT_EQ(panel->GetLocalPosition().y, 0) << "out of view";
    field.Advance(1);
    EXPECT_LT(panel->GetLocalPosition().y, -50);
}

TEST(Goals, of_one_kind_in_a_row_count_from_nothing) {
    Goals field;
    field.Ask(EMissionMessageType::KillZombie, R"("NumZombieKill": 2)");
    const std::vector<Ref<ZombieBase>> zombies{field.AddZombie(), field.AddZombie(), field.AddZombie(),
                                               field.AddZombie()};
    // These two deaths complete the first goal and may not be carried over into the next one.
    zombies[0]->Die();
    zombies[1]->Die();
    EXPECT_EQ(field.ended, "Complete");
    field.Ask(EMissionMessageType::KillZombie, R"("NumZombieKill": 2)");
    // This death falls after the second goal was asked for but before it is shown. It must not
    // complete the first goal again, and it has to be found in the second one's count, as "1 / 2".
    zombies[2]->Die();  // while the former goal is still leaving
    EXPECT_EQ(field.ended, "Complete");
    field.Advance(2);
    EXPECT_EQ(field.TextOf("goals/goalKill/rows/words/count"), "1 / 2");
    zombies[3]->Die();
    EXPECT_EQ(field.ended, "CompleteComplete");
}

TEST(Goals, go_on_while_the_screen_is_hidden) {
    Goals field;
    field.Ask(EMissionMessageType::Time, R"("Seconds": 10)");
    // A hidden screen must not stop the clock. Four seconds and one frame leave just under six of
    // the ten, which reads 00:05.
    field.screen->GetObject().SetActive(false);
    field.Advance(4);
    field.screen->GetObject().SetActive(true);
    field.Frame();
    EXPECT_EQ(field.TextOf("goals/goalTime/rows/bar"), "00:05");
    field.screen->GetObject().SetActive(false);
    // With the seconds before, this passes the ten, so the end has to be told while nothing is
    // shown.
    field.Advance(7);
    EXPECT_EQ(field.ended, "End");

    field.screen->GetObject().SetActive(true);
    // Leaves the ended goal time to go before the next one is asked for.
    field.Advance(2);
    field.Ask(EMissionMessageType::KillZombie, R"("NumZombieKill": 3)");
    field.AddZombie()->Die();
    field.screen->GetObject().SetActive(false);
    // One zombie dies in view and one while the screen is hidden; both have to be in the count
    // after the first frame back.
    field.AddZombie()->Die();
    field.screen->GetObject().SetActive(true);
    field.Frame();
    EXPECT_EQ(field.TextOf("goals/goalKill/rows/words/count"), "2 / 3");
    field.screen->GetObject().SetActive(false);
    // The third of three dies out of view as well, and the goal has to complete without the
    // screen.
    field.AddZombie()->Die();
    field.Frame();
    EXPECT_EQ(field.ended, "EndComplete");
}

TEST(Goals, leave_nothing_to_the_next_battle) {
    Goals field;
    field.Ask(EMissionMessageType::KillZombie, R"("NumZombieKill": 1)");
    field.AddZombie()->Die();
    // The mark sits on a panel that is used again, so one left over would show the next goal as
    // done from the start.
    const Ref<Object> done = field.Part("goals/goalKill")->FindChild("done");
    EXPECT_TRUE(done->IsActive());
    // No time passes after the kill, so the change of battles finds the finished goal still on its
    // panel. The new one has to start at 0 of 9 all the same.
    field.screen->OnDeactive();
    field.screen->OnActive();
    field.Ask(EMissionMessageType::KillZombie, R"("NumZombieKill": 9)");
    EXPECT_EQ(field.TextOf("goals/goalKill/rows/words/count"), "0 / 9");
    EXPECT_FALSE(done->IsActive());
}

TEST(VehicleBar, shows_what_is_selected_and_what_becomes_of_each_vehicle) {
    ShownField field;
    const auto button = [&](const std::string& name) { return field.Part("vehicles/buttons/" + name); };
    const auto isOn = [&](const std::string& name) { return button(name)->Get<Toggle>()->isOn; };
    // A missing vehicle, a lock and a loss are told by alpha, while a hidden vehicle's button
    // becomes inactive.
    const auto alpha = [](const Ref<Object>& part) { return Widget::FrameOf(*part)->alpha; };
    EXPECT_EQ(button("VehicleID_0")->FindChild("crew")->Get<Label>()->text, "2");
    EXPECT_EQ(alpha(button("vehicle3")), 0) << "no vehicle, nothing over the fight";

    // Selection goes both ways: a tap selects in the column, and a selection made in the column
    // moves the toggles.
    button("VehicleID_1")->Send("OnClick");
    EXPECT_EQ(field.column->GetSelectedVehicle(), Ref<VehicleUnit>(&field.Vehicle(1)));
    EXPECT_TRUE(isOn("VehicleID_1") && !isOn("VehicleID_0"));
    field.column->SelectVehicle(&field.Vehicle(0));
    EXPECT_TRUE(isOn("VehicleID_0") && !isOn("VehicleID_1"));
    // LockVehicle counts from one: 1 locks the vehicle of VehicleID_0 and 2 that of VehicleID_1.
    // HideVehicle further down takes the button's own number. The frames between the calls let the
    // bar notice the lock and its end.
    VehicleSwitches::Instance()->LockVehicle(1);
    field.Frame();
    VehicleSwitches::Instance()->UnLockVehicle(1);
    field.Frame();
    EXPECT_TRUE(isOn("VehicleID_0")) << "it has stayed selected on the road";

    button("AllVehicles")->Send("OnClick");
    EXPECT_TRUE(isOn("VehicleID_0") && isOn("VehicleID_1") && isOn("AllVehicles"));
    // A locked vehicle's toggle goes off although everyone is selected. The choice of all outlives
    // the lock, so unlocking turns the toggle on again.
    VehicleSwitches::Instance()->LockVehicle(1);
    field.Frame();
    EXPECT_FALSE(isOn("VehicleID_0"));
    EXPECT_EQ(alpha(button("VehicleID_0")->FindChild("lock")), 1);
    VehicleSwitches::Instance()->UnLockVehicle(1);
    field.Frame();
    EXPECT_TRUE(isOn("VehicleID_0")) << "all are selected";

    VehicleSwitches::Instance()->HideVehicle(1);
    EXPECT_FALSE(button("VehicleID_1")->IsActive());
    VehicleSwitches::Instance()->UnHideVehicle(1);
    EXPECT_TRUE(button("VehicleID_1")->IsActive());

    field.Vehicle(0).listSoliders[0]->Die();
    EXPECT_EQ(button("VehicleID_0")->FindChild("crew")->Get<Label>()->text, "1");
    VehicleSwitches::Instance()->LockVehicle(2);
    field.Frame();
    // Starting again fills the bar anew, and it has to take over what has already happened: one
    // man lost in the first vehicle and a lock on the second.
    field.screen->OnStartGame();  // a vehicle has joined
    EXPECT_EQ(button("VehicleID_0")->FindChild("crew")->Get<Label>()->text, "1");
    EXPECT_EQ(alpha(button("VehicleID_1")->FindChild("lock")), 1);
    // The loss has to reach the button at once, as no frame passes before the checks.
    field.Lose(0);
    EXPECT_FALSE(button("VehicleID_0")->Get<Toggle>()->isInteractable);
    EXPECT_EQ(alpha(button("VehicleID_0")->FindChild("lost")), 1);
}

TEST(VehicleBar, a_button_leads_the_view_to_who_is_left_and_not_in_sight) {
    for (const bool isWreckInSight : {false, true}) {
        SCOPED_TRACE(isWreckInSight ? "the other one is a wreck" : "the other one is in sight");
        SignField field;
        if (isWreckInSight) field.Lose(0);
        // About 62 m from the origin and so out of view. If the first vehicle lives, somebody is
        // in sight and the camera may stay; if it is a wreck, it does not count and the camera has
        // to travel more than 5 m.
        field.Vehicle(1).GetObject().SetPosition({44, 0, -44});
        const Object& camera = field.battle->cam3D->GetObject();
        const Vec3 before = camera.GetPosition();
        field.Part("vehicles/buttons/AllVehicles")->Send("OnClick");
        field.Advance(1);
        EXPECT_EQ(Distance(camera.GetPosition(), before) > 5, isWreckInSight);
    }
}

TEST(VehicleBar, a_button_tells_how_the_crew_of_its_present_vehicle_sits) {
    ShownField field;
    const auto dot = [&](int button, const char* name) {
        const std::string path = Format("vehicles/buttons/VehicleID_{0}/LayoutBtn/{1}", button, name);
        return Widget::FrameOf(*field.Part(path))->alpha;
    };
    field.Part("vehicles/buttons/VehicleID_1")->Send("OnClick");
    field.Part("vehicles/buttons/VehicleID_1/LayoutBtn")->Send("OnClick");
    EXPECT_EQ(dot(1, "right"), 1);
    EXPECT_EQ(field.Vehicle(1).vehicleLayout->GetLayout(), ELayoutVehicle::Right);

    // The entries of the data change places while the vehicles stay as they are. After the new
    // start each button has to follow its entry: the first shows "right" and the second "both".
    std::swap(field.battle->ListVehicleData[0], field.battle->ListVehicleData[1]);
    field.screen->OnStartGame();
    EXPECT_EQ(dot(0, "right"), 1);
    EXPECT_EQ(dot(1, "both"), 1);
}

TEST(AimedWeapons, machine_guns_come_first_and_only_the_chosen_one_fires) {
    ShownField field;
    const auto place = [&](const char* name) {
        // Format has to fill in {0} and leave the other braces alone, as they belong to the JSON.
        const std::vector<Ref<Object>> made = field.Load(Format(R"({"id": "{0}", "components": [
            {"is": "UnitWeapon", "set": {"wInfo": {"Range": 100}}},
            {"is": "ManualWeaponAim"}]})",
                                                                name));
        field.Frame();
        return made[0]->Get<ManualWeaponAim>();
    };
    // The mortar is placed first, so a rule of first come, first chosen would leave it enabled and
    // fail the test.
    const Ref<ManualWeaponAim> mortar = place("Mortar_1"), gun = place("Machine_1");
    EXPECT_TRUE(gun->IsEnabled());
    EXPECT_FALSE(mortar->IsEnabled());
    EXPECT_FALSE(field.screen->AreVehicleButtonsShown());
    EXPECT_FALSE(field.touch->IsEnabled()) << "nobody is sent anywhere";

    const Ref<Object> cells = field.screen->GetObject().FindChild("aiming/weapons");
    // The weapons' cells start at index 1 and stand in the order of placing, the mortar at 1 and
    // the gun at 2, although the gun is chosen first. After OnActive a single child is left.
    EXPECT_EQ(cells->Children()[2]->FindChild("weaponName")->Get<Label>()->GetText(), "Mounted Nailer");
    cells->Children()[1]->Send("OnClick");  // the mortar's
    EXPECT_TRUE(mortar->IsEnabled() && !gun->IsEnabled());
    field.screen->OnActive();
    field.Frame();
    EXPECT_EQ(cells->Children().size(), 1u) << "the next battle has others";
}

TEST(AimedWeapons, two_thumbs_take_turns) {
    SignField field;
    field.screen->ShowTouchFiringMode(true);
    field.Frame();
    // Folds two answers into one number: the x of the thumb that fires, or 0 if none does. "Mouse
    // X" gives a place on the screen here, not a movement, so touches in this test must not lie at
    // x 0.
    const auto fires = [&] {
        field.Frame();
        return Input::IsPressed("Fire1") ? Input::GetAxis("Mouse X") : 0;
    };
    InputFeed::Touch(0, {400, 300});
    EXPECT_EQ(fires(), 400);
    InputFeed::Touch(1, {900, 300});
    EXPECT_EQ(fires(), 900);
    InputFeed::Touch(2, {1220, 664});
    EXPECT_EQ(fires(), 900) << "that one lies on the pause button";
    // The latest thumb leads. When it lifts, firing goes back to the one still held down, at that
    // one's own place.
    InputFeed::Lift(1);
    EXPECT_EQ(fires(), 400);
    InputFeed::Touch(0, {410, 300});
    EXPECT_EQ(fires(), 410);
    InputFeed::Lift(0);
    EXPECT_EQ(fires(), 0);
}

TEST(AimedWeapons, a_thumb_that_aims_beside_another_one_does_not_zoom) {
    SignField field;
    field.Load(R"({"id": "Machine_1", "components": [
        {"is": "UnitWeapon", "set": {"wInfo": {"Range": 100}}},
        {"is": "ManualWeaponAim", "set": {"FireOnHolding": true}}]})");
    // Lets the camera come to rest, so that a zoom of its own is not taken for one made by the
    // thumbs.
    field.Advance(1);
    const Ref<TouchCamera> view = field.battle->cam3D->GetObject().Get<TouchCamera>();
    const float zoom = view->CamZoom();
    InputFeed::Touch(0, {400, 300});  // holds the device
    field.Advance(0.1f);
    // The thumbs come closer, from 500 to 210 apart in steps of 10 a frame, which would be a pinch
    // if the first one were not holding the device.
    for (float x = 900; x > 600; x -= 10) {
        InputFeed::Touch(1, {x, 300});
        field.Frame();
    }
    EXPECT_TRUE(Input::IsPressed("Fire1"));
    EXPECT_NEAR(view->CamZoom(), zoom, 0.01f);
}

TEST(Signs, stand_above_their_place_or_wait_at_the_border_on_the_way_there) {
    struct Case {
        const char* name;
        Vec3 place;
        Vec2 side;  // of the screen's middle
        bool isHeld;
    };
    const Case cases[] = {{"in view", {4, 0, 0}, {1, 0}, false},
                          {"far to the west", {-60, 0, 0}, {-1, 0}, true},
                          {"far to the north", {0, 0, 80}, {0, 1}, true},
                          {"behind the camera", {0, 0, -120}, {0, -1}, true},
                          {"behind the vehicle bar", {-12, 0, -40}, {-1, -1}, true}};
    for (const Case& each : cases) {
        SCOPED_TRACE(each.name);
        SignField field;
        const Ref<Object> sign = field.Mark(each.place);
        const Vec3 middle = field.interface->GetPosition();
        // The product is positive if the sign lies towards the expected side: for the west, side
        // (-1, 0) turns an offset of x = -0.5 into 0.5. No frame has passed, so the sign has to be
        // placed when it is made.
        EXPECT_GT(Dot(Vec2(sign->GetPosition() - middle), each.side), 0.1f) << "before it is first drawn";
        field.Advance(4);
        const Vec3 found = sign->GetPosition() - middle;
        EXPECT_GT(Dot(Vec2(found), each.side), 0.1f);
        EXPECT_EQ(sign->FindChild("arrow/tip")->Get<Sprite>()->alpha, each.isHeld ? 1 : 0);
        EXPECT_EQ(sign->FindChild("words")->Get<Label>()->text.empty(), !each.isHeld) << "the distance";
        EXPECT_LT(found.y, 0.8f) << "not below the goal";
        // The vehicle bar stands at the lower left, so signs left of -0.1 have to stay above -0.6,
        // while others may go down to -0.9.
        EXPECT_GT(found.y, found.x < -0.1f ? -0.6f : -0.9f) << "not below the vehicle bar";
        if (each.isHeld) {
            // A tap on a held sign takes the view to its place. The sign then no longer points
            // from the border, which the vanished arrow tip shows.
            sign->Send("OnClick");
            field.Advance(2);
            EXPECT_EQ(sign->FindChild("arrow/tip")->Get<Sprite>()->alpha, 0) << "the view has gone there";
            continue;
        }
        // Both heights are measured on the sign's plane; the sign has to float more than 0.1 above
        // the point it marks.
        EXPECT_GT(sign->GetPosition().y, field.WhereSeen(each.place, *sign).y + 0.1f)
            << "what it points at stays in sight";
    }
}

TEST(Signs, that_are_tapped_stand_for_their_place) {
    SignField field;
    field.column->SelectVehicle(&field.Vehicle());
    const Ref<Object> goal = field.Load(R"({"id": "goal", "pos": [-6, 0, 1], "components": [
        {"is": "BoxCollider", "set": {"size": [3, 2, 3], "isTrigger": true}}]})")[0];
    const Ref<Object> sign = field.screen->ShowIndicator({}, goal);
    field.Advance(2);
    const auto tap = [&] {
        const Vec3 icon = sign->FindChild("icon")->GetPosition();
        // The touch lies 30 above the icon's middle, so the sign has to answer around the icon
        // too.
        InputFeed::Touch(0, Vec2(Camera::ForLayer(sign->GetLayer())->ToScreen(icon)) + Vec2(0, 30));
        field.Advance(0.1f);
        InputFeed::Lift(0);
        field.Advance(0.1f);
    };
    tap();
    // The goal lies at z = 1, but the vehicle is sent to the middle of the cell, (-6, 0, 0). The
    // second vehicle finds that cell taken and gets a spot 3 m from it.
    EXPECT_THAT(field.Control().GetTargetPosition(), IsNear(Vec3(-6, 0, 0), 0.1f)) << "its cell";
    field.column->SelectVehicle(&field.Vehicle(1));
    tap();
    EXPECT_NEAR(Distance(field.Control(1).GetTargetPosition(), Vec3(-6, 0, 0)), 3, 0.1f)
        << "beside who is on its way there";
}

TEST(Signs, at_the_border_step_aside_for_whoever_stands_there) {
    SignField field;
    const Ref<Object> sign = field.Mark({0, 0, 80});
    field.Advance(1);
    const Vec3 alone = sign->GetPosition();
    // Moves north in half-metre steps until the point is seen as high as the sign. x stays 0, as
    // the marked place is straight to the north.
    Vec3 below(0);  // the ground that it covers
    while (field.WhereSeen(below, *sign).y < alone.y) below.z += 0.5f;
    const Ref<ZombieBase> zombie = field.AddZombie();
    // Switched off, so that it does not walk away from under the sign.
    zombie->SetEnabled(false);
    zombie->GetObject().SetPosition(below);
    field.Advance(2);
    EXPECT_GT(std::abs(sign->GetPosition().x - alone.x), 0.1f);
    EXPECT_NEAR(sign->GetPosition().y, alone.y, 0.01f) << "along the border";
    Destroy(Ref<Object>(&zombie->GetObject()));
    field.Advance(2);
    EXPECT_THAT(sign->GetPosition(), IsNear(alone, 0.01f));

    Object& vehicle = field.Vehicle(1).GetObject();
    // The vehicle is turned across the view with its middle 3 m to the east. Its position alone is
    // beside the sign but its length reaches under it, so the whole body has to count.
    field.Control(1).SetEnabled(false);
    vehicle.SetRotation(Euler(0, 90, 0));
    vehicle.SetPosition(below + Vec3(3, 0, 0));
    field.Advance(2);
    EXPECT_GT(std::abs(sign->GetPosition().x - alone.x), 0.1f) << "its end is there";
}

TEST(Signs, go_when_the_column_stands_there_and_not_when_it_drives_by) {
    SignField field;
    // One vehicle is left, so its state alone decides. Its control is switched off to keep the
    // states set by hand from being overwritten.
    field.Lose(1);
    VehicleControl& driver = field.Control();
    driver.SetEnabled(false);
    driver.mState = VehicleMoveState::FORWARD;
    const Ref<Widget> sign = Widget::FrameOf(*field.Mark({4, 0, 0}));
    field.Advance(1);
    EXPECT_EQ(sign->alpha, 1);
    // Nothing but the state changes: at the same distance, driving leaves the sign on and standing
    // takes it away.
    driver.mState = VehicleMoveState::STOP;
    field.Frame();
    EXPECT_EQ(sign->alpha, 0);
    driver.mState = VehicleMoveState::FORWARD;
    field.Frame();
    EXPECT_EQ(sign->alpha, 0) << "a short way there does not make it blink";
}

TEST(HealthBars, appear_over_their_heads_and_go_with_them) {
    ShownField field;
    const Ref<ZombieBase> zombie = field.AddZombie();
    zombie->GetObject().SetPosition({3, 0, 9});
    const auto findBar = [] { return Scenes::Find<UnitHealthProgressBar>(); };
    ASSERT_FALSE(findBar());
    zombie->unitHealth->TakeDamage(1, false);
    ASSERT_TRUE(findBar());
    // Noted before any frame has passed and compared with the place a frame later, so the bar has
    // to be put over the head as it is made.
    const Vec3 at = findBar()->GetObject().GetPosition();
    field.Frame();
    EXPECT_THAT(findBar()->GetObject().GetPosition(), IsNear(at, 0.05f)) << "not in the middle for a frame";

    // The bar is hidden before its owner is destroyed, the case in which it could be forgotten.
    // The search has to include inactive objects to find it.
    zombie->unitHealth->GetObject().SetActive(false);  // it hides the bar
    const Ref<Object> bar = &Scenes::FindAll<UnitHealthProgressBar>(true)[0]->GetObject();
    Destroy(Ref<Object>(&zombie->GetObject()));
    field.Advance(0.1f);
    // The bar may be destroyed or lie in the pool; what it may not do is stay in use for an owner
    // that is gone.
    EXPECT_FALSE(bar && bar->Get<PooledObject>()->IsInUse()) << "another one gets it";
}

TEST(FloatingText, shows_only_over_what_is_in_view_and_goes_with_it) {
    ShownField field;
    const auto count = [&] {
        // The texts share "hud" with other parts, so they are counted by the start of their name.
        const auto& items = field.screen->GetObject().FindChild("hud")->Children();
        return std::ranges::count_if(
            items, [](const Ref<Object>& item) { return item->name.starts_with("PoolText"); });
    };
    const Ref<Object> near = &field.Vehicle(0).GetObject(), far = NewObject("far");
    // Far behind the camera, so no text may be made for it at all.
    far->SetPosition({0, 0, -200});
    field.screen->AddPoolText("12", far, Color(), EPoolTextSize::Normal, Vec3(0), 0, 0);
    EXPECT_EQ(count(), 0);
    for (int i = 0; i < 2; ++i)
        field.screen->AddPoolText("12", near, Color(), EPoolTextSize::Normal, Vec3(0), 0, 0);
    EXPECT_EQ(count(), 2);
    // Hiding the target has to take both texts away by the next frame, well before their time is
    // up.
    near->SetActive(false);
    field.Frame();
    EXPECT_EQ(count(), 0);
    near->SetActive(true);
    field.screen->AddPoolText("12", near, Color(), EPoolTextSize::Normal, Vec3(0), 0, 0);
    field.Advance(2);
    EXPECT_EQ(count(), 0) << "by itself";
}

TEST(FloatingText, words_step_out_of_a_crowd_and_stay_on_the_screen) {
    SignField field;
    const Ref<Object> speaker = NewObject("speaker");
    // Gives x in canvas units, the same in which the width and the shift from FindRoomBeside are
    // measured.
    const auto seen = [&](const Object& object) {
        return field.battle->cam3D->ToViewport(object.GetPosition()).x * Screen::GetCanvasSize().x;
    };
    speaker->SetPosition(field.Vehicle(0).GetObject().GetPosition());
    constexpr float Width = 200;
    // The shift is relative to the speaker. Words 200 wide reach 100 to each side of this middle,
    // so each soldier has to be further away than that, and so do both edges of the screen.
    const float middle = seen(*speaker) + FindRoomBeside(speaker, Width).x;
    for (const Ref<SoliderBase>& soldier : field.Vehicle(0).listSoliders)
        EXPECT_GT(std::abs(seen(soldier->GetObject()) - middle), Width / 2) << "nobody lies below them";
    EXPECT_GT(middle, Width / 2);
    EXPECT_LT(middle, Screen::GetCanvasSize().x - Width / 2);

    speaker->SetPosition({0, 0, 60});
    EXPECT_EQ(FindRoomBeside(speaker, Width), Vec2(0)) << "nobody stands there";
}

TEST(ColumnInView, the_view_comes_after_a_column_that_fights_at_its_border) {
    for (const bool isLookingRound : {false, true}) {
        SCOPED_TRACE(isLookingRound ? "he looks round" : "he waits");
        SignField field;
        Object& camera = field.battle->cam3D->GetObject();
        camera.Add<ColumnInView>();
        // The vehicle's height in the viewport, from 0 at the bottom to 1 at the top.
        const auto height = [&] { return field.battle->cam3D->ToViewport(field.Place()).y; };
        field.Send(0, {0, 0, 6});
        // The start has to be awaited first: the vehicle still stands after the order, and the
        // wait for STOP would be met at once.
        ASSERT_TRUE(field.PlayUntil([&] { return field.Control().GetState() == VehicleMoveState::FORWARD; }));
        ASSERT_TRUE(field.PlayUntil([&] { return field.Control().GetState() == VehicleMoveState::STOP; }));
        const float before = height();
        // Makes sure that the vehicle has stopped near the upper border, or there would be nothing
        // to follow.
        EXPECT_GT(before, 0.8f);
        if (isLookingRound) {
            // The finger stays down while three seconds pass. It moves sideways, so it does not
            // change the height itself, and a change would mean that the view has followed against
            // the player's hand.
            InputFeed::Touch(0, {300, 300});
            field.Frame();
            InputFeed::Touch(0, {360, 300});
            field.Frame();
        }
        field.Advance(3);
        if (isLookingRound) InputFeed::Lift(0);
        // Left alone, the view brings the column down to about 0.6 of the height; while the player
        // looks round, it stays where it was.
        EXPECT_NEAR(height(), isLookingRound ? before : 0.6f, 0.03f);
    }
}

}  // namespace rovane

/*
 * Checks the screen on which a column of vehicles and their weapons is put together, in the data
 * as well as in the 3D stands. A scene is built from a short text: vehicles in order, each with
 * its seats, where a dash is a free seat. The tests open the editor, call its handlers as taps and
 * drags would, advance the time so that loading and fading can go on, and compare the column
 * written in the same notation.
 */
#include "engine/animation/Animator.h"
#include "formation/ColumnScene.h"
#include "formation/DragVehicleDoiHinhItem.h"
#include "formation/DragWeaponDoiHinhItem.h"
#include "formation/VehicleDoiHinhItem3D.h"

namespace rovane {

using testing::Contains;
using testing::Not;

// Looks at the objects below the seats of the 3D stand, not at the data, so a soldier left over
// from an earlier rebuild is counted too.
static int CountSoldiers(int place) {
    const Ref<Object> stand = Scenes::Find("VehicleDoiHinhItem3D" + std::to_string(place));
    int count = 0;
    for (int seat = 0; seat < 6; ++seat)
        count += int(stand->FindChild("vehicle/seat" + std::to_string(seat))->Children().size());
    return count;
}

TEST(ColumnEditor, the_start_goes_on_whatever_the_saved_column_holds) {
    for (const char* column : {"", "sold: w0 w1", "sold: w0, sedan: w1 - - -",
                               "sedan: w0 w1 w2 w3, quad: w4, pickup: w5, more: w6"}) {
        SCOPED_TRACE(column);
        ColumnScene scene(column);
        const CustomizeDoiHinhScreen& editor = scene.Open(-1);
        scene.Advance(3);
        EXPECT_TRUE(editor.FirstLoaindScreen());
    }
}

TEST(ColumnEditor, a_lesson_fills_the_free_seats_and_leaves_what_the_player_has_done) {
    struct Case {
        const char *before, *after;
    };
    // Each seat has a weapon meant for it: w0, w2, w5 and w1 in this order. Where that one already
    // sits elsewhere, another that is still free is taken, so in the third case the last seat gets
    // w5 because w1 is in the first. The fourth case keeps w3 and w4 in their seats. A quad gives
    // way to a sedan, and a full sedan is left alone.
    const Case cases[] = {
        {"sedan: - - - -", "sedan: w0 w2 w5 w1"},     {"quad: w0", "sedan: w0 w2 w5 w1"},
        {"sedan: w1 w0 w2 -", "sedan: w1 w0 w2 w5"},  {"sedan: - w3 - w4", "sedan: w0 w3 w5 w4"},
        {"sedan: w6 w7 w8 w9", "sedan: w6 w7 w8 w9"},
    };
    for (const Case& each : cases) {
        SCOPED_TRACE(each.before);
        ColumnScene scene(each.before);
        scene.user.ListWeapon[5]->WeaponName = "HUNTING_RIFLE_COMMON1";
        scene.user.Gamer->CurTut = "Tutorial_27";
        scene.Open(2);
        EXPECT_EQ(scene.GetColumn(), each.after);
    }
}

TEST(ColumnEditor, two_quick_rebuilds_leave_one_soldier_on_a_seat) {
    ColumnScene scene("sedan: w0 w1 - -");
    CustomizeDoiHinhScreen& editor = scene.Open(-1);
    // Rebuilt twice with a single frame between, so the second round begins before the first has
    // had time to finish. The weapon changes that follow on seat 0 come without any frame, and
    // only the last one may leave a soldier.
    editor.SetGUI();
    scene.Frame();
    editor.SetGUI();
    const Ref<VehicleDoiHinhItem2D> sedan = ColumnScene::Place(0);
    sedan->UpdateWeaponData(scene.user.ListWeapon[1], 0);  // dropped there meanwhile
    sedan->UpdateWeaponData(scene.user.ListWeapon[0], 0);
    scene.Advance(2);
    EXPECT_EQ(CountSoldiers(0), 2);

    sedan->UpdateWeaponData(scene.user.ListWeapon[3], 2);
    // Comes straight after a weapon was put on seat 2, so that soldier must not appear on the
    // empty stand later.
    sedan->Set(nullptr);  // driven away while somebody was getting in
    scene.Advance(2);
    EXPECT_EQ(CountSoldiers(0), 0);
}

TEST(ColumnEditor, riders_sit_on_a_saddle_and_stand_in_cars) {
    ColumnScene scene("sedan: w1 - - -");
    CustomizeDoiHinhScreen& editor = scene.Open(-1);
    const Ref<Object> stand = Scenes::Find("VehicleDoiHinhItem3D0");
    const auto getPose = [&] {
        scene.Advance(2);
        return stand->GetInChildren<Animator>()->GetState();
    };
    // The same man stays where another vehicle takes the place.
    for (const auto& [vehicle, pose] : {std::pair("quad", "drive"), std::pair("sedan", "idle")}) {
        // Only the vehicle in the data changes; the weapon and its seat stay the same. The pose
        // must therefore be chosen anew even if the soldier is kept.
        scene.user.GetDefaultFormation()[0]->VehicleID = vehicle;
        editor.SetGUI();
        EXPECT_EQ(getPose(), pose);
        // Hiding and showing must not throw the soldier back to another pose, which is why the
        // same pose is expected again.
        stand->Get<VehicleDoiHinhItem3D>()->VisibleSollider(false);
        stand->Get<VehicleDoiHinhItem3D>()->VisibleSollider(true);
        EXPECT_EQ(getPose(), pose) << "shown anew";
    }
}

TEST(ColumnEditor, vehicles_change_their_places) {
    struct Case {
        const char* name;
        int dragged, target;  // places; below 0: outside
        const char* after;
    };
    // The column has two vehicles, so place 2 is free. A vehicle dropped there goes to the end of
    // the row and leaves no gap, which here gives the same result as an exchange. Below 0 the drop
    // has no target and the vehicle leaves. Only a drop onto itself sends no request.
    const Case cases[] = {
        {"two change places", 0, 1, "quad: w2, sedan: w0 - - -"},
        {"onto a free place: to the end", 0, 2, "quad: w2, sedan: w0 - - -"},
        {"out of the column", 0, -1, "quad: w2"},
        {"onto itself", 0, 0, "sedan: w0 - - -, quad: w2"},
    };
    for (const Case& each : cases) {
        SCOPED_TRACE(each.name);
        ColumnScene scene("sedan: w0 - - -, quad: w2");
        CustomizeDoiHinhScreen& editor = scene.Open(-1, EViewMode::Vehicle);
        scene.Advance(1);
        scene.service.Answer({{}});
        editor.DragLayoutVehicleToDoiHinh(ColumnScene::Place(each.dragged),
                                          each.target < 0 ? nullptr : ColumnScene::Place(each.target));
        scene.Frame();
        EXPECT_EQ(scene.GetColumn(), each.after);
        EXPECT_EQ(scene.service.asked.size(), each.dragged != each.target ? 1u : 0u) << "saved at once";
    }
}

TEST(ColumnEditor, a_vehicle_takes_the_place_of_another_which_gets_its_card) {
    ColumnScene scene("sedan: w0 - - -, quad: w2");
    CustomizeDoiHinhScreen& editor = scene.Open(-1, EViewMode::Vehicle);
    scene.Advance(1);
    // The first card offers the pickup, which is not in the column yet.
    const Ref<DragVehicleDoiHinhItem> card =
        Scenes::Find("ItemRootVehicle")->GetInChildren<DragVehicleDoiHinhItem>();
    ASSERT_TRUE(card);
    ASSERT_EQ(card->Data->ID, "pickup");
    editor.DragVehicleToDoiHinh(card, ColumnScene::Place(0));
    // The pickup arrives with free seats: w0 does not move over from the sedan. The card now
    // offers the sedan, so the exchange can be turned back.
    EXPECT_EQ(scene.GetColumn(), "pickup: - - - -, quad: w2");
    EXPECT_EQ(card->Data->ID, "sedan");
}

TEST(ColumnEditor, weapons_change_their_seats) {
    ColumnScene scene("sedan: w0 w1 - -, pickup: w2 - - -");
    CustomizeDoiHinhScreen& editor = scene.Open(-1);
    scene.Advance(1);
    scene.service.Answer({{}});
    const Ref<VehicleDoiHinhItem2D> sedan = ColumnScene::Place(0), pickup = ColumnScene::Place(1);

    // The arguments are the vehicle of origin, the vehicle of arrival and then the two seats in
    // the same order. A taken seat means an exchange: w1 and w2 change vehicles in the next call.
    editor.UpdateWeaponInData(sedan, sedan, sedan->ListSlot[0], sedan->ListSlot[2]);
    EXPECT_EQ(scene.GetColumn(), "sedan: - w1 w0 -, pickup: w2 - - -") << "onto a free seat";
    editor.UpdateWeaponInData(sedan, pickup, sedan->ListSlot[1], pickup->ListSlot[0]);
    EXPECT_EQ(scene.GetColumn(), "sedan: - w2 w0 -, pickup: w1 - - -") << "across vehicles";
    editor.RemoveWeaponFromDoiHinh(pickup->ListSlot[0], pickup);
    EXPECT_EQ(scene.GetColumn(), "sedan: - w2 w0 -, pickup: - - - -");
    EXPECT_THAT(scene.service.asked, Not(Contains("/SaveDoiHinh"))) << "seats wait for the way out";

    // Leaves without any button of the editor, so the saving must hang on the screen being left
    // and not on a certain way out.
    ScreenManager::setScreen(GAME_SCREEN::StartScreen);  // by whatever way
    scene.Frame();
    EXPECT_THAT(scene.service.asked, Contains("/SaveDoiHinh"));
}

TEST(ColumnEditor, two_quick_taps_on_vehicles_leave_no_seat_in_sight) {
    ColumnScene scene("sedan: w0 - - -");
    CustomizeDoiHinhScreen& editor = scene.Open(-1);
    scene.Advance(1);
    // The seats are faded as a group, so its alpha tells whether they can be seen.
    const auto getSeats = [] {
        return ColumnScene::Place(0)->GetObject().FindChild("GroupWeapon")->Get<Widget>()->alpha;
    };
    EXPECT_EQ(getSeats(), 1);
    editor.btnRovane_OnClick();
    scene.Frame();
    // Comes one frame after the first tap, while the seats are still fading. The two taps must not
    // cancel each other or leave the fade half done: it ends at 0.
    editor.btnRovane_OnClick();
    scene.Advance(1);
    EXPECT_EQ(getSeats(), 0);
}

TEST(ColumnEditor, every_seat_tells_its_attack_while_the_weapons_are_ordered_by_it) {
    ColumnScene scene("quad: w0, pickup: w1 w2 - -");
    CustomizeDoiHinhScreen& editor = scene.Open(-1);
    scene.Advance(1);
    // The button steps through the orders, and the third tap reaches the one by attack.
    for (int i = 0; i < 3; ++i) editor.OnClickBtnWeaponSort();
    const auto tellsIt = [](int place, int seat) {
        return ColumnScene::Place(place)->ListSlot[seat]->GetObject().FindChild("power")->IsActive();
    };
    EXPECT_TRUE(tellsIt(0, 0));
    EXPECT_FALSE(tellsIt(1, 2)) << "nobody sits there";

    const Ref<DragWeaponDoiHinhItem> card = ColumnScene::Place(0)->ListSlot[0];
    // While a weapon is dragged its seat does not show the number. Released over nothing, the
    // weapon stays where it was, so the number has to come back.
    card->StartDragging();
    EXPECT_FALSE(tellsIt(0, 0));
    card->GetCopy()->OnDragDropRelease(nullptr);
    EXPECT_TRUE(tellsIt(0, 0)) << "let go over nothing";

    // The quad has one seat and the pickup four. Seat 1 was not in use at this place before, and
    // must show its number without another tap on the button.
    ColumnScene::Place(0)->Set(scene.user.GetDefaultFormation()[1]);
    scene.Advance(1);
    EXPECT_TRUE(tellsIt(0, 1)) << "a seat more than the vehicle before had";
}

TEST(ColumnEditor, a_vehicle_that_was_handed_over_keeps_neither_place_nor_weapons) {
    ColumnScene scene("pickup: w0 - - -, sedan: w1 - - -");
    scene.Open(1);  // one vehicle drives there
    ScreenManager::setScreen(GAME_SCREEN::StartScreen);
    // The vehicle goes while the screen is closed, so the saved column still names it. Opening
    // again has to take it out of the column and set free the weapon that sat in it.
    scene.user.ListVehicle.RemoveAt(2);
    scene.Open(1);
    EXPECT_THAT(scene.user.ListDoiHinhPlay, testing::ElementsAre("sedan"));
    EXPECT_FALSE(scene.user.ListWeapon[0]->IsWeaponInUsed(scene.user.GetDefaultFormation()));
}

TEST(ColumnEditor, its_lists_reach_to_the_edge_unless_a_button_there_drives_out) {
    ColumnScene scene("sedan: w0 - - -");
    const auto find = [](const char* name) { return Scenes::Find(name)->GetPosition().x; };
    scene.Open(-1);
    scene.Advance(1);
    // Taken without the button that drives out. The second opening brings it, so the lists end to
    // the left of it, while the first weapon must keep exactly the same x.
    const float edge = find("weaponSortBtn"), weapon = find("WrapListItem000");
    ScreenManager::setScreen(GAME_SCREEN::StartScreen);
    scene.Open(1);
    scene.Advance(1);
    EXPECT_LT(find("weaponSortBtn"), find("GoBtnObj"));
    EXPECT_GT(edge, find("GoBtnObj"));
    EXPECT_EQ(find("WrapListItem000"), weapon) << "what he looks at stays where it is";
}

TEST(ColumnEditor, without_headquarters_every_place_is_locked) {
    ColumnScene scene("sedan: w0 - - -, quad: w2");
    // The headquarters is one of the buildings, so this takes it away with the rest. Two vehicles
    // are saved in the column, yet none may be left to play with.
    scene.user.ListBuilding.Clear();
    scene.Open(-1);
    scene.Advance(1);
    EXPECT_TRUE(ColumnScene::Place(0)->IsLock());
    EXPECT_TRUE(scene.user.ListDoiHinhPlay.IsEmpty());
}

}  // namespace rovane

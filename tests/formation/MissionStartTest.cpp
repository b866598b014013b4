/*
 * Tests what follows when the player presses go in the formation editor: either a request leaves
 * for the service, or a popup or a radio call says what is wrong. The tests build a ColumnScene,
 * open the editor for map 1 and then compare the requests that the service has heard with the text
 * on the screen. One test looks at the vehicles chosen for the map without pressing go, and the
 * last one turns the same editor to an arena, which starts without a mission request.
 */
#include "app/MapBattleData.h"
#include "base/radio/RadioPopup.h"
#include "engine/widgets/Ui.h"
#include "formation/ColumnScene.h"
#include "formation/DragWeaponDoiHinhItem.h"
#include "profile/messages/BattleMessages.h"
#include "ui/popups/LoadScenePopup.h"
#include "ui/popups/YesNoPopup.h"

namespace rovane {

using testing::Contains;
using testing::HasSubstr;
using testing::Not;

/// What the player reads, whichever popup says it.
static std::string GetMessage() {
    // All sources are joined into one text, so an empty result means that none of them spoke, and
    // a test need not know which one did.
    std::string said = Said<MessagePopup>() + Said<OKPopup>();
    for (const Ref<YesNoPopup>& question : Scenes::Find("UI")->GetAllInChildren<YesNoPopup>())
        for (const Ref<Label>& label : question->GetObject().GetAllInChildren<Label>())
            said += label->GetText();
    if (RadioPopup::instance) said += Scenes::Find("call")->Get<Label>()->GetText();
    return said;
}

TEST(MissionStart, go_says_what_keeps_the_column_at_home) {
    struct Case {
        const char* name;
        const char* column;
        int survivors, beds;  // people at home, and the room in their tents
        int damaged;          // condition of the sedan, in percent
        float recommended;
        std::string message;  // none: the mission begins
    };
    // Shared by two cases: an empty seat and a seat whose weapon id is not in ListWeapon must lead
    // to the same words.
    const std::string unarmed = "Every vehicle needs somebody with a weapon.";
    // Some cases break several rules at once to show which message has to appear. The broken sedan
    // has no armed crew, no beds and a recommended level of 9, yet its damage must be named. With
    // four armed seats, three beds and nobody at home, the beds must be named. In the last case
    // all weapons have level 3, which is below 3.2, and the question names 4, the next whole
    // level.
    const Case cases[] = {
        {"all is well", "sedan: w0 w1 - -", 2, 8, 100, 3, ""},
        {"a broken vehicle, though nobody sits in it", "sedan: - - - -", 0, 0, 0, 9, "Old Blue"},
        {"nobody is armed", "sedan: - - - -", 9, 12, 100, 3, unarmed},
        {"a weapon that is gone arms nobody", "sedan: lost - - -", 9, 12, 100, 3, unarmed},
        {"an empty column", "", 9, 12, 100, 3, "Call people in."},
        {"too few beds, whoever waits outside", "sedan: w0 w1 w2 w3", 0, 3, 100, 3,
         "There are more seats than beds."},
        {"too few people", "sedan: w0 w1 w2 -", 2, 8, 100, 3, "Not enough people."},
        {"weak weapons are a question, rounded up", "sedan: w0 w1 - -", 2, 8, 100, 3.2f, "level 4"},
    };
    for (const Case& each : cases) {
        SCOPED_TRACE(each.name);
        ColumnScene scene(each.column);
        scene.user.Gamer->Survivor = each.survivors;
        scene.user.Gamer->MaxSurvivor = each.beds;
        // The sedan is the first vehicle in the list that ColumnScene builds.
        scene.user.ListVehicle[0]->HP = each.damaged;
        CustomizeDoiHinhScreen& editor = scene.Open(1);
        scene.app->DriveTo({.curBattleCfg = {.RecommendPL = each.recommended}});
        // The delay keeps the replies back, so the checks below see the request itself and not
        // what a reply would set off.
        scene.service.Answer({{.delay = 5}});

        editor.btnGo_OnClick();  // at once: the crew's cards are still on their way
        scene.Frame();
        if (each.message.empty()) {
            EXPECT_EQ(GetMessage(), "");
            EXPECT_THAT(scene.service.asked, Contains("/GoToMission"));
        } else {
            EXPECT_THAT(GetMessage(), HasSubstr(each.message));
            EXPECT_THAT(scene.service.asked, Not(Contains("/GoToMission")));
        }
    }
}

TEST(MissionStart, nobody_drives_out_with_a_weapon_in_the_other_hand) {
    ColumnScene scene("sedan: w0 - - -");
    scene.user.Gamer->Survivor = 1;
    scene.user.Gamer->MaxSurvivor = 8;
    CustomizeDoiHinhScreen& editor = scene.Open(1);
    scene.app->DriveTo({.curBattleCfg = {.RecommendPL = 3}});
    scene.service.Answer({{.delay = 5}});
    scene.Advance(1);
    const Ref<DragWeaponDoiHinhItem> card = ColumnScene::Place(0)->ListSlot[0];
    // From here the card is in the player's hand, and go must not ask for the mission although w0
    // was the sedan's weapon.
    card->StartDragging();
    editor.btnGo_OnClick();
    scene.Frame();
    EXPECT_THAT(scene.service.asked, Not(Contains("/GoToMission")));
    // Released over nothing, the card no longer holds up the start: the next press of go gets
    // through.
    card->GetCopy()->OnDragDropRelease(nullptr);
    const auto touch = New<Touch>();
    Ui::SetTouch(touch);
    // This time the finger merely rests on the card. That does not stop the start, but the same
    // touch must not turn into a drag afterwards.
    card->OnPress(true);
    editor.btnGo_OnClick();
    scene.Frame();
    EXPECT_THAT(scene.service.asked, Contains("/GoToMission"));
    Ui::SetTouch(touch);
    // The card sees the same Touch object, now moved by 300, as if the finger had slid on after go
    // was pressed.
    touch->totalDelta = {0, 300};
    card->OnDragStart();
    EXPECT_TRUE(DragItem::Dragged().IsEmpty()) << "the finger rested on it when he set out";
}

TEST(MissionStart, a_vehicle_beyond_the_maps_limit_stays_behind) {
    ColumnScene scene("sedan: w0 - - -, quad: -");
    scene.Open(1);
    // Stops the test here on any other count, so that the next line does not index an empty list.
    ASSERT_EQ(scene.user.ListDoiHinhPlay.Count(), 1);
    EXPECT_EQ(scene.user.ListDoiHinhPlay[0], "sedan");
}

TEST(MissionStart, the_chapters_arena_is_its_own_map_not_that_of_the_last_mission) {
    ColumnScene scene("sedan: w0 - - -");
    CustomizeDoiHinhScreen& editor = scene.Open(1);
    editor.SetMapPVPCfg(New<HTTPFindMatchPvPResponse>());
    const auto arena = New<MapCfg>();
    arena->Name = "Skirmish";
    arena->IsPvPRovane = true;
    // From here the editor has two maps to choose from: the mission C1L1 that Open gave it and
    // this arena. The battle has to carry the name Skirmish.
    editor.SetMapConfig(arena, "Chapter1");
    const Ref<VehicleDoiHinhItem2D> sedan = ColumnScene::Place(0);
    scene.Advance(1);
    // Empties the one armed seat, so the first press of go must be refused with a message.
    editor.RemoveWeaponFromDoiHinh(sedan->ListSlot[0], sedan);
    editor.btnGo_OnClick();
    EXPECT_EQ(Said<MessagePopup>(), L("Mes_NeedAtLessOneSurvivorToStart"));
    EXPECT_FALSE(LoadScenePopup::instance) << "they could only lose";

    // Writes the weapon straight into the column, past the editor's cards: go has to look at the
    // formation itself.
    scene.user.GetDefaultFormation()[0]->ListSolider[0]->WeaponID = "w1";
    editor.btnGo_OnClick();
    EXPECT_TRUE(LoadScenePopup::instance);
    scene.Frame();
    EXPECT_THAT(scene.service.asked, Contains("/SaveDoiHinh")) << "the seats have changed";
    EXPECT_EQ(scene.app->GetBattle()->mapData->CodeName, "Skirmish");
    EXPECT_EQ(scene.app->GetPlayMode(), EPlayMode::Default);
    EXPECT_FALSE(scene.app->GetPvPMatch());
    EXPECT_THAT(scene.service.asked, Not(Contains("/GoToMission")));
}

}  // namespace rovane

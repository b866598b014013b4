/*
 * Checks what a player is shown on coming home, and in which order. The queue shows one thing per
 * run, so the cases run it again and again and settle one matter in between to see what follows.
 * Some popups are replaced by witnesses that merely note their call in a shared text; the others
 * are recognised by the name of the topmost open popup. Further cases ask ChooseTutorial directly
 * which step fits a player's progress, whatever step was stored.
 */
#include "base/Home.h"
#include "base/HubQueue.h"
#include "core/Clock.h"
#include "core/Json.h"
#include "data/PhanThuong.h"
#include "data/player/CropsInfo.h"
#include "data/player/ListUserChapter.h"
#include "data/player/MailData.h"
#include "data/player/MapData.h"
#include "data/player/WeaponData.h"
#include "engine/widgets/Label.h"
#include "player/NameAssignmentPopup.h"
#include "player/UserLevelUpPopup.h"
#include "player/tutorial/TutorialPopup.h"
#include "profile/rules/Tutorial.h"
#include "ui/popups/OKPopup.h"
#include "ui/popups/PopupManager.h"
#include "ui/views/Popups.h"
#include "worldmap/NewChapterPopup.h"

namespace rovane {
namespace {

// Shared by the witnesses, which are plain functions and can hold no state of their own. RunQueue
// clears it before each run.
std::string told;

// Stands in for the real popup, so that the call is noted and nothing opens.
void TellBoxes(const List<Shared<PhanThuongHopData>>&) {
    told = "boxes";
}
void TellVote() {
    told = "vote";
}
void TellBulletin(const List<BulletinMessage>&) {
    told = "bulletin";
}
// Keeps the step itself, so that a case can tell which lesson was chosen.
void TellTutorial(const std::string& step) {
    told = step;
}

/// What the queue shows: a popup by its name, or what the witnesses were told.
std::string RunQueue() {
    told.clear();
    // Popups of an earlier run would otherwise be taken for the result of this one.
    PopupManager::Instance()->DestroyAllPopups();
    RunHubQueue();
    const List<Ref<PopupBase>>& open = PopupManager::Instance()->GetOpen();
    // A witness's note has precedence over an open popup. If there is neither, the empty text says
    // that nothing was due.
    if (told.empty() && !open.IsEmpty()) told = open.Last()->GetObject().name;
    return told;
}

}  // namespace

TEST(HubQueue, shows_one_thing_after_the_other) {
    Home home(R"({"reached": "C2L1", "Gamer": {"DisplayName": "", "AccLog": "A;EndChap_01;B;"}})");
    // The entries in Popups outlive this case, so the real ones are kept and put back at the end.
    // The checks in between are EXPECTs, which do not leave the function early and skip that.
    const auto boxes = Popups::OpenBoxes;
    const auto vote = Popups::AskForVote;
    const auto bulletin = Popups::ShowBulletin;
    Popups::OpenBoxes.Is<&TellBoxes>();
    Popups::AskForVote.Is<&TellVote>();
    Popups::ShowBulletin.Is<&TellBulletin>();
    UserInfo& user = home.user;
    GamerData& gamer = *user.Gamer;
    user.GetCurrentChapter()->Idx = 2;
    user.listChapter->ListChapter[0]->Idx = 1;
    // From here on everything is due at once: a battle that was left, a chest, a missing name, the
    // vote, a new chapter and a bulletin.
    gamer.CurrentMission = user.GetLatestMap()->ID;
    gamer.CurrentChestList = Json::Read<List<Shared<PhanThuongHopData>>>("[{}]");
    home.client.messages = {BulletinMessage()};

    EXPECT_EQ(RunQueue(), "YesNoPopup") << "the battle that was left";
    // The question was closed without an answer, so the mission is still set and it comes again.
    EXPECT_EQ(RunQueue(), "YesNoPopup") << "as long as nothing is decided";
    gamer.CurrentMission.clear();
    EXPECT_EQ(RunQueue(), "boxes");
    gamer.CurrentChestList.Clear();
    EXPECT_EQ(RunQueue(), "NameAssignmentPopup");
    gamer.DisplayName = "Ada";
    EXPECT_EQ(RunQueue(), "vote");
    EXPECT_EQ(RunQueue(), "NewChapterPopup") << "once a day is enough";
    // The entry for the finished chapter is emptied once it has been shown, while its separator
    // and the neighbours stay.
    EXPECT_EQ(gamer.AccLog, "A;;B;");
    EXPECT_EQ(RunQueue(), "bulletin");
    EXPECT_EQ(RunQueue(), "") << "all is said";
    Popups::OpenBoxes = boxes;
    Popups::AskForVote = vote;
    Popups::ShowBulletin = bulletin;
}

TEST(HubQueue, takes_the_tutorial_up_where_the_player_stands) {
    Home home;
    UserInfo& user = home.user;
    const Shared<BuildingInfo> office = home.Info("B_Headquarters");
    // With all survivors there, the answers below depend on the office alone.
    user.Gamer->Survivor = user.Gamer->MaxSurvivor;
    EXPECT_EQ(ChooseTutorial("Tutorial_24", user), "Tutorial_16_FinishHeadQuater1");
    // While the office is being built the player is sent to another step than before the work
    // began.
    office->EndBuildingTime = ServerNow() + TimeSpan::FromSeconds(60);
    EXPECT_EQ(ChooseTutorial("Tutorial_24", user), "Tutorial_9");
    // An empty time means that nothing is being built any more.
    office->EndBuildingTime = DateTime();
    office->Level = 2;
    EXPECT_EQ(ChooseTutorial("Tutorial_24", user), "Tutorial_24");
    // Without survivors a step that needs them gives way to one that deals with the lack, here for
    // two different steps.
    user.Gamer->Survivor = 0;
    EXPECT_EQ(ChooseTutorial("Tutorial_24", user), "Tutorial_23");
    EXPECT_EQ(ChooseTutorial("Tutorial_71", user), "Tutorial_71_NeedSurvivor");
    user.Gamer->Survivor = user.Gamer->MaxSurvivor;

    EXPECT_EQ(ChooseTutorial("Tutorial_34", user), "Tutorial_34");
    // Puts a finished building straight into the user's data, past all costs and conditions.
    const auto add = [&user](const char* name) {
        const auto info = New<BuildingInfo>();
        info->ID = info->Name = name;
        info->Level = 1;
        user.ListBuilding.Add(info);
    };
    add("B_Vehicle");
    EXPECT_EQ(ChooseTutorial("Tutorial_34", user), "Tutorial_38");
    add("B_WeaponWorkshop");
    // A step that is already done leads to the next, which is examined in turn: from 34 over 38 to
    // 42, since both buildings stand.
    EXPECT_EQ(ChooseTutorial("Tutorial_34", user), "Tutorial_42") << "two rows in a row";

    const auto opened = Popups::OpenTutorial;
    Popups::OpenTutorial.Is<&TellTutorial>();
    user.Gamer->CurTut = "Tutorial_2";
    // The stored step is not simply repeated; the queue opens the one it is to be resumed from.
    EXPECT_EQ(RunQueue(), "Tutorial_1");
    user.Gamer->CurTut = "Tutorial_Done";
    EXPECT_EQ(RunQueue(), "");
    Popups::OpenTutorial = opened;
}

TEST(HubQueue, nobody_is_shown_what_he_has_done_by_himself) {
    // Makes a new home for each question, so nothing carries over from one to the next. The
    // vehicles are pasted into the list as JSON and the office has level 2 throughout.
    const auto choose = [](const char* step, const char* reached, const char* vehicles) {
        Home home(Format(R"({"reached": "{0}", "Gamer": {"DisplayName": "Ada", "Survivor": 8},
                            "ListBuilding": [{"Name": "B_Headquarters", "Level": 2}], "ListVehicle": [{1}]})",
                         reached, vehicles));
        return ChooseTutorial(step, home.user);
    };
    const char* const sedan = R"({"Name": "Sedan_B1", "Level": 1, "HP": 100})";
    const char* const better = R"({"Name": "Sedan_B1", "Level": 2, "HP": 100})";
    const char* const quad = R"({"Name": "ATV_B1", "Level": 2, "HP": 100})";
    EXPECT_EQ(choose("Tutorial_9", "C1L2", sedan), "Tutorial_24") << "the office is larger";
    EXPECT_EQ(choose("Tutorial_42", "C1L3", sedan), "Tutorial_42");
    // Level 2 instead of 1 is the one difference from the line above, and it is what makes the
    // step count as done.
    EXPECT_EQ(choose("Tutorial_42", "C1L3", better), "Tutorial_54");
    EXPECT_EQ(choose("Tutorial_54", "C1L4", sedan), "Tutorial_61") << "he has driven there before";
    EXPECT_EQ(choose("Tutorial_71", "C1L5", sedan), "Tutorial_76");
    EXPECT_EQ(choose("Tutorial_76", "C1L5", sedan), "Tutorial_76");
    EXPECT_EQ(choose("Tutorial_76", "C1L5", quad), "Tutorial_101");
    EXPECT_EQ(choose("Tutorial_76", "C2L1", quad), "Tutorial_ShowPopup") << "the bridge is behind him";
    EXPECT_EQ(choose("Tutorial_76", "C2L1", sedan), "Tutorial_ShowPopup") << "and the next chapter waits";

    Home home(R"({"reached": "C1L5", "Gamer": {"DisplayName": "Ada", "Survivor": 8}, "ListBuilding": [
        {"Name": "B_Headquarters", "Level": 2}, {"Name": "B_FoodStorage", "Level": 2}]})");
    home.user.CropsData = New<CropsInfo>();
    home.user.CropsData->VPName = "Carrot";
    // Ripe for a minute but not yet brought in, so the lesson about the harvest still has
    // something to teach.
    home.user.CropsData->ThoiGianThuHoach = (ServerNow() - TimeSpan::FromMinutes(1)).ToText();
    EXPECT_EQ(ChooseTutorial("Tutorial_75_Harvest", home.user), "Tutorial_75_Harvest");
    // Carrots among the player's items are the sign that the harvest has been made.
    home.user.AddItems({PhanThuong::Make(LoaiPhanThuong::VatPhamTieuThu, 1, "VP_CaRot")});
    EXPECT_EQ(ChooseTutorial("Tutorial_75_Harvest", home.user), "Tutorial_76") << "it came from his field";
}

TEST(HubQueue, sends_the_beaten_to_what_makes_them_stronger) {
    // The level of the only weapon, the parts in store, the words expected, and whether another
    // weapon is already in the making.
    struct Case {
        int level, parts;
        const char* words;
        bool isMaking = false;
    };
    // The highest level a weapon of base level 1 can reach; at this point it can no longer be
    // improved.
    constexpr int Limit = 1 + WeaponData::LevelsAboveBase;
    const Case cases[] = {
        {1, 400, "Talk_Beaten_Weapons"},
        {Limit, 400, "Talk_Beaten_Weapons"},  // he can make another one
        {Limit, 0, "Talk_NoLookout"},
        {Limit, 400, "Talk_NoLookout", true},  // the bench is taken
    };
    for (const auto& [level, parts, words, isMaking] : cases) {
        SCOPED_TRACE(Format("level {0}, {1} parts", level, parts));
        Home home(Format(R"({"reached": "C1L5", "Gamer": {"DisplayName": "Ada", "Food": 700},
            "ListBuilding": [{"Name": "B_Headquarters", "Level": 2}, {"Name": "B_WeaponWorkshop", "Level": 9}],
            "ListBlueprint": [{"Name": "BLUNT_BASIC1", "Level": 1, "BaseLevel": 1, "Quantity": 2}],
            "ListWeapon": [{"WeaponName": "BLUNT_BASIC1", "BaseLevel": 1, "Level": {0}}],
            "ListVPTT": [{"Name": "VP_Blunt_Part", "Quantity": {1}}]})",
                         level, parts));
        // An unfinished weapon occupies the workshop, so the 400 parts are of no use for the
        // moment.
        if (isMaking) home.user.ListWeapon.Add(home.user.CreateCraftingWeapon("BLUNT_BASIC1", 1, 1, 60));
        home.user.Gamer->CurTut = "Tutorial_76";
        // Together with the mark for the way back, this makes the queue take the player for
        // someone returning from a battle on that map.
        home.app->SetBattleMap("Chapter1", home.user.GetLatestMap());
        BaseMapScreen::Instance()->isBackFromRoad = true;
        // An ASSERT, because the labels are read through the popup's instance right after it.
        ASSERT_EQ(RunQueue(), "TutorialPopup");
        std::vector<std::string> read;
        for (const Ref<Label>& label : TutorialPopup::instance->GetObject().GetAllInChildren<Label>())
            read.push_back(label->text);
        // The expected words are the key of the text, which is what the label holds here.
        EXPECT_THAT(read, testing::Contains(words));
    }
}

TEST(HubQueue, begins_with_a_level_that_was_reached_in_battle) {
    Home home(R"({"reached": "C2L1", "Gamer": {"DisplayName": "Nan"}})");
    PopupManager::Instance()->DestroyAllPopups();
    ScreenManager::instance().SetCurrentScreen(GAME_SCREEN::PlayScreen);
    // Created while the battle screen is up, the popup exists but waits inactive until the player
    // is home.
    const Ref<UserLevelUpPopup> popup = UserLevelUpPopup::Create(1, 2);
    home.Frame();
    ASSERT_FALSE(popup->GetObject().IsActive());
    ScreenManager::instance().SetCurrentScreen(GAME_SCREEN::BaseMapScreen);
    // A missing name would bring up its own popup, as seen above. The waiting level has to hold it
    // back.
    home.user.Gamer->DisplayName.clear();
    RunHubQueue();
    EXPECT_FALSE(NameAssignmentPopup::instance) << "one after the other";
    home.Frame();
    EXPECT_TRUE(popup->GetObject().IsActive());
    // Another popup on top hides this one without destroying it, and it returns a few frames after
    // the upper one is closed.
    OKPopup::Create("a chest above it");
    home.Frame();
    EXPECT_FALSE(popup->GetObject().IsActive());
    PopupManager::Instance()->BackTopPopup();
    home.Frame();
    home.Frame();
    EXPECT_TRUE(popup->GetObject().IsActive());
    popup->OnBackBtnClick();
    EXPECT_FALSE(UserLevelUpPopup::instance);
}

}  // namespace rovane

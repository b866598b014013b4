/*
 * Plays the radio popup, the radio tower screen and the survivor gate in a simulated base. The
 * fixture loads one player and offers shorthands to tap buttons and to read the popup's cells, its
 * width and the number of people called. A test opens a popup or screen, taps by object name, lets
 * time pass and then compares labels and player data with what is expected. Time matters
 * throughout: people arrive by the server clock, videos take seconds, and the popup looks at the
 * number of waiting people at intervals.
 */
#include "base/Home.h"
#include "base/buildings/SurvivorGateBuilding.h"
#include "base/gadgets/GadgetSurvivor.h"
#include "base/radio/RadioPopup.h"
#include "base/radio/VPLoaItem.h"
#include "core/Clock.h"
#include "data/player/RadioInfo.h"
#include "data/player/WeaponData.h"
#include "engine/input/InputFeed.h"
#include "ui/popups/GoToStorePopup.h"
#include "ui/show/ZabriBakePose.h"

namespace rovane {
namespace {

// The numbers are chosen to meet the limits: 40 gems pay for one megaphone at 30 and leave 10, too
// few for another, and the single VP_Loa2 can be used once.
struct Tower : Home {
    Tower()
        : Home(
              R"~({"Gamer": {"DisplayName": "Ada", "Gem": 40, "Survivor": 3}, "ListVPTT": [{"Name": "VP_Loa2", "Quantity": 1}],
            "ListBuilding": [
            {"Name": "B_Headquarters", "Level": 3, "Position": "(1.5, 0.0, -4.5)"}, {"Name": "B_Tent", "Level": 2, "Position": "(-18.0, 0.0, -21.0)"},
            {"Name": "B_SurvivorGate", "Level": 1, "Position": "(3.0, 0.0, -34.5)"}, {"Name": "B_RadioTower", "Level": 3, "Position": "(10.5, 0.0, -1.5)"}]})~") {
    }

    /// Each cell as its button, and what it says: "GemBtn 30".
    std::string GetCells() const {
        // The text follows the order of the cells and, within a cell, of the three button paths.
        // Inactive buttons are skipped, so an owned megaphone gives "Use" where another gives its
        // price.
        std::string cells;
        for (const Ref<VPLoaItem>& cell : RadioPopup::instance->GetObject().GetAllInChildren<VPLoaItem>())
            for (const char* button : {"megaphone/GemBtn", "megaphone/UseBtn", "video/WatchBtn"})
                if (const Ref<Object> found = cell->GetObject().FindChild(button); found->IsActive())
                    cells += found->Get<Label>()->GetText() + "; ";
        return cells;
    }
    // Several cells have a button of the same name, and the tap goes to the one that Scenes::Find
    // returns. For GemBtn the tests count on the cell that costs 30.
    void Tap(const std::string& button) {
        Scenes::Find(button)->Send("OnClick");
        Settle();
    }
    float GetWidth() const { return Scenes::Find("board")->Get<Widget>()->width; }
    int GetCalled() const { return user.RadioData->ExtraSurvivor; }
};

}  // namespace

TEST(Radio, offers_three_megaphones_and_a_video_while_there_is_room) {
    Tower tower;
    // The argument is how many people are needed. The label calls them missing while fewer than
    // that are waiting.
    RadioPopup::Create(4);
    EXPECT_EQ(tower.GetCells(), "30; Use; 150; Watch; ");
    EXPECT_EQ(tower.GetWidth(), 1065);
    EXPECT_EQ(Scenes::Find("call")->Get<Label>()->text,
              "[F54949FF]" + L("Mes_NotEnoughSurvivor") + "[-] " + L("GUI_UseMegaphonesCallSur"));
    EXPECT_FALSE(GadgetSurvivor::Instance->IsActiveAndEnabled()) << "this popup shows the same";

    // SetInfo fills the open popup again, so a changed condition shows without closing it. Without
    // the video cell the board is 130 narrower, 935 instead of 1065.
    const auto expectNoVideo = [&tower](const char* why) {
        RadioPopup::instance->SetInfo(0);
        EXPECT_EQ(tower.GetCells(), "30; Use; 150; ") << why;
        EXPECT_EQ(tower.GetWidth(), 935);
    };
    // Each reason is taken back before the next one is set, so one reason alone has to hide the
    // video.
    tower.platform.hasAdverts = false;
    expectNoVideo("there is none");
    tower.platform.hasAdverts = true;
    // The day's log is plain text, and this entry stands for three videos already taken.
    tower.user.Gamer->LogInDay = "AdsSurvivor_3;";
    expectNoVideo("three a day");
    tower.user.Gamer->LogInDay.clear();
    // Three people live in the base, so this number waiting brings the sum exactly to the maximum.
    // The megaphones stay on offer even then.
    tower.user.RadioData->ExtraSurvivor = tower.user.GetMaxSurvivor() - 3;
    expectNoVideo("those who wait fill all tents");

    RadioPopup::instance->OnBackBtnClick();
    EXPECT_TRUE(GadgetSurvivor::Instance->IsActiveAndEnabled());
}

TEST(Radio, says_that_people_are_missing_until_enough_have_come_by_themselves) {
    Tower tower;
    // Arrivals are counted from this time, so starting at the present means that nobody waits yet.
    tower.user.RadioData->ArrivedSurTime = ServerNow();
    RadioPopup::Create(2);
    // Each turn gives the popup a second to notice the count, then waits one arrival interval,
    // which brings the next person for the turn after it.
    for (const int waiting : {0, 1, 2}) {
        tower.Advance(1);
        EXPECT_EQ(tower.user.GetWaitingSurvivorCount(true), waiting);
        const std::string call = Scenes::Find("call")->Get<Label>()->text;
        EXPECT_EQ(call.find(L("Mes_NotEnoughSurvivor")) != std::string::npos, waiting < 2);
        tower.Wait(tower.user.GetSurvivorArrivalInterval());
    }
}

TEST(Radio, calls_people_with_an_owned_megaphone_for_gems_or_for_a_video) {
    Tower tower;
    RadioPopup::Create(0);
    tower.Tap("UseBtn");
    EXPECT_EQ(tower.GetCalled(), 10);
    // The only owned megaphone is spent, so its cell now asks for 55 gems, and the video is gone
    // for want of room.
    EXPECT_EQ(tower.GetCells(), "30; 55; 150; ") << "those ten fill the tents";

    // Paying with gems asks first, and YesBtn agrees: 40 - 30 leaves 10 gems, and 10 + 5 makes 15
    // people. Full tents do not stop a purchase.
    tower.Tap("GemBtn");
    tower.Tap("YesBtn");
    EXPECT_EQ(tower.GetCalled(), 15);
    EXPECT_EQ(tower.user.Gamer->Gem, 10);

    tower.Tap("GemBtn");
    EXPECT_TRUE(GoToStorePopup::instance) << "10 gems are not enough";
    EXPECT_FALSE(Scenes::Find("YesNoPopup"));
    GoToStorePopup::DestroyPopup();
    EXPECT_THAT(tower.GetDifferences(), testing::IsEmpty());
}

TEST(Radio, rewards_a_video_that_was_watched_to_its_end) {
    Tower tower;
    RadioPopup::Create(0);
    // The result holds for one video: the second tap below runs to its end without setting
    // anything again.
    tower.platform.nextAdvert = Adverts::Result::Skipped;
    tower.Tap("WatchBtn");
    tower.Advance(6);
    EXPECT_EQ(tower.GetCalled(), 0);
    tower.Tap("WatchBtn");
    // The popup is closed while the video still runs, so the reward must not depend on it being
    // open.
    RadioPopup::DestroyPopup();
    tower.Advance(6);
    EXPECT_EQ(tower.GetCalled(), tower.user.GetMaxSurvivor());
    EXPECT_THAT(tower.GetDifferences(), testing::IsEmpty());
}

TEST(Radio, closes_by_the_back_key_at_any_moment) {
    Tower tower;
    // Each pass presses the key one frame later than the pass before, so it meets the popup at
    // different moments of its regular look.
    for (int frames = 0; frames < 16; ++frames) {  // it looks twice a second who waits
        RadioPopup::Create(0);
        for (int i = 0; i < frames; ++i) tower.Frame();
        InputFeed::SetBack(true);
        tower.Frame();
        tower.Frame();
        InputFeed::SetBack(false);
        tower.Frame();
        EXPECT_FALSE(RadioPopup::instance);
    }
}

TEST(RadioTower, lets_in_whom_it_has_brought) {
    Tower tower;
    // A default time lies so far back that the count of arrivals runs into the waiting capacity.
    tower.user.RadioData->ArrivedSurTime = DateTime();  // the gate is full
    ScreenManager::setScreen(GAME_SCREEN::RadioTowerScreen);
    tower.Settle();
    const std::string full = Format("+{0}", tower.user.GetSurvivorWaitCapacity());
    EXPECT_EQ(Scenes::FindPath("UI/ScreenContainer/RadioTowerScreen/people/waiting")->Get<Label>()->text,
              full);
    Scenes::Find("LetInBtn")->Send("OnClick");
    // The survivors are added at once, while the request is still waiting for its answer.
    EXPECT_TRUE(tower.client.IsWaitingFor("/ArrivedSurFromGate"));
    EXPECT_GT(tower.user.Gamer->Survivor, 3);
    EXPECT_FALSE(Scenes::Find("LetInBtn")) << "nobody waits any more";
}

TEST(SurvivorGate, whoever_is_let_in_goes_to_the_tents) {
    Tower tower;
    tower.user.RadioData->ArrivedSurTime = DateTime();
    Object& gate = tower.Find("B_SurvivorGate")->GetObject();
    // Figures at the gate belong to the map as well, so they are subtracted. What remains are the
    // people walking inside.
    const auto countInside = [&gate] {
        const Object& map = BaseMapControler::Instance()->GetObject();
        return map.GetAllInChildren<ZabriBakePose>().Count() - gate.GetAllInChildren<ZabriBakePose>().Count();
    };
    gate.Get<SurvivorGateBuilding>()->OnClick();
    EXPECT_TRUE(tower.client.IsWaitingFor("/ArrivedSurFromGate"));
    EXPECT_GT(tower.user.Gamer->Survivor, 3);
    EXPECT_GT(countInside(), 0);
    // By then the walkers have reached the tents and their figures are gone from the map.
    tower.Advance(15);
    EXPECT_EQ(countInside(), 0);
}

}  // namespace rovane

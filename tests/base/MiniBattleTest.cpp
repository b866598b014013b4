/*
 * Checks the small battles that are announced at home: when the alarm appears, what holds it back,
 * and how the player gets into the battle and out again. Unlike a home built from text, this one
 * loads the real Main scene. A plan is written into the user's data, then the base screen is
 * entered anew, and after some time the alarm's button is looked for.
 */
#include "base/BaseMapControler.h"
#include "base/BaseMapScreen.h"
#include "battle/control/GameManager.h"
#include "data/config/OtherConfig.h"
#include "data/player/BuildingInfo.h"
#include "data/player/MiniBattleInfo.h"
#include "engine/scene/Scenes.h"
#include "net/OnlineGame.h"
#include "player/tutorial/TutorialPopup.h"

namespace rovane {

/// Somebody at home, as the game has it.
struct Depot : OnlineGame {
    explicit Depot(const std::string& profile = R"({"Gamer": {"DisplayName": "Ada"}})")
        : OnlineGame(profile) {
        Resources::OpenSources("content");
        app->LoadScene("Main", false);
        while (Scenes::GetActive() != "Main") Frame();
        ScreenManager::instance().folder = "GUI/Screens/";
        ScreenManager::instance().Reset();
    }
    // Replaces the whole plan, so victories noted in an earlier one are gone as well.
    void Plan(std::initializer_list<std::pair<const char*, const char*>> battles) {
        user.MiniBattleData = New<MiniBattleInfo>();
        for (const auto& [map, time] : battles) {
            user.MiniBattleData->ListBattleInfo.Add(New<MiniBattleInfo::BattleInfo>());
            user.MiniBattleData->ListBattleInfo.Last()->MapName = map;
            user.MiniBattleData->ListBattleInfo.Last()->BattleTime = time;
        }
    }
    // The detour over another screen makes the base screen open anew even if it is already the
    // current one.
    static void ComeHome() {
        ScreenManager::setScreen(GAME_SCREEN::StartScreen);
        ScreenManager::setScreen(GAME_SCREEN::BaseMapScreen);
    }
    static bool IsAlarmGiven() { return bool(Scenes::Find("MiniBattleBtn")); }
};

TEST(MiniBattle, is_announced_when_its_time_has_come) {
    Depot depot;
    // A text that cannot be read as a time must neither fail nor count as due.
    depot.Plan({{"Mini_Gate", "soon"}});
    Depot::ComeHome();
    depot.Advance(1);
    EXPECT_FALSE(Depot::IsAlarmGiven()) << "nobody knows when that is";

    depot.Plan({{"Mini_Brakes", "01/06/2025 10:00:00"}, {"Mini_Gate", "01/06/2025 13:00:00"}});
    // The battle of 10:00 is long due at 12:00 but won, so it gives no alarm. That leaves the one
    // at 13:00.
    depot.user.MiniBattleData->ListBattleInfo[0]->IsWin = true;
    Depot::ComeHome();
    depot.Advance(1);
    EXPECT_FALSE(Depot::IsAlarmGiven()) << "too early";
    // Brings the clock from 12:00 to 13:00; the battle's scene is then loaded along with the
    // alarm.
    MoveClock(TimeSpan::FromMinutes(60));
    depot.Advance(1);
    EXPECT_TRUE(Depot::IsAlarmGiven());
    EXPECT_TRUE(Scenes::GetLoaded().Contains("Mini_Gate"));

    // One victory stands in the plan already, so a limit of one a day silences the battle that is
    // still due.
    Single<GameConfig>().OtherCfg->MiniBattleCfg->MaxBattleInDay = 1;
    Depot::ComeHome();
    depot.Advance(1);
    EXPECT_FALSE(Depot::IsAlarmGiven()) << "enough for today";
}

TEST(MiniBattle, keeps_its_alarm_while_the_guide_lets_him_choose) {
    Depot depot(R"({"reached": "C1L3", "Gamer": {"DisplayName": "Ada", "CurTut": "Skip_Tut"}})");
    depot.Plan({{"Mini_Gate", "01/06/2025 10:00:00"}});
    Depot::ComeHome();
    // Opens the lesson and gives the alarm three seconds to come or go before it is looked for.
    const auto isGivenWith = [&](const char* lesson) {
        TutorialPopup::Open(lesson);
        depot.Advance(3);
        return Depot::IsAlarmGiven();
    };
    depot.Advance(3);
    EXPECT_TRUE(Depot::IsAlarmGiven());
    EXPECT_FALSE(isGivenWith("Tutorial_9")) << "he is to tap the office, and nothing else";
    EXPECT_TRUE(isGivenWith("Tutorial_54")) << "he gets ready for his third trip in his own way";
    // With the popup gone, what holds the alarm back below is the stored step and not an open
    // lesson.
    TutorialPopup::DestroyPopup();
    depot.user.Gamer->CurTut = "Tutorial_37";
    // Nine seconds of building outlast the three that pass before the check.
    depot.user.FindBuilding("B_Tent")->EndBuildingTime = ServerNow() + TimeSpan::FromSeconds(9);
    depot.Advance(3);
    EXPECT_FALSE(Depot::IsAlarmGiven()) << "the next lesson comes when the building stands";
}

TEST(MiniBattle, leads_home_also_when_the_service_refuses_its_report) {
    Depot depot;
    depot.Plan({{"Mini_Gate", "01/06/2025 10:00:00"}});
    Depot::ComeHome();
    depot.Advance(1);
    const Ref<BaseMapControler> base = BaseMapControler::Instance();
    base->StartMiniBattle();
    // Leaves time for the change from home into the battle.
    depot.Advance(4);
    ASSERT_TRUE(BattleState::IsBattleOn());
    EXPECT_EQ(depot.app->GetPlayMode(), EPlayMode::MiniMission);

    // Null stands for a report that was refused. The way home has to begin all the same, and no
    // other battle may be prepared during it.
    depot.client.HandleEndBattleResult(nullptr);
    EXPECT_FALSE(base->PrepareMiniBattle("Mini_Gate")) << "on the way home";
    depot.Advance(3);
    EXPECT_EQ(ScreenManager::instance().CurrentScreen(), GAME_SCREEN::BaseMapScreen);
    EXPECT_FALSE(BattleState::IsBattleOn());
}

}  // namespace rovane

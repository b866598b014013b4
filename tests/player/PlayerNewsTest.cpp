/*
 * Checks what the client shows when a copy of the player's record comes in with a new level or a
 * ban. The fixture starts at level 3; Hear builds such a copy, merges it into the scene's user and
 * settles the scene, and the tests then read the popup, its labels and the recorded platform
 * events. A popup left open by one Hear is still there for the next.
 */
#include "core/Clock.h"
#include "core/Texts.h"
#include "net/ClientScene.h"
#include "net/ScriptedService.h"
#include "player/UserLevelUpPopup.h"
#include "ui/popups/BanPopup.h"

namespace rovane {

/// Replies with figures that the player must hear of at once.
struct PlayerNews : testing::Test {
    PlayerNews() {
        scene.user.Gamer = New<GamerData>();
        scene.user.Gamer->Level = 3;
        service.Answer({{R"({"ErrorCode": 1})"}});
    }
    void Hear(int level, DateTime banTime = {}) {
        const auto copy = New<UserInfo>();
        copy->Gamer = New<GamerData>();
        copy->Gamer->Level = level;
        copy->Gamer->BanTime = banTime;
        copy->Gamer->BanMessage = "Until noon.";
        scene.user.MergeFromServer(copy, false);
        scene.Settle();
    }
    static std::string Read(const char* label) { return Scenes::Find(label)->Get<Label>()->GetText(); }

    ClientScene scene;
    ScriptedService service{scene.platform};
};

TEST_F(PlayerNews, a_new_level_shows_what_it_brings) {
    Hear(3);
    EXPECT_FALSE(UserLevelUpPopup::instance);
    Hear(5);
    ASSERT_TRUE(UserLevelUpPopup::instance);
    EXPECT_EQ(Read("level"), "5");
    EXPECT_EQ(Read("gems"), "+20");
    EXPECT_FALSE(Scenes::Find("office"));  // it may not grow yet
    EXPECT_THAT(scene.platform.events,
                testing::Contains(R"(GOLD_INCOME {"Gold": 20, "Source": "LEVEL_UP", "Gold_LEVEL_UP": 20})"));
    Hear(6);  // one at a time
    EXPECT_EQ(Read("level"), "5");
    UserLevelUpPopup::instance->OnBackBtnClick();
    EXPECT_FALSE(UserLevelUpPopup::instance);
    // The popup had to be closed first; level 7 then brings the office label that was absent at
    // level 5.
    Hear(7);
    EXPECT_EQ(Read("office"), "+1");
}

TEST_F(PlayerNews, a_new_level_does_not_disturb_a_battle) {
    ScreenManager::instance().SetCurrentScreen(GAME_SCREEN::PlayScreen);
    Hear(4);
    ASSERT_TRUE(UserLevelUpPopup::instance);
    // The popup exists at once but stays inactive until the battle screen is left and a frame has
    // run.
    EXPECT_FALSE(UserLevelUpPopup::instance->GetObject().IsActive());
    ScreenManager::instance().SetCurrentScreen(GAME_SCREEN::BaseMapScreen);
    scene.Frame();
    EXPECT_TRUE(UserLevelUpPopup::instance->GetObject().IsActive());
}

TEST_F(PlayerNews, a_banned_player_can_only_leave) {
    // A ban that ended a second ago counts for nothing; one with an hour to run opens the popup.
    Hear(3, ServerNow() - TimeSpan::FromSeconds(1));
    EXPECT_FALSE(BanPopup::instance);
    Hear(3, ServerNow() + TimeSpan::FromHours(1));
    EXPECT_EQ(Said<BanPopup>(), "Until noon.");
    EXPECT_FALSE(scene.platform.device.isQuitting);
    BanPopup::instance->OnBackBtnClick();
    EXPECT_TRUE(scene.platform.device.isQuitting);
}

}  // namespace rovane

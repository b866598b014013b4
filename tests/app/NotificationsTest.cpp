/*
 * Checks which notifications the scheduler leaves with the platform while the player's state, the
 * clock or the language changes. The scheduler looks at the state again as scene time passes, so a
 * test changes something, lets time go by and searches the platform's list by id. Two times are at
 * work: the clock, from which the waits are measured, and the scene's time, which drives the
 * scheduler. `Pass` moves both, while `scene.Advance` leaves the clock where it is, which is why
 * waits can be compared exactly after it.
 */
#include "app/platform/NotificationScheduler.h"

#include "TestScene.h"
#include "core/Clock.h"
#include "core/Texts.h"
#include "data/GameConfig.h"
#include "data/config/OtherConfig.h"
#include "data/player/BuildingInfo.h"
#include "data/player/DailyMissionInfo.h"
#include "profile/Session.h"
#include "profile/UserInfo.h"

namespace rovane {
namespace {

struct NotificationList : testing::Test {
    NotificationList() {
        // Three seconds before nine, which the test of the greetings builds on.
        SetClock(DateTime::At(2025, 1, 6, 8, 59, 57));
        scheduler->StartNotificationScheduler();
        // Starting again while it already runs has to be harmless; every test here runs after two
        // starts.
        scheduler->StartNotificationScheduler();
    }
    /// Seconds until the device speaks up; none: it will not.
    std::optional<int> GetWait(NotificationId id) {
        for (const Notification& each : scene.platform.notifications)
            if (each.id == int(id)) return int((each.time - UtcNow()).TotalSeconds());
        return {};
    }
    // Goes in steps of one second on both times, so that the scheduler sees the moments in between
    // and not one long jump.
    void Pass(int seconds) {
        for (int i = 0; i < seconds; ++i) {
            MoveClock(TimeSpan::FromSeconds(1));
            scene.Advance(1);
        }
    }

    TestScene scene;
    Ref<NotificationScheduler> scheduler = scene.Add<NotificationScheduler>();
    UserInfo& user = *Single<Session>().user;
};

TEST_F(NotificationList, follows_a_building_to_its_end) {
    const auto tent = New<BuildingInfo>();
    tent->Name = "B_Tent";
    tent->Level = 1;
    tent->EndBuildingTime = ServerNow() + TimeSpan::FromSeconds(20);
    user.ListBuilding.Add(tent);
    scene.Advance(2);
    // The notification comes three seconds after the building's end: 20 + 3. The clock has not
    // moved, as only the scene was advanced.
    EXPECT_EQ(GetWait(NotificationId::UpgradeBuilding), 23);

    tent->EndBuildingTime = ServerNow() + TimeSpan::FromSeconds(60);  // another one, or a shorter way
    scene.Advance(2);
    EXPECT_EQ(GetWait(NotificationId::UpgradeBuilding), 63);
    // Two seconds are left to the end and five to the notification, and it has already been
    // withdrawn.
    Pass(58);
    EXPECT_FALSE(GetWait(NotificationId::UpgradeBuilding)) << "the player is here and sees it himself";

    tent->EndBuildingTime = ServerNow() + TimeSpan::FromHours(2);
    Pass(2);
    EXPECT_TRUE(GetWait(NotificationId::UpgradeBuilding));
    // An empty time means that nothing is being built, so the notification for the old end must
    // go.
    tent->EndBuildingTime = DateTime();  // finished early
    Pass(2);
    EXPECT_FALSE(GetWait(NotificationId::UpgradeBuilding));
}

TEST_F(NotificationList, greets_in_the_morning_and_in_the_evening) {
    scene.Advance(1);
    EXPECT_FALSE(GetWait(NotificationId::Morning)) << "three seconds are too few";
    // From 8:59:57 it is twelve hours and three seconds to 21:00, and three more seconds are added
    // to that.
    EXPECT_EQ(GetWait(NotificationId::Evening), 12 * 3600 + 3 + 3);
    // At one o'clock the next morning nine is far enough away again for the greeting.
    SetClock(DateTime::At(2025, 1, 7, 1));
    Pass(3);
    EXPECT_TRUE(GetWait(NotificationId::Morning)) << "a new day";
}

TEST_F(NotificationList, tells_of_a_foray_only_while_one_is_missing) {
    Single<GameConfig>().OtherCfg->TimeCoolDownScout = 3600;
    user.DailyActivities = New<DailyActivity>();
    user.DailyActivities->LastTimeScout = ServerNow() - TimeSpan::FromSeconds(600);
    user.DailyActivities->MissionScanCount = 0;
    scene.Advance(2);
    // Of the 3600 seconds 600 have passed, so 3000 remain, plus the usual three.
    EXPECT_EQ(GetWait(NotificationId::FoodForay), 3000 + 3);
    // With the day's count at its maximum no foray is missing, and the notification goes although
    // the waiting time still runs.
    user.DailyActivities->MissionScanCount = GameConfig::GetMaxDailyMissionScans();
    Pass(3);
    EXPECT_FALSE(GetWait(NotificationId::FoodForay));
}

TEST_F(NotificationList, goes_on_to_the_next_of_a_kind_when_one_has_ended_early) {
    Single<GameConfig>().OtherCfg->TimeCoolDownScout = 3600;
    user.DailyActivities = New<DailyActivity>();
    user.DailyActivities->LastTimeScout = ServerNow();
    Pass(2);
    ASSERT_TRUE(GetWait(NotificationId::FoodForay));
    // Cancel takes effect at once but does not shut out the kind: the state still calls for a
    // notification, so the scheduler's next look brings one back.
    scheduler->Cancel(
        NotificationId::FoodForay);  // a second foray while the first is still being made up for
    EXPECT_FALSE(GetWait(NotificationId::FoodForay));
    Pass(2);
    EXPECT_TRUE(GetWait(NotificationId::FoodForay));
}

// The platform holds the title as finished text, so a change of language reaches it only if the
// scheduler replaces a notification that is already in the list.
TEST_F(NotificationList, speaks_the_language_that_the_player_has_chosen_since) {
    const auto getTitle = [this] {
        for (const Notification& each : scene.platform.notifications)
            if (each.id == int(NotificationId::Evening)) return each.title;
        return std::string();
    };
    Texts::Merge(R"({"language": "English", "texts": {"Notify_Title_21H": "Night watch"}})");
    Texts::Merge(R"({"language": "Vietnamese", "texts": {"Notify_Title_21H": "Gác đêm"}})");
    Texts::SetLanguage("English");
    Pass(2);
    EXPECT_EQ(getTitle(), "Night watch");
    Texts::SetLanguage("Vietnamese");
    Pass(3);
    EXPECT_EQ(getTitle(), "Gác đêm");
}

}  // namespace
}  // namespace rovane

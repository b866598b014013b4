/*
 * Checks the small widgets that hover over buildings at home: badges, the progress of an upgrade
 * and the clock of a scavenger's trip. Two of them are made from their prefabs and tied to the
 * tent, while the upgrade's widget comes from the hub itself. What they show is then read by
 * object name.
 */
#include "base/Home.h"
#include "base/follow/FollowNotifyBuildingItem.h"
#include "base/follow/FollowScavengeItem.h"
#include "core/Clock.h"
#include "data/player/MapScavengeData.h"
#include "engine/widgets/Slider.h"

namespace rovane {

// Needs a Home to exist already, because the new item is hung below the GuiItemRoot of the present
// BaseMapScreen.
template <class T>
static Ref<T> Put(const std::string& name) {
    return Instantiate(Resources::Load<Object>("GUI/Items/" + name), BaseMapScreen::Instance()->GuiItemRoot)
        ->Get<T>();
}

TEST(FollowNotifyBuildingItem, shows_what_can_be_done_there) {
    Home home;
    const Ref<FollowNotifyBuildingItem> badges = Put<FollowNotifyBuildingItem>("FollowNotifyBuildingItem");
    badges->SetFollow(&home.Find("B_Tent")->GetObject(), 0, 3, 0);
    // Goes through all four combinations on the same widget, so a badge left over from the
    // previous one would be noticed.
    for (const bool canUpgrade : {true, false})
        for (const bool canCraft : {true, false}) {
            badges->Set(canUpgrade, canCraft);
            EXPECT_EQ(bool(Scenes::Find("upgradeBadge")), canUpgrade);
            EXPECT_EQ(bool(Scenes::Find("craftBadge")), canCraft);
        }
}

TEST(FollowBuildingItem, keeps_its_place_above_the_buttons_of_its_building) {
    Home home;
    // An empty text means that the upgrade was accepted; without a running one there would be no
    // widget to measure.
    ASSERT_EQ(home.user.UpgradeBuilding(home.Info("B_Headquarters")->ID, false), "");
    const Ref<BaseMapScreen> hub = BaseMapScreen::Instance();
    hub->UpdateData(false);
    // Finds the widget again at each call, as an update of the hub may have replaced it.
    const auto getPlace = [] { return Scenes::Find("long")->GetLocalPosition().y; };
    const float alone = getPlace();
    ASSERT_TRUE(hub->SelectBuilding("B_Headquarters"));
    EXPECT_EQ(getPlace(), alone);
    hub->UpdateData(false);
    EXPECT_EQ(getPlace(), alone);
    ASSERT_TRUE(hub->SelectBuilding("B_Tent"));
    EXPECT_FALSE(Scenes::Find("long")) << "it makes room for another one's buttons";
}

TEST(FollowScavengeItem, counts_down_and_then_pulses) {
    Home home;
    const Ref<FollowScavengeItem> clock = Put<FollowScavengeItem>("FollowScavengeItem");
    clock->SetFollow(&home.Find("B_Tent")->GetObject());
    const Shared<ScavengerData> trip = New<ScavengerData>();
    trip->LocationNow = "Carrot";  // a minute
    trip->LastTimeScavengerComplete = (ServerNow() + TimeSpan::FromSeconds(45)).ToText();
    clock->SetData(trip);
    const Ref<Object> bar = Scenes::Find("bar");
    // 45 of 60 seconds are left, so 15 / 60 = 0.25 of the way is done.
    EXPECT_EQ(bar->Get<Slider>()->value, 0.25f);
    EXPECT_TRUE(Scenes::Find("price"));
    home.Advance(0.3f);
    EXPECT_EQ(clock->GetObject().GetLocalScale().x, 1);

    // Brings the clock to the end of the trip; the bar then gives way to the pulse, seen as a
    // scale above 1.
    MoveClock(TimeSpan::FromSeconds(45));
    home.Advance(1);
    EXPECT_FALSE(bar->IsActive());
    EXPECT_GT(clock->GetObject().GetLocalScale().x, 1);
}

}  // namespace rovane

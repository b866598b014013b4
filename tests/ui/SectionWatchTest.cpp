/*
 * Checks that a watch on one section of the player's data reports a change once, and only when the
 * content differs from what it last noted.
 */
#include "ui/tools/SectionWatch.h"

#include "UiScene.h"
#include "core/Json.h"
#include "data/player/VehicleData.h"
#include "data/player/WeaponData.h"
#include "engine/widgets/Ui.h"
#include "profile/Session.h"
#include "profile/UserInfo.h"

namespace rovane {

// Builds new records on each call, so merging the result replaces objects even where their content
// is equal.
static Shared<UserInfo> MakeArmed() {
    return Json::Read<Shared<UserInfo>>(R"({"ListWeapon": [{"WeaponID": "club"}, {"WeaponID": "gun"}]})");
}

TEST(SectionWatch, hears_once_of_whatever_has_changed_the_data) {
    TestScene scene;
    UserInfo& user = User();
    user.MergeFromServer(MakeArmed(), false);
    SectionWatch weapons{Section::Weapon};
    weapons.Note();
    EXPECT_FALSE(weapons.HasNews());

    // Two changes before one question count as one piece of news; asking takes it.
    user.ListWeapon.First()->Level = 2;
    user.ListWeapon.Last()->Level = 3;
    EXPECT_TRUE(weapons.HasNews());
    EXPECT_FALSE(weapons.HasNews());
    // The merge puts both levels back from 2 and 3, which is a change too.
    user.MergeFromServer(MakeArmed(), false);
    EXPECT_TRUE(weapons.HasNews());
    user.ListWeapon.RemoveAt(0);
    EXPECT_TRUE(weapons.HasNews());

    user.MergeFromServer(MakeArmed(), false);
    weapons.Note();
    user.MergeFromServer(MakeArmed(), false);
    EXPECT_FALSE(weapons.HasNews()) << "new records that say the same";
    user.ListWeapon.First()->IsNew = false;
    EXPECT_FALSE(weapons.HasNews()) << "the player has only looked at it";
    user.ListVehicle = {New<VehicleData>("Bus_B1")};
    EXPECT_FALSE(weapons.HasNews()) << "another section";
}

TEST(SectionWatch, waits_until_the_finger_has_let_go) {
    TestScene scene;
    User().MergeFromServer(MakeArmed(), false);
    SectionWatch weapons{Section::Weapon};
    weapons.Note();
    // While a touch is set the news is held back, not lost: it comes with the first question after
    // the release.
    Ui::SetTouch(New<Touch>());
    User().ListWeapon.First()->Level = 2;
    EXPECT_FALSE(weapons.HasNews());
    Ui::SetTouch(nullptr);
    EXPECT_TRUE(weapons.HasNews());
}

}  // namespace rovane

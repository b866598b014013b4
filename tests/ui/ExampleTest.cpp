#include "UiScene.h"
#include "core/Json.h"
#include "data/player/GamerData.h"
#include "data/player/WeaponData.h"
#include "engine/widgets/Label.h"
#include "profile/Session.h"
#include "profile/UserInfo.h"
#include "ui/example/ExamplePopup.h"
#include "ui/popups/MessagePopup.h"

namespace rovane {

/// The test to copy: the player is set up, the screen shown, buttons are tapped as a finger would.
TEST(ExampleScreen, a_thing_from_the_bag_is_used_up) {
    UiScene scene;
    UserInfo& user = *Single<Session>().user;
    user.Gamer = New<GamerData>();
    user.ListVPTT = Json::Read<List<Shared<VPTTData>>>(R"([{"Name": "VP_CaRot", "Quantity": 2}])");
    ScreenManager::instance().folder = "Gallery/Screens/";
    ScreenManager::setScreen(GAME_SCREEN::ShopScreen);  // the gallery shows the example there
    scene.Frame();
    const Ref<Object> cell = Scenes::FindPath("UI/ScreenContainer/ShopScreen/safe/page/items/item");
    ASSERT_TRUE(cell);
    EXPECT_EQ(cell->FindChild("count")->Get<Label>()->text, "2");

    cell->Send("OnClick");
    Scenes::Find("UseBtn")->Send("OnClick");
    EXPECT_FALSE(ExamplePopup::instance);
    scene.Frame();
    EXPECT_EQ(cell->FindChild("count")->Get<Label>()->text, "1") << "the screen shows it";

    cell->Send("OnClick");
    user.ListVPTT[0]->Quantity = 0;  // gone meanwhile
    Scenes::Find("UseBtn")->Send("OnClick");
    EXPECT_TRUE(MessagePopup::instance) << "the player is told why not";
    EXPECT_TRUE(ExamplePopup::instance);
}

}  // namespace rovane

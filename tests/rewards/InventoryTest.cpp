/*
 * Checks the bag from the stacks it shows to the sale that reaches the service. The fixture sets
 * up a player and a small stack size; its helpers open the popup, read the cells as one line of
 * text and tap them by place. A sale runs through the toggle, taps on cells, the confirm button
 * and a question, and goods and food change only after a yes. Tests that change the user's data
 * halfway check what the open bag makes of it.
 */
#include "core/Json.h"
#include "core/TextTools.h"
#include "core/bytes/AesCipher.h"
#include "data/PhanThuong.h"
#include "data/config/CropScavengeConfig.h"
#include "data/config/OtherConfig.h"
#include "data/player/ListUserChapter.h"
#include "data/player/WeaponData.h"
#include "engine/widgets/Button.h"
#include "engine/widgets/Toggle.h"
#include "net/OnlineGame.h"
#include "net/ScriptedService.h"
#include "profile/messages/ItemMessages.h"
#include "rewards/inventory/InventoryPopup.h"
#include "ui/popups/YesNoPopup.h"

namespace rovane {

using testing::HasSubstr;

// With stacks of 10, the goods fill six places: 30 gun parts give 10, 10, 10 and 25 VP_Loa1 give
// 10, 10, 5. VP_Loa2 has none left and takes no place. The tests tap by these places, so a change
// here shifts them.
struct OpenBag : testing::Test {
    OnlineGame game{
        R"({"Gamer": {"Food": 100, "DisplayName": "Nan"}, "ListBuilding": [{"Name": "B_FoodStorage", "Level": 6}],
        "ListVPTT": [{"Name": "VP_Loa1", "Quantity": 25}, {"Name": "VP_Gun_Part", "Quantity": 30},
                     {"Name": "VP_Loa2", "Quantity": 0}, {"Name": "VP_CaRot", "Quantity": 5}]})"};

    // The configuration is reached through a single shared object, and it is changed here after
    // the game member is built but before a bag is opened. The entry for VP_CaRot makes it a crop,
    // which keeps its 5 pieces out of the bag.
    OpenBag() {
        OtherConfig& config = *Single<GameConfig>().OtherCfg;
        config.StackVPInventory = 10;
        config.ListCropConfig.Add(New<CropScavengeConfig>("VP_CaRot", "", 0, 0, 0, nullptr));
    }
    static InventoryPopup& Open() {
        InventoryPopup::Create();
        return *InventoryPopup::instance;
    }
    /// What the present cells show: "VP_Gun_Part 10, VP_Gun_Part 10"; "-" for an empty place.
    static std::string Read() {
        // A filled cell ends in a comma and a space while an empty one adds a bare dash, so an
        // empty page of 18 cells reads as 18 dashes in a row.
        std::string text;
        for (const Ref<InventoryItem>& cell :
             InventoryPopup::instance->GetObject().GetAllInChildren<InventoryItem>())
            text += cell->data ? Format("{0} {1}, ", cell->data->PT->Name, cell->data->PT->Count) : "-";
        return text;
    }
    static std::string ReadLabel(const char* path) {
        return InventoryPopup::instance->GetObject().FindChild(path)->Get<Label>()->text;
    }
    // Places count from 0 on the page that is showing. The cells are fetched anew for each tap, so
    // none is kept from before a page was turned or a sale was made.
    static void Tap(int place) {
        const auto cells = InventoryPopup::instance->GetObject().GetAllInChildren<InventoryItem>();
        InventoryPopup::instance->OnItemClick(&cells[place]->GetObject());
    }
    // Sets the toggle itself instead of calling the popup, so the test depends on the link between
    // the two as well.
    static void BeginSale() {
        InventoryPopup::instance->GetObject().FindChild("SellBtn")->Get<Toggle>()->Set(true);
    }
};

TEST_F(OpenBag, holds_stacks_without_crops_on_whole_pages) {
    Open();
    EXPECT_THAT(
        Read(),
        HasSubstr("VP_Gun_Part 10, VP_Gun_Part 10, VP_Gun_Part 10, VP_Loa1 10, VP_Loa1 10, VP_Loa1 5, -"));
    EXPECT_EQ(ReadLabel("paging"), "1 / 1");

    // An empty bag still has one full page of empty cells, and it says "1 / 1", not "1 / 0".
    game.user.ListVPTT.Clear();
    Open();
    EXPECT_EQ(Read(), std::string(18, '-'));
    EXPECT_EQ(ReadLabel("paging"), "1 / 1");
    for (const char* arrow : {"LeftArrBtn", "RightArrBtn"})
        EXPECT_FALSE(InventoryPopup::instance->GetObject().FindChild(arrow)->Get<Button>()->isInteractable);
    // Tapping an empty cell must choose nothing, or the confirm button would open a question about
    // a sale without goods.
    Tap(0);
    InventoryPopup::instance->OnBtnConfirmSelling();
    EXPECT_FALSE(Scenes::Find<YesNoPopup>()) << "there is nothing to sell";
}

TEST_F(OpenBag, sells_the_chosen_stacks_for_food) {
    InventoryPopup& bag = Open();
    BeginSale();
    // The second tap on place 0 takes it back, which leaves places 2 and 3: ten gun parts and ten
    // VP_Loa1.
    for (const int place : {0, 2, 3, 0}) Tap(place);
    const int price = GameConfig::GetSellPrice("VP_Gun_Part", 10, game.user.GetCurrentChapter()->Idx) +
                      GameConfig::GetSellPrice("VP_Loa1", 10, 0);
    EXPECT_EQ(ReadLabel("sale/total"), std::to_string(price)) << "the first stack was taken out again";
    bag.OnBtnConfirmSelling();
    Scenes::Find<YesNoPopup>()->OnYesClick();
    // The food is paid at once on this side. Only after Settle are the cells and the service's own
    // copy compared, with 30 - 10 = 20 gun parts in two stacks and 25 - 10 = 15 VP_Loa1 as 10 and
    // 5.
    EXPECT_EQ(game.user.Gamer->Food, 100 + price);
    game.Settle();
    EXPECT_THAT(Read(), HasSubstr("VP_Gun_Part 10, VP_Gun_Part 10, VP_Loa1 10, VP_Loa1 5, -"));
    EXPECT_EQ(game.AskService()->Gamer->Food, 100 + price);
    EXPECT_EQ(game.AskService()->FindItem("VP_Loa1")->Quantity, 15);
}

TEST_F(OpenBag, tells_the_service_of_the_last_stack_first) {
    InventoryPopup& bag = Open();
    BeginSale();
    for (const int place : {0, 3}) Tap(place);
    bag.OnBtnConfirmSelling();
    // Set up just before the yes, so that the sale is the one request it records.
    ScriptedService service(game.platform);
    Scenes::Find<YesNoPopup>()->OnYesClick();
    game.Frame();
    ASSERT_EQ(service.asked, std::vector<std::string>{"/SellInventoryItem"});
    // The layers come off in the reverse order of packing: first the URL escapes, then the cipher,
    // and only then can the text be read as JSON.
    const std::string request = AesCipher().Decrypt(UrlUnescape(service.bodies[0]));
    const auto sold = Json::Read<HTTPRequestSellInventoryItem>(request).ListInventoryItem;
    ASSERT_EQ(sold.Count(), 2);
    // Place 3 was tapped last and stands first in the request. Both stacks travel in one request,
    // so the order within the list is all that tells them apart.
    EXPECT_EQ(sold[0]->Name, "VP_Loa1");
}

TEST_F(OpenBag, warns_before_a_sale_for_which_there_is_no_room) {
    InventoryPopup& bag = Open();
    BeginSale();
    Tap(0);
    // With 100 food in store a limit of 103 leaves room for 3. It is lowered after the tap, so the
    // room has to be worked out when the sale is confirmed.
    game.user.Gamer->MaxFood = 103;
    bag.OnBtnConfirmSelling();
    EXPECT_THAT(
        Scenes::Find<YesNoPopup>()->GetObject().FindChild("panel/contents/message")->Get<Label>()->text,
        HasSubstr("room for only 3 food"));
}

TEST_F(OpenBag, forgets_the_choice_with_the_page_and_when_the_player_says_no) {
    // The first entry is VP_Loa1: 250 pieces make 25 stacks, and with 3 of gun parts that is 28,
    // so 18 fill the first page and 10 the second.
    game.user.ListVPTT[0]->Quantity = 250;
    InventoryPopup& bag = Open();
    BeginSale();
    Tap(0);
    bag.OnBtnRightClick();
    EXPECT_EQ(ReadLabel("paging"), "2 / 2");
    EXPECT_EQ(ReadLabel("sale/total"), "0");
    bag.OnBtnConfirmSelling();
    EXPECT_FALSE(Scenes::Find<YesNoPopup>());

    Tap(0);
    bag.OnBtnConfirmSelling();
    Scenes::Find<YesNoPopup>()->OnNoClick();
    EXPECT_TRUE(bag.GetObject().FindChild("SellBtn")->IsActive());
    EXPECT_EQ(game.user.Gamer->Food, 100);
}

TEST_F(OpenBag, pays_nothing_for_what_is_gone_meanwhile) {
    InventoryPopup& bag = Open();
    BeginSale();
    Tap(0);
    bag.OnBtnConfirmSelling();
    // The stock shrinks between the question and the answer: 10 were offered and 3 are left. The
    // sale fails as a whole, so not even the 3 are sold.
    game.user.FindItem("VP_Gun_Part")->Quantity = 3;
    Scenes::Find<YesNoPopup>()->OnYesClick();
    EXPECT_NE(Said<MessagePopup>(), "");
    EXPECT_EQ(game.user.Gamer->Food, 100);
    game.Settle();
    EXPECT_THAT(Read(), HasSubstr("VP_Gun_Part 3, "));
}

// The 28 stacks of VP_Loa1 and gun parts become 29 when one VP_Loa2 comes in. That still makes two
// pages, and the new stack lands on the second, behind the chosen one, so page, choice and price
// can all stay.
TEST_F(OpenBag, keeps_page_and_choice_when_something_comes_in) {
    game.user.FindItem("VP_Loa1")->Quantity = 250;
    InventoryPopup& bag = Open();
    game.Settle();
    BeginSale();
    bag.OnBtnRightClick();
    Tap(0);
    const std::string price = ReadLabel("sale/total");
    game.user.FindItem("VP_Loa2")->Quantity = 1;
    game.Settle();
    EXPECT_THAT(Read(), HasSubstr("VP_Loa2 1, "));
    EXPECT_EQ(ReadLabel("paging"), "2 / 2");
    EXPECT_EQ(ReadLabel("sale/total"), price);
}

}  // namespace rovane

/*
 * Checks the shop as a player sees it, from a single card up to the whole screen with its service.
 * The first tests build offers from short JSON texts, put them on one reused card and read back
 * its labels, cells and button. The later ones open the screen against a scripted or a playing
 * service and buy as a player does, by a click and a yes in the YesNoPopup. Time is moved by hand,
 * so that endings and refills come at known moments.
 */
#include "core/Clock.h"
#include "core/Json.h"
#include "core/Saved.h"
#include "core/TextTools.h"
#include "core/Texts.h"
#include "core/bytes/AesCipher.h"
#include "data/PhanThuong.h"
#include "data/config/RuongConfig.h"
#include "data/player/ShopInfo.h"
#include "engine/render/Texture.h"
#include "engine/widgets/Button.h"
#include "engine/widgets/CenterOnChild.h"
#include "net/OnlineGame.h"
#include "net/ScriptedService.h"
#include "profile/messages/RewardMessages.h"
#include "rewards/PhanthuongHopPopup.h"
#include "rewards/shop/ChestPopup.h"
#include "rewards/shop/PTShopItem.h"
#include "rewards/shop/ShopItem.h"
#include "rewards/shop/ShopItemPopup.h"
#include "rewards/shop/ShopScreen.h"
#include "ui/popups/GoToStorePopup.h"
#include "ui/popups/YesNoPopup.h"

namespace rovane {

using Tab = ShopConfig::EShopItemType;

namespace {

DateTime In(double seconds) {
    return ServerNow() + TimeSpan::FromSeconds(seconds);
}

// The clock jumps in one step while the scene runs for just 0.6 seconds, however long the jump is.
// Cards and screen need those frames to notice the new time.
void PassTime(TestScene& scene, double seconds) {
    MoveClock(TimeSpan::FromSeconds(seconds));
    scene.Advance(0.6f);
}

Shared<ShopConfig::ShopItemConfig> MakeOffer(const std::string& json) {
    return Json::Read<Shared<ShopConfig::ShopItemConfig>>(json);
}

Ref<ShopScreen> OpenShop() {
    ScreenManager::instance().folder = "GUI/Screens/";
    ScreenManager::setScreen(GAME_SCREEN::ShopScreen);
    return ScreenManager::Find<ShopScreen>();
}

/// A card by itself, which is asked what it shows.
struct ShopCard : testing::Test {
    // The card is switched on first because the offer before may have hidden it, as a full store
    // does.
    void Set(const std::string& offer, Tab kind = Tab::Special, DateTime end = {}) {
        card->SetActive(true);
        card->Get<ShopItem>()->Set(MakeOffer(offer), kind, end, 540);
    }
    bool Shows(const char* path) { return card->FindChild(path)->IsActive(); }
    // A hidden label reads as empty text, so an empty string in the tables below means that
    // nothing is seen there.
    std::string Text(const char* path) {
        return Shows(path) ? card->FindChild(path)->Get<Label>()->GetText() : "";
    }
    int CountCells() {
        int count = 0;
        for (const Ref<Object>& cell : card->FindChild("row/cells")->Children()) count += cell->IsActive();
        return count;
    }

    ClientScene scene;
    const Ref<Object> card =
        Instantiate(Resources::Load<Object>("GUI/Items/ShopItem"), Scenes::Find("ScreenContainer"));
};

}  // namespace

// The sale label is the saving as a share of the old price: 80 instead of 100 gives -20%, and 2
// instead of 3 saves 33.3%, shown as -33%. An old price equal to the new one is no sale, and the
// plain price label is used. A NotifyLocalize text takes the place of the percentage, but the old
// price stays.
TEST_F(ShopCard, says_what_it_costs_and_what_is_saved) {
    struct {
        const char *offer, *price, *newPrice, *oldPrice, *sale;
    } const cases[] = {
        {R"("GemNeed": 80, "GemPreSaleOff": 100)", "", "80", "[s]100[-]", "-20%"},
        {R"("GemNeed": 2, "GemPreSaleOff": 3)", "", "2", "[s]3[-]", "-33%"},
        {R"("GemNeed": 50, "GemPreSaleOff": 50)", "50", "", "", ""},
        {R"("GemNeed": 50)", "50", "", "", ""},
        {R"("GemNeed": 50, "NotifyLocalize": "GUI_Free")", "50", "", "", "Free"},
        {R"("GemNeed": 5, "GemPreSaleOff": 10, "NotifyLocalize": "GUI_Free")", "", "5", "[s]10[-]", "Free"},
    };
    for (const auto& each : cases) {
        SCOPED_TRACE(each.offer);
        Set(std::string("{") + each.offer + R"(, "ListRuongOffer": ["Chest_Iron"]})");
        EXPECT_EQ(Text("BuyBtn/price"), each.price);
        EXPECT_EQ(Text("BuyBtn/prices/newPrice"), each.newPrice);
        EXPECT_EQ(Text("BuyBtn/prices/oldPrice"), each.oldPrice);
        EXPECT_EQ(Text("sale"), each.sale);
    }
}

// The rows run in order on one card, so the carrots also check that the name and cells of the
// chest before them are cleared. Two chests and five foods give five cells and no main picture. An
// unknown chest keeps the main picture but has no cells, and its name is the untranslated key.
TEST_F(ShopCard, shows_what_an_offer_holds) {
    const std::string food = R"({"Loai": "Food", "Count": 5})",
                      carrots = R"({"Loai": "VatPhamTieuThu", "Name": "VP_CaRot"})";
    struct Case {
        std::string offer;
        const char* name;
        int cells;
        bool hasMain;
    };
    const Case cases[] = {
        {R"("TenHienThi": "GUI_Shop", "ListRuongOffer": ["Chest_Iron", "Chest_Safe"], "ListPT": [)" + food +
             "," + food + "," + food + "," + food + "," + food + "]",
         "Shop", 5, false},
        {R"("ListRuongOffer": ["Chest_Iron"])", "Toolbox", 5, true},
        {R"("ListPT": [)" + carrots + "]", "", 0, true},  // and no name of the chest before
        {R"("ListRuongOffer": ["Chest_Nobody_Knows"])", "TenHienThi_Chest_Nobody_Knows", 0, true},
    };
    for (const Case& each : cases) {
        SCOPED_TRACE(each.offer);
        Set("{" + each.offer + "}");
        EXPECT_EQ(Text("name"), each.name);
        EXPECT_EQ(CountCells(), each.cells);
        EXPECT_EQ(Shows("picture/main"), each.hasMain);
    }
    Set(R"({"ListPT": [)" + food + "]}");
    EXPECT_EQ(Text("words"), L("MoTa_Item_Food")) << "food has no name of its own";
    scene.ExpectError("shop khong co phan thuong:OF_Nothing");
    Set(R"({"CodeName": "OF_Nothing"})");
    EXPECT_EQ(CountCells(), 0);
    EXPECT_FALSE(Shows("picture/main"));
}

// With an end two seconds ahead the card survives one second and is hidden after the next. With
// EndTimeSetActive off it stays, says that it is gone and locks its button, which a later Set must
// unlock again.
TEST_F(ShopCard, goes_when_its_time_is_over) {
    Set(R"({"ListRuongOffer": ["Chest_Iron"]})", Tab::Special, In(2));
    PassTime(scene, 1);
    EXPECT_TRUE(card->IsActive());
    PassTime(scene, 1);
    EXPECT_FALSE(card->IsActive());

    card->Get<ShopItem>()->EndTimeSetActive = false;
    Set(R"({"ListRuongOffer": ["Chest_Iron"]})", Tab::Special, In(-1));
    EXPECT_TRUE(card->IsActive());
    EXPECT_EQ(Text("time"), "Gone");
    EXPECT_FALSE(card->FindChild("BuyBtn")->Get<Button>()->isInteractable);
    Set(R"({"ListRuongOffer": ["Chest_Iron"]})");  // used for another offer
    EXPECT_TRUE(card->FindChild("BuyBtn")->Get<Button>()->isInteractable);
}

// The price is the missing food in hundreds times HeSoFullFood: 5000 - 1000 = 4000 is 40 hundreds,
// and 40 * 2.5 = 100. With 10 missing it would be 0.1 * 5 = 0.5, less than one gem, and the card
// hides as it does for a full store.
TEST_F(ShopCard, fills_the_store_for_what_is_missing) {
    struct {
        int food, capacity;
        float gemsPerHundred;
        const char* price;
    } const cases[] = {{1000, 5000, 2.5f, "100"}, {4990, 5000, 5, ""}, {5000, 5000, 5, ""}};
    scene.user.Gamer = New<GamerData>();
    for (const auto& [food, capacity, gemsPerHundred, price] : cases) {
        scene.user.Gamer->Food = food;
        scene.user.Gamer->MaxFood = capacity;
        Single<GameConfig>().ShopCfg->HeSoFullFood = gemsPerHundred;
        Set("{}", Tab::Food);
        EXPECT_EQ(Text("BuyBtn/price"), price);
        EXPECT_EQ(card->IsActive(), *price != 0);
    }
}

// The card is filled anew between the question and the yes. The purchase must stay with OF_Seen,
// which the player was asked about, and not follow the card to OF_Next. His 20 gems are exactly
// enough.
TEST_F(ShopCard, sells_the_offer_that_was_asked_about) {
    ScriptedService service(scene.platform);
    scene.user.Gamer = New<GamerData>();
    scene.user.Gamer->Gem = 20;
    Set(R"({"CodeName": "OF_Seen", "GemNeed": 20, "ListRuongOffer": ["Chest_Iron"]})");
    card->Get<ShopItem>()->OnBuyBtnClick();
    Set(R"({"CodeName": "OF_Next", "GemNeed": 10, "ListRuongOffer": ["Chest_Safe"]})");  // a reply has come
    scene.AllowErrors();  // the scripted answer is empty
    Scenes::Find<YesNoPopup>()->OnYesClick();
    scene.Frame();
    ASSERT_EQ(service.asked, std::vector<std::string>{"/BuyShop"});
    const std::string request = AesCipher().Decrypt(UrlUnescape(service.bodies[0]));
    EXPECT_EQ(Json::Read<HTTPRequestBuyShop>(request).CodeName, "OF_Seen");
}

// Rewards from both lists are put into one order by ShowPriority, highest first, and six are
// shown. Count repeats the priority, so the joined labels tell the order: of 8 down to 1 the first
// six remain, 876543. The reward with priority 0 has Count 99, which would stand out if the amount
// decided.
TEST(ChestPopup, shows_the_best_and_takes_the_place_of_the_offer) {
    ClientScene scene;
    Shared<RuongConfig> chest =
        Json::Read<Shared<RuongConfig>>(R"({"CodeName": "Chest_Iron", "ListPTChon": [{"ListBasePT": [
        {"ShowPriority": 1, "PT": {"Loai": "Food", "Count": 1}}, {"ShowPriority": 0, "PT": {"Loai": "Food", "Count": 99}},
        {"ShowPriority": 8, "PT": {"Loai": "Food", "Count": 8}}, {"ShowPriority": 3, "PT": {"Loai": "Food", "Count": 3}},
        {"ShowPriority": 7, "PT": {"Loai": "Food", "Count": 7}}]}], "ListPTCoDinh": [{"ListBasePT": [
        {"ShowPriority": 2, "PT": {"Loai": "Food", "Count": 2}}, {"ShowPriority": 6, "PT": {"Loai": "Food", "Count": 6}},
        {"ShowPriority": 5, "PT": {"Loai": "Food", "Count": 5}}, {"ShowPriority": 4, "PT": {"Loai": "Food", "Count": 4}}]}]})");
    Single<GameConfig>().DicRuongCfg.Set("Chest_Iron", chest);
    ShopItemPopup::Create(MakeOffer(R"({"ListRuongOffer": ["Chest_Iron"]})"), Tab::Special, {});
    ChestPopup::Create("Chest_Iron");
    std::string counts;
    for (const Ref<Object>& cell : ChestPopup::instance->GetObject().FindChild("cells")->Children())
        counts += cell->FindChild("reward/item/count")->Get<Label>()->text;
    EXPECT_EQ(counts, "876543");
    EXPECT_FALSE(ShopItemPopup::instance->GetObject().IsActive());

    // An unknown chest leaves no popup behind, and the offer it had covered comes back.
    ChestPopup::Create("Chest_Nobody_Knows");
    EXPECT_FALSE(ChestPopup::instance);
    EXPECT_TRUE(ShopItemPopup::instance->GetObject().IsActive());
    EXPECT_TRUE(Scenes::Find("gui")) << "and it is seen again";
}

// The reply is OK but holds nothing on sale. The shop must not ask again at once: one request in
// the first 5 seconds, a second within the next 30, and no third during 5 more on the Special tab.
TEST(ShopScreen, does_not_pester_a_service_that_has_nothing_newer) {
    ClientScene scene;
    ScriptedService service(scene.platform);
    const Shared<HTTPResponseBase> reply = New<HTTPResponseBase>();
    reply->ErrorCode = HTTP_ERROR_CODE::OK;
    reply->uInfo = New<UserInfo>();
    reply->uInfo->ShopData = New<ShopInfo>();  // all ended long ago
    service.Answer({{.body = Json::Write(reply)}});
    scene.user.Gamer = New<GamerData>();
    const Ref<ShopScreen> shop = OpenShop();
    PassTime(scene, 5);
    EXPECT_EQ(service.asked.size(), 1u);
    EXPECT_TRUE(Scenes::Find("empty")) << "and says that the shelves are empty";
    PassTime(scene, 30);
    EXPECT_EQ(service.asked.size(), 2u) << "after a pause it tries again";
    shop->SetTab(Tab::Special, true);
    PassTime(scene, 5);
    EXPECT_EQ(service.asked.size(), 2u);
    EXPECT_EQ(Scenes::Find("empty")->Get<Label>()->key, "GUI_NoSpecials") << "there may never be another one";
}

/// The shop and its service, with two offers of the day and a chest for an advert.
struct OnlineShop : testing::Test {
    void Buy(const char* card) {
        game.Advance(0.5f);
        Scenes::Find(card)->Get<ShopItem>()->OnBuyBtnClick();
        Scenes::Find<YesNoPopup>()->OnYesClick();
        game.Settle();
    }

    // The game is declared before the shop because members are built in this order and the screen
    // needs a running game.
    OnlineGame game{R"({"Gamer": {"Gem": 40, "Food": 100, "MaxFood": 1000}})"};
    const Ref<ShopScreen> shop = OpenShop();
};

TEST_F(OnlineShop, sells_once_and_shows_the_way_to_gems) {
    shop->SetTab(Tab::Special, true);
    Buy("SpecialOffer1");
    EXPECT_TRUE(PhanthuongHopPopup::instance) << "a chest is opened at once";
    PhanthuongHopPopup::DestroyPopup();
    const int left = game.user.Gamer->Gem;
    EXPECT_LT(left, 40);
    EXPECT_FALSE(Scenes::Find("SpecialOffer1")->FindChild("BuyBtn")->Get<Button>()->isInteractable);

    Buy("ProcessOffer0");
    ASSERT_TRUE(GoToStorePopup::instance) << "it costs more than he has";
    EXPECT_EQ(game.user.Gamer->Gem, left);
    GoToStorePopup::instance->OnYesBtnClick();
    EXPECT_EQ(shop->GetTab(), Tab::Gem);

    for (int i = 0; i < 2; ++i) {  // and again
        Buy("GemOffer0");
        EXPECT_EQ(Said<MessagePopup>(), L("Mes_NoMoneyTaken"));
        MessagePopup::DestroyPopup();
    }
    EXPECT_EQ(game.user.Gamer->Gem, left);
    EXPECT_THAT(game.GetDifferences(), testing::IsEmpty());
}

// The jump lands on DailyOfferTime itself. The old time is copied first, because the new offers
// change it in ShopData and the two are compared.
TEST_F(OnlineShop, asks_for_the_next_offers_when_the_old_ones_end) {
    const DateTime end = game.user.ShopData->DailyOfferTime;
    PassTime(game, (end - ServerNow()).TotalSeconds());
    EXPECT_GT(game.user.ShopData->DailyOfferTime, end);
    EXPECT_TRUE(Scenes::Find("DailyOffer0"));
}

// Leaving the tab takes the mark away, while filling it again does not: opening the screen anew
// and SetGUI both keep it. Offers already seen are saved as code names closed by a semicolon.
TEST_F(OnlineShop, marks_special_offers_until_their_tab_is_left) {
    const auto isNew = [](const char* card) { return Scenes::Find(card)->FindChild("new")->IsActive(); };
    EXPECT_TRUE(isNew("DailyOffer0"));
    ScreenManager::instance().SetScreen(GAME_SCREEN::ShopScreen, true);
    EXPECT_TRUE(isNew("DailyOffer0")) << "nor does another language";
    shop->SetTab(Tab::Special, true);
    EXPECT_TRUE(isNew("SpecialOffer1"));
    game.Settle();
    shop->SetGUI();
    EXPECT_TRUE(isNew("SpecialOffer1")) << "a reply that fills the tab anew takes no mark away";
    shop->SetTab(Tab::Store, true);
    shop->SetTab(Tab::Special, true);
    EXPECT_FALSE(isNew("SpecialOffer1"));
    EXPECT_EQ(Saved::GetText("SpecialOffer"), "OF_Welcome;");
}

TEST_F(OnlineShop, turns_its_banners_round_and_drops_those_that_end) {
    const auto getCentered = [] {
        const Ref<Object> banner = Scenes::Find("banners")->Get<CenterOnChild>()->GetCenteredObject();
        return banner ? banner->FindChild("name")->Get<Label>()->text : "";
    };
    EXPECT_EQ(getCentered(), "") << "without a picture there is none to see";
    // The pictures are stored under the paths of the banners, 200 * 40 pixels of 4 bytes. SetGUI
    // must follow to show the banners with them.
    for (const char* picture : {"Welcome", "Safe", "Daily"})
        game.app->DicWebTextures.Set(std::string("/pictures/Banner/") + picture + ".jpg",
                                     Texture::FromPixels(200, 40, std::vector<std::uint8_t>(200 * 40 * 4)));
    shop->SetGUI();
    EXPECT_EQ(getCentered(), "Welcome basket");
    // The banners form a ring: a step to the left of the first reaches the last, and a step to the
    // right comes back.
    shop->LeftBannerClick();
    const std::string last = getCentered();
    EXPECT_EQ(last, L("GUI_DailyBanner"));
    shop->RightBannerClick();
    EXPECT_EQ(getCentered(), "Welcome basket");
    game.Advance(5.2f);
    EXPECT_EQ(getCentered(), "Depot Safe") << "they also turn by themselves";

    PassTime(game, 4 * 24 * 3600);
    game.Advance(6);
    shop->LeftBannerClick();
    EXPECT_NE(getCentered(), "Welcome basket");
    shop->LeftBannerClick();
    EXPECT_NE(getCentered(), "Welcome basket");
}

}  // namespace rovane

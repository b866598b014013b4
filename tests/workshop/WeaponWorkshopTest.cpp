/*
 * Drives the workshop screen by its click handlers against a small game with a service behind it,
 * and checks making, recycling and shelving of weapons. The fixture starts the game from ToolShop,
 * opens a tab and hands each test the rows, cells and records it needs. A click changes local
 * records first; Settle lets requests be answered, and GetDifferences shows whether client and
 * service agree. Tests that edit records by hand put them back before that comparison or let a
 * reply replace them.
 */
#include "data/FindById.h"
#include "data/PhanThuong.h"
#include "data/player/BuildingInfo.h"
#include "data/player/GamerData.h"
#include "data/player/WeaponData.h"
#include "engine/widgets/Button.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Listener.h"
#include "net/OnlineGame.h"
#include "ui/lists/WrapList.h"
#include "ui/popups/YesNoPopup.h"
#include "ui/views/WorkshopViews.h"
#include "workshop/weapons/CraftWeaponItem.h"
#include "workshop/weapons/WeaponDragRecycleItem.h"
#include "workshop/weapons/WeaponRecycleContainer.h"
#include "workshop/weapons/WeaponUpgradeItem.h"

namespace rovane {

using testing::ElementsAre;
using testing::IsEmpty;
using Tab = WeaponWorkshopEnum;

// The numbers in the tests rest on this state. Seven weapons take indices 0 to 6, so an added one
// gets 7. Three copies of BLUNT_BASIC1, one SMG_RARE1 and one HANDGUN_BASIC1 make five rows to
// craft from; Bus_B1 gets none.
static constexpr const char* ToolShop =
    R"({"Gamer": {"Gem": 500, "Food": 900, "Level": 9, "DisplayName": "Nan"},
    "ListBuilding": [{"Name": "B_Headquarters", "Level": 3}, {"Name": "B_FoodStorage", "Level": 4},
                     {"Name": "B_WeaponWorkshop", "Level": 2}],
    "ListVPTT": [{"Name": "VP_Blunt_Part", "Quantity": 9}],
    "ListBlueprint": [{"Name": "BLUNT_BASIC1", "Level": 1, "BaseLevel": 1, "Quantity": 3},
                      {"Name": "SMG_RARE1", "Level": 7, "BaseLevel": 7, "Quantity": 1},
                      {"Name": "Bus_B1", "Level": 9, "BaseLevel": 9, "Quantity": 1},
                      {"Name": "HANDGUN_BASIC1", "Level": 2, "BaseLevel": 2, "Quantity": 1}],
    "ListWeapon": [{"WeaponID": "seat0", "WeaponName": "BLUNT_BASIC1"}, {"WeaponID": "seat1", "WeaponName": "BLUNT_BASIC1"},
                   {"WeaponID": "seat2", "WeaponName": "BLUNT_BASIC1"}, {"WeaponID": "seat3", "WeaponName": "BLUNT_BASIC1"},
                   {"WeaponID": "rifle", "WeaponName": "HUNTING_RIFLE_COMMON1", "BaseLevel": 2, "Level": 4},
                   {"WeaponID": "blade", "WeaponName": "SWORD_EPIC1", "BaseLevel": 3, "Level": 3},
                   {"WeaponID": "iron", "WeaponName": "BLUNT_BASIC1", "BaseLevel": 1, "Level": 2}]})";

struct ToolShopScreen : testing::Test {
    OnlineGame game{ToolShop};
    Ref<WeaponWorkshopView> screen;

    ToolShopScreen() { ScreenManager::instance().folder = "GUI/Screens/"; }
    void Open(Tab tab) {
        WeaponWorkshopView::Open(tab);
        screen = WeaponWorkshopView::Find();
        game.Settle();
    }
    Ref<Object> Part(const char* path) const { return screen->GetObject().FindChild(path); }
    template <class T>
    List<Ref<T>> Cells() const {
        return screen->GetObject().GetAllInChildren<T>();
    }
    // Looks the rows up anew, so one place may hold another item after the list was sorted again.
    Ref<CraftWeaponItem> Row(int place) const { return Cells<CraftWeaponItem>()[place]; }
    bool IsShown(int row, const char* path) const {
        return Row(row)->GetObject().FindChild(path)->IsActive();
    }
    // Hands out the game's own record: writing through the result changes the player's state.
    Shared<WeaponData> Find(const char* id) const {
        return FindById(&WeaponData::WeaponID, id, game.user.ListWeapon);
    }
};

// --- making

TEST_F(ToolShopScreen, lists_what_is_made_before_each_copy_of_a_blueprint_in_every_order) {
    // What is being made leads in all three orders. Behind it, Level runs downwards (7, 2, 1),
    // Rarity gives the same sequence here, and Type puts BLUNT before HANDGUN before SMG. Quantity
    // 3 yields three entries, hence six names.
    game.user.ListWeapon.Add(game.user.CreateCraftingWeapon("DAGGER_COMMON1", 1, 1, 60));
    const auto names = [](SortType order) {
        std::vector<std::string> found;
        auto entries = WeaponCraftContainer::GetListCraftWeapon();
        Sort(entries,
             [order](const auto& a, const auto& b) { return WeaponCraftContainer::Compare(order, a, b); });
        for (const auto& entry : entries) found.push_back(entry->BluePrintData->Name);
        return found;
    };
    for (const SortType order : {SortType::Level, SortType::Rarity})
        EXPECT_THAT(names(order), ElementsAre("DAGGER_COMMON1", "SMG_RARE1", "HANDGUN_BASIC1", "BLUNT_BASIC1",
                                              "BLUNT_BASIC1", "BLUNT_BASIC1"))
            << NameOf(order);
    EXPECT_THAT(names(SortType::Type), ElementsAre("DAGGER_COMMON1", "BLUNT_BASIC1", "BLUNT_BASIC1",
                                                   "BLUNT_BASIC1", "HANDGUN_BASIC1", "SMG_RARE1"));
}

// Row 2 is the first BLUNT copy. Starting turns one of five rows into a weapon in the making,
// which keeps the count at five; finishing it leaves four.
TEST_F(ToolShopScreen, makes_a_weapon_that_then_lies_among_the_others) {
    Open(Tab::Craft);
    EXPECT_FALSE(IsShown(0, "CraftGroup/CraftBtn")) << "a better tool shop is needed for the rivet gun";
    Row(2)->craftBtnClick();
    EXPECT_TRUE(IsShown(2, "CraftGroup/YesNoCraft"));
    Row(2)->yesBtnClick();
    EXPECT_EQ(Said<MessagePopup>(), "");
    EXPECT_TRUE(IsShown(2, "FinishGroup/FinishBtn")) << "at once, where it stands";
    Row(2)->FinishCraftClick();
    EXPECT_EQ(game.user.GetCraftingWeapons().Count(), 1) << "the service has not named it yet";

    // The comparison also lets the pending craft be answered, and the weapon moves from row 2 to
    // row 0.
    EXPECT_THAT(game.GetDifferences(), IsEmpty());
    EXPECT_TRUE(IsShown(0, "FinishGroup/FinishBtn")) << "it comes first now";
    const int gems = game.user.Gamer->Gem;
    Row(0)->FinishCraftClick();
    EXPECT_EQ(game.user.GetOwnedWeapons().Count(), 8);
    EXPECT_EQ(game.user.Gamer->Gem, gems) << "half a minute costs nothing";
    game.Frame();
    EXPECT_EQ(Cells<CraftWeaponItem>().Count(), 4) << "its row has gone";
    EXPECT_THAT(game.GetDifferences(), IsEmpty());
}

TEST_F(ToolShopScreen, takes_nothing_for_a_craft_that_cannot_begin) {
    Open(Tab::Craft);
    const Ref<CraftWeaponItem> row = Row(2);
    row->craftBtnClick();
    game.user.ListWeapon.Add(game.user.CreateCraftingWeapon("DAGGER_COMMON1", 1, 1, 60));  // elsewhere
    row->yesBtnClick();
    EXPECT_EQ(Said<MessagePopup>(), L("Mes_ChiCraftDc1Weapon"));
    // Index 7 is the record just added. Each obstacle is removed before the next is set up, so
    // that every refusal has one cause and the last comparison finds the state of the start.
    game.user.ListWeapon.RemoveAt(7);

    game.user.FindBuilding("B_WeaponWorkshop")->Level = 0;
    row->yesBtnClick();
    EXPECT_EQ(Said<MessagePopup>(), L("Mes_LevelWeaponWorkShopInvalid"));
    game.user.FindBuilding("B_WeaponWorkshop")->Level = 2;

    game.user.Gamer->Food = 0;
    row->yesBtnClick();
    EXPECT_EQ(Said<MessagePopup>(), L("InvalidRequest"));
    game.user.Gamer->Food = 900;
    EXPECT_THAT(game.GetDifferences(), IsEmpty());
}

// --- taking apart

TEST_F(ToolShopScreen, takes_apart_what_is_chosen_and_nothing_else) {
    // Places on this page: 0 rifle, 1 blade, 2 iron, from 3 on weapons of the column, then
    // blueprints, with two BLUNT_BASIC1 copies at 9 and 10.
    Open(Tab::Recycle);
    const auto tap = [this](int place) {
        const Ref<Object> cell = &Cells<WeaponDragRecycleItem>()[place]->GetObject();
        cell->Get<Listener>()->OnClick();
    };
    const Ref<WeaponRecycleContainer> page = Cells<WeaponRecycleContainer>().First();
    const Ref<Button> button = Part("RecycleGrp/recycleBtn")->Get<Button>();
    const auto isChosen = [this](int place) { return Cells<WeaponDragRecycleItem>()[place]->IsSelect; };

    // The border of an upgrade: a finish time one second ahead blocks the choice, exactly now no
    // longer does. The default DateTime set later means no upgrade at all.
    Find("rifle")->FinishTime = ServerNow() + TimeSpan::FromSeconds(1);
    tap(0);
    EXPECT_EQ(Said<MessagePopup>(), L("Mes_CantRecycleWeaponUpgrading"));
    tap(3);
    EXPECT_EQ(Said<MessagePopup>(), L("Mes_CantRecycleWeaponInDoiHinh"));
    Find("rifle")->FinishTime = ServerNow();
    tap(0);
    EXPECT_TRUE(isChosen(0)) << "the work has just ended";
    tap(0);
    EXPECT_FALSE(button->isInteractable);
    Find("rifle")->FinishTime = DateTime();

    // Three taps give a count of 2, because both copies belong to one blueprint entry. That both
    // go shows at the end, when its quantity has fallen from 3 to 1.
    const auto recycle = [&] {
        tap(0);
        tap(9);  // two copies of one blueprint
        tap(10);
        EXPECT_EQ(page->CountChosen(), 2);
        page->OnRecycleClick();
        Scenes::Find<YesNoPopup>()->OnYesClick();
        EXPECT_FALSE(isChosen(0) || isChosen(9) || button->isInteractable) << "the next choice begins anew";
        game.Settle();
    };
    // The service refuses this ID. Finding "rifle" again afterwards proves that the client
    // reloaded its records, which undoes the renaming as well as the loss.
    Find("rifle")->WeaponID = "gone";  // the service knows of no such thing
    recycle();
    EXPECT_EQ(game.user.GetOwnedWeapons().Count(), 7);
    EXPECT_TRUE(Find("rifle")) << "what was refused is asked for anew";
    EXPECT_THAT(game.GetDifferences(), IsEmpty());

    recycle();
    EXPECT_FALSE(Find("rifle"));
    EXPECT_TRUE(Find("blade") && Find("iron"));
    EXPECT_EQ(game.user.FindBlueprint("BLUNT_BASIC1", 1)->Quantity, 1);
    EXPECT_EQ(Cells<WeaponDragRecycleItem>()[0]->WData, Find("blade"));
    EXPECT_THAT(game.GetDifferences(), IsEmpty());
}

// With two weapons left, either may be chosen but not both. A blueprint is no weapon, so it can be
// chosen beside one.
TEST_F(ToolShopScreen, the_last_weapon_is_not_chosen_beside_all_others) {
    game.user.ListWeapon = {Find("rifle"), Find("blade")};
    Open(Tab::Recycle);
    const auto tap = [this](int place) {
        const Ref<WeaponDragRecycleItem> cell = Cells<WeaponDragRecycleItem>()[place];
        cell->GetObject().Get<Listener>()->OnClick();
        return cell->IsSelect;
    };
    EXPECT_TRUE(tap(0));
    EXPECT_FALSE(tap(1));
    EXPECT_EQ(Said<MessagePopup>(), L("Mes_LastWeapon"));
    EXPECT_FALSE(tap(0));
    EXPECT_TRUE(tap(1)) << "one of the two may go";
    EXPECT_TRUE(tap(2)) << "a blueprint";
}

TEST_F(ToolShopScreen, asks_twice_before_rare_things_go_and_forgets_a_choice_with_its_page) {
    for (int i = 0; i < 30; ++i) game.user.ListWeapon.Add(Find("iron")->Clone());
    Open(Tab::Recycle);
    const Ref<WeaponRecycleContainer> page = Cells<WeaponRecycleContainer>().First();
    const Ref<WrapList> list = Part("RecycleGrp/WrapRecycle")->Get<WrapList>();
    const auto choose = [&](std::initializer_list<int> places) {
        for (const int place : places)
            Cells<WeaponDragRecycleItem>()[place]->GetObject().Get<Listener>()->OnClick();
    };
    // The words are read before No is pressed, because the answer closes the question; the frame
    // lets it vanish before the next one is looked up.
    const auto ask = [&] {
        page->OnRecycleClick();
        const Ref<YesNoPopup> question = Scenes::Find<YesNoPopup>();
        const std::string words =
            question->GetObject().FindChild("panel/contents/message")->Get<Label>()->text;
        question->OnNoClick();
        game.Frame();
        return words;
    };
    // Place 2 is the BASIC iron and gets the plain question; place 1 is the EPIC blade, whose
    // rarity the question names.
    choose({2});
    EXPECT_EQ(ask(), L("Mes_AreYouSureWantRecycle"));
    choose({1});
    EXPECT_EQ(ask(), L("Mes_NotifyRecycleItem", L("GUI_NotifyRarityEpic")));
    list->NextPage();
    EXPECT_EQ(page->CountChosen(), 0);
    EXPECT_FALSE(Cells<WeaponDragRecycleItem>()[1]->IsSelect);
}

TEST_F(ToolShopScreen, an_arrow_rests_once_the_last_page_has_been_taken_apart) {
    // Sixteen weapons and the blueprints are one entry too many for a single page; with fifteen
    // they fit. Removing the record and running a frame stands in for recycling it.
    for (int i = 0; i < 9; ++i) game.user.ListWeapon.Add(Find("iron")->Clone());
    Open(Tab::Recycle);
    const Ref<Button> next = Part("RecycleGrp/NextBtn")->Get<Button>();
    EXPECT_TRUE(next->isInteractable);
    game.user.ListWeapon.RemoveAt(game.user.ListWeapon.Count() - 1);
    game.Frame();
    EXPECT_FALSE(next->isInteractable);
    EXPECT_EQ(Part("RecycleGrp/paging")->Get<Label>()->text, "1 / 1");
}

TEST_F(ToolShopScreen, keeps_what_is_chosen_when_a_weapon_gets_better_meanwhile) {
    Open(Tab::Recycle);
    const auto cells = Cells<WeaponDragRecycleItem>();
    cells[1]->GetObject().Get<Listener>()->OnClick();
    // The reply brings new record objects, so level 3 is written to the old iron and level 4 to
    // the new one. The choice must outlive both, and a tap on the same cell must still undo it.
    game.client.GetUserInfo({"weapon"}, false);  // new records
    Find("iron")->Level = 3;
    game.Settle();
    Find("iron")->Level = 4;
    game.Frame();
    EXPECT_TRUE(cells[1]->IsSelect);
    EXPECT_EQ(Cells<WeaponRecycleContainer>().First()->CountChosen(), 1);
    cells[1]->GetObject().Get<Listener>()->OnClick();
    EXPECT_EQ(Cells<WeaponRecycleContainer>().First()->CountChosen(), 0);
}

// --- the shelf

TEST_F(ToolShopScreen, marks_as_seen_what_lies_on_the_page_that_is_shown) {
    // Clones get IDs of their own, iron0 to iron29, so a lookup by ID tells them apart. 7 + 30 =
    // 37 weapons, all new until the shelf is shown.
    for (int i = 0; i < 30; ++i) {
        const Shared<WeaponData> one = Find("iron")->Clone();
        one->WeaponID = "iron" + std::to_string(i);
        game.user.ListWeapon.Add(one);
    }
    const auto countNew = [this] {
        int count = 0;
        for (const Shared<WeaponData>& each : game.user.ListWeapon) count += each->IsNew;
        return count;
    };
    Open(Tab::Craft);
    EXPECT_EQ(countNew(), 37);
    screen->SetWeapon();
    const Ref<WrapList> shelf = Part("WeaponGrp/WrapWeapon")->Get<WrapList>();
    const int perPage = shelf->GetItemsPerPage();
    // One full page is marked as seen. Since 37 weapons are padded to two pages, a page has 19 to
    // 36 places, and turning once must bring the count to 0.
    EXPECT_EQ(countNew(), 37 - perPage);
    EXPECT_EQ(shelf->GetDataCount(), 2 * perPage) << "blank places fill the last page";
    shelf->NextPage();
    EXPECT_EQ(countNew(), 0);
    screen->SetWeapon();
    EXPECT_EQ(shelf->GetCurrentPage(), 1) << "a reply has filled it anew";
}

}  // namespace rovane

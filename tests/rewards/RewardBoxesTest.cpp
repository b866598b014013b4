/*
 * Checks how reward boxes are opened and when their contents become the player's. The boxes
 * waiting in the user's data go to a popup, which plays them one by one, each started by a tap,
 * and stops where there is a choice. What was won is gathered in the popup and paid out only when
 * it is closed; going back leaves the boxes waiting. Tests move the game's time forward by hand
 * between the steps.
 */
#include "data/PhanThuong.h"
#include "engine/widgets/HitArea.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Listener.h"
#include "net/OnlineGame.h"
#include "rewards/PhanthuongHopPopup.h"
#include "ui/views/Popups.h"

namespace rovane {

/// Two boxes that the service keeps for the player: gems, then food or gems as he likes.
constexpr const char* profile = R"({"Gamer": {"Gem": 100, "Food": 100, "MaxFood": 1000, "CurrentChestList": [
    {"HopName": "Chest_Iron", "ListPhanThuong": [{"ListPt": [{"Loai": "Gem", "Count": 20}]}]},
    {"HopName": "", "ListPhanThuong": [
        {"ListPt": [{"Loai": "Food", "Count": 30}, {"Loai": "Gem", "Count": 5}]}]}]}})";

struct RewardBoxes : testing::Test {
    // A reference to the live list, so it shows at once when the service has taken a box away.
    const List<Shared<PhanThuongHopData>>& Waiting() { return game.user.Gamer->CurrentChestList; }
    // Time has to pass before the tap, so that the box is there and ready for it.
    void TapBox() {
        game.Advance(1.5f);
        Scenes::Find("chest")->Get<Listener>()->OnClick();
    }

    OnlineGame game{profile};
};

TEST_F(RewardBoxes, are_the_players_once_he_has_seen_them) {
    Popups::OpenBoxes(Waiting());
    const Ref<PhanthuongHopPopup> popup = PhanthuongHopPopup::instance;
    ASSERT_TRUE(popup);
    game.Advance(10);
    EXPECT_TRUE(popup->ListPTVerify.IsEmpty());  // it waits for a tap

    TapBox();
    game.Advance(6);
    EXPECT_EQ(popup->ListPTVerify.Count(), 1);
    TapBox();
    // The second box has two things to choose from, so however long the game runs the count stays
    // at 1.
    game.Advance(10);
    EXPECT_EQ(popup->ListPTVerify.Count(), 1);  // and for a choice
    EXPECT_FALSE(popup->isFinish);

    std::vector<Ref<Object>> cards = Scenes::Find("choice")->Children();
    ASSERT_EQ(cards.size(), 2u);
    EXPECT_TRUE(cards[0]->Get<HitArea>()->IsEnabled());
    cards[0]->Get<Listener>()->OnClick();
    // Gems come to 120 and not 125 in the end, which shows that this second click did not count.
    cards[1]->Get<Listener>()->OnClick();  // too late
    game.Advance(3);
    ASSERT_TRUE(popup->isFinish);
    EXPECT_EQ(Scenes::Find("row")->Children().size(), 2u);

    // All is decided, yet nothing is paid before the popup closes. Then 20 gems from the first box
    // and 30 food from the choice are added.
    EXPECT_EQ(game.user.Gamer->Gem, 100);
    popup->OnCloseClick();
    game.Settle();
    EXPECT_FALSE(PhanthuongHopPopup::instance);
    EXPECT_EQ(game.user.Gamer->Gem, 120);
    EXPECT_EQ(game.user.Gamer->Food, 130);
    EXPECT_TRUE(Waiting().IsEmpty());
    EXPECT_THAT(game.GetDifferences(), testing::IsEmpty());
}

TEST_F(RewardBoxes, play_faster_but_for_a_choice) {
    Popups::OpenBoxes(Waiting());
    const Ref<PhanthuongHopPopup> popup = PhanthuongHopPopup::instance;
    popup->FastFowardClick();
    EXPECT_EQ(Time::GetScale(), 1);  // nothing plays yet
    TapBox();
    popup->FastFowardClick();
    EXPECT_EQ(Time::GetScale(), 4);
    // A second click leaves the speed at 4; it neither multiplies it nor switches it off.
    popup->FastFowardClick();
    EXPECT_EQ(Time::GetScale(), 4);
    game.Advance(3);
    TapBox();
    game.Advance(3);
    // The choice runs at normal speed, but the wish for speed is remembered and comes back with
    // the click on a card.
    EXPECT_EQ(Time::GetScale(), 1);
    Scenes::Find("choice")->Children()[0]->Get<Listener>()->OnClick();
    EXPECT_EQ(Time::GetScale(), 4);
    popup->OnBackBtnClick();
    game.Frame();
    // The scale belongs to the whole game, so leaving the popup early has to put it back to 1.
    EXPECT_EQ(Time::GetScale(), 1);
    game.Settle();
    EXPECT_EQ(Waiting().Count(), 2);  // he has not taken them: they come again
}

TEST_F(RewardBoxes, without_a_choice_can_be_shown_at_once) {
    // This list holds the box itself, so it can be used again further down, after the box has left
    // the waiting ones.
    const List<Shared<PhanThuongHopData>> first = {Waiting().First()};
    Popups::OpenChests(first);
    ASSERT_TRUE(PhanthuongHopPopup::instance);
    EXPECT_TRUE(PhanthuongHopPopup::instance->isFinish);
    EXPECT_EQ(Scenes::Find("row")->Children().size(), 1u);
    PhanthuongHopPopup::instance->OnCloseClick();
    game.Settle();
    EXPECT_EQ(game.user.Gamer->Gem, 120);
    EXPECT_EQ(Waiting().Count(), 1);

    // The same box twice gives gems twice, but one card in the row.
    Popups::OpenChests({first.First(), first.First()});
    EXPECT_EQ(Scenes::Find("row")->Children().size(), 1u) << "equal things are added up";
}

TEST_F(RewardBoxes, tell_beforehand_how_much_food_finds_room) {
    // Makes a box with 50 food on the spot and returns the text of the sign, or nothing if there
    // is no sign. The store is filled first, as the sign is worked out from what is in it when the
    // box opens.
    const auto open = [this](int food) {
        game.user.Gamer->Food = food;
        const auto entry = New<HopData>(*PhanThuong::Make(LoaiPhanThuong::Food, 50));
        const auto box = New<PhanThuongHopData>();
        box->ListPhanThuong = {entry};
        Popups::OpenChests({box});
        const Ref<Object> sign = Scenes::Find("fullStore");
        return sign ? sign->Get<Label>()->text : "";
    };
    const std::int64_t most = game.user.GetMaxFood();
    // With 50 places free all the food fits and no sign is needed. With 49 free one piece is left
    // over, so the sign names 49 and promises the rest by mail.
    EXPECT_EQ(open(int(most) - 50), "");
    EXPECT_EQ(open(int(most) - 49), L("Mes_RoomForFood", 49) + " " + L("Mes_RestComesByMail"));
}

}  // namespace rovane

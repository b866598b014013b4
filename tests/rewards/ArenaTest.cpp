/*
 * Drives the arena's screen and popups in a client scene and reads the results from the labels,
 * buttons and positions found there. The fixture provides the player and a running season; a
 * scripted service supplies the answers to searches after a set delay. Advance lets the scene run
 * on, so the moments at which the tests look are tied to the delays they give the service.
 */
#include "core/Clock.h"
#include "core/Json.h"
#include "data/GameConfig.h"
#include "data/player/BattleVehicleData.h"
#include "data/player/PVPSeasonData.h"
#include "engine/render/Model.h"
#include "engine/widgets/Button.h"
#include "engine/widgets/Sprite.h"
#include "net/ClientScene.h"
#include "net/ScriptedService.h"
#include "profile/messages/BattleMessages.h"
#include "rewards/arena/ArenaScreen.h"
#include "rewards/arena/NewRankPopup.h"
#include "rewards/arena/SearchPVPPopup.h"
#include "ui/popups/YesNoPopup.h"

namespace rovane {

// The player's GID "me" is what marks his row in a ranking. Each test starts in the middle of a
// season that began an hour ago and ends in an hour.
struct Arena : testing::Test {
    Arena() {
        scene.user.GID = "me";
        scene.user.Gamer = New<GamerData>();
        scene.user.Gamer->DisplayName = "Nan";
        scene.user.pvpSeasonData = New<PVPSeasonData>();
        scene.user.ServerCfg = New<ServerConfig>();
        SetSeason(-3600, 3600);
    }
    // Both values are seconds from the server's present time, negative for the past.
    void SetSeason(double start, double end) {
        scene.user.ServerCfg->TimeStartPVPSeason = ServerNow() + TimeSpan::FromSeconds(start);
        scene.user.ServerCfg->TimeEndPVPSeason = ServerNow() + TimeSpan::FromSeconds(end);
    }
    // A label that is not found reads as "hidden", so one comparison covers both its presence and
    // its text.
    static std::string TextOf(const char* label) {
        const Ref<Object> found = Scenes::Find(label);
        return found ? found->Get<Label>()->GetText() : "hidden";
    }

    // The scene has to be declared before the service, which is built on its platform.
    ClientScene scene;
    ScriptedService service{scene.platform};
};

// Places come from the order of the list, so the player keeps his 2 although his row is moved to
// the top. Once his entry is gone, no row is marked and the others count from 1.
TEST_F(Arena, the_own_row_comes_first_and_alone_is_marked) {
    scene.user.BxhPvp = Json::Read<List<Shared<PVPSeasonData>>>(
        R"([{"GID": "a", "Name": "Ada"}, {"GID": "me", "Name": "Nan", "RankPoint": 7}, {"GID": "b", "Name": "Ben"}])");
    ScreenManager::setScreen(GAME_SCREEN::ArenaScreen);
    const auto getRows = [] {
        std::string rows;
        // Inactive rows are passed over, as they show nothing to the player.
        for (const Ref<Object>& row : Scenes::Find("ranking")->Children())
            if (row->IsActive())
                rows += row->FindChild("place")->Get<Label>()->text +
                        row->FindChild("name")->Get<Label>()->text +
                        (row->FindChild("own")->IsActive() ? "! " : " ");
        return rows;
    };
    EXPECT_EQ(getRows(), "2Nan! 1Ada 3Ben ");
    EXPECT_EQ(TextOf("points"), "7RP");
    scene.user.BxhPvp.RemoveAt(1);
    ArenaScreen::Instance()->SetGUI();
    EXPECT_EQ(getRows(), "1Ada 2Ben ");
}

TEST_F(Arena, prizes_are_first_seen_at_the_players_rank) {
    scene.user.pvpSeasonData->CurrrentRank = 6;
    // The bit number is the rank: bits 1 and 2 are set, so rank 2 is claimed and rank 3 is not.
    scene.user.pvpSeasonData->NhanThuongFlag = 0b110;
    ScreenManager::setScreen(GAME_SCREEN::ArenaScreen);
    ArenaScreen::Instance()->FirstRewardOnClick();
    const Ref<Object> view = Scenes::Find("GrpFirstRw"), list = Scenes::Find("firstPrizes");
    EXPECT_EQ(list->Children()[0]->name, "7");
    EXPECT_TRUE(list->FindChild("2/claimed")->IsActive());
    EXPECT_FALSE(list->FindChild("3/claimed")->IsActive());
    EXPECT_TRUE(list->FindChild("6/current")->IsActive());
    // Gives the list time to scroll; a position other than 0 shows that it has moved to the
    // player's rank.
    scene.Advance(2);
    const float once = view->GetLocalPosition().y;
    EXPECT_NE(once, 0);
    // Put back by hand, so that a second scroll to the rank would show. The next click must leave
    // the list elsewhere.
    view->SetLocalPosition(Vec3(0));
    ArenaScreen::Instance()->FirstRewardOnClick();
    scene.Advance(2);
    EXPECT_NE(view->GetLocalPosition().y, once) << "only once";
}

TEST_F(Arena, between_two_seasons_nobody_can_fight) {
    const auto canFight = [] { return Scenes::Find("FightBtn")->Get<Button>()->isInteractable; };
    const std::string during = L("GUI_ArenaSeasonEnds"), after = L("GUI_PVPFinish");
    // The season ends in 5 seconds, so the 7 that the clock moves later on take it past the end.
    SetSeason(-3600, 5);
    scene.user.pvpSeasonData->Win = 2;
    scene.user.pvpSeasonData->Losses = 1;
    ScreenManager::setScreen(GAME_SCREEN::ArenaScreen);
    scene.Frame();
    // Two wins out of three fights are 66.7 percent, shown rounded down.
    EXPECT_EQ(TextOf("rate"), "66%");
    EXPECT_TRUE(canFight());
    EXPECT_EQ(TextOf("clockWord"), during);
    MoveClock(TimeSpan::FromSeconds(7));
    scene.Advance(2);
    EXPECT_FALSE(canFight());
    EXPECT_EQ(TextOf("clockWord"), after);
    SetSeason(0, 3600);
    ArenaScreen::Instance()->SetGUI();
    scene.Advance(2);
    EXPECT_TRUE(canFight());
    EXPECT_EQ(TextOf("clockWord"), during);
}

// Builds the body of a successful search with two opponents, Ada with one vehicle and the second
// with none. The name is put into the JSON as it stands, so it must not need escaping.
static std::string Match(const std::string& second = "Ben") {
    HTTPFindMatchPvPResponse match;
    match.ErrorCode = HTTP_ERROR_CODE::OK;
    match.MapName = "BadPVP_1";
    match.ListOps = Json::Read<List<Shared<NewPvPBattleData>>>(
        R"([{"PlayerName": "Ada", "Rank": 1, "DoiHinh": [{"VehicleName": "Sedan_B1"}]}, {"PlayerName": ")" +
        second + R"(", "Rank": 99, "DoiHinh": []}])");
    return Json::Write(match);
}

// The answer is there after 1 second, yet Ada is held back until about 3 seconds into the search,
// and Ben follows within the next 2. The GoBtn is there as soon as Ada is.
TEST_F(Arena, opponents_show_themselves_one_after_the_other) {
    service.Answer({{Match(), 200, 1}});
    SearchPVPPopup::Create();
    scene.Advance(2.8f);
    EXPECT_EQ(TextOf("searching"), "Searching 2s...");
    EXPECT_EQ(TextOf("name2"), "hidden");
    scene.Advance(0.4f);
    EXPECT_EQ(TextOf("name2"), "Ada");
    EXPECT_EQ(TextOf("name3"), "hidden");
    EXPECT_TRUE(Scenes::Find("GoBtn"));
    scene.Advance(2);
    EXPECT_EQ(TextOf("name3"), "Ben");

    // With opponents found, closing does not end the popup at once.
    SearchPVPPopup::instance->OnCloseClick();
    EXPECT_TRUE(SearchPVPPopup::instance) << "he is asked first";
}

// The answer comes at 9 seconds, when the times for showing either opponent have passed, so
// neither is held back any longer.
TEST_F(Arena, a_late_answer_shows_both_at_once) {
    service.Answer({{Match(), 200, 9}});
    SearchPVPPopup::Create();
    scene.Advance(8);
    EXPECT_EQ(TextOf("name2"), "hidden");
    scene.Advance(1.5f);
    EXPECT_EQ(TextOf("name2"), "Ada");
    EXPECT_EQ(TextOf("name3"), "Ben");
}

// The first search is cancelled after 1 second and its answer is due at 4, before one to the
// second search could come at 5. Ben is only in the first answer and Cora only in the second.
// Seeing Ben at 7 seconds shows that the earlier answer is kept and not overwritten or mixed.
TEST_F(Arena, a_search_begun_again_shows_the_opponents_of_one_answer) {
    service.Answer({{Match(), 200, 4}, {Match("Cora"), 200, 4}});
    SearchPVPPopup::Create();
    scene.Advance(1);
    SearchPVPPopup::instance->CancelBtnClick();
    SearchPVPPopup::Create();
    scene.Advance(6);
    EXPECT_EQ(TextOf("name2"), "Ada");
    EXPECT_EQ(TextOf("name3"), "Ben");
}

TEST_F(Arena, every_vehicle_stands_within_its_card_and_above_the_name) {
    const GameConfig& config = Single<GameConfig>();
    for (const auto& [code, vehicle] : config.m_vehicleCfg) {
        if (!config.m_craftCfg.Has(code)) continue;  // it is for scenes only
        const auto match = New<HTTPFindMatchPvPResponse>();
        match->ListOps = Json::Read<List<Shared<NewPvPBattleData>>>(
            R"([{"PlayerName": "Ada", "DoiHinh": [{"VehicleName": ")" + code + R"("}]}])");
        // Opens the popup with a ready answer, so no search has to run for each vehicle.
        SearchPVPPopup::ReOpen(match);
        scene.Frame();
        const Ref<Object> card = Scenes::Find("card2");
        const Rect room = card->Get<Sprite>()->GetRectIn(*card);
        const Rect name = Scenes::Find("name2")->Get<Label>()->GetRectIn(*card);
        const Bounds model = card->GetInChildren<Model>()->GetBounds();
        // The model's corners are brought into the card's own space, where the card's and the
        // name's rectangles are measured too. The name lies at the bottom, so the model has to
        // start above its upper edge.
        const Vec3 low = card->ToLocal(model.Min()), high = card->ToLocal(model.Max());
        EXPECT_GT(low.x, room.x) << code;
        EXPECT_LT(high.x, room.XMax()) << code;
        EXPECT_GT(low.y, name.YMax()) << code;
        EXPECT_LT(high.y, room.YMax()) << code;
    }
}

// The answer would take 99 seconds. After 30 the count stands at 19, where it has stopped, and
// closing now ends the popup without a question.
TEST_F(Arena, a_search_without_an_answer_can_be_left) {
    service.Answer({{Match(), 200, 99}});
    SearchPVPPopup::Create();
    scene.Advance(30);
    EXPECT_EQ(TextOf("searching"), "Searching 19s...");
    SearchPVPPopup::instance->OnCloseClick();
    EXPECT_FALSE(SearchPVPPopup::instance);
}

TEST_F(Arena, says_what_a_battle_has_brought) {
    // Shows the popup for one reply and returns its title with the line that matters: the new
    // rank's name after a rise, otherwise the points. The bonus is 15 in each reply, so the sign
    // comes from IsWin alone.
    const auto tell = [](bool isWin, bool isRankUp) {
        HTTPResponseEndBattle reply;
        reply.IsWin = isWin;
        reply.Rankup = isRankUp;
        reply.RankBonus = 15;
        reply.uInfo = New<UserInfo>();
        reply.uInfo->pvpSeasonData = New<PVPSeasonData>();
        reply.uInfo->pvpSeasonData->CurrrentRank = 2;
        NewRankPopup::Create(reply);
        const Object& popup = NewRankPopup::instance->GetObject();
        return popup.FindChild("panel/title")->Get<Label>()->text + " " +
               popup.FindChild(isRankUp ? "newRank/name" : "result/points")->Get<Label>()->text;
    };
    EXPECT_EQ(tell(true, false), L("GUI_PVPPopupWin") + " RP+15");
    EXPECT_EQ(tell(false, false), L("GUI_PVPLose") + " RP-15");
    // A rise takes the title over from the win, and rank 2 is shown by the display name of
    // Gravel_1.
    EXPECT_EQ(tell(true, true), L("GUI_PVPRankUp") + " " + GameConfig::GetDisplayName("Gravel_1"));
}

}  // namespace rovane

/*
 * Drives the client against scripted replies and looks at what the player then has, what he is
 * told and what was sent. A test lines up answers, makes a call, lets time pass with Settle or
 * Advance, and reads the user's data, the open popup and the bodies and numbers that the service
 * has noted. Replies may be refused, damaged, late or missing. Nothing has arrived before time is
 * advanced, which is why several tests change the user between a call and Settle.
 */
#include "core/Clock.h"
#include "core/Format.h"
#include "core/TextTools.h"
#include "core/Texts.h"
#include "core/bytes/AesCipher.h"
#include "data/config/OtherConfig.h"
#include "net/ClientScene.h"
#include "net/ScriptedService.h"
#include "profile/messages/AccountMessages.h"
#include "ui/popups/NetworkLoadingPopup.h"
#include "ui/views/Popups.h"

namespace rovane {
namespace {

using testing::ElementsAre;

// A player who is already signed in, so that a test can begin with an ordinary request. The
// members must keep their order: the service is built on the scene's platform, and client refers
// into the scene.
struct Client : testing::Test {
    Client() {
        scene.user.GID = "7";
        scene.user.AccessToken = "t0ken";
        scene.user.Gamer = New<GamerData>();
    }

    ClientScene scene;
    ScriptedService service{scene.platform};
    ServerApiClient& client = scene.client;
};

constexpr const char* Network = "NETWORK_ERROR";

// Counted in a global, because InPlaceOf takes the function as a template argument and a lambda
// with captures could not stand there.
int levelsTold;
void CountLevel(int, int) {
    ++levelsTold;
}

}  // namespace

TEST_F(Client, wraps_and_unwraps_as_the_service_does) {
    // The wrapped texts are fixed for both directions. A change that wraps and unwraps
    // consistently, but differently from the service, would pass a round trip and fails here.
    service.Answer({{.body = "5+sk3Y+9MnEZGeyVUBdYGoGXDm2+9ThceqcOqV+YqFMIDEgqNU37KaOp5mYpKr77"}});
    client.UpdateTut("Tutorial_9");
    scene.Settle();
    EXPECT_THAT(service.bodies,
                ElementsAre("d3br56Gt30hjmY8gvNuv1vL%2ByFiPo%2B9x8kc4r%2B5sD%2BagtJrgx6XwwSpEwtO%2B"
                            "a5RUIU3NCTSikinOJYwV%2Fd8Btw%3D%3D"));
    EXPECT_EQ(scene.user.Gamer->Gem, 77);
}

TEST_F(Client, takes_over_and_tells_what_a_reply_says) {
    // The common end of the replies below: each of them opens the object and stops after a comma,
    // and this closes it.
    constexpr const char* gamer = R"("uInfo": {"Gamer": {"Gem": 77}}})";
    const struct {
        std::string what, reply;
        bool isOwnCheck;
        int gems;
        std::string message;  // a passing one
        int status = 200;
    } cases[] = {
        {"success", R"({"ErrorCode": 1, )", false, 77, ""},
        {"success, known already", R"({"ErrorCode": 1, )", false, 77, "", 304},
        {"a refusal corrects the player", R"({"ErrorCode": 2, "ErrorMsg": "NotEnoughGem", )", false, 77,
         "NotEnoughGem"},
        {"a refusal without words", R"({"ErrorCode": 2, )", false, 77, ""},
        {"out of step", R"({"ErrorCode": 4, "ErrorMsg": "NotEnoughGem", )", false, 0, ""},
        {"own check: success", R"({"ErrorCode": 1, )", true, 77, ""},
        {"own check: a refusal", R"({"ErrorCode": 2, "ErrorMsg": "NotEnoughGem", )", true, 0, "NotEnoughGem"},
        {"own check: out of step", R"({"ErrorCode": 4, "ErrorMsg": "NotEnoughGem", )", true, 0,
         "NotEnoughGem"},
    };
    // Both kinds of request take over a success. A refusal corrects the gems after UpdateTut but
    // leaves them at 0 after GetUserInfo, though its words are shown in both cases. Code 4 changes
    // no gems, and after UpdateTut it is not even mentioned.
    for (const auto& each : cases) {
        SCOPED_TRACE(each.what);
        // Without a new player and a cleared popup, the 77 gems or the words of the case before
        // would still be there and could pass for the result of this one.
        scene.user.Gamer = New<GamerData>();
        MessagePopup::DestroyPopup();
        service.Answer({{.body = each.reply + gamer, .status = each.status}});
        if (each.isOwnCheck)
            client.GetUserInfo({"gamer"}, false);
        else
            client.UpdateTut("Tutorial_9");
        scene.Settle();
        EXPECT_EQ(scene.user.Gamer->Gem, each.gems);
        EXPECT_EQ(Said<MessagePopup>(), each.message.empty() ? "" : L(each.message));
        EXPECT_FALSE(OKPopup::instance);
    }
}

TEST_F(Client, shows_what_it_cannot_read_but_no_token) {
    // In the fourth case the text breaks off just before the name AccessToken, so its opening
    // quote is still shown and the value is not. The last one has 159 plain letters and then one
    // that takes several bytes in UTF-8: it is left out whole, since half of it would not be valid
    // text.
    const struct {
        std::string body, shown;
    } cases[] = {{"", ""},
                 {"null", "null"},
                 {"<html>Sorry", "<html>Sorry"},
                 {R"({"GID": "7", "AccessToken": "s3cret", "uInfo": 5})", R"({"GID": "7", ")"},
                 {std::string(159, 'x') + "ệ", std::string(159, 'x')}};
    for (const auto& each : cases) {
        service.Answer({{.body = each.body}});
        client.UpdateTut("Tutorial_9");
        scene.Settle();
        EXPECT_EQ(Said<MessagePopup>(), "Không đọc dược dữ liệu trả về:" + each.shown);
    }
}

TEST_F(Client, what_cannot_be_read_is_asked_for_again_before_it_counts_as_a_refusal) {
    const ScriptedService::Reply page{.body = "<html>Please accept the terms of Hotel Seaview"};
    const ScriptedService::Reply good{.body = R"({"ErrorCode": 1, "uInfo": {"Gamer": {"Gem": 77}}})"};
    // One damaged reply is made good by asking again without a word to the player. The repeated
    // request keeps its number, so the service can tell it from a new one.
    service.Answer({page, good});
    client.UpdateTut("Tutorial_9");
    scene.Settle();
    EXPECT_FALSE(OKPopup::instance) << "it was damaged on its way";
    EXPECT_EQ(scene.user.Gamer->Gem, 77);
    EXPECT_EQ(service.numbers[0], service.numbers[1]);

    // Two damaged replies in a row bring up the popup, and its button asks a third time. If that
    // reply is good, UpdateTut was the last request. If it is a page again, it counts as a
    // refusal, and the fourth answer goes to GetUserInfo, which fetches the player as the service
    // has him. In both cases he ends with 77 gems and nothing is left waiting.
    for (const bool isSignedInThere : {true, false}) {
        scene.user.Gamer = New<GamerData>();
        service.Answer({page, page, isSignedInThere ? good : page, good});
        client.UpdateTut("Tutorial_9");
        scene.Settle();
        ASSERT_EQ(Said<OKPopup>(), L(Network));
        OKPopup::instance->OnBackBtnClick();
        scene.Settle();
        EXPECT_EQ(scene.user.Gamer->Gem, 77);
        EXPECT_EQ(service.asked.back(), isSignedInThere ? "/UpdateTut" : "/GetUserInfo");
        EXPECT_FALSE(client.IsWaiting());
    }
}

TEST_F(Client, tells_a_full_disk_from_a_dead_line) {
    // The button of the first popup sends the request again, and this time it meets status 0,
    // hence the other message in the second round.
    service.Answer({{.status = HttpNotKept}, {.status = 0}});
    client.UpdateTut("Tutorial_9");
    for (const char* said : {"Mes_NotKept", Network}) {
        scene.Settle();
        ASSERT_EQ(Said<OKPopup>(), L(said));
        OKPopup::instance->OnBackBtnClick();
    }
}

TEST_F(Client, who_has_not_signed_in_at_his_hotel_yet_may_try_as_often_as_he_likes) {
    // The page is the same as in the test above, where the third one counted as a refusal. With
    // this state it does not: the popup comes back for five rounds and the request stays alive.
    service.Answer({{.body = "<html>Please accept the terms of Hotel Seaview", .state = -1}});
    client.UpdateTut("Tutorial_9");
    for (int i = 0; i < 5; ++i) {
        scene.Settle();
        ASSERT_EQ(Said<OKPopup>(), L(Network));
        OKPopup::instance->OnBackBtnClick();
    }
    scene.Settle();
    // The good answer is put in place while the popup is open, so the next press of its button is
    // the one that gets through.
    service.Answer({{.body = R"({"ErrorCode": 1, "uInfo": {"Gamer": {"Gem": 77}}})"}});
    OKPopup::instance->OnBackBtnClick();
    scene.Settle();
    EXPECT_EQ(scene.user.Gamer->Gem, 77);
    EXPECT_FALSE(client.IsWaiting());
}

TEST_F(Client, a_token_that_is_no_longer_valid_ends_the_game) {
    service.Answer({{.body = R"({"ErrorCode": 3})"}});
    client.UpdateTut("Tutorial_9");
    scene.user.AccessToken = "newer";  // the player has signed in anew meanwhile: the old one does not matter
    scene.Settle();
    EXPECT_EQ(Said<OKPopup>(), "");

    // This request goes out with the token that the user still has when the reply comes, so now
    // the same error counts. The game quits on the button and not before, which lets the player
    // read why.
    client.UpdateTut("Tutorial_9");
    scene.Settle();
    EXPECT_EQ(Said<OKPopup>(), L("Mes_Invalid_AccessToken"));
    EXPECT_FALSE(scene.platform.device.isQuitting);
    OKPopup::instance->OnBackBtnClick();
    EXPECT_TRUE(scene.platform.device.isQuitting);
}

TEST_F(Client, a_reply_to_another_account_changes_nothing) {
    service.Answer({{.body = R"({"ErrorCode": 1, "uInfo": {"Gamer": {"Gem": 77}}})"}});
    client.UpdateTut("Tutorial_9");
    scene.user.GID = "8";  // with the same token: both have signed in on this device
    scene.Settle();
    EXPECT_EQ(scene.user.Gamer->Gem, 0);
}

TEST_F(Client, a_late_reply_brings_no_old_figures_back) {
    const DateTime now = UtcNow();
    // Builds a reply whose server time lies the given number of seconds before now; more is
    // spliced in behind the gamer, still inside uInfo.
    const auto reply = [now](int gems, double late, const char* more) {
        return Format(R"({"ErrorCode": 1, "uInfo": {"ServerTimeTick": {0}, "Gamer": {"Gem": {1}}{2}}})",
                      now.ticks - TimeSpan::FromSeconds(late).ticks, gems, more);
    };
    // The second request is answered after one second with state 8, the first after five with
    // state 7. When the older one comes in, its 100 gems and two weapons must give way to the 70
    // gems and the empty list. Its server time is five seconds behind, and the clock offset must
    // not follow it.
    service.Answer(
        {{.body = reply(100, 5, R"(, "ListMail": [{}], "ListWeapon": [{}, {}])"), .delay = 5, .state = 7},
         {.body = reply(70, 0, R"(, "ListWeapon": [])"), .delay = 1, .state = 8}});
    client.UpdateTut("Tutorial_9");
    client.GetUserInfo({"gamer"}, false);
    scene.Advance(6);
    EXPECT_EQ(scene.user.Gamer->Gem, 70);
    EXPECT_EQ(scene.user.ListWeapon.Count(), 0);
    EXPECT_EQ(scene.user.ListMail.Count(), 1);  // nothing newer is known of it
    EXPECT_NEAR(client.GetClockOffset(), 0, 0.1);

    // Without a state there is nothing to compare, so the 40 gems are taken although state 8 was
    // seen before.
    service.Answer({{.body = reply(40, 0, "")}});  // a service that does not count states
    client.UpdateTut("Tutorial_9");
    scene.Settle();
    EXPECT_EQ(scene.user.Gamer->Gem, 40);
}

TEST_F(Client, tells_a_new_level_once_and_once_more_only_when_the_service_had_refused_it) {
    // Puts the counter in place of the level window and gives the old function back at the end of
    // the scope, also when an assertion leaves the test early.
    const InPlaceOf<&CountLevel, decltype(Popups::ShowLevelUp)> window{Popups::ShowLevelUp};
    const ScriptedService::Reply one{.body = R"({"ErrorCode": 1, "uInfo": {"Gamer": {"Level": 1}}})"};
    const ScriptedService::Reply two{.body = R"({"ErrorCode": 1, "uInfo": {"Gamer": {"Level": 2}}})"};
    const ScriptedService::Reply offers{.body = R"({"ErrorCode": 1})"},
        refusal{.body = R"({"ErrorCode": 2})"};
    // The reward lifts the player to level 2 and that is told once. The first reply still says
    // level 1 and must not make the later level 2 look new. In the refused round the answers go on
    // with a refusal, level 1 and level 2: the player has really been put back, so reaching 2 is
    // told a second time.
    for (const bool isRefused : {false, true}) {
        levelsTold = 0;
        // The round before has left him at level 2, from which the reward would tell another level
        // or none.
        scene.user.Gamer->Level = 1;
        service.Answer({one, offers, isRefused ? refusal : two, isRefused ? one : two, two});
        client.UpdateTut("Tutorial_9");  // its reply does not know yet what he does now
        scene.user.ApplyRewards({.exp = 100});
        client.FinishBuilding("hall");
        scene.Settle();
        client.UpdateTut("Tutorial_10");
        scene.Settle();
        EXPECT_EQ(levelsTold, isRefused ? 2 : 1);
    }
}

TEST_F(Client, who_signs_in_again_believes_a_service_that_came_back_with_older_accounts) {
    const auto reply = [](int gems, const char* more) {
        return Format(R"({"ErrorCode": 1, {1} "uInfo": {"Gamer": {"Gem": {0}}}})", gems, more);
    };
    // State 3 is lower than the 9 already seen and would be dropped as late in an ordinary reply.
    // As the answer to a login it is believed and becomes the new measure, so that state 4 with 45
    // gems counts as newer afterwards.
    service.Answer({{.body = reply(70, ""), .state = 9},
                    {.body = reply(40, R"("GID": "7", "AccessToken": "newer",)"), .state = 3},
                    {.body = reply(45, ""), .state = 4}});
    client.UpdateTut("Tutorial_9");
    scene.Settle();
    client.Login(HTTPLoginRequest());
    scene.Settle();
    EXPECT_EQ(scene.user.Gamer->Gem, 40);
    client.UpdateTut("Tutorial_9");
    scene.Settle();
    EXPECT_EQ(scene.user.Gamer->Gem, 45);
}

TEST_F(Client, one_button_sends_all_that_found_no_answer_again_in_order) {
    // Three requests go out at first and two in each of the later rounds, as UpdateAccLog is not
    // repeated. The first five answers fail, and the last one is for the round that succeeds.
    service.Answer(
        {{.status = 0}, {.status = 500}, {.status = 0}, {.status = 0}, {.status = 0}, {.status = 200}});
    client.UpgradeBuilding("hall", false);
    client.UpdateTut("Tutorial_9");
    client.UpdateAccLog();  // nobody waits for an answer to this one
    scene.Settle();
    EXPECT_EQ(Said<OKPopup>(), L(Network));
    // Copies from the first round, as both lists go on growing. The third round must send the same
    // bodies under the same numbers; with new numbers the service could carry out a request twice.
    const std::vector<std::string> first = service.bodies, numbers = service.numbers;
    EXPECT_NE(numbers[0], numbers[1]);

    OKPopup::instance->OnBackBtnClick();  // in vain
    scene.Settle();
    EXPECT_EQ(Said<OKPopup>(), L(Network));
    // Another popup of its kind takes its place; the requests are not forgotten.
    OKPopup::Create("Something else");
    scene.Settle();
    EXPECT_EQ(Said<OKPopup>(), "Something else");
    OKPopup::instance->OnBackBtnClick();
    scene.Settle();
    EXPECT_EQ(Said<OKPopup>(), L(Network));

    // The last scripted answer gets its content before the button is pressed, so the waiting
    // requests find it.
    service.answers.back().body = R"({"ErrorCode": 1, "uInfo": {"Gamer": {"Gem": 77}}})";
    OKPopup::instance->OnBackBtnClick();
    scene.Settle();
    EXPECT_FALSE(OKPopup::instance);
    EXPECT_EQ(scene.user.Gamer->Gem, 77);
    EXPECT_THAT(service.asked,
                ElementsAre("/UpgradeBuilding", "/UpdateTut", "/UpdateAccLog", "/UpgradeBuilding",
                            "/UpdateTut", "/UpgradeBuilding", "/UpdateTut"));
    EXPECT_EQ(service.bodies[5], first[0]);
    EXPECT_EQ(service.bodies[6], first[1]);
    EXPECT_EQ(service.numbers[5], numbers[0]);  // by which the service knows them
    EXPECT_EQ(service.numbers[6], numbers[1]);
}

TEST_F(Client, waits_as_long_as_the_tables_say_and_covers_the_screen_meanwhile) {
    const Shared<OtherConfig>& other = Single<GameConfig>().OtherCfg;
    ASSERT_GT(other->NetworkTimeout, 0);
    const float patience = float(other->NetworkTimeout);
    // The answer would come one second after the client gives up. One second before the limit the
    // screen is still covered; another 1.5 seconds lead to half a second past it, where the popup
    // must be there although the answer is still on its way.
    service.Answer({{.delay = patience + 1}});
    client.SetNextMap();
    scene.Advance(patience - 1);
    EXPECT_TRUE(NetworkLoadingPopup::instance);
    scene.Advance(1.5f);
    EXPECT_FALSE(NetworkLoadingPopup::instance);
    EXPECT_EQ(Said<OKPopup>(), L(Network));
}

TEST_F(Client, a_box_whose_answer_is_overtaken_pays_its_food_once) {
    // Room enough that a second payment would show and not be cut off at the maximum.
    scene.user.Gamer->MaxFood = 10'000;
    const std::string player = R"("uInfo": {"Gamer": {"Food": 150, "MaxFood": 10000}}})";
    // Both replies already count the 50 from the box in their 150. The box's own reply has the
    // older state and comes last, after two seconds: were its reward added to what state 8 has
    // brought, the player would have 200.
    service.Answer({{.body = R"({"ErrorCode": 1, "PhanThuongList": [{"Loai": 1, "Count": 50}], )" + player,
                     .delay = 2,
                     .state = 7},
                    {.body = R"({"ErrorCode": 1, )" + player, .state = 8}});
    client.VerifyMoHop({});
    client.UpdateTut("Tutorial_9");
    scene.Advance(3);
    EXPECT_EQ(scene.user.Gamer->Food, 150);
}

}  // namespace rovane

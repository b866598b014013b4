/*
 * Follows the ways by which a player gets into the game. The first group scripts the service and
 * looks at the login requests that come out of the manager: which identity they carry, and what
 * the player is offered if there is none. The second uses the real service and checks what a login
 * leaves behind in the user, the events and, across two starts, on disk. Most tests change a
 * property of the platform, start a login, let time pass and then take what was sent, so each look
 * covers what is new.
 */
#include <filesystem>
#include <set>

#include "app/InnerService.h"
#include "core/Format.h"
#include "core/Json.h"
#include "core/Saved.h"
#include "core/TextTools.h"
#include "core/Texts.h"
#include "core/bytes/AesCipher.h"
#include "data/player/MapData.h"
#include "data/player/WeaponData.h"
#include "engine/services/Device.h"
#include "net/ClientScene.h"
#include "net/LoginManager.h"
#include "net/ScriptedService.h"
#include "profile/messages/AccountMessages.h"
#include "ui/popups/LoginSocialFailPopup.h"
#include "ui/popups/NetworkLoadingPopup.h"

namespace rovane {

using testing::Contains;
using testing::ElementsAre;
using testing::IsEmpty;
using testing::Not;

/// The ways into the game, up to the request that they all end in.
struct SignIn : testing::Test {
    SignIn() { service.Answer({{R"({"ErrorCode": 4})"}}); }  // goes no further

    /// The logins asked for since the last time.
    std::vector<std::string> TakeLogins() {
        // Time has to pass first, or a login that has just been started would not have been sent.
        scene.Settle();
        std::vector<std::string> logins;
        for (const std::string& body : std::exchange(service.bodies, {})) {
            // Undoes the wrapping in reverse order, first the escapes of the URL and then the
            // cipher. Each body is read as a login, so a request of another kind would turn up in
            // the list too.
            const auto login = Json::Read<HTTPLoginRequest>(AesCipher().Decrypt(UrlUnescape(body)));
            logins.push_back(NameOf(login.LoginType) + " " + login.DeviceID + " " + login.GoogleID + " " +
                             login.Email);
        }
        return logins;
    }

    ClientScene scene;
    Platform& device = scene.platform;
    ScriptedService service{device};
    const Ref<LoginManager> manager = scene.Add<LoginManager>();
    // The two blanks at the end belong to it: the four fields are joined by blanks, and here the
    // last two, GoogleID and Email, are empty.
    const std::string asDevice = "DEVICE_ID device  ";
    const std::string asGames = "GOOGLE device games-device player@this-device";
};

TEST_F(SignIn, comes_after_an_update_that_nobody_gets_past) {
    for (const std::string address : {"", "https://depot.example/new"}) {
        service.Answer({{R"({"ErrorCode": 1, "LastestVer": "2.0.0", "UpdateURL": ")" + address + "\"}"}});
        scene.client.StartGame();
        scene.Settle();
        // Pressed twice, as the popup must still be there after the player comes back from the
        // page. With no address in the reply he is sent to the store.
        for (int i = 0; i < 2; ++i) {
            ASSERT_EQ(Said<OKPopup>(), L("NEW_GAME_VERSION"));
            OKPopup::instance->OnBackBtnClick();
            EXPECT_EQ(device.device.pages.Last(), address.empty() ? "store game.rovane" : address);
        }
        EXPECT_THAT(service.asked, ElementsAre("/StartGame"));
    }
}

TEST_F(SignIn, goes_by_the_games_service_or_by_the_device) {
    // With no way chosen the games service is tried first, and its mail address becomes the linked
    // name. The login by device afterwards has to clear that name again.
    manager->DoLogin(LoginType::NONE);
    EXPECT_THAT(TakeLogins(), ElementsAre(asGames));
    EXPECT_EQ(manager->LinkedAccountName, "player@this-device");
    manager->DoLogin(LoginType::DEVICE_ID);
    EXPECT_THAT(TakeLogins(), ElementsAre(asDevice));
    EXPECT_EQ(manager->LinkedAccountName, "");
}

TEST_F(SignIn, needs_a_games_service_that_is_new_enough) {
    // The parts of a version compare as numbers: as text, 10.2 would come before 5.0 and be turned
    // away. An empty version means that there is none to update, hence the other message, and one
    // that cannot be read counts as too old.
    const struct {
        std::string version, way;  // what the player is offered; "": nothing is in the way
    } cases[] = {{"5.0", ""},
                 {"10.2", ""},
                 {"4.9", "Mes_UpdateGooglePlay"},
                 {"", "Mes_InstallGooglePlay"},
                 {"?", "Mes_UpdateGooglePlay"}};
    for (const auto& each : cases) {
        SCOPED_TRACE(each.version);
        device.device.versions.Set(std::string(Device::GamesServicePackage), each.version);
        manager->DoLogin(LoginType::DEVICE_ID);
        EXPECT_EQ(bool(LoginSocialFailPopup::instance), !each.way.empty());
        if (!LoginSocialFailPopup::instance) {
            EXPECT_THAT(TakeLogins(), ElementsAre(asDevice));
            continue;
        }
        EXPECT_FALSE(NetworkLoadingPopup::instance) << "it would lie above the buttons";
        EXPECT_EQ(Scenes::Find("YesBtn")->Get<Label>()->GetText(), L(each.way));
        EXPECT_THAT(TakeLogins(), IsEmpty());
        // Declining the store is no dead end: the login that was asked for goes on by device.
        LoginSocialFailPopup::instance->OnNoClick();
        EXPECT_THAT(TakeLogins(), ElementsAre(asDevice));
    }
}

TEST_F(SignIn, waits_for_the_network) {
    device.device.isOnline = false;
    manager->DoLogin(LoginType::DEVICE_ID);
    EXPECT_FALSE(NetworkLoadingPopup::instance);
    // Longer than the games service is given to answer, which is about 20 seconds. Had the wait
    // begun while offline, the other popup would be here by now.
    scene.Advance(21);
    EXPECT_FALSE(LoginSocialFailPopup::instance) << "the games service has not been asked";
    // Still offline, so the button brings the same message back; after the next press the login
    // goes out without being asked for again.
    OKPopup::instance->OnBackBtnClick();
    EXPECT_EQ(Said<OKPopup>(), L("Mes_NetworkDisconnected")) << "still offline";
    device.device.isOnline = true;
    OKPopup::instance->OnBackBtnClick();
    EXPECT_THAT(TakeLogins(), ElementsAre(asDevice));
}

TEST_F(SignIn, never_stands_without_a_word_and_a_button) {
    manager->DoLogin(LoginType::DEVICE_ID);
    scene.Settle();
    // Each reply is judged at the start of the next round, where the popup must be back, and the
    // last one after the loop. A success that brings no account is no better than a refusal here.
    for (const char* reply :
         {"", "<html>Sorry", R"({"ErrorCode": 2})", R"({"ErrorCode": 4})", R"({"ErrorCode": 1})"}) {
        ASSERT_EQ(Said<OKPopup>(), L("NETWORK_ERROR")) << "before " << reply;
        service.Answer({{reply}});
        OKPopup::instance->OnBackBtnClick();
        scene.Settle();
    }
    EXPECT_EQ(Said<OKPopup>(), L("NETWORK_ERROR"));
}

TEST_F(SignIn, offers_another_way_when_the_games_service_knows_nobody) {
    device.signIn.isWithoutUser = true;
    manager->DoLogin(LoginType::NONE);
    scene.Settle();
    ASSERT_TRUE(LoginSocialFailPopup::instance);
    LoginSocialFailPopup::instance->OnNoClick();
    EXPECT_THAT(TakeLogins(), ElementsAre(asDevice));
}

TEST_F(SignIn, takes_the_last_identity_when_the_games_service_is_silent_or_fails) {
    device.signIn.isSilent = true;
    manager->DoLogin(LoginType::NONE);
    // The limit lies between the two looks, at 19 and at 20.5 seconds.
    scene.Advance(19);
    EXPECT_FALSE(LoginSocialFailPopup::instance);
    scene.Advance(1.5f);
    ASSERT_TRUE(LoginSocialFailPopup::instance) << "nobody has signed in here before";

    // To the store, and three seconds later once more.
    LoginSocialFailPopup::instance->OnYesClick();
    EXPECT_EQ(device.device.pages.Last(), "store games.service");
    device.signIn.isSilent = false;
    // TakeLogins lets another 0.2 seconds pass itself, so the first look is at 2.7 seconds and the
    // second at 3.4, on either side of the three.
    scene.Advance(2.5f);
    EXPECT_THAT(TakeLogins(), IsEmpty());
    scene.Advance(0.5f);
    EXPECT_THAT(TakeLogins(), ElementsAre(asGames));

    // By now an identity is known from the login above, so a failing service no longer stops the
    // player. With the saved mail address emptied, the linked name falls back to the ID.
    device.signIn.error = "no account";
    Saved::SetText("Email", "");
    manager->DoLogin(LoginType::GOOGLE);
    EXPECT_THAT(TakeLogins(), ElementsAre("GOOGLE device games-device "));
    EXPECT_EQ(manager->LinkedAccountName, "games-device");
}

TEST_F(SignIn, links_the_games_account_and_tries_that_twice_at_most) {
    device.signIn.isWithoutUser = true;
    // With nobody signed in there, no login is sent, but the loading popup must go away all the
    // same. The second call shows that the failure does not stand in the way of a later attempt.
    manager->LinkAccount();
    EXPECT_TRUE(NetworkLoadingPopup::instance);
    EXPECT_THAT(TakeLogins(), IsEmpty());
    EXPECT_FALSE(NetworkLoadingPopup::instance);
    device.signIn.isWithoutUser = false;
    manager->LinkAccount();
    EXPECT_THAT(TakeLogins(), ElementsAre(asGames));
}

/// The same with the real service.
struct Login : testing::Test {
    // Goes straight to the client without the manager, so the test chooses the device, and with it
    // the account.
    void LoginAs(const std::string& device) {
        HTTPLoginRequest request;
        request.LoginType = LoginType::DEVICE_ID;
        request.DeviceID = device;
        scene.client.Login(request);
        scene.Settle();
    }
    std::vector<std::string> TakeEvents(const std::string& start) {
        std::vector<std::string> found;
        // Empties the whole list, including the events that do not match and are not returned.
        // Check for those before calling this.
        for (const std::string& event : std::exchange(scene.platform.events, List<std::string>::Empty()))
            if (event.starts_with(start)) found.push_back(event);
        return found;
    }

    ClientScene scene;
    InnerService service{scene.platform, {}, ""};
};

TEST_F(Login, marks_the_days_on_which_a_player_is_still_there) {
    LoginAs("tent");
    EXPECT_THAT(scene.platform.events, Contains("FIRST_LOGIN"));
    EXPECT_THAT(scene.platform.events, Contains("NEW_USER"));
    EXPECT_THAT(TakeEvents("PLAY_D"), IsEmpty());
    // Days are counted from the first login. A visit tells the last mark that has been reached, if
    // it has not been told yet: day 10 gives the mark for 7, day 11 nothing more, and day 100 the
    // one for 90.
    const struct {
        int days;
        std::vector<std::string> marks;
    } visits[] = {{1, {"PLAY_D1"}}, {2, {}}, {10, {"PLAY_D7"}}, {11, {}}, {100, {"PLAY_D90"}}};
    int today = 0;
    for (const auto& visit : visits) {
        // The clock is moved on from where it stands, so just the difference is added: eight days
        // between the visits on day 2 and day 10.
        MoveClock(TimeSpan::FromSeconds((visit.days - today) * 86400.0));
        today = visit.days;
        LoginAs("tent");
        EXPECT_THAT(scene.platform.events, Not(Contains("FIRST_LOGIN")));
        EXPECT_EQ(TakeEvents("PLAY_D"), visit.marks) << visit.days;
    }
}

TEST(NextStart, finds_the_same_account_by_itself) {
    const std::string folder = testing::TempDir() + "/next-start";
    // An account left by an earlier run would already have a name, and the first round expects
    // none.
    std::filesystem::remove_all(folder);
    std::filesystem::create_directories(folder);
    Service::Settings settings;
    settings.database = folder + "/accounts.db";
    std::set<std::string> gids;
    // The names expected at each start: none for the new account, then the one that the first
    // round gives it before it ends.
    for (const char* name : {"", "Ada Hammer"}) {
        // Scene and service are built anew in each round, so the second start knows just what was
        // written to the folder.
        ClientScene scene;
        scene.platform.KeepIn(folder);
        scene.platform.device.UseMachine();
        const InnerService service(scene.platform, settings, "");
        scene.Add<LoginManager>();
        scene.app->ContinueToLogin();
        scene.Settle();
        EXPECT_EQ(scene.user.Gamer->DisplayName, name);
        // Put in a set, so that one entry after two rounds means the same account both times.
        gids.insert(scene.user.GID);
        scene.client.AssignName("Ada Hammer");
        scene.Settle();
    }
    EXPECT_EQ(gids.size(), 1u);
}

TEST_F(Login, of_another_account_leaves_no_trace_of_the_first) {
    LoginAs("tent");
    const std::string gid = scene.user.GID;
    const UserInfo::Column column = scene.user.GetDefaultFormation();  // kept from now on
    // A new account begins with this many items. The extra one added below would make the count
    // one too high if it survived the change of account.
    const int items = scene.user.ListVPTT.Count();
    scene.user.ListVPTT.Add(New<VPTTData>());
    scene.user.Gamer->CurTut = "Tutorial_9";
    scene.user.mapScreenInfo = New<MapScreenInfo>();

    LoginAs("tower");
    EXPECT_NE(scene.user.GID, gid);
    EXPECT_EQ(scene.user.ListVPTT.Count(), items);
    EXPECT_EQ(scene.user.Gamer->CurTut, "Skip_Tut");
    // The formation was asked for before, so one kept from the first account would be the same as
    // this column.
    EXPECT_FALSE(scene.user.GetDefaultFormation().IsSame(column));
    EXPECT_FALSE(scene.user.mapScreenInfo);
    EXPECT_EQ(scene.client.UserInfo.Get(), &scene.user) << "screens hold on to it";
}

}  // namespace rovane

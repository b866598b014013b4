/*
 * Plays against a whole service through TestGame, which has already signed in the player of the
 * device "tent" once it is made. The tests send requests as the game does, then look at the reply,
 * the player's data or the database file. Send gives the error text, empty when all went well,
 * while Ask gives the full reply. The first part is about accounts, tokens and what a player may
 * change; from FileOf on it is about what survives lost replies, a kill, a full disk and damage.
 */
#include <filesystem>
#include <fstream>

#include "core/FileTools.h"
#include "core/Format.h"
#include "core/bytes/AesCipher.h"
#include "data/player/BattleVehicleData.h"
#include "data/player/CropsInfo.h"
#include "data/player/DailyMissionInfo.h"
#include "data/player/ListUserChapter.h"
#include "data/player/MailData.h"
#include "data/player/MapData.h"
#include "data/player/MiniBattleInfo.h"
#include "data/player/ShopInfo.h"
#include "data/player/VehicleData.h"
#include "data/player/WeaponData.h"
#include "profile/messages/RewardMessages.h"
#include "service/Accounts.h"
#include "service/TestGame.h"
#include "service/Website.h"

namespace rovane {

using testing::Each;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::Not;

// The request type is that of the tutorial, but TutStep also carries the text for other endpoints,
// such as a log or the marks of a day.
static std::string SendText(TestGame& game, std::string_view endpoint, std::string text) {
    HTTPUpdateTutRequest request;
    request.TutStep = std::move(text);
    return game.Send(endpoint, request);
}

TEST(ServiceAccount, a_new_player_finds_a_depot_with_all_that_he_needs) {
    TestGame game;
    const UserInfo& user = *game.user;

    EXPECT_TRUE(game.login.IsNewUser);
    EXPECT_THAT(user.GetMissingSections(UserInfo::AllProps()),
                testing::ElementsAre("mail", "shop"));  // always
    EXPECT_EQ(user.Gamer->Food, 200);
    EXPECT_EQ(user.Gamer->Gem, 50);
    EXPECT_EQ(user.Gamer->Survivor, 6);
    EXPECT_EQ(user.Gamer->MaxSurvivor, 8);
    EXPECT_EQ(user.Gamer->CurTut, "Skip_Tut");
    EXPECT_EQ(user.GetLatestMap()->CodeName, "C1L1");
    EXPECT_EQ(user.ListWeapon.Count(), 3);
    EXPECT_FALSE(user.ListVehicle.First()->IsNew) << "he came with it";
    EXPECT_EQ(game.user->GetFormationVehicleIds().Count(), 1);
    EXPECT_EQ(game.user->FinishPlantCrops(), "");  // ripe carrots
    EXPECT_EQ(user.Gamer->Food, 230);
}

TEST(ServiceAccount, a_profile_begins_at_a_late_stage) {
    TestGame game(
        R"({"reached": "C2L2", "Gamer": {"Gem": 9000}, "ListVehicle": [{"Name": "Bus_B1", "HP": 0}]})");
    const UserInfo& user = *game.user;
    EXPECT_EQ(user.Gamer->Gem, 9000);
    EXPECT_EQ(user.Gamer->Food, 200);
    EXPECT_EQ(user.GetLatestMap()->CodeName, "C2L2");
    EXPECT_EQ(game.user->GetFormationVehicleIds().First(), user.ListVehicle.First()->ID);
    game.Wait(1);
    game.Login("tent");
    EXPECT_EQ(user.ListVehicle.First()->HP, 0);
    // The bus still has 0 HP after one second and is whole after 121. The new Login fetches that
    // state into the same user object, which the reference above relies on.
    game.Wait(120);
    game.Login("tent");
    EXPECT_EQ(user.ListVehicle.First()->HP, 100);  // mended meanwhile
}

TEST(ServiceAccount, a_profile_says_only_what_is_special) {
    const TestGame game(
        R"({"ListBuilding": [{"Name": "B_FarmField"}, {"Name": "B_FarmField"}, {"Name": "B_FarmField"}],
                            "ListBlueprint": [{"Name": "SMG_RARE1", "Level": 8}]})");
    EXPECT_EQ(game.user->CropsData->NumField, 3) << "what grows, grows everywhere";
    EXPECT_EQ(game.user->ListBlueprint.First()->BaseLevel, 8) << "and what is made from it can be improved";
}

// Four weapons arm four soldiers for three vehicles. Each vehicle gets one, and the fourth joins
// the first vehicle, giving 2, 1, 1. Filling the first before the others could leave one empty.
TEST(ServiceAccount, a_column_that_stands_ready_has_somebody_armed_in_each_vehicle) {
    const std::string weapon = R"({"WeaponName": "BLUNT_BASIC1", "Level": 1})";
    const TestGame game(
        R"({"ListBuilding": [{"Name": "B_Headquarters", "Level": 3}], "ListVehicle": [
            {"Name": "Sedan_B1", "Level": 1}, {"Name": "PickUp_B1", "Level": 1}, {"Name": "ATV_B1", "Level": 1}],
            "ListWeapon": [)" +
        weapon + "," + weapon + "," + weapon + "," + weapon + "]}");
    std::vector<int> crews;
    for (const auto& vehicle : BattleVehicleData::CreateList(*game.user, LoaiDoiHinh::Default))
        crews.push_back(vehicle->ListSoliders.Count());
    EXPECT_THAT(crews, ElementsAre(2, 1, 1));
}

TEST(ServiceAccount, news_are_shown_once) {
    Service::Settings settings;
    settings.news =
        R"([{"Title": "Paint", "Time": "01/01/2025 00:00:00", "Content": "The fence is blue now."},
                        {"Title": "Soup", "Time": "01/07/2025 00:00:00", "Content": "Tomorrow."}])";
    TestGame game("", settings);
    ASSERT_EQ(game.login.BulletinMessages.Count(), 1);
    EXPECT_EQ(game.login.BulletinMessages.First().Title, "Paint");
    game.Login("tent");
    EXPECT_EQ(game.login.BulletinMessages.Count(), 0);
    game.Wait(12 * 3600);
    game.Login("tent");
    EXPECT_EQ(game.login.BulletinMessages.Count(), 1);
}

TEST(ServiceAccount, who_signs_in_again_finds_his_account_and_locks_out_his_other_game) {
    TestGame game;
    const std::string gid = game.user->GID, token = game.user->AccessToken;
    game.Login("tent");
    EXPECT_FALSE(game.login.IsNewUser);
    EXPECT_EQ(game.user->GID, gid);
    EXPECT_EQ(SendText(game, "/UpdateAccLog", "A;"), "");

    // These are the token from before the second sign-in, none at all, and a text with quotes that
    // must be taken as mere data. The loop leaves a wrong token behind, which the next Login
    // replaces.
    for (const std::string& wrong : {token, std::string(), std::string("' OR '1'='1")}) {
        game.user->AccessToken = wrong;
        const auto reply = game.Ask("/UpdateAccLog", HTTPUpdateTutRequest());
        EXPECT_EQ(reply.ErrorCode, HTTP_ERROR_CODE::INVALID_TOKEN) << wrong;
        EXPECT_FALSE(reply.uInfo);
    }
    game.Login("another tent");
    EXPECT_NE(game.user->GID, gid);
}

TEST(ServiceAccount, signing_in_counts_once_and_a_late_one_throws_nobody_out) {
    TestGame game;
    // The number names a run of the game, and signing in twice with the same one counts once. It
    // is cleared afterwards so that later requests are not taken for repeats. GID and token become
    // those of the reply, even if that reply is out of date.
    const auto signIn = [&game](const char* run, const char* google) {
        game.user->GID = game.user->AccessToken = "";
        game.number = run;
        HTTPLoginRequest request;
        request.DeviceID = "hut";
        request.GoogleID = google;
        const auto reply = game.Ask<HTTPLoginResponse>("/Login", request);
        game.number = "";
        game.user->GID = reply.GID;
        game.user->AccessToken = reply.AccessToken;
        return reply;
    };
    const std::string token = signIn("one run", "").AccessToken;
    const HTTPLoginResponse again = signIn("one run", "");  // the first reply was lost
    EXPECT_TRUE(again.IsNewUser);
    EXPECT_EQ(again.AccessToken, token);
    EXPECT_EQ(signIn("one run", "wren").AccessToken, token) << "he has linked his account";

    const std::string newer = signIn("the next run", "").AccessToken;
    EXPECT_NE(newer, token);
    // This puts the old token back into game.user, hence the refusal that follows. The newer token
    // must still work, which shows that the late request changed nothing.
    signIn("one run", "");  // it has been on its way all the time
    EXPECT_EQ(SendText(game, "/UpdateAccLog", "A;"), "Mes_Invalid_AccessToken");
    game.user->AccessToken = newer;
    EXPECT_EQ(SendText(game, "/UpdateAccLog", "A;"), "");
}

// The order of the calls matters. First otto is tied to the player of the tent, then he finds that
// player from a new device. The tent with wren gives another player, because the first already
// belongs to otto. With neither device nor account, GID stays empty.
TEST(ServiceAccount, a_games_account_joins_the_player_of_its_device_and_takes_him_to_another) {
    TestGame game;
    const std::string gid = game.user->GID;
    const auto sign = [&game](const std::string& device, const std::string& google) {
        HTTPLoginRequest request;
        request.LoginType = LoginType::GOOGLE;
        request.DeviceID = device;
        request.GoogleID = google;
        return game.Ask<HTTPLoginResponse>("/Login", request).GID;
    };
    EXPECT_EQ(sign("tent", "otto"), gid);
    EXPECT_EQ(sign("new tent", "otto"), gid);
    EXPECT_NE(sign("tent", "wren"), gid);
    EXPECT_EQ(sign("", ""), "");
}

// A section name that is not known is passed over without an error. The server time and
// RegisterTime come along unasked, while Gamer stays null.
TEST(ServiceAccount, replies_carry_the_sections_asked_for) {
    TestGame game;
    HTTPRequestGetUserInfo request;
    request.ListProps = {"vatphamtieuthu", "weapon", "no such thing"};
    const Shared<UserInfo> copy = game.Ask("/GetUserInfo", request).uInfo;
    EXPECT_TRUE(copy->ListWeapon);
    EXPECT_EQ(copy->ListVPTT.Count(), 3);
    EXPECT_FALSE(copy->Gamer);
    EXPECT_EQ(copy->ServerTimeTick, UtcNow().ticks);
    EXPECT_EQ(copy->RegisterTime, game.user->RegisterTime);
}

TEST(ServiceAccount, the_tutorial_only_goes_on) {
    Service::Settings guided;
    guided.isGuided = true;
    TestGame game("", guided);
    // The step sent is the one that is done, and CurTut names the one after it. A late Tutorial_0
    // would lead back to Tutorial_1, so it is accepted without error but changes nothing. A second
    // request reads the state, to see what the service has kept.
    const auto reach = [&game](const std::string& step) {
        EXPECT_EQ(SendText(game, "/UpdateTut", step), "");
        HTTPRequestGetUserInfo request;
        request.ListProps = {"gamer"};
        return game.Ask("/GetUserInfo", request).uInfo->Gamer->CurTut;
    };
    EXPECT_EQ(game.user->Gamer->CurTut, "Tutorial_0");
    EXPECT_EQ(reach("Tutorial_1"), "Tutorial_2");  // what is done; the next one is open
    EXPECT_EQ(reach("Tutorial_0"), "Tutorial_2");
    EXPECT_EQ(reach("Tutorial_Done"), "Tutorial_Done");
    EXPECT_EQ(reach("Tutorial_1"), "Tutorial_Done");
    EXPECT_EQ(reach("Skip_Tut"), "Skip_Tut");
    EXPECT_EQ(reach("Tutorial_1"), "Skip_Tut");
}

TEST(ServiceAccount, a_name_must_be_fit_to_be_seen) {
    TestGame game;
    const auto name = [&game](const std::string& text) {
        HTTPAssignNameRequest request;
        request.DisplayName = text;
        return game.Send("/AssignName", request);
    };
    EXPECT_EQ(name("Nan"), "TenQuaDaiHoacQuaNgan");
    EXPECT_EQ(name("Nan#Thimble"), "NameContainInvalidCharacter");
    EXPECT_EQ(name("Admin Nan"), "NameContainReserveWord");
    EXPECT_EQ(game.user->Gamer->DisplayName, "");
    EXPECT_EQ(name("Nan Thimble"), "");
    EXPECT_EQ(game.user->Gamer->DisplayName, "Nan Thimble");
}

TEST(ServiceAccount, marks_of_the_day_go_with_it_and_cannot_be_forged) {
    TestGame game(R"({"Gamer": {"LogInDay": "AdsForay_2;FarmBonus_0;"}})");
    const auto look = [&game] {
        HTTPRequestGetUserInfo request;
        request.ListProps = {"gamer"};
        return game.Ask("/GetUserInfo", request).uInfo->Gamer->LogInDay;
    };
    // Of the five marks two are added. AdsForay_0 and FarmBonus_1 do not replace the numbers that
    // are there, and AdsSurvivor_0 is not added either, yet the game hears of no error.
    EXPECT_EQ(
        SendText(game, "/UpdateLogInDay", "Daily_DM_Farm;AdsForay_0;AdsSurvivor_0;FarmBonus_1;VOTE_APP;"),
        "");
    EXPECT_EQ(look(), "AdsForay_2;FarmBonus_0;Daily_DM_Farm;VOTE_APP;");
    const std::string mission = game.user->ListDailyMission.First()->ID;
    game.Wait(12 * 3600);
    EXPECT_EQ(look(), "");
    EXPECT_NE(game.user->ListDailyMission.First()->ID, mission);  // came with a reply to something else
}

TEST(ServiceAccount, hostile_requests_are_refused_and_harm_nobody) {
    TestGame game;
    // The text stops inside the token, so the continuations below begin with a closing quote. They
    // carry a valid GID and token, and must be refused for what follows.
    const std::string start =
        R"({"GID": ")" + game.user->GID + R"(", "AccessToken": ")" + game.user->AccessToken;
    const std::string hostile[] = {
        "",
        "{",
        "null",
        "[]",
        "<xml/>",
        std::string(1000, '\0'),
        std::string(2 << 20, '{'),
        start + R"(", "TutStep": )" + std::string(500'000, '['),
        start + R"(", "TutStep": ")" + std::string(900'000, 'x') + R"("})",
        start + R"(", "TutStep": 5})",
        start + R"(", "a": 0.12345678901234567890e-330, "TutStep": 5})",
        R"({"GID": "1; DROP TABLE account", "AccessToken": "x"})",
        R"({"GID": "-1", "AccessToken": "x"})",
        R"({"GID": "99999999999999999999", "AccessToken": "x"})",
    };
    for (const std::string& request : hostile) {
        // Known and unknown endpoints alike must answer with a readable reply that has an error
        // code. The failure message is cut to 80 characters because some requests are about a
        // million long or more.
        for (const char* endpoint : {"/UpdateAccLog", "/Login", "", "/", "/../Login"}) {
            const std::string text = AesCipher().Decrypt(game.service.Answer(endpoint, request).text);
            const auto reply = Json::Read<HTTPResponseBase>(text);
            EXPECT_NE(reply.ErrorCode, HTTP_ERROR_CODE::OK) << endpoint << request.substr(0, 80);
        }
    }
    EXPECT_EQ(SendText(game, "/UpdateAccLog", "A;"), "");
}

// --- The file

static std::string FileOf(const char* name) {
    // SQLite keeps its write-ahead log and shared memory beside the file. Leftovers of an earlier
    // run must not meet a new database, so all three are removed. Ask for a name before anything
    // has it open.
    const std::string file = testing::TempDir() + name;
    for (const char* end : {"", "-wal", "-shm"}) std::filesystem::remove(file + end);
    return file;
}

TEST(ServiceAccount, a_request_is_known_as_long_as_the_game_waits_for_its_answer) {
    TestGame game(R"({"Gamer": {"Gem": 1000}})");
    // The number is cleared so that these 60 requests do not go out as "lost". They are enough to
    // push out an old answer that is no longer awaited.
    const auto playOn = [&game] {
        game.number.clear();
        for (int i = 0; i < 60; ++i) {
            HTTPUpdateTutRequest log;
            log.TutStep = std::to_string(i) + ";";
            EXPECT_EQ(game.Send("/UpdateAccLog", log), "");
        }
    };
    // Each purchase carries the same number. The first costs 70 gems, 1000 - 70 = 930. While
    // awaited lists "lost", the repeat gets the kept answer and nothing is paid. Once it is off
    // the list and 60 more requests have passed, the same number buys again: 930 - 70 = 860.
    const auto buy = [&game] {
        HTTPRequestBuyShop request;
        request.CodeName = "OF_Toolbox";
        request.ItemType = ShopConfig::EShopItemType::Store;
        game.number = "lost";
        return game.Ask("/BuyShop", request).uInfo->Gamer->Gem;
    };
    EXPECT_EQ(buy(), 930);
    game.awaited = "other lost ";
    playOn();
    EXPECT_EQ(buy(), 930);
    game.awaited.clear();
    playOn();
    EXPECT_EQ(buy(), 860) << "the account would grow for ever";
}

TEST(ServiceAccount, what_was_answered_outlives_a_killed_service) {
    Service::Settings settings;
    settings.database = FileOf("alive.db");
    TestGame game("", settings);
    EXPECT_EQ(SendText(game, "/UpdateAccLog", "PLAY_D1;"), "");

    // A kill leaves the files as they are at this moment.
    const std::string left = FileOf("killed.db");
    // The log is copied too, because the newest writes may stand there and not yet in the main
    // file. SQLite can rebuild the -shm file from the log.
    for (const char* end : {"", "-wal"}) std::filesystem::copy_file(settings.database + end, left + end);
    settings.database = left;
    Service restarted(settings);
    restarted.SetNow(UtcNow());
    HTTPRequestGetUserInfo request;
    request.GID = game.user->GID;
    request.AccessToken = game.user->AccessToken;  // nobody needs to sign in again
    request.ListProps = {"gamer"};
    const auto reply =
        Json::Read<HTTPResponseBase>(restarted.Answer("/GetUserInfo", Json::Write(request)).text);
    EXPECT_EQ(reply.uInfo->Gamer->AccLog, "PLAY_D1;");
}

TEST(ServiceAccount, what_finds_no_room_on_the_disk_can_be_sent_again) {
    TestGame game;
    Database& database = game.service.GetAccounts().database;
    Website site(game.service, {});
    HTTPUpdateTutRequest request;
    request.GID = game.user->GID;
    request.AccessToken = game.user->AccessToken;
    request.TutStep = std::string(15'000, 'x');
    // SQLite does not set this limit below the present size, so 1 stops all growth, and the 15000
    // characters need new pages.
    database.Run("PRAGMA max_page_count = 1");  // no more than it has
    game.ExpectServiceError("full");
    EXPECT_EQ(site.Ask("/Data.asmx/UpdateAccLog", Json::Write(request), "7").status, HttpNotKept);
    database.Run("PRAGMA max_page_count = 1000000");
    // The number is the same as before, so a request that could not be kept must not be remembered
    // as answered. The log read at the end equals the text, which shows that it was written once
    // and not twice.
    EXPECT_EQ(site.Ask("/Data.asmx/UpdateAccLog", Json::Write(request), "7").status, 200);
    game.Login("tent");
    EXPECT_EQ(game.user->Gamer->AccLog, request.TutStep);
}

TEST(ServiceAccount, damage_costs_no_more_than_its_section_and_is_named) {
    TestGame game;
    Database& database = game.service.GetAccounts().database;
    // In SQL substr counts from 1, so this cuts off the first character and the stored text can no
    // longer be read. The error must name both the account and the section.
    const auto damage = [&](std::string_view section) {
        database.Run("UPDATE section SET text = substr(text, 2) WHERE name = ?", section);
        game.ExpectServiceError(Format("account {0} is damaged in '{1}'", game.user->GID, section));
    };
    const std::string weapons = Json::Write(game.user->ListWeapon);
    // These sections are made anew at the next Login, while the weapons must come through
    // unchanged. A damaged weapon section, tried last, blocks even a request that has nothing to
    // do with weapons.
    for (const char* section : {"shop", "mail", "minibattle", "doihinh", "ledger"}) {
        SCOPED_TRACE(section);
        damage(section);
        game.Login("tent");
        EXPECT_THAT(game.GetDifferences(), testing::IsEmpty());
    }
    EXPECT_FALSE(game.user->ShopData->ListDailyOffer.IsEmpty());
    EXPECT_FALSE(game.user->MiniBattleData->ListBattleInfo.IsEmpty());
    EXPECT_EQ(game.user->GetFormationVehicleIds().Count(), 1);
    EXPECT_EQ(Json::Write(game.user->ListWeapon), weapons);

    damage("weapon");  // nobody can make these anew
    EXPECT_EQ(SendText(game, "/UpdateAccLog", "A;"), "Mes_DamagedAccount");
}

TEST(ServiceAccount, the_file_of_the_accounts_is_for_the_service_alone) {
    const std::string file = FileOf("private.db");
    // The file exists before Database opens it, so its rights have to be narrowed and not just set
    // at creation. Creating a table makes SQLite write the two companion files, which are checked
    // as well.
    std::ofstream(file) << "";  // as an older service has left it
    Database database(file);
    database.Run("CREATE TABLE any (number INTEGER)");
    for (const char* end : {"", "-wal", "-shm"}) {
        using std::filesystem::perms;
        const perms rights = std::filesystem::status(file + end).permissions();
        EXPECT_EQ(rights & (perms::group_all | perms::others_all), perms::none) << end;
    }
    const std::string other = FileOf("no.db");
    std::ofstream(other) << std::string(5000, 'x');
    try {
        Database broken(other);
        ADD_FAILURE() << "opened";
    } catch (const Database::Error& error) {
        EXPECT_THAT(error.what(), HasSubstr("no.db: "));
    }
}

TEST(ServiceAccount, what_signs_a_player_in_stands_in_no_file) {
    Service::Settings settings;
    settings.database = FileOf("secrets.db");
    TestGame game("", settings);
    game.Login("a device that nobody may know");
    // New data may still stand in the log, so both files are searched. Finding B_Headquarters
    // shows that stored text can be read there; without it the two checks below would also pass on
    // empty files.
    const std::string bytes = *ReadFile(settings.database) + *ReadFile(settings.database + "-wal");
    EXPECT_THAT(bytes, HasSubstr("B_Headquarters"));
    EXPECT_THAT(bytes, Not(HasSubstr("nobody may know")));
    EXPECT_THAT(bytes, Not(HasSubstr(game.user->AccessToken)));
}

}  // namespace rovane

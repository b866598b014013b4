/*
 * Plays battles against the service and checks what they pay, open and refuse. The usual path is
 * Start() with a map, Report() while that battle runs, End() to hand the report in, and
 * OpenBoxes() to collect the rewards. Send() gives back an error text, empty on success, while
 * Ask() gives the whole reply. The tests read the results from the player that the fixture shares
 * with its TestGame, and many end by asking that GetDifferences() finds nothing.
 */
#include <algorithm>
#include <cstdlib>

#include "core/Json.h"
#include "core/bytes/StringCompressor.h"
#include "data/FindById.h"
#include "data/GameConfig.h"
#include "data/config/CropScavengeConfig.h"
#include "data/config/OtherConfig.h"
#include "data/player/BattleVehicleData.h"
#include "data/player/DailyMissionInfo.h"
#include "data/player/DoiHinhInfo.h"
#include "data/player/ListUserChapter.h"
#include "data/player/MailData.h"
#include "data/player/MapData.h"
#include "data/player/MapScavengeData.h"
#include "data/player/MiniBattleInfo.h"
#include "data/player/PVPSeasonData.h"
#include "data/player/RadioInfo.h"
#include "data/player/WeaponData.h"
#include "profile/messages/BattleMessages.h"
#include "profile/messages/RewardMessages.h"
#include "service/TestGame.h"

namespace rovane {

using testing::IsEmpty;

// Common ground of the battle tests. Derived fixtures pass another starting profile; the default
// one sets 500 gems, which is why a box with 5 gems leads to 505 below. The member game must stay
// declared before user, which is bound to the player inside it.
struct ServiceBattle : testing::Test {
    explicit ServiceBattle(const std::string& profile = R"({"Gamer": {"Gem": 500}})") : game(profile) {}

    TestGame game;
    UserInfo& user = *game.user;

    // Goes with the default formation and its vehicles. The loot is named only for maps where it
    // is chosen beforehand, as in the scrapyard below. The result is empty if the battle has
    // begun, otherwise the reason for the refusal.
    std::string Start(const Shared<MapData>& map, const List<Shared<PhanThuong>>& loot = nullptr) {
        HTTPRequestGoToMission request;
        request.MapData = map;
        request.DoiHinhData = user.GetDefaultFormation();
        request.ListVehicleEnter = user.GetFormationVehicleIds();
        request.PhanThuong = loot;
        return game.Send("/GoToMission", request);
    }
    /// The report as the game signs it.
    HTTPRequestEndBattle Report(bool isWin, int kills = 0, int dead = 0) const {
        // Reads the current mission from the player, so it has to be called after Start() and
        // before End(). With no mission map running it makes the report of a mini battle instead,
        // which the mini battle tests make use of.
        HTTPRequestEndBattle request;
        request.MapID = user.Gamer->CurrentMission;
        request.IsWin = isWin;
        request.NumZombieKill = kills;
        request.NumSurvivorDie = dead;
        const Shared<MapData> map = user.GetCurrentMissionMap();
        request.Mode = map ? map->GetPlayMode() : EPlayMode::MiniMission;
        Sign(request);
        return request;
    }
    // The signature covers the map, the result, both counts and the mode. Whoever changes one of
    // these after Report() must sign again, or the service refuses the report. NumWave and
    // ListPTFarm2 are not part of it and may be set later.
    void Sign(HTTPRequestEndBattle& request) const {
        request.BattleCode =
            GameConfig::MakeBattleSignature(user.Gamer->BattleCode, user.GID, request.MapID, request.IsWin,
                                            request.NumZombieKill, request.NumSurvivorDie, request.Mode);
    }
    HTTPResponseEndBattle End(const HTTPRequestEndBattle& report) {
        return game.Ask<HTTPResponseEndBattle>("/EndBattle", report);
    }
    /// Taps through all boxes, and takes the first card where there is a choice.
    List<Shared<PhanThuong>> OpenBoxes() {
        // Sends one reward for each entry in each box, namely the first in the entry's list. What
        // comes back is what the service really paid, which can be less than was asked for.
        HttpVerifyMoHopRequest request;
        for (const Shared<PhanThuongHopData>& box : user.Gamer->CurrentChestList)
            for (const Shared<HopData>& entry : box->ListPhanThuong)
                request.ListPhanThuong.Add(entry->ListPt.First());
        return game.Ask<HTTPPhanThuongResponse>("/VerifyMoHop", request).PhanThuongList;
    }
};

TEST_F(ServiceBattle, a_won_battle_brings_boxes_and_opens_the_next_map) {
    const std::int64_t food = user.Gamer->Food;
    EXPECT_EQ(Start(user.GetLatestMap()), "");
    EXPECT_EQ(user.GetCurrentMissionMap()->CodeName, "C1L1");
    EXPECT_TRUE(End(Report(true, 20, 1)).IsWin);

    EXPECT_EQ(user.GetCurrentMissionMap(), nullptr);
    EXPECT_EQ(user.GetLatestMap()->CodeName, "C1L2");
    EXPECT_EQ(user.Gamer->Survivor, 5);
    EXPECT_EQ(user.Gamer->Food, food + 20);  // of the kills; the boxes are not open yet
    EXPECT_EQ(user.ListWeapon.Count(), 3);

    // The seven rewards include 120 food, 5 gems and the rifle, each checked below.
    EXPECT_EQ(OpenBoxes().Count(), 7);
    EXPECT_EQ(user.Gamer->Food, food + 20 + 120);
    EXPECT_EQ(user.Gamer->Gem, 505);
    EXPECT_EQ(user.ListWeapon.Last()->WeaponName, "HUNTING_RIFLE_COMMON1");
    EXPECT_TRUE(user.Gamer->CurrentChestList.IsEmpty());
    EXPECT_THAT(game.GetDifferences(), IsEmpty());
}

struct CrewAtTheGate : ServiceBattle {
    CrewAtTheGate()
        : ServiceBattle(
              R"({"Gamer": {"Survivor": 1}, "RadioData": {"ArrivedSurTime": "2025-01-06T12:00:00"}})") {}
};

// One survivor is too few to set out. After an hour people wait at the gate, and Start() takes
// them in by itself, so the crew at home grows from 1 to 1 plus those waiting. They are counted
// before Start(), because afterwards they no longer stand there.
TEST_F(CrewAtTheGate, comes_along_when_there_are_too_few_at_home) {
    EXPECT_EQ(Start(user.GetLatestMap()), "Mes_NotEnoughSurvivor");
    game.Wait(3600);
    const int waiting = user.GetWaitingSurvivorCount(true);
    EXPECT_GT(waiting, 0);
    EXPECT_EQ(Start(user.GetLatestMap()), "");
    EXPECT_EQ(user.Gamer->Survivor, 1 + waiting);
    EXPECT_THAT(game.GetDifferences(), IsEmpty());
}

TEST_F(ServiceBattle, boxes_pay_once_and_only_what_lies_in_them) {
    Start(user.GetLatestMap());
    End(Report(true));
    HttpVerifyMoHopRequest request;
    // The boxes hold a single reward of 5 gems. The million matches nothing, the first 5 is paid,
    // and the second 5 finds its entry gone. That makes 500 + 5 = 505 gems and leaves 6 of the 7
    // entries closed.
    request.ListPhanThuong = {PhanThuong::Make(LoaiPhanThuong::Gem, 1'000'000),
                              PhanThuong::Make(LoaiPhanThuong::Gem, 5),
                              PhanThuong::Make(LoaiPhanThuong::Gem, 5)};
    const auto paid = game.Ask<HTTPPhanThuongResponse>("/VerifyMoHop", request).PhanThuongList;
    ASSERT_EQ(paid.Count(), 1);
    EXPECT_EQ(user.Gamer->Gem, 505);
    EXPECT_EQ(user.Gamer->CurrentChestList.First()->ListPhanThuong.Count(), 6);  // for the next visit
}

// Starts with far more food than the store can hold, so that no reward of food finds room.
struct FullStore : ServiceBattle {
    FullStore() : ServiceBattle(R"({"Gamer": {"Food": 100000}})") {}
};

// Food from the kills (20) and from the boxes (120) ends up in one mail of 140, although the two
// are earned at different steps. Using the mail turns it into boxes again; as the store is still
// full, opening them must bring back one mail with the same 140, neither lost nor doubled.
TEST_F(FullStore, sends_on_by_mail_what_finds_no_room) {
    Start(user.GetLatestMap());
    End(Report(true, 20));
    OpenBoxes();
    EXPECT_EQ(user.Gamer->Food, user.GetMaxFood());
    ASSERT_EQ(user.ListMail.Count(), 1) << "one present for all of it";
    const auto left = Json::Read<MailQuaTangContent>(user.ListMail.First()->Content);
    EXPECT_EQ(UserInfo::SumResourceCosts(left.ListPT).food, 20 + 120);

    HTTPUseMailRequest take;
    take.ListID = {user.ListMail.First()->ID};
    game.Ask<HTTPPhanThuongMoHopResponse>("/UseMail", take);
    OpenBoxes();
    ASSERT_EQ(user.ListMail.Count(), 1) << "taken in vain, it comes back";
    const auto again = Json::Read<MailQuaTangContent>(user.ListMail.First()->Content);
    EXPECT_EQ(UserInfo::SumResourceCosts(again.ListPT).food, 20 + 120);
    EXPECT_THAT(game.GetDifferences(), IsEmpty());
}

// The column is a copy read from JSON, so the changes below do not touch the player's own
// formation. It then claims the same weapon for several soldiers, seats such as 999 and -1, and
// the same vehicle twice. The service accepts the request but must keep only what is valid, which
// the comparison with the untouched player shows.
TEST_F(ServiceBattle, a_column_holds_everything_once) {
    auto column = Json::Read<UserInfo::Column>(user.DoiHinh.First()->DoiHinhData);
    const Shared<VehicleDoiHinhInfo> vehicle = column.First();
    const std::string weapon = vehicle->ListSolider.First()->WeaponID;
    ASSERT_EQ(vehicle->ListSolider.Last()->WeaponID, "");
    vehicle->ListSolider.Last()->WeaponID = weapon;
    for (const int seat : {0, 1, 2, 999, -1}) vehicle->ListSolider.Add(New<SoldierDoiHinhInfo>(weapon, seat));
    column.Add(vehicle);
    HTTPRequestSaveDoiHinh request;
    request.DHInfo = DoiHinhInfo::CreateDoiHinhInfo(column, LoaiDoiHinh::Default);
    EXPECT_EQ(game.Send("/SaveDoiHinh", request), "");
    EXPECT_THAT(game.GetDifferences(), IsEmpty());  // the game still has the right one
    request.DHInfo->DoiHinhData = StringCompressor::Compress(request.DHInfo->DoiHinhData);
    EXPECT_EQ(game.Send("/SaveDoiHinh", request), "Mes_InvalidRequest");  // it could hold gigabytes
}

TEST_F(ServiceBattle, a_report_must_fit_the_battle) {
    // Indices count from 0, so this is the fifth and last map of the chapter, which is still
    // closed.
    const Shared<MapData> closed = user.listChapter->GetMainMapByIndex("Chapter1", 4);
    EXPECT_EQ(Start(closed), "Mes_InvalidRequest");
    HTTPRequestEndBattle early = Report(true);
    early.MapID = user.GetLatestMap()->ID;
    // Signed again after the change of map, so that the refusal is due to the battle that never
    // began and not to a bad signature.
    Sign(early);
    EXPECT_NE(End(early).ErrorCode, HTTP_ERROR_CODE::OK);

    Start(user.GetLatestMap());
    // Signed as a defeat, then turned into a victory without a new signature. The refusal must not
    // end the battle: the next report, for the same mission, is still accepted.
    HTTPRequestEndBattle forged = Report(false);
    forged.IsWin = true;
    EXPECT_NE(End(forged).ErrorCode, HTTP_ERROR_CODE::OK);
    // Properly signed, but with absurd counts. The service accepts it and limits the effect: food
    // rises from 200 to 800 and no further, and a lost battle leaves the latest map at C1L1.
    HTTPRequestEndBattle wild = Report(false, 2'000'000'000, 2'000'000'000);
    EXPECT_EQ(End(wild).ErrorCode, HTTP_ERROR_CODE::OK);
    EXPECT_EQ(user.Gamer->Survivor, 3);  // no more than the crew
    EXPECT_EQ(user.Gamer->Food, 800);
    EXPECT_EQ(user.GetLatestMap()->CodeName, "C1L1");
}

TEST_F(ServiceBattle, a_report_that_comes_twice_counts_once) {
    Start(user.GetLatestMap());
    // The report is kept for the second call. A new Report() after End() would find no mission
    // running and describe a mini battle.
    const HTTPRequestEndBattle report = Report(true, 10);
    End(report);
    const HTTPResponseEndBattle reply = End(report);  // by a game that was started anew
    EXPECT_EQ(reply.ErrorCode, HTTP_ERROR_CODE::OK);
    EXPECT_TRUE(reply.IsWin);
    EXPECT_EQ(user.Gamer->CurrentChestList.Count(), 1);
    // 200 at the start and 10 for the kills; counted twice it would be 220.
    EXPECT_EQ(user.Gamer->Food, 210);
    EXPECT_EQ(user.GetLatestMap()->CodeName, "C1L2");
    EXPECT_THAT(game.GetDifferences(), IsEmpty());
}

TEST_F(ServiceBattle, the_last_map_opens_the_next_chapter_and_its_forays) {
    // The first chapter has five maps, and only the win on the fifth may announce a new chapter.
    for (int i = 1; i <= 5; ++i) {
        ASSERT_EQ(Start(user.GetLatestMap()), "");
        const bool isNewChapter = End(Report(true)).UnLockChapter;
        EXPECT_EQ(isNewChapter, i == 5);
        OpenBoxes();
    }
    EXPECT_EQ(user.GetLatestMap()->CodeName, "C2L1");
    EXPECT_EQ(user.listChapter->ListChapter[0]->Diff, 1);
    EXPECT_TRUE(user.Gamer->HasAccLogEntry("EndChap_00"));
    EXPECT_EQ(user.ListDailyMission.Last()->MissionName, "MM_Bridge");

    // Gives the first map that has the flag, or null if there is none. The callers use the result
    // directly, so both forays must have appeared with the new chapter.
    const auto find = [this](bool MapData::* kind) {
        for (const Shared<MapData>& map : user.listChapter->listMaps)
            if ((*map).*kind) return map;
        return Shared<MapData>();
    };
    EXPECT_GT(find(&MapData::IsFarm)->TimeRemove, UtcNow());

    // The barn: each of 4 waves pays as many times as there were waves.
    ASSERT_EQ(Start(find(&MapData::IsFarm)), "");
    EXPECT_EQ(user.DailyActivities->MissionScanCount, 2);
    HTTPRequestEndBattle report = Report(true);
    // Not covered by the signature, so it can be set after Report().
    report.NumWave = 4;
    End(report);
    EXPECT_EQ(user.Gamer->ChestSrc, "FOOD_FORAY");
    const int pay = Single<GameConfig>().OtherCfg->PTFarmCount["Chapter2"][0]->Min;
    // With 4 waves that is 16 times the configured amount.
    EXPECT_EQ(OpenBoxes().First()->Count, 4 * 4 * pay);

    // The scrapyard: one of four areas, and of its goods what was dug up.
    const List<Shared<PhanThuong>> area = user.DailyActivities->PhanThuong->PT3;
    // Loot that is none of the offered areas is refused at the start, before any battle runs.
    EXPECT_EQ(Start(find(&MapData::IsFarm2),
                    {PhanThuong::Make(LoaiPhanThuong::VatPhamTieuThu, 999, "VP_Gun_Part")}),
              "Mes_InvalidRequest");
    ASSERT_EQ(Start(find(&MapData::IsFarm2), area), "");
    report = Report(true);
    const std::string good = area.First()->Name;
    // The good was reported in two parts, 3 and 2, and is paid as one reward of 5. The gems do not
    // belong to the chosen area and are dropped, so a single reward is left.
    report.ListPTFarm2 = {PhanThuong::Make(LoaiPhanThuong::VatPhamTieuThu, 3, good),
                          PhanThuong::Make(LoaiPhanThuong::VatPhamTieuThu, 2, good),
                          PhanThuong::Make(LoaiPhanThuong::Gem, 5000)};
    End(report);
    const auto dug = OpenBoxes();
    ASSERT_EQ(dug.Count(), 1);
    EXPECT_EQ(dug.First()->Count, 5);
    EXPECT_EQ(user.Gamer->TotalForay, 2);
    EXPECT_THAT(game.GetDifferences(), IsEmpty());
}

// Begins at the last map of the first chapter, where one win opens the second.
struct ServiceLastRoad : ServiceBattle {
    ServiceLastRoad() : ServiceBattle(R"({"reached": "C1L5"})") {}
};

// The hour passes between Start() and End(), so people gather while the battle is on. The new
// chapter slows their coming, and a count that applied the new pace to the hour already gone would
// make some of them vanish.
TEST_F(ServiceLastRoad, people_at_the_gate_wait_on_when_a_chapter_opens) {
    ASSERT_EQ(Start(user.GetLatestMap()), "");
    game.Wait(3600);
    const int waiting = user.GetWaitingSurvivorCount(true);
    EXPECT_GT(waiting, 1);
    ASSERT_TRUE(End(Report(true)).UnLockChapter);
    EXPECT_EQ(user.GetWaitingSurvivorCount(true), waiting) << "from now on they come more slowly";
    EXPECT_THAT(game.GetDifferences(), IsEmpty());
}

// Begins at the last of the three maps of the second chapter.
struct ServiceRound : ServiceBattle {
    ServiceRound() : ServiceBattle(R"({"reached": "C2L3"})") {}
};

TEST_F(ServiceRound, a_chapter_begins_again_at_the_next_difficulty) {
    const Shared<MapData> last = user.GetLatestMap();
    EXPECT_EQ(last->Diff, 0);
    ASSERT_EQ(Start(last), "");
    ASSERT_TRUE(End(Report(true)).UnLockChapter);
    // All maps of the won chapter move up to difficulty 1, but only the first is open; the second
    // has to be earned again.
    for (int index : {0, 1}) {
        const Shared<MapData> map = user.listChapter->GetMainMapByIndex("Chapter2", index);
        EXPECT_EQ(map->Status == "true", index == 0);
        EXPECT_EQ(map->Diff, 1);
    }
    EXPECT_EQ(user.GetLatestMap()->Diff, 0);  // that of the new chapter
}

// The first win ends difficulty 0, and the loops then play all three maps at 1 and at 2. After
// these seven wins Diff stands at 3, one past the last difficulty, and the chapter is no longer
// active.
TEST_F(ServiceRound, a_chapter_that_is_won_on_insane_stays_won) {
    ASSERT_EQ(Start(user.GetLatestMap()), "");
    End(Report(true));
    for (int difficulty : {1, 2})
        for (int index : {0, 1, 2}) {
            OpenBoxes();
            ASSERT_EQ(Start(user.listChapter->GetMainMapByIndex("Chapter2", index)), "")
                << difficulty << index;
            End(Report(true));
        }
    const ChapterData& won = *user.listChapter->ListChapter[1];
    EXPECT_EQ(won.Diff, 3);
    EXPECT_FALSE(won.isActive);
    EXPECT_THAT(game.GetDifferences(), IsEmpty());
}

struct ServiceScouts : ServiceBattle {
    ServiceScouts() : ServiceBattle(LateProfile()) {}
};

TEST_F(ServiceScouts, a_side_map_brings_a_choice_and_goes) {
    HTTPScanMissionRequest scan;
    scan.chapterName = "Chapter2";
    scan.isGem = true;
    std::string played;
    // Plays every side map that turns up until the school is among them. The ASSERT checks matter
    // here: they leave the test on a failure, where the loop might otherwise go on forever.
    while (played != "S_School") {  // scouts find now this one, now that
        const auto reply = game.Ask("/ScanMission", scan);
        ASSERT_EQ(reply.ErrorCode, HTTP_ERROR_CODE::OK) << reply.ErrorMsg;
        // On success ErrorMsg carries the ID of the map that was found.
        const auto found = FindById(&MapData::ID, reply.ErrorMsg, user.listChapter->listMaps);
        played = found->CodeName;
        ASSERT_EQ(Start(found), "");
        EXPECT_TRUE(End(Report(true)).IsWin);
        EXPECT_EQ(FindById(&MapData::ID, reply.ErrorMsg, user.listChapter->listMaps), nullptr);

        // Taken before OpenBoxes() empties the chest list. The last entry of the last box offers
        // three rewards; OpenBoxes() picks the first, so the last reward paid must bear its name.
        const Shared<HopData> choice = user.Gamer->CurrentChestList.Last()->ListPhanThuong.Last();
        EXPECT_TRUE(choice->isBonus);
        ASSERT_EQ(choice->ListPt.Count(), 3);
        const std::string blueprint = choice->ListPt.First()->Name;
        EXPECT_EQ(OpenBoxes().Last()->Name, blueprint);
    }
    EXPECT_EQ(user.ListDailyMission.Last()->MissionName, "MM_School");
    EXPECT_THAT(game.GetDifferences(), IsEmpty());
}

// The chapter is won while the scavengers are still out, and only then does the hour pass. Their
// trip must count as finished although the map they left for belongs to the time before.
TEST_F(ServiceScouts, scavengers_come_back_to_the_chapter_that_has_opened_meanwhile) {
    HTTPScanMissionRequest scan;
    scan.chapterName = "Chapter2";
    ASSERT_EQ(game.Send("/ScanScavenge", scan), "");
    HTTPRequestScavenge go;
    go.MapID = user.listChapter->listMapScavenge.First()->ID;
    ASSERT_EQ(game.Send("/Scavenge", go), "");
    ASSERT_EQ(Start(user.GetLatestMap()), "");
    ASSERT_TRUE(End(Report(true)).UnLockChapter);
    game.Wait(3600);
    EXPECT_EQ(user.CountFinishedScavenges(), 1) << "nobody looks for them on the old map";
    EXPECT_EQ(user.listChapter->GetScavengeMapsOfChapter("Chapter2").Count(), 2);
}

TEST_F(ServiceBattle, mini_battles_come_one_after_the_other) {
    // No Start() comes first, so this is the report of a mini battle. The same report is refused
    // at once and accepted after 1300 seconds, which shows that the refusal did not use it up.
    HTTPRequestEndBattle report = Report(true);
    EXPECT_NE(End(report).ErrorCode, HTTP_ERROR_CODE::OK);  // too early
    game.Wait(1300);
    const HTTPResponseEndBattle reply = End(report);
    EXPECT_EQ(reply.Mode, EPlayMode::MiniMission);
    EXPECT_TRUE(user.MiniBattleData->ListBattleInfo[0]->IsWin);
    EXPECT_FALSE(user.MiniBattleData->ListBattleInfo[1]->IsWin);
    EXPECT_EQ(OpenBoxes().Count(), 2);
}

// Nine days pass without a battle, yet just one day's number of mini battles can be won
// afterwards. The one after that is refused, so missed days do not add up.
TEST_F(ServiceBattle, alarms_that_have_rung_are_paid_after_midnight_too) {
    game.Wait(9 * 24 * 3600);
    for (int i = 0; i < Single<GameConfig>().OtherCfg->MiniBattleCfg->MaxBattleInDay; ++i) {
        EXPECT_EQ(End(Report(true)).ErrorCode, HTTP_ERROR_CODE::OK) << i;
        EXPECT_EQ(user.Gamer->ChestSrc, "MINI_MISSION");
        OpenBoxes();
    }
    EXPECT_NE(End(Report(true)).ErrorCode, HTTP_ERROR_CODE::OK);
}

TEST_F(ServiceBattle, the_arena_keeps_score) {
    EXPECT_EQ(game.Send("/FindMatchPvP", HTTPRequestBase()),
              "Mes_InvalidRequest");  // from the second chapter on
    // Five wins finish the first chapter, which opens the arena.
    for (int i = 1; i <= 5; ++i) {
        Start(user.GetLatestMap());
        End(Report(true));
    }
    HTTPRequestEndPvPBattle end;
    end.IsWin = true;
    end.Map = "BadPVP_1";
    // No match has been found yet, so there is no opponent whom a ranked result could count
    // against.
    for (const char* map : {"", "BadPVP_1"}) {
        end.Map = map;
        EXPECT_EQ(game.Send("/EndPvPBattle", end), "Mes_InvalidRequest") << "against whom?";
    }
    end.Map = "PvpTest";
    EXPECT_EQ(game.Ask<HTTPResponseEndBattle>("/EndPvPBattle", end).Mode, EPlayMode::Default)
        << "who practises alone is not ranked";
    EXPECT_EQ(user.pvpSeasonData->Win, 0);
    for (int i = 0; i < 3; ++i) {
        const auto match = game.Ask<HTTPFindMatchPvPResponse>("/FindMatchPvP", HTTPRequestBase());
        ASSERT_EQ(match.ListOps.Count(), 2);
        for (const Shared<NewPvPBattleData>& opponent : match.ListOps) {
            EXPECT_TRUE(opponent->PlayerName.starts_with("PopularName_"))
                << "each player reads it in his language";
            const auto isHim = [&](const auto& other) { return other->GID == opponent->GID; };
            const auto shown = std::ranges::find_if(user.BxhPvp, isHim);
            // Must hold before the iterator is used below.
            ASSERT_NE(shown, user.BxhPvp.end());
            EXPECT_EQ(opponent->Rank, (*shown)->CurrrentRank) << "as in the ranking";
            EXPECT_LE(std::abs(opponent->Rank - user.pvpSeasonData->CurrrentRank), 3);
            EXPECT_GT(opponent->DoiHinh.First()->ListSoliders.Count(), 0);
        }
        // The result has to name the map of the match just found. Only the third win raises the
        // rank.
        end.Map = match.MapName;
        EXPECT_EQ(game.Ask<HTTPResponseEndBattle>("/EndPvPBattle", end).Rankup, i == 2);
    }
    EXPECT_EQ(user.pvpSeasonData->Win, 3);
    EXPECT_EQ(user.pvpSeasonData->CurrrentRank, 1);
    EXPECT_EQ(user.BxhPvp.Count(), 20);

    // Two weeks later the season is over. Asking for the season and the mail brings the new state:
    // an end date in the future, no wins, and the prize as the last mail.
    game.Wait(14 * 24 * 3600);
    HTTPRequestGetUserInfo look;
    look.ListProps = {"pvpseason", "mail"};
    EXPECT_EQ(game.Send("/GetUserInfo", look), "");
    EXPECT_GT(user.ServerCfg->TimeEndPVPSeason, UtcNow());
    EXPECT_EQ(user.pvpSeasonData->Win, 0);
    HTTPUseMailRequest mail;
    ASSERT_FALSE(user.ListMail.IsEmpty());
    mail.ListID = {user.ListMail.Last()->ID};  // the season's prize
    EXPECT_EQ(game.Ask<HTTPPhanThuongMoHopResponse>("/UseMail", mail).HopPhanThuongList.Count(), 1);
    // The same mail used again must pay nothing.
    EXPECT_EQ(game.Ask<HTTPPhanThuongMoHopResponse>("/UseMail", mail).HopPhanThuongList.Count(), 0);
}

}  // namespace rovane

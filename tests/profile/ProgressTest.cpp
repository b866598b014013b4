/*
 * Checks the numbers derived from a signed-in player's progress, then how the battle column is
 * read, ordered, edited and saved. Times are set relative to Noon() or reached with MoveClock, so
 * results do not depend on the real clock. Foray history goes through Saved under a key with the
 * account's GID. The column exists twice, as saved JSON in DoiHinh and as a cached list that
 * getters hand out, and several tests rely on which of the two is read.
 */
#include "core/Clock.h"
#include "core/Saved.h"
#include "data/player/BattleVehicleData.h"
#include "profile/SignedInPlayer.h"

using namespace rovane;

struct Progress : SignedInPlayer {};

// B and C share the highest Idx and the earlier one is expected. Of the maps in B, one counts: the
// others have no Status or are marked IsCon or IsFarm. A scavenge counts once its finish time has
// passed, so one without a time is left out.
TEST_F(Progress, counts_what_waits_in_the_current_chapter) {
    User().listChapter = New<ListUserChapter>(Json::Read<ListUserChapter>(R"({
        "ListChapter": [{"Name": "A", "Idx": 1}, {"Name": "B", "Idx": 2}, {"Name": "C", "Idx": 2}],
        "listMaps": [{"Chapter": "B", "Status": "true"}, {"Chapter": "A", "Status": "true"}, {"Chapter": "B"},
            {"Chapter": "B", "Status": "true", "IsCon": true}, {"Chapter": "B", "Status": "true", "IsFarm": true}],
        "listMapScavenge": [{"Chapter": "B"}, {"Chapter": "B", "FinishTimeSca": "01/06/2025 11:59:59"},
            {"Chapter": "B", "FinishTimeSca": "01/06/2025 12:00:01"}]})"));
    EXPECT_EQ(User().GetCurrentChapter()->Name, "B");
    EXPECT_EQ(User().CountOpenSideMissions(), 1);
    EXPECT_EQ(User().CountFinishedScavenges(), 1);
}

TEST_F(Progress, the_number_of_the_current_map_stays_within_its_chapter) {
    EXPECT_EQ(User().GetCurrentMapNumber(), 202);
    // With no open map left, the number must neither advance past the chapter nor fall back.
    User().listChapter->listMaps[0]->Status = "false";  // all won, the next chapter has not come yet
    EXPECT_EQ(User().GetCurrentMapNumber(), 202);
}

TEST_F(Progress, adverts_are_counted_in_the_log_of_the_day) {
    // The result is the number behind the first entry that starts with the prefix, not a tally of
    // entries: AdsForay_1 gives 1 and AdsForay_2 is ignored. Daily_AdsForay_7 merely contains the
    // prefix, and the x is no number, so it reads as 0.
    Gamer().LogInDay = "VOTE_APP;AdsSurvivor_3;Daily_AdsForay_7;AdsForay_1;AdsForay_2;AdsRuongDaily_x;";
    EXPECT_EQ(User().GetAdsForayCountToday(), 1);
    EXPECT_EQ(User().GetAdsSurvivorCountToday(), 3);
    EXPECT_EQ(User().GetAdsDailyChestCountToday(), 0);
}

TEST_F(Progress, daily_counters_grow_by_one_each_cool_down_up_to_three) {
    // The cool-down here is one hour. After 2.5 hours a count of 1 grows by 2, and the remaining
    // half hour stays on the timer. Reaching three through a long wait discards the rest, and a
    // time in the future changes nothing.
    const struct {
        int count;
        double hoursAgo;
        int grown;
        double hoursLeft;
    } cases[] = {{1, 2.5, 3, 0.5}, {1, 10, 3, 0},    {1, 0.9, 1, 0.9},
                 {0, 1, 1, 0},     {3, 0.5, 3, 0.5}, {2, -1.5, 2, -1.5}};
    for (const auto& each : cases) {
        // GetDailyActivity updates this same object in place, so the checks below read the
        // reference.
        DailyActivity& daily = *User().DailyActivities;
        daily.MissionScanCount = daily.Farm2Count = each.count;
        daily.LastTimeScout = daily.LastTimeFarm2Scout = Noon() - TimeSpan::FromHours(each.hoursAgo);
        User().GetDailyActivity();
        EXPECT_EQ(daily.MissionScanCount, each.grown) << each.hoursAgo;
        EXPECT_EQ(daily.LastTimeScout, Noon() - TimeSpan::FromHours(each.hoursLeft)) << each.hoursAgo;
        EXPECT_EQ(daily.Farm2Count, each.grown);
    }
    // The zero must be caught before the elapsed time is divided into cool-downs.
    config.OtherCfg->TimeCoolDownScout = 0;  // a table without a cool-down grows nothing
    User().DailyActivities->MissionScanCount = 1;
    User().DailyActivities->LastTimeScout = User().DailyActivities->LastTimeFarm2Scout =
        Noon() - TimeSpan::FromDays(1);
    EXPECT_EQ(User().GetDailyActivity()->MissionScanCount, 1);
}

TEST_F(Progress, the_scouting_hut_shortens_trips) {
    EXPECT_EQ(User().GetFarmMissionTime(), 1000);
    User().ListBuilding.Add(
        New<BuildingInfo>(Json::Read<BuildingInfo>(R"({"Name": "B_ScoutingHut", "Level": 1})")));
    EXPECT_EQ(User().GetFarmMissionTime(), 750);
}

TEST_F(Progress, the_first_day_of_an_account_is_day_one) {
    Gamer().TotalForay = 7;
    EXPECT_EQ(User().GetDaysSinceRegister(), 1);
    // Days are counted in spans of 24 hours from the registration, not by calendar date. 36 hours
    // is day two, and 7 forays over 2 days round down to 3.
    MoveClock(TimeSpan::FromHours(20));  // 36 hours after the registration
    EXPECT_EQ(User().GetDaysSinceRegister(), 2);
    EXPECT_EQ(User().GetForaysPerDay(), 3);
}

TEST_F(Progress, forays_are_remembered_for_a_week_and_for_each_account) {
    List<DateTime> forays;
    // 192 hours is eight days and drops out of the history, 80 hours is just over three days, and
    // 30 hours is over one.
    for (const int hours : {192, 80, 30, 2}) forays.Add(Noon() - TimeSpan::FromHours(hours));
    User().SaveForayHistory(forays);
    EXPECT_EQ(User().LoadForayHistory().Count(), 3);
    EXPECT_EQ(User().CountForaysLast3Days(), 2);
    EXPECT_EQ(User().CountForaysLastDay(), 1);
    User().GID = "g2";
    EXPECT_EQ(User().CountForayHistory(), 0);
    User().SaveForayHistory(nullptr);
    EXPECT_EQ(Saved::GetText("HisForay_g2"), "[]");
}

TEST_F(Progress, a_damaged_foray_history_begins_anew) {
    // The text is valid JSON but holds no date, so reading fails at the entry. The error is
    // reported and the history counts as empty.
    Saved::SetText("HisForay_g1", R"(["yesterday"])");
    host.ExpectError("history of forays");
    EXPECT_EQ(User().CountForayHistory(), 0);
}

// --- The column

struct Formation : SignedInPlayer {
    // Prints one vehicle as "v1 200/500: SWORD1@0; ", with name and level joined and the seat
    // after the @.
    std::string Print(const List<Shared<BattleVehicleData>>& column) {
        std::string text;
        for (const auto& vehicle : column) {
            text += Format("{0} {1}/{2}:", vehicle->ID, vehicle->RemainHP, vehicle->MaxHP);
            for (const auto& soldier : vehicle->ListSoliders)
                text += Format(" {0}{1}@{2}", soldier->WeaponName, soldier->Level, soldier->PosSlot);
            text += "; ";
        }
        return text;
    }
    // Builds the list anew at each call, so changes made to the player in between show up.
    std::string PrintBattle() { return Print(BattleVehicleData::CreateList(User(), LoaiDoiHinh::Default)); }
};

TEST_F(Formation, goes_into_battle_with_what_is_still_owned) {
    EXPECT_EQ(PrintBattle(), "v1 200/500: SWORD1@0 BOW_RARE14@2; v2 500/500:; ");
    EXPECT_EQ(BattleVehicleData::CreateList(User(), LoaiDoiHinh::Default).First()->ListDongThuocTinh.Count(),
              1);
    // The saved column still names the sword and v2. The battle list leaves out the sold sword's
    // soldier and the vehicle at level 0, without the column being edited.
    User().ListWeapon.RemoveAt(0);
    User().ListVehicle[1]->Level = 0;
    EXPECT_EQ(PrintBattle(), "v1 200/500: BOW_RARE14@2; ");
    EXPECT_TRUE(BattleVehicleData::CreateList(User(), LoaiDoiHinh::PvP_Atk).IsEmpty());
}

TEST_F(Formation, plays_in_the_order_that_was_laid_out) {
    // An unknown entry is skipped. Once this list is empty, the order of the column applies again.
    User().ListDoiHinhPlay = {"v2", "gone", "v1"};
    EXPECT_THAT(PrintBattle(), testing::StartsWith("v2 "));
    User().ListDoiHinhPlay.Clear();
    EXPECT_THAT(User().GetFormationVehicleIds(), testing::ElementsAre("v1", "v2"));
}

TEST_F(Formation, one_list_is_edited_by_all) {
    // The getter hands out the cached list itself, so removing an entry here changes what later
    // callers get.
    User().GetFormationList(LoaiDoiHinh::Default).RemoveAt(0);
    EXPECT_EQ(User().GetDefaultFormation().Count(), 1);
    EXPECT_TRUE(User().GetFormationList(LoaiDoiHinh::PvP_Def).IsEmpty());
}

TEST_F(Formation, a_saved_column_has_all_seats_of_the_vehicles_that_are_owned) {
    // Puts the old column in the cache. Saving replaces the stored JSON but not the cache, so v1
    // stays first until the cache is dropped below.
    User().GetDefaultFormation();
    const auto Save = [this](const char* json) {
        return User().SaveFormation(New<DoiHinhInfo>(LoaiDoiHinh::Default, json));
    };
    EXPECT_EQ(Save(R"([{"VehicleID": "v2", "ListSolider": [{"WeaponID": "stolen", "PosSlot": 3}]},
                       {"VehicleID": "stolen"}, {"VehicleID": "v1"}])"),
              "");
    EXPECT_EQ(User().DoiHinh.Count(), 1);
    EXPECT_EQ(User().GetDefaultFormation().First()->VehicleID, "v1");
    User().SetCachedFormation(nullptr);
    EXPECT_EQ(User().GetDefaultFormation().First()->VehicleID, "v2");
    const auto saved = Json::Read<UserInfo::Column>(User().DoiHinh[0]->DoiHinhData);
    ASSERT_EQ(saved.Count(), 2);
    EXPECT_EQ(saved[0]->VehicleID, "v2");
    // One seat was sent, four come back: the stolen weapon is blanked and the seats are numbered
    // from 0.
    ASSERT_EQ(saved[0]->ListSolider.Count(), 4);
    for (int seat = 0; seat < 4; ++seat) {
        EXPECT_EQ(saved[0]->ListSolider[seat]->WeaponID, "");
        EXPECT_EQ(saved[0]->ListSolider[seat]->PosSlot, seat);
    }
    // Malformed text, a null vehicle and a null soldier are refused before the stored column is
    // touched.
    for (const char* broken : {"[", R"([null])", R"([{"VehicleID": "v1", "ListSolider": [null]}])"})
        EXPECT_NE(Save(broken), "") << broken;
    EXPECT_EQ(Json::Read<UserInfo::Column>(User().DoiHinh[0]->DoiHinhData).Count(), 2);
}

TEST_F(Formation, a_column_to_be_saved_takes_over_the_crews) {
    const auto crews = Json::Read<UserInfo::Column>(
        R"([{"VehicleID": "v2", "ListSolider": [{"WeaponID": "w2"}]}, {"VehicleID": "v9"}])");
    // No column of this kind exists to put the crews into, so the result is null.
    EXPECT_FALSE(User().CreateFormationInfo(crews, LoaiDoiHinh::PvP_Atk));
    const auto made =
        Json::Read<UserInfo::Column>(User().CreateFormationInfo(crews, LoaiDoiHinh::Default)->DoiHinhData);
    // The vehicles come from the existing column: v1 stays although no crew was sent for it, and
    // v9 does not join.
    ASSERT_EQ(made.Count(), 2);
    EXPECT_EQ(made[1]->ListSolider[0]->WeaponID, "w2");
    EXPECT_EQ(User().GetDefaultFormation()[1]->ListSolider.Count(), 1);
}

TEST_F(Formation, is_summed_up_by_rarity_and_kind) {
    // The sum is 5.45 and loses its fraction.
    EXPECT_EQ(User().GetFormationRarityScore(), 5);  // 0.85 * 1 + 1.15 * 4
    std::string counts;
    for (const auto& [key, count] : User().CountOwnedByRarity())
        if (count) counts += Format("{0}={1} ", key, count);
    EXPECT_EQ(counts, "Rarity_W_Common=1 Rarity_W_Rare=1 Rarity_V_Rare=2 W_Sword=1 W_Bow=1 V_SUV=2 ");
    // Kinds and rarities with nothing owned are in the result too, with a count of 0.
    EXPECT_EQ(User().CountOwnedByRarity().Count(), 25);
}

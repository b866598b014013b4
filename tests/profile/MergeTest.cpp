/*
 * Feeds partial copies of a player, written as JSON, into the signed-in player's MergeFromServer,
 * then checks the data that is kept and the lines that witness collected. MergeCopy passes false
 * as the second argument; one test calls the merge directly with the session's own player and
 * true. Tests that merge more than once depend on the order, because a reply builds on the state
 * the previous one left.
 */
#include "core/Clock.h"
#include "profile/SignedInPlayer.h"

using namespace rovane;

struct Merge : SignedInPlayer {
    void MergeCopy(const std::string& json) {
        User().MergeFromServer(New<UserInfo>(Json::Read<UserInfo>(json)), false);
    }
};

// Witness texts are compared whole and in order. In the third row the registration lies 48 hours
// before the fixture's noon, which makes day three, so 9 forays give GrindAvg=3. A BanTime one
// second past noon is still running and therefore reported.
TEST_F(Merge, replaces_what_the_copy_has_and_tells_what_changed) {
    const struct {
        const char* copy;
        const char* seen;
    } cases[] = {
        {"{}", ""},
        {R"({"Gamer": {"Level": 2, "MaxSurvivor": 20}})", "top bar\nsurvivors\nlevel\n"},
        {R"({"Gamer": {"Level": 2, "MaxSurvivor": 25, "TotalForay": 9}, "RegisterTime": "01/04/2025 12:00:00"})",
         "Crews=25\nGrindTotal=9\nGrindAvg=3\ntop bar\nsurvivors\nlevel\n"},
        {R"({"Gamer": {"Level": 5, "MaxSurvivor": 20}})",
         "top bar\nsurvivors\nlevel\nlevel up 2 5\nLevel=5\nLEVEL_UP_5\nrequest shop\n"},
        {R"({"Gamer": {"Level": 2, "MaxSurvivor": 20, "BanTime": "01/06/2025 12:00:01", "BanMessage": "why"}})",
         "ban why\ntop bar\nsurvivors\nlevel\n"},
        {R"({"ListBuilding": []})", ""},
        {R"({"ListBuilding": [{"Name": "B_Farm"}]})", "buildings\n"},
        {R"({"ListBuilding": [{"Name": "B_Headquarters", "Level": 2}]})", "buildings\n"},
        {R"({"ListBuilding": [{"Name": "B_Headquarters", "Level": 3}]})", "HQLevel=3\nbuildings\n"},
        {R"({"listChapter": {"ListChapter": [{"Name": "Chapter1"}], "listMaps": [
            {"Chapter": "Chapter1", "Index": 4, "IsMain": true, "Status": "true"}]}})",
         "CampaignMax=105\n"},
        {R"({"listChapter": {"ListChapter": [{"Name": "Chapter1"}], "listMaps": []}})", ""},
        {R"({"DoiHinh": []})", "LevelSum=0\n"},
        {R"({"ShopData": {}})", "banners\n"},
    };
    for (const auto& each : cases) {
        SCOPED_TRACE(each.copy);
        // A new sign-in restores the data and empties the witness, so no row sees what the row
        // before it merged.
        SignIn();
        MergeCopy(each.copy);
        EXPECT_EQ(witness.seen, each.seen);
    }
}

TEST_F(Merge, an_empty_list_clears_the_section_but_for_buildings_and_items) {
    const char* lists[] = {"ListVehicle", "ListWeapon",       "ListBlueprint", "ListMail",
                           "DoiHinh",     "ListDailyMission", "ListBuilding",  "ListVPTT"};
    std::string copy;
    for (const char* list : lists) copy += (copy.empty() ? "{\"" : ", \"") + std::string(list) + "\": []";
    MergeCopy(copy + "}");
    // The bool test tells an empty list from a null one: the section has arrived and holds
    // nothing.
    EXPECT_TRUE(User().ListVehicle && User().ListVehicle.IsEmpty());
    EXPECT_TRUE(User().ListWeapon && User().ListWeapon.IsEmpty());
    EXPECT_TRUE(User().ListMail && User().ListDailyMission && User().DoiHinh.IsEmpty());
    EXPECT_EQ(User().ListBuilding.Count(), 6);
    EXPECT_EQ(User().ListVPTT.Count(), 1);
}

TEST_F(Merge, leaves_the_column_alone_that_is_in_use) {
    // Puts the column into use first. Without this call the same reply gives LevelSum=0, as in the
    // first test.
    User().GetDefaultFormation();
    MergeCopy(R"({"DoiHinh": []})");
    EXPECT_EQ(User().GetDefaultFormation().Count(), 2);
    EXPECT_EQ(witness.seen, "LevelSum=5\n");
}

TEST_F(Merge, the_ranking_comes_with_the_season_even_when_it_is_missing) {
    MergeCopy(R"({"pvpSeasonData": {"Win": 1}, "BxhPvp": [{}]})");
    // Without a season the list of two is ignored. The next reply has a season but no list, and
    // that removes the ranking.
    MergeCopy(R"({"BxhPvp": [{}, {}]})");
    EXPECT_EQ(User().BxhPvp.Count(), 1);
    MergeCopy(R"({"pvpSeasonData": {}})");
    EXPECT_FALSE(User().BxhPvp);
}

TEST_F(Merge, the_tutorial_never_goes_back_to_an_earlier_step) {
    // Steps compare by number: as text, Tutorial_9 would sort after Tutorial_13.
    const struct {
        const char *ours, *theirs, *merged;
    } cases[] = {{"Tutorial_13", "Tutorial_9", "Tutorial_13"},
                 {"Tutorial_9", "Tutorial_13", "Tutorial_13"},
                 {"Tutorial_13", "Tutorial_Done", "Tutorial_Done"},
                 {"Skip_Tut", "Tutorial_9", "Tutorial_9"},
                 {"", "Tutorial_9", "Tutorial_9"}};
    for (const auto& each : cases) {
        Gamer().CurTut = each.ours;
        MergeCopy(Format(R"({"Gamer": {"CurTut": "{0}"}})", each.theirs));
        EXPECT_EQ(Gamer().CurTut, each.merged) << each.ours << " and " << each.theirs;
    }
}

TEST_F(Merge, the_clock_follows_the_service) {
    const DateTime theirs = DateTime::At(2030, 1, 1);
    MergeCopy(Format(R"({"ServerTimeTick": {0}})", theirs.ticks));
    // A tick of 0 must leave the clock as the first reply set it.
    MergeCopy(R"({"ServerTimeTick": 0})");
    MoveClock(TimeSpan::FromSeconds(5));
    EXPECT_EQ(ServerNow(), theirs + TimeSpan::FromSeconds(5));
}

TEST_F(Merge, a_player_merged_into_himself_only_refreshes_the_screen) {
    User().MergeFromServer(Single<Session>().user, true);
    EXPECT_EQ(witness.Take(), "top bar runs\nsurvivors\nlevel runs\nbuildings\n");
    // Sets the baseline, whose lines are thrown away. The same copy nine hours later must not
    // report a GrindAvg merely because the day count moved on.
    MergeCopy(R"({"Gamer": {"Level": 2, "MaxSurvivor": 20}})");
    witness.Take();
    MoveClock(TimeSpan::FromHours(9));  // a new day of the account begins between two replies
    MergeCopy(R"({"Gamer": {"Level": 2, "MaxSurvivor": 20}})");
    EXPECT_EQ(witness.Take(), "top bar\nsurvivors\nlevel\n");
}

TEST_F(Merge, nothing_of_another_account_stays) {
    // Fills the step and the cached column, so that leftovers would show: a kept Tutorial_13 would
    // win over Tutorial_9.
    Gamer().CurTut = "Tutorial_13";
    User().GetDefaultFormation();
    User().GetFormationVehicleIds();
    User().ForgetAccount();
    EXPECT_EQ(User().GetMissingSections(UserInfo::AllProps()).Count(), 16);
    MergeCopy(
        R"({"Gamer": {"CurTut": "Tutorial_9"}, "DoiHinh": [{"DoiHinhData": "[{\"VehicleID\": \"new\"}]"}]})");
    EXPECT_EQ(Gamer().CurTut, "Tutorial_9");
    EXPECT_EQ(User().GetFormationVehicleIds().First(), "new");
}

TEST_F(Merge, knows_which_sections_are_missing_and_which_rewards_change) {
    EXPECT_THAT(User().GetMissingSections({"mail", "gamer", "crops", "shop", "pvpseason"}),
                testing::ElementsAre("mail", "shop", "pvpseason"));
    // Four rewards name three sections, without repeats and in a fixed order.
    EXPECT_THAT(UserInfo::GetSectionsForRewards(
                    {PhanThuong::Make(LoaiPhanThuong::Food, 1), PhanThuong::Make(LoaiPhanThuong::Weapon, 1),
                     PhanThuong::Make(LoaiPhanThuong::Chest, 1), PhanThuong::Make(LoaiPhanThuong::Gem, 1)}),
                testing::ElementsAre("gamer", "building", "weapon"));
}

TEST_F(Merge, flags_count_modulo_64) {
    // 65 lands on bit 1, and 127 reads bit 63, the sign bit of the 64-bit value.
    const std::int64_t flags = UserInfo::SetFlag(UserInfo::SetFlag(0, 65), 63);
    EXPECT_TRUE(UserInfo::HasFlag(flags, 1) && UserInfo::HasFlag(flags, 127));
    EXPECT_FALSE(UserInfo::HasFlag(flags, 0) || UserInfo::HasFlag(flags, 62));
}

/*
 * Checks the random draws and the reward bonus of the scouting hut. Random results are tested in
 * two ways: by properties that hold for each draw, such as a fixed set of rows, and by counts or
 * averages over many draws with a tolerance wide enough that chance hardly ever fails the test.
 */
#include <cmath>
#include <map>

#include "data/GameRulesHelper.h"
#include "data/config/BuildingCfg.h"
#include "data/config/RuongConfig.h"
#include "data/player/BuildingInfo.h"
#include "data/rules/Rules.h"

using namespace rovane;
using testing::ElementsAre;
using testing::UnorderedElementsAre;

using Rolls = Rules;

TEST_F(Rolls, rewards_are_picked_by_their_weight) {
    // The reward without a Tyle counts with weight 1, so "often" is expected in 3 of 4 draws.
    const auto rewards = Json::Read<List<Shared<PhanThuong>>>(
        R"([{"Name": "never", "Tyle": 0}, {"Name": "often", "Tyle": 3}, {"Name": "seldom"}])");
    std::map<std::string, int> counts;
    for (int i = 0; i < 4000; ++i) ++counts[GameRulesHelper::PickWeightedReward(rewards)->Name];
    EXPECT_EQ(counts.count("never"), 0u);
    // The standard deviation of this count is about 27, so 150 leaves more than five of them on
    // either side.
    EXPECT_NEAR(counts["often"], 3000, 150);
    EXPECT_FALSE(GameRulesHelper::PickWeightedReward(nullptr));
    // With a total weight of zero there is nothing to pick, and the result is empty as for a
    // missing list.
    EXPECT_FALSE(GameRulesHelper::PickWeightedReward({rewards[0]}));
}

TEST_F(Rolls, a_bonus_box_holds_three_different_rows_or_what_there_is) {
    Fill(config.m_PTBonus, R"({
        "Full": [{"BlueprintName": "A", "Tyle": 1, "Level": 2, "BaseLevel": 1}, {"BlueprintName": "B", "Tyle": 1},
                 {"BlueprintName": "C", "Tyle": 1}],
        "Short": [{"BlueprintName": "A", "Tyle": 1}, {"BlueprintName": "B"}], "Empty": []})");
    const auto roll = [](const char* key) {
        std::vector<std::string> names;
        const Shared<HopData> box = GameRulesHelper::RollBonusBox(key);
        // Level and BaseLevel are printed as two digits side by side, so "21" means level 2 with
        // base level 1.
        for (const auto& each : box->ListPt)
            names.push_back(Print({each}) + " " + std::to_string(each->Level) +
                            std::to_string(each->BaseLevel));
        return names;
    };
    for (int i = 0; i < 20; ++i)
        EXPECT_THAT(roll("Full"),
                    UnorderedElementsAre("BluePrints A 1 21", "BluePrints B 1 00", "BluePrints C 1 00"));
    // A bonus row without a Tyle has weight 0 and is not drawn, unlike a reward in the test above.
    // The box then holds fewer than three rows.
    EXPECT_THAT(roll("Short"), ElementsAre("BluePrints A 1 00"));
    EXPECT_THAT(roll("Empty"), ElementsAre());
}

TEST_F(Rolls, the_scouting_hut_raises_rewards) {
    Fill(config.m_buildingCfg, R"({"B_ScoutingHut": {"ValueByLevel": [0, 10, 25, 100]}})");
    // The table gives percentages, and fractions are dropped for a single reward: 10 Food at 25
    // percent is 12.5 and becomes 12. Rewards in one list affect each other: Gem 4 becomes 6
    // behind Scrap 10 but stays 4 behind Scrap 0.
    const struct {
        int level;
        const char *rewards, *raised;
    } cases[] = {
        {2, R"([{"Loai": "Food", "Count": 10}])", "Food 12"},
        {2, R"([{"Loai": "Scrap", "Count": 10}, {"Loai": "Gem", "Count": 4}])", "Scrap 13, Gem 6"},
        {1, R"([{"Loai": "Scrap", "Count": 3}])", "Scrap 3"},
        {0, R"([{"Loai": "Scrap", "Count": 3}])", "Scrap 3"},
        {3, R"([{"Loai": "Food", "Count": 3}])", "Food 6"},
        {9, R"([{"Loai": "Food", "Count": 3}])", "Food 6"},  // beyond the table
        {2, R"([{"Loai": "Scrap", "Count": 0}, {"Loai": "Gem", "Count": 4}])", "Scrap 0, Gem 4"},
        {2, "[]", ""},
    };
    const Shared<BuildingInfo> tent = New<BuildingInfo>(), hut = New<BuildingInfo>();
    tent->Name = "B_Tent";
    hut->Name = "B_ScoutingHut";
    for (const auto& each : cases) {
        hut->Level = each.level;
        const auto rewards = Json::Read<List<Shared<PhanThuong>>>(each.rewards);
        // The text is kept because the call with the hut changes the list in place and returns
        // that same list. The call without the hut has to come first, while the counts are still
        // the original ones.
        const std::string before = Print(rewards);
        EXPECT_EQ(Print(GameRulesHelper::ApplyScoutingBonus({tent}, rewards)), before);
        EXPECT_TRUE(GameRulesHelper::ApplyScoutingBonus({tent, hut}, rewards).IsSame(rewards));
        EXPECT_EQ(Print(rewards), each.raised) << each.level << each.rewards;
    }
}

TEST_F(Rolls, a_position_moves_by_half_the_range_either_way) {
    // The start values lie outside the possible range on the wrong side, so the first draw
    // replaces both.
    float least = 9, greatest = -9;
    for (int i = 0; i < 500; ++i) {
        const std::string text = GameConfig::JitterPositionText("(1.5, -2, 3)", 4, true, false, false);
        EXPECT_TRUE(text.ends_with(", -2, 3)")) << text;
        // Skips the bracket; stof then stops at the comma.
        const float x = std::stof(text.substr(1));
        least = std::min(least, x);
        greatest = std::max(greatest, x);
    }
    // x moves by at most 2 around 1.5. Each margin of 0.1 is 2.5 percent of the range, so 500
    // draws almost surely land in both.
    EXPECT_NEAR(least, -0.5, 0.1);
    EXPECT_NEAR(greatest, 3.5, 0.1);
    // Text that is not three numbers in brackets comes back unchanged.
    for (const char* broken : {"", "(", "(1, 2)", "(1, x, 3)", "1, 2, 3"})
        EXPECT_EQ(GameConfig::JitterPositionText(broken, 4, true, true, true), broken);
}

TEST_F(Rolls, a_normal_distribution_keeps_its_mean_and_deviation) {
    double sum = 0, squares = 0;
    constexpr int count = 20'000;
    for (int i = 0; i < count; ++i) {
        const double value = GameRulesHelper::RandomGaussian(10, 2);
        sum += value;
        // Deviations are taken from the known mean of 10, not from the average of the sample, so
        // dividing by the plain count is right.
        squares += (value - 10) * (value - 10);
    }
    EXPECT_NEAR(sum / count, 10, 0.1);
    EXPECT_NEAR(std::sqrt(squares / count), 2, 0.1);
}

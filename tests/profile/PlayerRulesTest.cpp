/*
 * Checks vehicle rewards, vehicle order, crew stats and column power for the signed-in player. The
 * PlayerRules calls receive no player, so they depend on the session that the fixture set up, and
 * the tests steer them by changing its vehicles and cached column. Power is mostly compared
 * between two situations instead of with fixed numbers.
 */
#include "data/config/MapCfg.h"
#include "data/config/VehicleCfg.h"
#include "profile/SignedInPlayer.h"
#include "profile/messages/RewardMessages.h"
#include "profile/rules/PlayerRules.h"

using namespace rovane;

struct RulesOfAPlayer : SignedInPlayer {};

TEST_F(RulesOfAPlayer, the_reward_of_a_vehicle_follows_its_rarity_and_level) {
    config.m_vehicleCfg = Json::Read<Dict<Shared<VehicleCfg>>>(
        R"({"Van": {"Rarity": "COMMON"}, "Bus": {"Rarity": "RARE"}, "Tank": {"Rarity": "LEGEND"}})");
    // Rarity picks the last reward, and VP_Scrap is added below level 5: the Van has it at level 4
    // and loses it at 5.
    const struct {
        const char* name;
        int level;
        const char* rewards;
    } cases[] = {{"Van", 4, "VP_Scrap5 VP_CaRot5 "},
                 {"Van", 5, "VP_CaRot5 "},
                 {"Bus", 5, "VP_CaChua5 "},
                 {"Tank", 1, "VP_Scrap5 VP_DauTay5 "}};
    for (const auto& each : cases) {
        VehicleData vehicle(each.name);
        vehicle.Level = each.level;
        std::string rewards;
        const Shared<HTTPPhanThuongResponse> reply = PlayerRules::MakeVehicleRewardReply(vehicle);
        for (const auto& reward : reply->PhanThuongList)
            rewards += reward->Name + std::to_string(reward->Count) + " ";
        EXPECT_EQ(rewards, each.rewards);
    }
}

TEST_F(RulesOfAPlayer, the_column_and_chapter_of_who_is_signed_in_count) {
    const auto spare = User().CreateCraftingVehicle("Van", 1, 0);
    spare->ID = "v3";
    spare->Level = 1;
    // Inserting in front moves v1 to index 1. The positive result sorts the spare van behind it,
    // although the spare comes first in the list.
    User().ListVehicle.Insert(0, spare);
    EXPECT_GT(PlayerRules::CompareVehicles(spare, User().ListVehicle[1]), 0);

    // The van strengthens the crew that sits in it.
    const Shared<WeaponData> sword = User().ListWeapon[0];
    EXPECT_FLOAT_EQ(StatsCalculator::GetWeaponStats(User(), sword)->HP, 90 * 1.05f);
    const float inColumn = StatsCalculator::GetColumnPower(User()).DefPower;
    // An empty column means that nobody rides. Passing null instead would drop the cache and bring
    // the saved column back.
    User().SetCachedFormation(UserInfo::Column::Empty());
    EXPECT_FLOAT_EQ(StatsCalculator::GetWeaponStats(User(), sword)->HP, 90);
    EXPECT_GT(inColumn, 0);
    EXPECT_EQ(StatsCalculator::GetColumnPower(User()).DefPower, 0);
}

TEST_F(RulesOfAPlayer, who_stays_behind_lends_the_column_no_power) {
    const UserInfo::Column column = User().GetDefaultFormation();
    MapCfg map;
    const int all = PlayerRules::WeighColumn(map, "").own;
    map.MaxVehiclePlay = 1;
    const int leading = PlayerRules::WeighColumn(map, "").own;
    EXPECT_LT(leading, all);
    // A column of just the first vehicle must weigh the same as the full one limited to one
    // vehicle.
    User().SetCachedFormation({column[0]});
    EXPECT_EQ(PlayerRules::WeighColumn(map, "").own, leading);
}

TEST_F(RulesOfAPlayer, somebody_on_an_empty_seat_may_be_all_that_a_column_lacks) {
    MapCfg map;
    map.MaxVehiclePlay = 1;  // it has two people on three seats
    const int own = PlayerRules::WeighColumn(map, "").own;
    // Filling the third seat scales the power of two people by 3/2, so 1.4 times the own power is
    // within reach and 1.6 is not.
    for (const float wanted : {1.4f, 1.6f}) {
        map.OffenseRecommend = wanted * float(own);
        const PlayerRules::PowerBalance power = PlayerRules::WeighColumn(map, "");
        EXPECT_EQ(power.emptySeats, 1);
        EXPECT_EQ(power.isEnoughWhenFull, wanted < 1.5f) << wanted;
    }
}

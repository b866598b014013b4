#include <gtest/gtest.h>

#include "core/Json.h"
#include "core/TestHost.h"
#include "data/GameConfig.h"
#include "data/PhanThuong.h"
#include "data/config/VehicleCfg.h"
#include "data/player/VehicleData.h"
#include "profile/messages/RewardMessages.h"

using namespace rovane;

TEST(PlayerRules, the_reward_of_a_vehicle_follows_its_rarity_and_level) {
    TestHost host;
    GameConfig& config = Single<GameConfig>();
    config.m_vehicleCfg = Json::Read<Dict<Shared<VehicleCfg>>>(
        R"({"Van": {"Rarity": "COMMON"}, "Bus": {"Rarity": "RARE"}, "Tank": {"Rarity": "LEGEND"}})");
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
        const Shared<HTTPPhanThuongResponse> reply = config.MakeVehicleRewardReply(vehicle);
        for (const auto& reward : reply->PhanThuongList)
            rewards += reward->Name + std::to_string(reward->Count) + " ";
        EXPECT_EQ(rewards, each.rewards);
    }
}

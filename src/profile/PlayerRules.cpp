/*
 * Builds the reward for a vehicle from its rarity and level, and lets callers who hold the whole
 * player reach the scouting and column power rules, which take his separate lists.
 */
#include "core/Host.h"
#include "data/GameConfig.h"
#include "data/GameRulesHelper.h"
#include "data/PhanThuong.h"
#include "data/StatsCalculator.h"
#include "data/config/VehicleCfg.h"
#include "data/player/VehicleData.h"
#include "profile/UserInfo.h"
#include "profile/messages/RewardMessages.h"

// Rules that are declared with the data, but need the player or the messages.
namespace rovane {

Shared<HTTPPhanThuongResponse> GameConfig::MakeVehicleRewardReply(const VehicleData& vehicle) const {
    const Shared<VehicleCfg> cfg = m_vehicleCfg.Find(vehicle.Name);
    // Stays when the vehicle is not in the table or its rarity is none of the three below.
    std::string item = "VP_CaChua";
    if (cfg && cfg->Rarity == RarityType::COMMON) item = "VP_CaRot";
    if (cfg && cfg->Rarity == RarityType::EPIC) item = "VP_Chuoi";
    if (cfg && cfg->Rarity == RarityType::LEGEND) item = "VP_DauTay";

    const auto reply = New<HTTPPhanThuongResponse>();
    // Up to level 4 scrap comes first, then the item: an EPIC vehicle of level 4 gives 5 VP_Scrap
    // and 5 VP_Chuoi, one of level 5 just the 5 VP_Chuoi.
    if (vehicle.Level <= 4) reply->PhanThuongList.Add(PhanThuong::Make(LoaiPhanThuong::Scrap, 5, "VP_Scrap"));
    reply->PhanThuongList.Add(PhanThuong::Make(LoaiPhanThuong::VatPhamTieuThu, 5, item));
    return reply;
}

List<Shared<PhanThuong>> GameRulesHelper::ApplyScoutingBonus(const UserInfo& user,
                                                             const List<Shared<PhanThuong>>& rewards) {
    // Of the player, only his buildings count towards the bonus.
    return ApplyScoutingBonus(user.ListBuilding, rewards);
}

StatsCalculator::PowerInfo StatsCalculator::GetColumnPower(const List<Shared<VehicleDoiHinhInfo>>& column,
                                                           UserInfo& user) {
    return GetColumnPower(column, user.ListVehicle, user.ListWeapon);
}

}  // namespace rovane

/*
 * Answers questions about the current player that need his data and the configuration together:
 * the reward for a vehicle, whether a cost can be met and how strong his column is. CheckCanAfford
 * also acts, since a shortage opens an offer. The StatsCalculator methods at the end fill in the
 * player's formation, vehicles and weapons and pass them to the overloads that do the reckoning.
 */
#include "profile/rules/PlayerRules.h"

#include "core/Host.h"
#include "core/Numbers.h"
#include "data/GameConfig.h"
#include "data/PhanThuong.h"
#include "data/config/MapCfg.h"
#include "data/config/VehicleCfg.h"
#include "data/player/DoiHinhInfo.h"
#include "data/player/ListUserChapter.h"
#include "data/player/VehicleData.h"
#include "data/player/WeaponData.h"
#include "profile/Session.h"
#include "profile/UserInfo.h"
#include "profile/messages/RewardMessages.h"

namespace rovane {

Shared<HTTPPhanThuongResponse> PlayerRules::MakeVehicleRewardReply(const VehicleData& vehicle) {
    const Shared<VehicleCfg> cfg = Single<GameConfig>().m_vehicleCfg.Find(vehicle.Name);
    // Stays so when the vehicle has no configuration or a rarity not named below.
    std::string item = "VP_CaChua";
    if (cfg && cfg->Rarity == RarityType::COMMON) item = "VP_CaRot";
    if (cfg && cfg->Rarity == RarityType::EPIC) item = "VP_Chuoi";
    if (cfg && cfg->Rarity == RarityType::LEGEND) item = "VP_DauTay";

    const auto reply = New<HTTPPhanThuongResponse>();
    // Up to level 4 the reply has two entries, the scrap first; from level 5 on it has the item
    // alone.
    if (vehicle.Level <= 4) reply->PhanThuongList.Add(PhanThuong::Make(LoaiPhanThuong::Scrap, 5, "VP_Scrap"));
    reply->PhanThuongList.Add(PhanThuong::Make(LoaiPhanThuong::VatPhamTieuThu, 5, item));
    return reply;
}

/// Food and items that the player has too little of, with what is lacking.
static List<Shared<PhanThuong>> FindMissing(const List<Shared<PhanThuong>>& cost) {
    // Merging yields clones, so the subtraction below doesn't touch the caller's cost.
    auto needed = UserInfo::MergeItemEntries(cost);
    // Food is added even when none is needed: its count of 0 can't rise above 0 below, and it
    // drops out again.
    needed.Add(PhanThuong::Make(LoaiPhanThuong::Food, UserInfo::SumResourceCosts(cost).food));
    auto missing = List<Shared<PhanThuong>>::Empty();
    for (const Shared<PhanThuong>& each : needed) {
        // Count turns from what is needed into what is lacking: 10 needed and 4 held leave 6, and
        // 4 needed with 10 held give -6, which is left out.
        each->Count -= User().GetOwnedAmount(*each);
        if (each->Count > 0) missing.Add(each);
    }
    return missing;
}

// Weighs resources and items only; blueprints, weapons and vehicles in the cost are not looked at.
// If the resources suffice, the items are what is short, and the goods are offered at once.
// Otherwise CheckEnoughGem runs, and a lack of gems opens the store in place of that offer.
bool PlayerRules::CheckCanAfford(const List<Shared<PhanThuong>>& cost) {
    const UserInfo& user = User();
    const bool hasResources = user.CheckEnoughResources(cost).empty();
    if (!cost || (hasResources && user.CheckEnoughItems(cost).empty())) return true;
    // Too few gems show the way to the shop themselves.
    if (hasResources || user.CheckEnoughGem(UserInfo::SumResourceCosts(cost).gems))
        Single<Session>().GetEffects().OfferGoods(FindMissing(cost));
    return false;
}

List<int> PlayerRules::GetColumnPower(const List<Shared<VehicleDoiHinhInfo>>& column) {
    return GameConfig::GetColumnPower(column, User().ListVehicle, User().ListWeapon);
}

// A limit of 0 or less means that all places drive. With a limit of 3 and five places, the first
// three are taken in the order of the column.
List<Shared<VehicleDoiHinhInfo>> PlayerRules::GetDriving(const List<Shared<VehicleDoiHinhInfo>>& column,
                                                         int most) {
    List<Shared<VehicleDoiHinhInfo>> driving = List<Shared<VehicleDoiHinhInfo>>::Empty();
    for (const Shared<VehicleDoiHinhInfo>& place : column)
        if (most <= 0 || driving.Count() < most) driving.Add(place);
    return driving;
}

PlayerRules::PowerBalance PlayerRules::WeighColumn(const MapCfg& map, const std::string& chapter) {
    // A chapter the player has no progress in is weighed at difficulty 0.
    const Shared<ChapterData> progress = User().FindChapter(chapter);
    const auto driving = GetDriving(User().GetDefaultFormation(), map.MaxVehiclePlay);
    const StatsCalculator::PowerInfo power = StatsCalculator::GetColumnPower(driving, User());
    PowerBalance balance{.wanted = Truncate(map.GetPowerRecommend(progress ? progress->Diff : 0)),
                         .own = int(power.AtkPower) + int(power.DefPower)};
    int seats = 0;
    for (const Shared<VehicleDoiHinhInfo>& vehicle : driving)
        for (const Shared<SoldierDoiHinhInfo>& seat : vehicle->ListSolider) {
            ++seats;
            balance.emptySeats += seat->WeaponID.empty();
        }
    // Asks whether the present power reaches the share of the wanted power that falls to the
    // filled seats. With 900 wanted, 700 owned and 2 of 6 seats empty, 700 * 6 = 4200 is at least
    // 900 * 4 = 3600, so it is enough. Multiplying on both sides avoids a division by zero when
    // there are no seats.
    balance.isEnoughWhenFull = balance.own * seats >= balance.wanted * (seats - balance.emptySeats);
    return balance;
}

int PlayerRules::CompareVehicles(const Shared<VehicleData>& a, const Shared<VehicleData>& b) {
    return GameConfig::CompareVehicles(a, b, User().GetDefaultFormation());
}

// --- Of a player

StatsCalculator::Lines StatsCalculator::GetAttributeLinesForWeapon(UserInfo& user,
                                                                   const std::string& weaponId) {
    return GetAttributeLinesForWeapon(user.GetDefaultFormation(), user.ListVehicle, weaponId);
}

Shared<StatsCalculator::WeaponStats> StatsCalculator::GetWeaponStats(UserInfo& user,
                                                                     const Shared<WeaponData>& weapon) {
    // Without a weapon there is no ID to look up, so empty lines are passed on.
    return GetWeaponStats(weapon ? GetAttributeLinesForWeapon(user, weapon->WeaponID) : Lines(), weapon);
}

StatsCalculator::PowerInfo StatsCalculator::GetWeaponPower(UserInfo& user, const Shared<WeaponData>& weapon) {
    const Shared<WeaponStats> stats = GetWeaponStats(user, weapon);
    // No stats means no power, given as an empty PowerInfo so that callers needn't test for null.
    return stats ? ComputeWeaponPower(*stats) : PowerInfo();
}

// Takes the whole default formation, whereas WeighColumn passes only the vehicles that may drive
// on its map.
StatsCalculator::PowerInfo StatsCalculator::GetColumnPower(UserInfo& user) {
    return GetColumnPower(user.GetDefaultFormation(), user);
}

StatsCalculator::PowerInfo StatsCalculator::GetColumnPower(const List<Shared<VehicleDoiHinhInfo>>& column,
                                                           UserInfo& user) {
    return GetColumnPower(column, user.ListVehicle, user.ListWeapon);
}

}  // namespace rovane

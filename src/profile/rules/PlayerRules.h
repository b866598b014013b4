#pragma once

#include "data/StatsCalculator.h"

namespace rovane {

struct HTTPPhanThuongResponse;
struct MapCfg;
struct PhanThuong;
struct UserInfo;

/// Rules of who is signed in. GameConfig has those that need no player.
namespace PlayerRules {
/// Opens the way to the shop when he cannot.
bool CheckCanAfford(const List<Shared<PhanThuong>>& cost);
List<int> GetColumnPower(const List<Shared<VehicleDoiHinhInfo>>& column);  // called by nothing
/// Those of a column who drive out: a map has room for the first `most` vehicles; 0: for all.
List<Shared<VehicleDoiHinhInfo>> GetDriving(const List<Shared<VehicleDoiHinhInfo>>& column, int most);
/// The power that a map's card wants, and that of those of his saved column who can drive there.
struct PowerBalance {
    int wanted = 0, own = 0;
    int emptySeats = 0;
    bool isEnoughWhenFull = false;  // if those on the other seats are a measure
};
/// `chapter`: the one whose difficulty counts; empty: none does, as on side maps.
PowerBalance WeighColumn(const MapCfg& map, const std::string& chapter);
/// An order for Sort: his saved column first.
int CompareVehicles(const Shared<VehicleData>& a, const Shared<VehicleData>& b);

Shared<HTTPPhanThuongResponse> MakeVehicleRewardReply(const VehicleData& vehicle);  // called by nothing
}  // namespace PlayerRules

/// The same for a player, whose saved column counts unless one is given.
namespace StatsCalculator {
Lines GetAttributeLinesForWeapon(UserInfo& user, const std::string& weaponId);
Shared<WeaponStats> GetWeaponStats(UserInfo& user, const Shared<WeaponData>& weapon);
PowerInfo GetWeaponPower(UserInfo& user, const Shared<WeaponData>& weapon);
PowerInfo GetColumnPower(UserInfo& user);
PowerInfo GetColumnPower(const List<Shared<VehicleDoiHinhInfo>>& column, UserInfo& user);
}  // namespace StatsCalculator

}  // namespace rovane

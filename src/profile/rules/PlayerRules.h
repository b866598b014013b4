#pragma once

#include "data/StatsCalculator.h"

namespace rovane {

struct HTTPPhanThuongResponse;
struct PhanThuong;
struct UserInfo;

/// Rules of who is signed in. GameConfig has those that need no player.
namespace PlayerRules {
/// Opens the way to the shop when he cannot.
bool CheckCanAfford(const List<Shared<PhanThuong>>& cost);
List<int> GetColumnPower(const List<Shared<VehicleDoiHinhInfo>>& column);  // called by nothing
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

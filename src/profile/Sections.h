#pragma once

#include <cstdint>
#include <span>
#include <string_view>

namespace rovane {

struct FieldInfo;
struct UserInfo;

/// The player's data travels and is stored in sections. Sets of them are sums of these bits.
namespace Section {
using Set = unsigned;
constexpr Set None = 0, Gamer = 1, Building = 2, Vptt = 4, Daily = 8, Radio = 0x10, Vehicle = 0x20,
              Chapter = 0x40, Weapon = 0x80, DoiHinh = 0x100, Crops = 0x200, MiniBattle = 0x400,
              DailyMission = 0x800, Blueprint = 0x1000, PvpSeason = 0x2000, Mail = 0x4000, Shop = 0x8000,
              All = 0xFFFF;

struct Info {
    Set bit;
    std::string_view key;    // in requests
    const FieldInfo* field;  // of UserInfo
    bool IsIn(const UserInfo& copy) const;
};
std::span<const Info> List();

/// None for a key that no section has.
Set Find(std::string_view key);

/// A number that differs once anything in these sections does, whoever has changed it. That the player has
/// seen a thing ("IsNew") does not count.
std::uint64_t GetPrint(const UserInfo& user, Set sections);
}  // namespace Section

}  // namespace rovane

#pragma once

#include "core/Class.h"
#include "data/Enums.h"
#include "data/player/DoiHinhInfo.h"

namespace rovane {

struct DongThuocTinhCfg;
struct UserInfo;

/// One armed seat: a survivor of the column. The battle writes the outcome into it.
struct BattleSoliderData {
    std::string WeaponName;
    int Level = 0;  // of the weapon
    int BuffHP = 0;
    int PosSlot = 0;  // number of the seat
    float RemainHP = 0;
    float MaxHP = 0;
    bool IsDied = false;

    static void Describe(Class<BattleSoliderData>& c);
};

/// One vehicle as it goes into battle. The battle writes the outcome into it.
struct BattleVehicleData {
    std::string VehicleName;
    int Level = 0;
    std::string ID;
    float RemainHP = 0;  // 0 at the start: in full health
    float MaxHP = 0;
    bool IsDied = false;
    List<Shared<BattleSoliderData>> ListSoliders = List<Shared<BattleSoliderData>>::Empty();
    List<Shared<DongThuocTinhCfg>> ListDongThuocTinh =
        List<Shared<DongThuocTinhCfg>>::Empty();  // those unlocked, shared with the table

    // New records from what he owns, without vehicles and weapons that are gone: profile/rules/Column.cpp.
    /// The saved column in the order in which it plays; empty for any kind but `Default`.
    static List<Shared<BattleVehicleData>> CreateList(UserInfo& user, LoaiDoiHinh kind);
    static Shared<BattleVehicleData> CreateList(UserInfo& user, const Shared<VehicleDoiHinhInfo>& entry);
    static Shared<BattleVehicleData> CreateList(UserInfo& user, const std::string& vehicleId,
                                                const List<Shared<SoldierDoiHinhInfo>>& seats);
    /// Fewer seats first, missing ones last.
    static int CompareBySeatCount(const Shared<BattleVehicleData>& a,
                                  const Shared<BattleVehicleData>& b);  // called by nothing

    static void Describe(Class<BattleVehicleData>& c);
};

/// What a battle weapon is set up from.
struct BattleWeaponData {
    BattleWeaponData(const std::string& weaponName, int level) : WeaponName(weaponName), Level(level) {}

    std::string WeaponName;
    int Level;
};

}  // namespace rovane

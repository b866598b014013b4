#pragma once

#include "core/Class.h"
#include "data/Enums.h"

namespace rovane {

/// One level of a vehicle.
struct VehicleLevelStats {
    float HP = 0;
    float Damage = 0;  // to what it runs into
    int ResourceSlot = 0;

    Shared<VehicleLevelStats> Clone() const { return New<VehicleLevelStats>(*this); }

    static void Describe(Class<VehicleLevelStats>& c);
};

/// A bonus to the weapons of the crew, from one vehicle level on.
struct DongThuocTinhCfg {
    NESTED_ENUM(ELoaiDong, HP, Damage, RateOfFire)
    NESTED_ENUM(ETarget, All, Range, Melee)

    RarityType Rarity = RarityType::COMMON;
    ELoaiDong Type = ELoaiDong::HP;
    ETarget Target = ETarget::All;
    float Value = 0;  // percent
    int RequireLevel = 0;

    static void Describe(Class<DongThuocTinhCfg>& c);
};

struct VehicleCfg {
    std::string CodeName;     // from the table's key
    std::string ProfileName;  // body and preview model; the code when the table says none
    float Speed = 0;
    int Count = 0;             // seats
    List<int> ListAttackMove;  // seats that fight while the vehicle moves
    RarityType Rarity = RarityType::COMMON;
    float Scale = 0;
    List<std::string> SoldierVisualGrp = List<std::string>::Empty();  // looks of the crew, drawn at random
    float MinimumSpeedToDamageZombie = 1;
    float CollideDamageReturnCoef = 0.5f;  // share of its ram damage that the vehicle takes itself
    int AccurationMoving = 100;            // percent
    int SoliderShield = 0;                 // percent of a hit on the crew that the vehicle takes
    List<Shared<VehicleLevelStats>> LevelStats;
    List<Shared<DongThuocTinhCfg>> ListDongThuocTinh = List<Shared<DongThuocTinhCfg>>::Empty();

    // Carried by the tables, read by nothing.
    int BuildScrapsCost = 0;
    int UpgradeScrapsCost = 0;
    int FuelPlayCost = 0;
    int RequireFactoryLevel = 0;
    int Level = 0;

    bool HasSaddle() const { return ProfileName == "ATV"; }  // one sees who rides it, and nobody fights there

    static void Describe(Class<VehicleCfg>& c);
};

}  // namespace rovane

#pragma once

#include "core/Class.h"
#include "data/Enums.h"

namespace rovane {

struct PhanThuong;

/// One kind of chest. The service draws its content; the game shows what it may hold.
struct RuongConfig {
    struct BasePTConfig {
        Shared<PhanThuong> PT;
        int TyLe = 1;          // weight
        int ShowPriority = 0;  // chest views list the six highest above 0

        static void Describe(Class<BasePTConfig>& c);
    };
    struct RuongItemConfig {
        List<Shared<BasePTConfig>> ListBasePT;
        int NumPT = 1;  // rewards that the group gives; also written "_NumPT"

        static void Describe(Class<RuongItemConfig>& c);
    };

    std::string CodeName;  // from the table's key
    std::string ModelName;
    RarityType Rarity = RarityType::COMMON;
    List<Shared<RuongItemConfig>> ListPTChon;    // groups to draw from
    List<Shared<RuongItemConfig>> ListPTCoDinh;  // groups that are always given

    static std::string GetTenHienThiRuong(const std::string& codeName);

    static void Describe(Class<RuongConfig>& c);
};

/// One row of a bonus box's table.
struct PhanThuongBonusCfg {
    std::string BlueprintName;
    int Tyle = 0;  // weight
    int Level = 0;
    int BaseLevel = 0;

    static void Describe(Class<PhanThuongBonusCfg>& c);
};

}  // namespace rovane

/*
 * Registers the fields of chests, their reward groups and bonus box rows for loading, and turns a
 * chest's code into the name on screen.
 */
#include "data/config/RuongConfig.h"

#include "data/GameConfig.h"
#include "data/PhanThuong.h"

namespace rovane {

// An empty code gives an empty name without asking GameConfig.
std::string RuongConfig::GetTenHienThiRuong(const std::string& codeName) {
    return codeName.empty() ? "" : GameConfig::GetDisplayName(codeName);
}

void RuongConfig::BasePTConfig::Describe(Class<BasePTConfig>& c) {
    FIELD(PT);
    FIELD(TyLe);
    FIELD(ShowPriority);
}

void RuongConfig::RuongItemConfig::Describe(Class<RuongItemConfig>& c) {
    FIELD(ListBasePT);
    FIELD(NumPT);
    // Second key for the same member, so data with either spelling fills NumPT.
    c.Field("_NumPT", &RuongItemConfig::NumPT);
}

void RuongConfig::Describe(Class<RuongConfig>& c) {
    FIELD(CodeName);
    FIELD(ModelName);
    FIELD(Rarity);
    FIELD(ListPTChon);
    FIELD(ListPTCoDinh);
}

void PhanThuongBonusCfg::Describe(Class<PhanThuongBonusCfg>& c) {
    FIELD(BlueprintName);
    FIELD(Tyle);
    FIELD(Level);
    FIELD(BaseLevel);
}

}  // namespace rovane

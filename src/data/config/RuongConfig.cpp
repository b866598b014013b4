#include "data/config/RuongConfig.h"

#include "data/PhanThuong.h"

namespace rovane {

void RuongConfig::BasePTConfig::Describe(Class<BasePTConfig>& c) {
    FIELD(PT);
    FIELD(TyLe);
    FIELD(ShowPriority);
}

void RuongConfig::RuongItemConfig::Describe(Class<RuongItemConfig>& c) {
    FIELD(ListBasePT);
    FIELD(NumPT);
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

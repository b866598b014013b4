#include "data/RequirementInfo.h"

#include "data/PhanThuong.h"

namespace rovane {

void RequirementInfo::Describe(Class<RequirementInfo>& c) {
    FIELD(Time);
    FIELD(WorkShopLvl);
    FIELD(ListComponent);
}

void ResourcesValue::Describe(Class<ResourcesValue>& c) {
    FIELD(Scraps);
    FIELD(Food);
    FIELD(Fuel);
    FIELD(Survivor);
    FIELD(Gem);
    FIELD(Time);
}

}  // namespace rovane

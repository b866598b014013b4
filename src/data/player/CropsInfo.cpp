/*
 * Works out when the farm's crop is ripe and how much food it brings, from a harvest time kept as
 * text and a crop table looked up by name.
 */
#include "data/player/CropsInfo.h"

#include "core/Clock.h"
#include "core/Host.h"
#include "data/GameConfig.h"
#include "data/config/CropScavengeConfig.h"
#include "data/config/OtherConfig.h"
#include "data/player/AreApart.h"

namespace rovane {

DateTime CropsInfo::GetHarvestTime() const {
    return DateTime::Parse(ThoiGianThuHoach).value_or(DateTime());
}

// The first row with the crop's name decides: 4 fields at 50 food each give 200. A crop without a
// row gives 0.
int CropsInfo::GetFoodCanHavest() const {
    for (const Shared<CropScavengeConfig>& crop : Single<GameConfig>().OtherCfg->ListCropConfig)
        if (crop->Name == VPName) return NumField * crop->FoodHarvest;
    return 0;
}

bool CropsInfo::IsRipe() const {
    // The name is tested first, because a farm without a crop and without a readable time would
    // otherwise count as ripe.
    return !VPName.empty() && GetHarvestTime() < ServerNow();
}

bool CropsInfo::CheckDifferent(const Shared<CropsInfo>& a, const Shared<CropsInfo>& b) {
    if (!a || !b) return a || b;
    if (a->GID != b->GID || a->VPName != b->VPName || a->NumField != b->NumField) return true;
    const std::optional<DateTime> first = DateTime::Parse(a->ThoiGianThuHoach);
    const std::optional<DateTime> second = DateTime::Parse(b->ThoiGianThuHoach);
    // Unlike in GetHarvestTime, a time that cannot be read counts as a difference here, even if
    // both texts are equal.
    return !first || !second || AreApart(*first, *second);
}

void CropsInfo::Describe(Class<CropsInfo>& c) {
    FIELD(GID).NullWhenEmpty();
    FIELD(VPName).NullWhenEmpty();
    FIELD(NextVPName).NullWhenEmpty();
    FIELD(ThoiGianThuHoach).NullWhenEmpty();
    FIELD(NumField).Range(0, 1000);
}

}  // namespace rovane

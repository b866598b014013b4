/*
 * Answers the shop's questions from its loaded table: which picture a banner shows, what filling
 * the food storage costs, and which weapons the chapters so far have unlocked. The banner lookup
 * joins the player's ShopInfo with the offers of the ShopConfig held by GameConfig, so that table
 * must be loaded first. The Describe methods register the keys through which the nested offer,
 * package and banner types are filled.
 */
#include "data/config/ShopConfig.h"

#include "core/Clock.h"
#include "core/Host.h"
#include "core/Numbers.h"
#include "data/GameConfig.h"
#include "data/PhanThuong.h"
#include "data/player/ShopInfo.h"

namespace rovane {

// Copies the whole offer first, then empties two texts and replaces both lists. Without Copy() a
// change to the clone's lists could reach the table's offer; the rewards inside stay shared, so
// they must not be edited through the clone.
Shared<ShopConfig::ShopItemConfig> ShopConfig::ShopItemConfig::Clone(const ShopItemConfig& tar) {
    Shared<ShopItemConfig> copy = New<ShopItemConfig>(tar);
    copy->ModelName.clear();
    copy->NotifyLocalize.clear();
    copy->ListRuongOffer = tar.ListRuongOffer.Copy();
    copy->ListPT = tar.ListPT.Copy();
    return copy;
}

std::string ShopConfig::BannerOfferConfig::GetURL(const ShopInfo& shopInfo) const {
    const ShopConfig& shop = *Single<GameConfig>().ShopCfg;
    if (IsProgressOffer) {
        // The empty check has to come first, because Last() below needs an entry. An offer whose
        // end equals the current server time already counts as over.
        if (shopInfo.ListProcessDangCo.IsEmpty() || shopInfo.ProcessOfferTime <= ServerNow()) return "";
        // The player's newest progress offer is the last code in his list; a code that the table
        // lacks ends in an empty URL.
        for (const Shared<ShopItemConfig>& offer : shop.ListProgressOffer)
            if (offer->CodeName == shopInfo.ListProcessDangCo.Last()) return offer->URLBanner;
        return "";
    }
    if (SpecialOfferName.empty()) return DailyOfferUrl;
    // Matches by code alone; OfferTime plays no part here.
    for (const Shared<SpecialOfferConfig>& offer : shop.ListSpecialOffer)
        if (offer->OfferData->CodeName == SpecialOfferName) return offer->OfferData->URLBanner;
    return "";
}

int ShopConfig::GetGemNeedByFullFood(std::int64_t curFood, std::int64_t maxFood) const {
    // The cast to float comes before the division, so parts of 100 count until the final cut: 250
    // missing food at a factor of 1.5 is 2.5 * 1.5 = 3.75, hence 3 gems.
    return Truncate(float(maxFood - curFood) / 100 * HeSoFullFood);
}

List<std::string> ShopConfig::GetListWeaponUnlockByChap(int chapIdx) const {
    List<std::string> codes = List<std::string>::Empty();
    // Includes chapIdx itself and stops at the table's end: index 2 reads entries 0 to 2, or just
    // 0 and 1 if there are two. A negative index gives an empty list.
    for (int i = 0; i <= chapIdx && i < ListWeaponUnlockChapter.Count(); ++i)
        codes.AddAll(ListWeaponUnlockChapter[i]->WeaponUnlockChapter);
    return codes;
}

void ShopConfig::ShopItemConfig::Describe(Class<ShopItemConfig>& c) {
    FIELD(CodeName);
    FIELD(URLBanner).NullWhenEmpty();
    FIELD(TenHienThi).NullWhenEmpty().Naming(Names::Text);
    FIELD(ModelName).NullWhenEmpty();
    FIELD(NotifyLocalize).NullWhenEmpty().Naming(Names::Text);
    FIELD(GemNeed);
    FIELD(GemPreSaleOff);
    FIELD(ListRuongOffer);
    FIELD(ListPT);
    FIELD(RequireLevel);
    FIELD(RequireChap);
    FIELD(TyLe);
    FIELD(BestSeller);
    FIELD(BestValue);
}

void ShopConfig::PackageConfig::Describe(Class<PackageConfig>& c) {
    FIELD(ListShopItem);
}

void ShopConfig::SpecialOfferConfig::Describe(Class<SpecialOfferConfig>& c) {
    FIELD(OfferTime);
    FIELD(OfferData);
}

void ShopConfig::BannerOfferConfig::Describe(Class<BannerOfferConfig>& c) {
    FIELD(SpecialOfferName);
    FIELD(DailyOfferUrl);
    FIELD(IsProgressOffer);
}

void ShopConfig::WeaponUnlockChapterConfig::Describe(Class<WeaponUnlockChapterConfig>& c) {
    FIELD(WeaponUnlockChapter);
}

void ShopConfig::Describe(Class<ShopConfig>& c) {
    FIELD(MinDailyOffer);
    FIELD(MaxDailyOffer);
    FIELD(DailyOfferTime);
    FIELD(ProgressOfferTime);
    FIELD(RefreshProcessOfferTime);
    FIELD(ListPackageDaily);
    FIELD(ListRuongAdsDaily);
    FIELD(ListProgressOffer);
    FIELD(ListPackageStore);
    FIELD(ListSpecialOffer);
    FIELD(ListBannerOffer);
    FIELD(HeSoFullFood);
    FIELD(ListWeaponUnlockChapter);
}

}  // namespace rovane

#include "data/config/ShopConfig.h"

#include "data/PhanThuong.h"

namespace rovane {

void ShopConfig::ShopItemConfig::Describe(Class<ShopItemConfig>& c) {
    FIELD(CodeName);
    FIELD(URLBanner).NullWhenEmpty();
    FIELD(TenHienThi).NullWhenEmpty();
    FIELD(ModelName).NullWhenEmpty();
    FIELD(NotifyLocalize).NullWhenEmpty();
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

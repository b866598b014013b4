#pragma once

#include "core/Class.h"

namespace rovane {

struct PhanThuong;
struct ShopInfo;

struct ShopConfig {
    /// The tabs of the shop.
    NESTED_ENUM(EShopItemType, Daily, Progress, Store, Gem, Special, Food, Ads)

    /// One offer.
    struct ShopItemConfig {
        std::string CodeName;
        std::string URLBanner;
        std::string TenHienThi;
        std::string ModelName;
        std::string NotifyLocalize;
        int GemNeed = 0;
        int GemPreSaleOff = 0;  // the price before the discount, struck through
        List<std::string> ListRuongOffer = List<std::string>::Empty();  // chests
        List<Shared<PhanThuong>> ListPT = List<Shared<PhanThuong>>::Empty();
        int RequireLevel = 0;  // read by nothing
        int RequireChap = 0;   // read by nothing
        int TyLe = 1;          // read by nothing
        bool BestSeller = false;
        bool BestValue = false;

        /// Without model and notice; with lists of its own that hold the same rewards.
        static Shared<ShopItemConfig> Clone(const ShopItemConfig& tar);

        static void Describe(Class<ShopItemConfig>& c);
    };
    struct PackageConfig {
        List<Shared<ShopItemConfig>> ListShopItem = List<Shared<ShopItemConfig>>::Empty();

        static void Describe(Class<PackageConfig>& c);
    };
    struct SpecialOfferConfig {
        DateTime OfferTime;
        Shared<ShopItemConfig> OfferData;

        static void Describe(Class<SpecialOfferConfig>& c);
    };
    /// Shows the current progress offer, else a special offer, else a fixed picture.
    struct BannerOfferConfig {
        std::string SpecialOfferName;
        std::string DailyOfferUrl;
        bool IsProgressOffer = false;

        /// Empty when there is nothing to advertise.
        std::string GetURL(const ShopInfo& shopInfo) const;

        static void Describe(Class<BannerOfferConfig>& c);
    };
    struct WeaponUnlockChapterConfig {
        List<std::string> WeaponUnlockChapter = List<std::string>::Empty();

        static void Describe(Class<WeaponUnlockChapterConfig>& c);
    };

    // Seconds. Of these the game reads only RefreshProcessOfferTime: when to ask for the next progress
    // offer after the last one ended.
    int MinDailyOffer = 3;
    int MaxDailyOffer = 5;
    int DailyOfferTime = 28800;
    int ProgressOfferTime = 21600;
    int RefreshProcessOfferTime = 7200;

    List<Shared<PackageConfig>> ListPackageDaily;
    List<std::string> ListRuongAdsDaily;  // the daily chest for an advert, by headquarters level
    List<Shared<ShopItemConfig>> ListProgressOffer = List<Shared<ShopItemConfig>>::Empty();
    List<Shared<PackageConfig>> ListPackageStore;
    List<Shared<SpecialOfferConfig>> ListSpecialOffer = List<Shared<SpecialOfferConfig>>::Empty();
    List<Shared<BannerOfferConfig>> ListBannerOffer = List<Shared<BannerOfferConfig>>::Empty();
    float HeSoFullFood = 1;  // gems for 100 food when the storage is filled
    List<Shared<WeaponUnlockChapterConfig>> ListWeaponUnlockChapter =
        List<Shared<WeaponUnlockChapterConfig>>::Empty();

    int GetGemNeedByFullFood(std::int64_t curFood, std::int64_t maxFood) const;
    /// The weapons of all chapters up to this index.
    List<std::string> GetListWeaponUnlockByChap(int chapIdx) const;

    static void Describe(Class<ShopConfig>& c);
};

}  // namespace rovane

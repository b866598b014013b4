/*
 * Keeps a player's shop stocked and decides whether an offer can be bought. Renewal compares the
 * end times stored in ShopInfo with the server's clock, draws from the shop configuration and
 * writes the result back, so it can be called at any time and replaces timed offers only when they
 * are due. The search reads the same ShopInfo but checks the times again itself, so an offer that
 * has ended is refused even before the next renewal. The lists of bought names link the two: they
 * bar a second purchase and steer what is drawn or shown next.
 */
#include "service/Offers.h"

#include <algorithm>

#include "core/Clock.h"
#include "core/Host.h"
#include "data/FindById.h"
#include "data/GameConfig.h"
#include "data/GameRulesHelper.h"
#include "data/PhanThuong.h"
#include "data/player/GamerData.h"
#include "data/player/ShopInfo.h"
#include "service/Account.h"

namespace rovane {

using Offer = Shared<ShopConfig::ShopItemConfig>;
using Tab = ShopConfig::EShopItemType;

static void RenewDailyOffers(ShopInfo& shop, const ShopConfig& cfg) {
    if (shop.DailyOfferTime > ServerNow()) return;
    ShopInfo::Offers pool;
    for (const Shared<ShopConfig::PackageConfig>& package : cfg.ListPackageDaily)
        pool.AddAll(package->ListShopItem);
    const int count = GameRulesHelper::GetRandom(cfg.MinDailyOffer, cfg.MaxDailyOffer + 1);
    // The shelf promises something new each time.
    const ShopInfo::Offers before = shop.ListDailyOffer;
    const auto isNew = [&before](const Offer& offer) {
        return !FindById(&ShopConfig::ShopItemConfig::CodeName, offer->CodeName, before);
    };
    // Without this guard the loop might not end: with a count of 0, or a pool of nothing but old
    // offers, no draw is ever new. After a shelf of A and B, a pool of A, B, C is drawn from again
    // until C is among the two; a pool of A and B keeps its first draw.
    const bool canDiffer = count > 0 && std::ranges::any_of(pool, isNew);
    do {
        // A fresh list is assigned instead of clearing the old one, so `before` still holds the
        // old offers to compare with.
        shop.ListDailyOffer = ShopInfo::Offers::Empty();
        for (const int index : GameRulesHelper::GetRandomDistinctIndices(pool.Count(), count))
            shop.ListDailyOffer.Add(pool[index]);
    } while (canDiffer && std::ranges::none_of(shop.ListDailyOffer, isNew));
    // A purchase counts for one shelf only: an offer that comes back later can be bought again.
    shop.ListDailyDaMua = List<std::string>::Empty();
    shop.NewDailyOffer = !shop.ListDailyOffer.IsEmpty();
    shop.DailyOfferTime = ServerNow() + TimeSpan::FromSeconds(cfg.DailyOfferTime);
}

/// One progress offer at a time, the next some time after the last one has ended.
static void RenewProgressOffer(ShopInfo& shop, const ShopConfig& cfg) {
    const DateTime now = ServerNow();
    const TimeSpan pause = TimeSpan::FromSeconds(cfg.RefreshProcessOfferTime);
    const bool isFirst = shop.ProcessOfferTime == DateTime();
    if (shop.ProcessOfferTime > now) return;
    shop.NewProcessOffer = false;  // it has ended, seen or not
    // With a pause of two hours, an offer that ended at 12:00 only loses its flag at 13:00, and
    // from 14:00 on the next one is drawn. The very first offer waits for no pause.
    if (!isFirst && shop.ProcessOfferTime + pause > now) return;
    ShopInfo::Offers pool;
    // Only bought offers are left out. An unsold one may be drawn again, which is why its name is
    // looked for below before it is added to ListProcessDangCo.
    for (const Offer& offer : cfg.ListProgressOffer)
        if (!shop.ListProcessDaMua.Contains(offer->CodeName)) pool.Add(offer);
    if (pool.IsEmpty()) {
        // Nothing is left to sell, or to put on a banner: the game need not ask again for a while.
        shop.ProcessDangBan.clear();
        shop.ListProcessDangCo = List<std::string>::Empty();
        // The configuration is therefore looked through again only after ProgressOfferTime and the
        // pause have both passed.
        shop.ProcessOfferTime = now + TimeSpan::FromSeconds(cfg.ProgressOfferTime);
        return;
    }
    const Offer offer = GameRulesHelper::GetRandom(pool);
    shop.ProcessDangBan = offer->CodeName;
    if (!shop.ListProcessDangCo.Contains(offer->CodeName)) shop.ListProcessDangCo.Add(offer->CodeName);
    shop.NewProcessOffer = true;
    shop.ProcessOfferTime = now + TimeSpan::FromSeconds(cfg.ProgressOfferTime);
}

/// Those without a date are for newcomers, who have three days.
static void RenewSpecialOffers(ShopInfo& shop, const ShopConfig& cfg, DateTime registered) {
    auto offers = List<Shared<ShopConfig::SpecialOfferConfig>>::Empty();
    for (const Shared<ShopConfig::SpecialOfferConfig>& each : cfg.ListSpecialOffer) {
        // A copy, because OfferTime is written next: in the configuration itself, the first
        // newcomer's date would become everybody's.
        const auto offer = New<ShopConfig::SpecialOfferConfig>(*each);
        if (offer->OfferTime == DateTime()) offer->OfferTime = registered + TimeSpan::FromDays(3);
        if (offer->OfferTime > ServerNow()) offers.Add(offer);
    }
    shop.ListSpecialOffer = offers;
}

/// They would cost real money, which nobody takes here: see FindOffer. The game shows them all the same, and
/// who wants one hears where gems come from.
static ShopInfo::Offers MakeGemOffers() {
    constexpr std::pair<const char*, int> piles[] = {
        {"Gems_Pouch", 80}, {"Gems_Crate", 500}, {"Gems_Barrow", 1400}};
    ShopInfo::Offers offers;
    for (const auto& [model, gems] : piles) {
        const Offer offer = New<ShopConfig::ShopItemConfig>();
        offer->CodeName = "OF_Gems" + std::to_string(offers.Count() + 1);
        offer->TenHienThi = "TenHienThi_" + offer->CodeName;
        offer->ModelName = model;
        offer->ListPT = {PhanThuong::Make(LoaiPhanThuong::Gem, gems)};
        offers.Add(offer);
    }
    return offers;
}

void RenewOffers(Account& account) {
    const ShopConfig& cfg = *Single<GameConfig>().ShopCfg;
    ShopInfo& shop = *account.user->ShopData;
    RenewDailyOffers(shop, cfg);
    RenewProgressOffer(shop, cfg);
    RenewSpecialOffers(shop, cfg, account.user->RegisterTime);
    // Copied because erase_if works in place and the configuration serves all accounts. The
    // progress offer must be renewed by now, as its banner is judged by the current
    // ProcessDangBan.
    shop.ListBannerOffer = cfg.ListBannerOffer.Copy();
    std::erase_if(shop.ListBannerOffer.Items(), [&shop](const Shared<ShopConfig::BannerOfferConfig>& banner) {
        return banner->IsProgressOffer ? shop.ListProcessDaMua.Contains(shop.ProcessDangBan)
                                       : shop.ListSpecialDaMua.Contains(banner->SpecialOfferName);
    });
    shop.ListGemOffer = MakeGemOffers();
}

// `bought` points into the player's own ShopInfo, so it must not outlive that record. It is set
// for its kind of offer even when no offer is found.
FoundOffer FindOffer(UserInfo& user, const std::string& code, Tab type) {
    using Item = ShopConfig::ShopItemConfig;
    const GameConfig& config = Single<GameConfig>();
    const DateTime now = ServerNow();
    ShopInfo& shop = *user.ShopData;
    FoundOffer found;
    switch (type) {
        case Tab::Daily:
            if (shop.DailyOfferTime > now) found.offer = FindById(&Item::CodeName, code, shop.ListDailyOffer);
            found.bought = &shop.ListDailyDaMua;
            break;
        case Tab::Progress:
            if (shop.ProcessOfferTime > now && shop.ProcessDangBan == code)
                found.offer = FindById(&Item::CodeName, code, config.ShopCfg->ListProgressOffer);
            found.bought = &shop.ListProcessDaMua;
            break;
        case Tab::Special:
            for (const Shared<ShopConfig::SpecialOfferConfig>& each : shop.ListSpecialOffer)
                if (each->OfferData && each->OfferData->CodeName == code && each->OfferTime > now)
                    found.offer = each->OfferData;
            found.bought = &shop.ListSpecialDaMua;
            break;
        case Tab::Store:
            for (const Shared<ShopConfig::PackageConfig>& package : config.ShopCfg->ListPackageStore)
                if (!found.offer) found.offer = FindById(&Item::CodeName, code, package->ListShopItem);
            break;
        case Tab::Food: {
            const int price = config.ShopCfg->GetGemNeedByFullFood(user.Gamer->Food, user.GetMaxFood());
            if (code != "StoreOffer_FullFood" || price < 1) break;
            found.offer = New<Item>();
            found.offer->GemNeed = price;
            // Holds exactly the room that is left, so paying it at once leaves nothing over for a
            // mail.
            found.offer->ListPT = {PhanThuong::Make(LoaiPhanThuong::Food, user.GetRoomForFood())};
            break;
        }
        case Tab::Gem:  // gems cost real money, which nobody takes here
        case Tab::Ads: break;
    }
    // Kinds without a list, Store and Food, skip this test and can be bought again and again.
    if (found.bought && found.bought->Contains(code)) found.offer = nullptr;
    return found;
}

}  // namespace rovane

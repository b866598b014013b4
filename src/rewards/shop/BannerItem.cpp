/*
 * Picks the offer a banner stands for and shows its picture and time left, or hides the banner
 * when there is nothing to show. Set runs FindOffer first, which fills mItemCfg, mBannerType and
 * EndTime, and the later steps read them. OnFrame then counts down at the ticker's pace and runs
 * the stored action when the time is up. A tap opens a running offer, except the daily kind, and
 * moves an open ShopScreen to the fitting tab.
 */
#include "rewards/shop/BannerItem.h"

#include "app/BaseManager.h"
#include "core/Clock.h"
#include "core/CodeName.h"
#include "core/Host.h"
#include "core/Texts.h"
#include "data/FindById.h"
#include "data/GameConfig.h"
#include "data/player/ShopInfo.h"
#include "engine/render/Texture.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/TextureView.h"
#include "net/AnalyticsTracker.h"
#include "profile/Session.h"
#include "profile/UserInfo.h"
#include "rewards/shop/ShopItemPopup.h"
#include "rewards/shop/ShopScreen.h"
#include "rewards/shop/TimeLeft.h"

namespace rovane {

bool BannerItem::Set(const Shared<ShopConfig::BannerOfferConfig>& banner, const Action& ended) {
    mCfg = banner;
    mBannerEndTimeAction = ended;
    FindOffer();
    const std::string left = GetTimeLeft(EndTime);
    // Without time left the banner is not watched by OnFrame and `ended` never runs; the caller
    // learns the outcome from the result.
    mCheckEndTime = !left.empty();
    ShowTime(left);
    // The daily kind has no end of its own: FindOffer leaves EndTime at its default, so it counts
    // as open whatever the time left says.
    const bool isOpen = mCheckEndTime || mBannerType == Kind::Daily;
    const bool isShown = isOpen && mItemCfg && ShowPicture();
    GetObject().SetActive(isShown);
    return isShown;
}

using Specials = List<Shared<ShopConfig::SpecialOfferConfig>>;

static Shared<ShopConfig::SpecialOfferConfig> FindSpecial(const Specials& offers, const std::string& name) {
    for (const Shared<ShopConfig::SpecialOfferConfig>& offer : offers)
        if (offer && offer->OfferData && offer->OfferData->CodeName == name) return offer;
    return nullptr;
}

void BannerItem::FindOffer() {
    using Item = ShopConfig::ShopItemConfig;
    const ShopConfig& cfg = *Single<GameConfig>().ShopCfg;
    const ShopInfo& shop = *User().ShopData;
    // Cleared first, because the early returns below leave without an offer and a refilled banner
    // would keep its last one.
    mItemCfg = nullptr;
    EndTime = DateTime();
    if (mCfg->IsProgressOffer) {
        mBannerType = Kind::Progress;
        if (shop.ListProcessDangCo.IsEmpty() || shop.ProcessOfferTime <= ServerNow()) return;
        mItemCfg = FindById(&Item::CodeName, shop.ListProcessDangCo.Last(), cfg.ListProgressOffer);
        EndTime = shop.ProcessOfferTime;
    } else if (!mCfg->SpecialOfferName.empty()) {
        mBannerType = Kind::Special;
        // The player's own first: newcomers' offers have no date of their own in the table.
        auto special = FindSpecial(shop.ListSpecialOffer, mCfg->SpecialOfferName);
        if (!special) special = FindSpecial(cfg.ListSpecialOffer, mCfg->SpecialOfferName);
        if (!special) return;
        mItemCfg = special->OfferData;
        EndTime = special->OfferTime;
    } else if (!mCfg->DailyOfferUrl.empty()) {
        mBannerType = Kind::Daily;
        // Made up here to carry the picture and the title; it gets no CodeName, so OnClick reports
        // a fixed name.
        mItemCfg = New<Item>();
        mItemCfg->URLBanner = mCfg->DailyOfferUrl;
        mItemCfg->TenHienThi = "GUI_DailyBanner"_text;
    }
}

bool BannerItem::ShowPicture() {
    constexpr int leastWidth = 101, leastHeight = 31;  // anything smaller is a server's way to say no
    if (mItemCfg->URLBanner.empty()) return false;
    // Nothing is loaded here: a picture not yet in DicWebTextures means false, and it takes
    // another Set to look again.
    const Shared<Texture> picture = BaseManager::Instance()->DicWebTextures.Find(mItemCfg->URLBanner);
    if (!picture || picture->GetWidth() < leastWidth || picture->GetHeight() < leastHeight) return false;
    Tex->texture = picture;
    // Cuts both sides alike. With MaxWidth 1455 and a frame of 970, cut is (1 - 0.667) / 2 =
    // 0.167, and the middle 0.667 of the picture shows. SetWidth does not redo this, so it must
    // come before Set.
    const float cut = Frame->width < float(MaxWidth) ? (1 - Frame->width / float(MaxWidth)) / 2 : 0;
    Tex->uvRect = {cut, 0, 1 - 2 * cut, 1};
    if (NameLabel) NameLabel->text = mItemCfg->TenHienThi.empty() ? "" : L(mItemCfg->TenHienThi);
    return true;
}

// --- its time

void BannerItem::ShowTime(const std::string& left) {
    BannerTimeLabel->text = left;
    BannerGroup->SetActive(!left.empty());
}

void BannerItem::OnFrame() {
    if (!mCheckEndTime || !clock.IsDue()) return;
    const std::string left = GetTimeLeft(EndTime);
    ShowTime(left);
    if (!left.empty()) return;
    mCheckEndTime = false;
    GetObject().SetActive(false);
    // A copy, because running it may call Set, which overwrites the member while the action is
    // still at work.
    const Action ended = mBannerEndTimeAction;
    ended.Run();  // fills this one anew, perhaps with another offer
}

void BannerItem::OnClick() {
    const bool isDaily = mBannerType == Kind::Daily;
    // An offer that has ended is neither reported nor opened, but the tap still leads to the tab.
    const bool hasEnded = !mItemCfg || (!isDaily && EndTime <= ServerNow());
    if (!hasEnded) AnalyticsTracker::LogBannerClick(isDaily ? "DaillyOffer" : mItemCfg->CodeName);
    if (!hasEnded && !isDaily) ShopItemPopup::Create(mItemCfg, mBannerType, EndTime);
    if (const Ref<ShopScreen> shop = ScreenManager::Find<ShopScreen>())
        shop->SetTab(isDaily ? Kind::Daily : Kind::Special, true);
}

void BannerItem::Describe(Class<BannerItem>& c) {
    FIELD(BannerTimeLabel).Needed();
    FIELD(BannerGroup).Needed();
    c.Field("Widget", &BannerItem::Frame).Needed();
    FIELD(Tex).Needed();
    FIELD(NameLabel);
    FIELD(MaxWidth).Range(1, 10'000);
    METHOD(OnClick);
}
COMPONENT(BannerItem);

}  // namespace rovane

/*
 * Fills a shop card for one offer and handles its taps. Set sends the Ads and Food kinds to
 * fillers of their own; each filler runs Begin, which stores the offer and its kind and wipes the
 * card, and then adds what that kind shows. The later steps and the taps read mItemCfg and mType,
 * so Begin must come before them. While mCheckEndTime is set, OnFrame keeps the countdown going.
 * Buying goes through a question to Buy, which checks the gems and then asks the server.
 */
#include "rewards/shop/ShopItem.h"

#include "app/platform/VideoAdsManager.h"
#include "core/CodeName.h"
#include "core/Host.h"
#include "core/Numbers.h"
#include "core/Texts.h"
#include "data/GameConfig.h"
#include "data/PhanThuong.h"
#include "data/player/GamerData.h"
#include "data/player/ShopInfo.h"
#include "engine/widgets/Button.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Sprite.h"
#include "net/AnalyticsTracker.h"
#include "net/ServerApiClient.h"
#include "profile/Session.h"
#include "profile/UserInfo.h"
#include "rewards/shop/PTShopItem.h"
#include "rewards/shop/ShopItemPopup.h"
#include "rewards/shop/TimeLeft.h"
#include "ui/popups/FullStore.h"
#include "ui/popups/YesNoPopup.h"

namespace rovane {

// --- filling

/// What all kinds of card have in common. A used card forgets what it showed.
void ShopItem::Begin(const Offer& offer, Kind kind, int cellHeight) {
    mItemCfg = offer;
    mType = kind;
    mEndTime = DateTime();
    mCheckEndTime = false;
    AdsGroup->SetActive(kind == Kind::Ads);
    FoodGroup->SetActive(kind == Kind::Food);
    GemBtn->GetObject().SetActive(kind != Kind::Ads);
    GemBtn->isInteractable = kind != Kind::Ads;
    // What is switched off here comes back only if a later step wants it, so a new part that not
    // every kind shows belongs in this list.
    for (const Ref<Object>& part : {SaleObj, SaleGemObj, BestSellerObj, BestValueObj, GemPackageObj,
                                    ItemGroup, ChestGroup, TimeEndObj, NewObj})
        part->SetActive(false);
    PTSItem->GetObject().SetActive(false);
    TenHienThiLabel->text.clear();
    if (const Ref<Widget> card = GetObject().Get<Widget>()) card->height = float(cellHeight);
}

void ShopItem::Set(const Offer& offer, Kind kind, DateTime end, int cellHeight) {
    // Neither of these two takes `end`: such cards have no countdown.
    if (kind == Kind::Ads) return SetRuongAdsDaily(offer, cellHeight);
    if (kind == Kind::Food) return SetFood(cellHeight);
    Begin(offer, kind, cellHeight);
    mEndTime = end;
    ShowPrice();
    BestSellerObj->SetActive(offer->BestSeller);
    BestValueObj->SetActive(offer->BestValue);
    ShowContents();
    if (!offer->TenHienThi.empty()) TenHienThiLabel->text = L(offer->TenHienThi);
    // A bought offer stays on show with a dead button. This has to precede CheckEndTime, which may
    // switch the button off; the other way round, an ended offer would get a live button again.
    GemBtn->isInteractable = !IsBought();
    // A default DateTime stands for an offer without an end, so no clock is shown.
    if (mEndTime == DateTime()) return;
    TimeEndObj->SetActive(true);
    // Called at once so that the label is right before the first tick; it also sets mCheckEndTime,
    // without which OnFrame does nothing.
    CheckEndTime();
}

void ShopItem::SetRuongAdsDaily(const Offer& offer, int cellHeight) {
    // No ShowPrice follows, as Begin hides the gem button for this kind.
    Begin(offer, Kind::Ads, cellHeight);
    ShowChest(offer->ListRuongOffer.First());
}

void ShopItem::SetFood(int cellHeight) {
    const UserInfo& user = User();
    const Offer offer = New<ShopConfig::ShopItemConfig>();
    offer->CodeName = "StoreOffer_FullFood";
    // Price and amount come from the food the player has now; the card does not follow later
    // changes until it is set again.
    offer->GemNeed = Single<GameConfig>().ShopCfg->GetGemNeedByFullFood(user.Gamer->Food, user.GetMaxFood());
    Begin(offer, Kind::Food, cellHeight);
    ShowRewards({});
    ShowDescription(L("GUI_BuyFullFood"_text));
    FoodLabel->text = Format("+{0}", user.GetRoomForFood());
    BGSprite->SetActive(true);
    // With a price below 1 the card hides before ShowPrice would print it.
    if (offer->GemNeed < 1) return GetObject().SetActive(false);
    ShowPrice();
}

void ShopItem::SetNew(bool isNew) {
    // Call this after Set: Begin turns NewObj off, and IsBought looks at the offer stored there.
    NewObj->SetActive(isNew && !IsBought());
}

void ShopItem::ShowPrice() {
    const int gems = mItemCfg->GemNeed, before = mItemCfg->GemPreSaleOff;
    // A sale means that the old price is above the present one, so with prices of 0 or more the
    // division below never meets a 0.
    const bool isSale = gems < before;
    const bool isForMoney = mType == Kind::Gem && gems == 0;  // "0" would read as a present
    SaleObj->SetActive(isSale || !mItemCfg->NotifyLocalize.empty());
    SaleGemObj->SetActive(isSale);
    GemLabel->GetObject().SetActive(!isSale);
    GemBtn->GetObject().Get<Sprite>()->isGrey = isForMoney;  // nobody takes any
    GemLabel->text = isForMoney ? L("GUI_Buy"_text) : std::to_string(gems);
    GemLabel->icon = isForMoney ? "" : "icon_Gem"_sprite;
    GemLabel->style = isForMoney ? "button" : "value";
    if (isSale) {
        NewGemLabel->text = std::to_string(gems);
        OldGemLabel->text = Format("[s]{0}[-]", before);
        // From 200 down to 150: 50 * 100 / 200 gives "-25%".
        SaleLabel->text = Format("-{0}%", Truncate((float(before) - float(gems)) * 100 / float(before)));
    }
    // Comes last so that the offer's own notice replaces the percentage.
    if (!mItemCfg->NotifyLocalize.empty()) SaleLabel->text = L(mItemCfg->NotifyLocalize);
}

void ShopItem::ShowDescription(const std::string& text) {
    MoTaLabel->text = text;
    if (MoTa2Label) MoTa2Label->text = text;
}

bool ShopItem::IsBought() const {
    const Shared<ShopInfo>& shop = User().ShopData;
    if (!shop) return false;
    // A named list, so that the choice below yields a reference and copies nothing. Kinds without
    // a list of purchases end up with it and never count as bought.
    const List<std::string> none;
    const List<std::string>& bought = mType == Kind::Daily      ? shop->ListDailyDaMua
                                      : mType == Kind::Progress ? shop->ListProcessDaMua
                                      : mType == Kind::Special  ? shop->ListSpecialDaMua
                                                                : none;
    return bought.Contains(mItemCfg->CodeName);
}

// --- its time

void ShopItem::OnFrame() {
    if (mCheckEndTime && clock.IsDue()) CheckEndTime();
}

void ShopItem::CheckEndTime() {
    const std::string left = GetTimeLeft(mEndTime);
    mCheckEndTime = !left.empty();
    TimeEndLabel->text = mCheckEndTime ? left : L("GUI_TimeOver"_text);
    // Past this line the time is up: mCheckEndTime is false, so OnFrame stops asking, and the card
    // either hides or stays with a dead button.
    if (mCheckEndTime) return;
    if (EndTimeSetActive)
        GetObject().SetActive(false);
    else
        GemBtn->isInteractable = false;
}

// --- taps

/// What reports call an offer: those of the day change, so what they hold says more than their names.
static std::string GetReportName(const ShopConfig::ShopItemConfig& offer, ShopItem::Kind kind) {
    if (kind != ShopItem::Kind::Daily) return offer.CodeName;
    if (!offer.ListRuongOffer.IsEmpty()) return offer.ListRuongOffer.First();
    return offer.ListPT.IsEmpty() ? offer.CodeName : offer.ListPT.First()->Name;
}

void ShopItem::OnClick() {
    AnalyticsTracker::LogViewItemInShop(GetReportName(*mItemCfg, mType), NameOf(mType));
    // On the shelf one clock stands over all offers of the day.
    ShopItemPopup::Create(mItemCfg, mType, mType == Kind::Daily ? User().ShopData->DailyOfferTime : mEndTime);
}

static void Buy(const ShopConfig::ShopItemConfig& offer, ShopItem::Kind kind) {
    if (User().CheckEnoughGem(offer.GemNeed)) {
        ServerApiClient::Instance()->BuyShop(offer.CodeName, kind);
        AnalyticsTracker::LogGoldOutcome(offer.GemNeed, "Shop");
        AnalyticsTracker::LogBuyItemInShop(GetReportName(offer, kind), offer.GemNeed, NameOf(kind));
    }
    // The popup goes whether or not there were enough gems.
    ShopItemPopup::DestroyPopup();
}

// The question names the card by its title, or by its description where the title is empty, as on
// the food card. The gems are checked only after a yes, in Buy.
void ShopItem::OnBuyBtnClick() {
    // The card may show another offer by the time he says yes.
    const auto buy = [offer = mItemCfg, kind = mType] { Buy(*offer, kind); };
    // Whoever taps in a hurry sees which card he met.
    const std::string& name = (TenHienThiLabel->text.empty() ? MoTaLabel : TenHienThiLabel)->text;
    const std::string full =
        TellFullStore(UserInfo::SumResourceCosts(mItemCfg->ListPT).food, "Mes_RestComesByMail"_text);
    YesNoPopup::Create({.message = name + "\n" + L("Mes_AreYouSureYouWantToBuy"_text) + " " + full,
                        .yesAction = buy,
                        .resourceCount = mItemCfg->GemNeed});
}

void ShopItem::OnWatchAdsBtnClick() {
    // The action captures nothing of the card, so it does not matter what the card shows by then.
    VideoAdsManager::Instance()->ShowVideo([] {
        ServerApiClient::Instance()->WatchAdsRuongDaily();
        AnalyticsTracker::LogEvent("WATCH_ADS_DAILY_CHEST");
        ShopItemPopup::DestroyPopup();
    });
}

void ShopItem::Describe(Class<ShopItem>& c) {
    FIELD(TenHienThiLabel).Needed();
    FIELD(MoTaLabel).Needed();
    // May be left out of a layout; ShowDescription checks it before use.
    FIELD(MoTa2Label);
    FIELD(BGSprite).Needed();
    FIELD(GemBtn).Needed();
    FIELD(GemLabel).Needed();
    FIELD(SaleGemObj).Needed();
    FIELD(NewGemLabel).Needed();
    FIELD(OldGemLabel).Needed();
    FIELD(SaleObj).Needed();
    FIELD(SaleLabel).Needed();
    FIELD(GemPackageObj).Needed();
    FIELD(GemPackageIcon).Needed();
    FIELD(GemPackageValue).Needed();
    FIELD(ItemGroup).Needed();
    FIELD(ChestGroup).Needed();
    FIELD(PTSItem).Needed();
    FIELD(PTItemPrefab);
    FIELD(PTItemRoot).Needed();
    FIELD(ItemRootChest).Needed();
    FIELD(TimeEndObj).Needed();
    FIELD(TimeEndLabel).Needed();
    FIELD(NewObj).Needed();
    FIELD(BestSellerObj).Needed();
    FIELD(BestValueObj).Needed();
    FIELD(FoodGroup).Needed();
    FIELD(FoodLabel).Needed();
    FIELD(AdsGroup).Needed();
    FIELD(EndTimeSetActive);
    FIELD(mItemCfg).ReadOnly();
    FIELD(mType).ReadOnly();
    METHOD(OnClick);
    METHOD(OnBuyBtnClick);
    METHOD(OnWatchAdsBtnClick);
}
COMPONENT(ShopItem);

}  // namespace rovane

/*
 * Shows the offers in User().ShopData as cards and banners, and asks the service again when they
 * run out. SetGUI is the one way to fill everything: it clears the deadlines, updates the marks,
 * then builds the banners and the selected tab. The card builders set the deadlines again, and
 * CheckTimes compares them with the server's time on each frame. An answer comes back through the
 * watch on the sections, which makes OnFrame call SetGUI. Marks must be read before the cards are
 * built, since the builders mark offers as seen.
 */
#include "rewards/shop/ShopScreen.h"

#include "app/platform/VideoAdsManager.h"
#include "core/Clock.h"
#include "core/CodeName.h"
#include "core/Host.h"
#include "core/Time.h"
#include "data/AtLevel.h"
#include "data/BuildingKey.h"
#include "data/FindById.h"
#include "data/GameConfig.h"
#include "data/config/OtherConfig.h"
#include "data/player/BuildingInfo.h"
#include "data/player/ShopInfo.h"
#include "engine/widgets/CenterOnChild.h"
#include "engine/widgets/Grid.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/ScrollView.h"
#include "engine/widgets/Toggle.h"
#include "net/AnalyticsTracker.h"
#include "net/ServerApiClient.h"
#include "profile/Session.h"
#include "profile/UserInfo.h"
#include "rewards/shop/BannerItem.h"
#include "rewards/shop/SeenOffers.h"
#include "rewards/shop/ShopItem.h"
#include "rewards/shop/TimeLeft.h"
#include "ui/lists/Cells.h"

namespace rovane {

using Offer = Shared<ShopConfig::ShopItemConfig>;

// --- coming and filling

void ShopScreen::firstTimeInit() {
    CenterOnChild->onCenter.Set(this, [this](Ref<Object> banner) { OnCenter(banner); });
}

void ShopScreen::OnActive() {
    GameScreen::OnActive();
    ScreenManager::ShowGadgets(ScreenManager::TopBar);
    // Shown anew in another language, it says again what is new.
    if (ScreenManager::instance().CurrentScreen() != GAME_SCREEN::ShopScreen)
        for (const Tab tab : {Tab::Daily, Tab::Special}) ForgetNew(tab);
    AskForOffers(false);
    SetGUI();
}

void ShopScreen::SetGUI() {
    if (!IsActiveAndEnabled()) return;  // it has no size yet, and is filled when it is shown
    const Shared<ShopInfo>& shop = User().ShopData;
    mShopData = shop ? shop : New<ShopInfo>();
    // Cleared before BuildTab, which sets only those that the selected tab needs. A deadline of
    // another tab would otherwise refill this one.
    mDailyOfferTime = mProcessOfferTime = mRefreshProcessOfferTime = askTime = DateTime();
    ShowNewMarks();
    SetBanner();
    BuildTab();
    SetTab(mTabSelected, false);
}

// Marks are only added here, never taken away: the builders note offers as seen at the first fill,
// and a refill must not put out a mark the player is still looking at. ForgetNew ends them.
void ShopScreen::ShowNewMarks() {
    isDailyNew = isDailyNew || IsDailyOfferNew(*mShopData);
    isProgressNew = isProgressNew || IsProgressOfferNew(*mShopData);
    for (const std::string& name : GetUnseenOffers(*mShopData))
        if (!mListNewSpecialOffer.Contains(name)) mListNewSpecialOffer.Add(name);
    NewDailyObj->SetActive(isDailyNew);
    NewSpecialObj->SetActive(isProgressNew || !mListNewSpecialOffer.IsEmpty());
}

// The special tab holds both the progress offer and the special ones, so leaving it drops both
// kinds of marks.
void ShopScreen::ForgetNew(Tab tab) {
    if (tab == Tab::Daily) isDailyNew = false;
    if (tab != Tab::Special) return;
    isProgressNew = false;
    mListNewSpecialOffer.Clear();
}

// --- tabs

Ref<ScrollView> ShopScreen::GetRoot(Tab tab) const {
    switch (tab) {
        case Tab::Daily: return ItemRootDaily;
        case Tab::Special: return ItemRootSpecial;
        case Tab::Store: return ItemRootStore;
        case Tab::Gem: return ItemRootGem;
        default: return nullptr;
    }
}

void ShopScreen::SetTab(Tab tab, bool sendTabClick) {
    const Ref<Toggle> toggle = tab == Tab::Daily     ? DailyTogg
                               : tab == Tab::Special ? SpecialTogg
                               : tab == Tab::Store   ? StoreTogg
                               : tab == Tab::Gem     ? GemTogg
                                                     : nullptr;
    if (toggle) toggle->Set(true);
    // OnTabClick ignores the tab that is already selected, so asking for it again refills nothing.
    if (sendTabClick) OnTabClick(tab);
}

void ShopScreen::OnTabClick(Tab tab) {
    // Kinds such as Food or Ads have no root of their own and are turned away here. So
    // mTabSelected always has a root, on which FillTab and LayOut rely.
    if (tab == mTabSelected || !GetRoot(tab)) return;
    // Before mTabSelected changes, because it is the tab being left that loses its marks.
    ForgetNew(mTabSelected);
    mTabSelected = tab;
    // The choice is kept all the same, and the first SetGUI builds that tab.
    if (!mShopData) return;  // not shown yet
    ShowNewMarks();
    BuildTab();
    GetRoot(tab)->ResetPosition();
}

void ShopScreen::BuildTab() {
    // Must come before Note: noted first, the marks set by the builders could count as news and
    // make OnFrame fill the screen again.
    FillTab();
    offers.Note();  // the marks that have been seen by now are no news
}

void ShopScreen::FillTab() {
    for (const Tab tab : {Tab::Daily, Tab::Special, Tab::Store, Tab::Gem})
        GetRoot(tab)->GetObject().SetActive(tab == mTabSelected);
    // Logged at each fill, so a refresh after an answer counts as well as a tap.
    AnalyticsTracker::LogViewTabInShop(int(mTabSelected));
    TimeGroup->SetActive(mTabSelected == Tab::Daily);
    switch (mTabSelected) {
        case Tab::Daily: return LayOut(GetDailyCards());
        case Tab::Special: return LayOut(GetSpecialCards());
        case Tab::Gem: NewGemObj->SetActive(false); return LayOut(GetGemCards());
        // The food card carries no offer; its kind alone tells what it is.
        case Tab::Store: return LayOut({Card{.name = "FullFood", .kind = Tab::Food}});
        default: return;
    }
}

// Sets one card for each entry, side by side. With the default sizes, short cards are raised by
// (610 - 540) / 2 = 35, and the third card stands at x = 2 * 510 = 1020.
void ShopScreen::LayOut(const List<Card>& cards) {
    const bool isShort = mTabSelected == Tab::Daily || mTabSelected == Tab::Special;
    const Ref<ScrollView> root = GetRoot(mTabSelected);
    // The upper borders of short and long cards are level.
    const Vec3 start(0, isShort ? (CellHeightLong - CellHeightShort) / 2 : 0, 0);

    const auto items = ShowCells<ShopItem>(&root->GetObject(), cards.Count(), ShopItemPrefab);
    bool isEmpty = true;
    for (int i = 0; i < items.Count(); ++i) {
        const Card& card = cards[i];
        Object& object = items[i]->GetObject();
        object.name = card.name;
        object.SetLocalPosition(start + Vec3(i * CellWidth, 0, 0));
        items[i]->Set(card.offer, card.kind, card.end, isShort ? CellHeightShort : CellHeightLong);
        items[i]->SetNew(card.isNew);
        // Read after Set, which may hide the card. The tab counts as empty when no card is left
        // active, even if there were entries in the list.
        isEmpty = isEmpty && !object.IsActiveSelf();  // it may have ended, or the store may be full
    }
    EmptyLabel->Get<Label>()->key = mTabSelected == Tab::Store     ? "Mes_StoreIsFull"_text
                                    : mTabSelected == Tab::Special ? "GUI_NoSpecials"_text
                                                                   : "GUI_ShopEmpty"_text;
    EmptyLabel->SetActive(isEmpty);
}

List<ShopScreen::Card> ShopScreen::GetDailyCards() {
    List<Card> cards;
    TimeLabel->text = GetTimeLeft(mShopData->DailyOfferTime);
    // An empty text means that the day's offers are over. Then there are no cards at all, not even
    // the advert chest, and no deadline, only a later question to the service.
    if (TimeLabel->text.empty()) {
        AskLater();
    } else {
        mDailyOfferTime = mShopData->DailyOfferTime;
        for (const Offer& offer : mShopData->ListDailyOffer)
            cards.Add({"DailyOffer" + std::to_string(cards.Count()), offer, Tab::Daily, {}, isDailyNew});
        if (const Offer advert = GetAdvertChest()) cards.Add({"DailyOffer_WatchAds", advert, Tab::Ads});
    }
    // After the cards have taken isDailyNew. The flag itself stays until the tab is left.
    MarkDailyOfferSeen(*mShopData);
    return cards;
}

// Makes up an offer that is not in the shop's data. It needs a film left for today, a video that
// can be shown, a headquarters and at least one chest in the config; otherwise it returns null and
// the tab has no such card.
Offer ShopScreen::GetAdvertChest() const {
    const UserInfo& user = User();
    const GameConfig& config = Single<GameConfig>();
    const List<std::string>& chests = config.ShopCfg->ListRuongAdsDaily;
    if (user.GetAdsDailyChestCountToday() >= config.OtherCfg->MaxAdsRuongDaily) return nullptr;
    if (!VideoAdsManager::Instance()->CanShowVideo()) return nullptr;
    const Shared<BuildingInfo> headquarters = user.FindBuilding("B_Headquarters"_building);
    if (!headquarters || chests.IsEmpty()) return nullptr;
    const Offer offer = New<ShopConfig::ShopItemConfig>();
    offer->CodeName = "DailyOffer_WatchAds";
    // Levels count from 1 and the list from 0: a headquarters of level 1 asks for index 0.
    offer->ListRuongOffer = {AtLevel(chests, headquarters->Level - 1)};
    return offer;
}

List<ShopScreen::Card> ShopScreen::GetSpecialCards() {
    const ShopConfig& cfg = *Single<GameConfig>().ShopCfg;
    const DateTime now = ServerNow(), end = mShopData->ProcessOfferTime;
    List<Card> cards;
    if (end > now) {
        const std::string& code = mShopData->ProcessDangBan;
        const Offer offer = FindById(&ShopConfig::ShopItemConfig::CodeName, code, cfg.ListProgressOffer);
        // The offer must be named, known to the config and among those listed for the player. If
        // one of these fails, there is no card and no deadline for it either.
        if (!code.empty() && offer && mShopData->ListProcessDangCo.Contains(code)) {
            mProcessOfferTime = end;
            cards.Add({"ProcessOffer0", offer, Tab::Progress, end, isProgressNew});
        }
    } else {
        // After its end the progress offer pauses. With a pause of 600 seconds and an end 100
        // seconds ago, the next is due in 500 seconds, and CheckTimes asks then. Once the pause is
        // over too, only the repeated question remains.
        const DateTime next = end + TimeSpan::FromSeconds(cfg.RefreshProcessOfferTime);
        if (next > now)
            mRefreshProcessOfferTime = next;
        else
            AskLater();
    }
    for (const Shared<ShopConfig::SpecialOfferConfig>& special : mShopData->ListSpecialOffer) {
        if (!special || !special->OfferData) continue;
        // The number counts all cards so far: after ProcessOffer0 the first special offer is
        // SpecialOffer1. Its end goes to the card alone; CheckTimes does not watch it.
        cards.Add({"SpecialOffer" + std::to_string(cards.Count()), special->OfferData, Tab::Special,
                   special->OfferTime, mListNewSpecialOffer.Contains(special->OfferData->CodeName)});
    }
    MarkOffersSeen(*mShopData);
    return cards;
}

List<ShopScreen::Card> ShopScreen::GetGemCards() const {
    List<Card> cards;
    for (const Offer& offer : mShopData->ListGemOffer)
        cards.Add({"GemOffer" + std::to_string(cards.Count()), offer, Tab::Gem});
    return cards;
}

// --- offers that run out

void ShopScreen::OnFrame() {
    if (offers.HasNews()) SetGUI();
    // The turn sets the delay back to 0 through CenterOnBanner, so each banner gets its full time,
    // also after a tap on an arrow.
    if ((mDelayChangeBanner += Time::Delta()) >= TimeChangeBanner) RightBannerClick();
    CheckTimes();
}

// Acts on deadlines that have passed; one equal to now has passed, as in GetTimeLeft. An unset
// time means that there is nothing to wait for.
void ShopScreen::CheckTimes() {
    const DateTime now = ServerNow();
    if (mDailyOfferTime != DateTime()) TimeLabel->text = GetTimeLeft(mDailyOfferTime);
    for (const DateTime end : {mDailyOfferTime, mProcessOfferTime, mRefreshProcessOfferTime})
        if (end != DateTime() && end <= now) {
            AskForOffers(true);
            // SetGUI has set new deadlines, so the rest of this check would work with old ones.
            return SetGUI();  // without them, until the answer is here
        }
    // Repeats the question without refilling; the screen changes when the answer brings news.
    if (askTime != DateTime() && askTime <= now) AskForOffers(false);
}

void ShopScreen::AskForOffers(bool showLoading) {
    // A passed deadline left standing would ask again on every frame.
    mDailyOfferTime = mProcessOfferTime = mRefreshProcessOfferTime = DateTime();
    askedTime = ServerNow();
    AskLater();
    ServerApiClient::Instance()->GetUserInfo({"shop"}, showLoading);
}

/// The service may have nothing newer yet.
void ShopScreen::AskLater() {
    // Counted from the last question, not from now, so refills do not put it off: asked at
    // 12:00:00 and refilled at 12:00:20, it still asks at 12:00:30.
    askTime = askedTime + TimeSpan::FromSeconds(30);
}

// --- banners

void ShopScreen::SetBanner() {
    const Ref<Object> root = &BannerRoot->GetObject();
    const int width = int(Widget::RoomAbove(*root).width);
    BannerRoot->cellWidth = float(width);
    // This local list hides the member `offers`, which is the watch on the sections.
    const List<Shared<ShopConfig::BannerOfferConfig>>& offers = mShopData->ListBannerOffer;
    const List<Ref<BannerItem>> banners = ShowCells<BannerItem>(root, offers.Count(), BannerPrefab);
    mListBannerActive.Clear();
    for (int i = 0; i < banners.Count(); ++i) {
        banners[i]->SetWidth(width);
        // Only banners whose Set returns true can be turned to, so mBannerIndex counts in
        // mListBannerActive and not in ListBannerOffer. The callback runs SetBanner anew, which
        // builds that list again.
        if (banners[i]->Set(offers[i], {this, [this] { SetBanner(); }})) mListBannerActive.Add(banners[i]);
    }
    BannerRoot->Reposition();
    BannerArrows->SetActive(mListBannerActive.Count() > 1);
    // The list may have become shorter. An empty one leaves index 0, which CenterOnBanner does not
    // use.
    if (mBannerIndex >= mListBannerActive.Count()) mBannerIndex = 0;
    CenterOnBanner();
    FillStrip(!mListBannerActive.IsEmpty());
}

/// An empty strip would look like something that has not come.
void ShopScreen::FillStrip(bool hasBanner) {
    // The offsets are changed by a difference, so a second call with the same state would move
    // everything again. With 110 as the room, an offset of -300 becomes -190 without banners and
    // -300 again with them.
    if (hasBanner == isStripFilled) return;
    isStripFilled = hasBanner;
    for (const Ref<Widget>& each : BelowBanners)
        each->anchor.top.offset += hasBanner ? -BannerRoom : BannerRoom;
}

void ShopScreen::TurnBanners(int step) {
    const int count = mListBannerActive.Count();
    if (count == 0) return;
    // Adding count keeps the sum from going below zero for a step of -1: from 0 of 3 banners, (0 -
    // 1 + 3) % 3 = 2, the last one.
    mBannerIndex = (mBannerIndex + step + count) % count;
    CenterOnBanner();
}

void ShopScreen::CenterOnBanner() {
    mDelayChangeBanner = 0;
    if (mListBannerActive.IsEmpty()) return;
    CenterOnChild->CenterOn(&mListBannerActive[mBannerIndex]->GetObject());
}

/// A finger has moved the strip.
void ShopScreen::OnCenter(Ref<Object> banner) {
    for (int i = 0; i < mListBannerActive.Count(); ++i) {
        // The banner already current is skipped, so centering on it does not start its time again.
        if (i == mBannerIndex || Ref<Object>(&mListBannerActive[i]->GetObject()) != banner) continue;
        mBannerIndex = i;
        mDelayChangeBanner = 0;
    }
}

void ShopScreen::Describe(Class<ShopScreen>& c) {
    c.Base<GameScreen>();
    FIELD(BannerRoot).Needed();
    FIELD(BannerPrefab);
    FIELD(BelowBanners);
    FIELD(BannerRoom).Range(0, 300);
    FIELD(BannerArrows).Needed();
    FIELD(CenterOnChild).Needed();
    FIELD(TimeChangeBanner).Range(1, 60);
    FIELD(TimeGroup).Needed();
    FIELD(TimeLabel).Needed();
    FIELD(EmptyLabel).Needed();
    FIELD(ShopItemPrefab);
    FIELD(ItemRootDaily).Needed();
    FIELD(ItemRootSpecial).Needed();
    FIELD(ItemRootStore).Needed();
    FIELD(ItemRootGem).Needed();
    FIELD(DailyTogg).Needed();
    FIELD(SpecialTogg).Needed();
    FIELD(StoreTogg).Needed();
    FIELD(GemTogg).Needed();
    FIELD(NewDailyObj).Needed();
    FIELD(NewSpecialObj).Needed();
    FIELD(NewGemObj).Needed();
    FIELD(CellWidth).Range(100, 2000);
    FIELD(CellHeightShort).Range(100, 1000);
    FIELD(CellHeightLong).Range(100, 1000);
    // To change these two directly would leave the shown tab and banner as they were; OnTabClick
    // and TurnBanners do both.
    FIELD(mTabSelected).ReadOnly();
    FIELD(mBannerIndex).ReadOnly();
    METHOD(SetTab);
    METHOD(OnTabDailyClick);
    METHOD(OnTabSpecialClick);
    METHOD(OnTabStoreClick);
    METHOD(OnTabGemClick);
    METHOD(LeftBannerClick);
    METHOD(RightBannerClick);
}
COMPONENT(ShopScreen);

}  // namespace rovane

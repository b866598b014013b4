#pragma once

#include "core/DateTime.h"
#include "core/List.h"
#include "data/config/ShopConfig.h"
#include "ui/ScreenManager.h"
#include "ui/tools/SectionWatch.h"

namespace rovane {

class BannerItem;
class CenterOnChild;
class Grid;
class Label;
class ScrollView;
class Toggle;
class Widget;
struct ShopInfo;

/// The offers that the service has for the player, in four tabs below a strip of banners. When one runs out
/// the screen asks for the next.
class ShopScreen final : public GameScreen {
public:
    using Tab = ShopConfig::EShopItemType;

    void SetGUI();
    void SetTab(Tab tab, bool sendTabClick);  // without the click only its button changes
    void OnTabClick(Tab tab);
    Tab GetTab() const { return mTabSelected; }
    void OnTabDailyClick() { OnTabClick(Tab::Daily); }
    void OnTabSpecialClick() { OnTabClick(Tab::Special); }
    void OnTabStoreClick() { OnTabClick(Tab::Store); }
    void OnTabGemClick() { OnTabClick(Tab::Gem); }

    void SetBanner();
    void LeftBannerClick() { TurnBanners(-1); }
    void RightBannerClick() { TurnBanners(1); }
    void OnCenter(Ref<Object> banner);

    void OnActive() override;
    void OnFrame() override;
    void firstTimeInit() override;
    static void Describe(Class<ShopScreen>& c);

private:
    /// What one card is to show.
    struct Card {
        std::string name;
        Shared<ShopConfig::ShopItemConfig> offer = {};
        Tab kind = Tab::Daily;
        DateTime end = {};
        bool isNew = false;
    };
    List<Card> GetDailyCards();
    List<Card> GetSpecialCards();
    List<Card> GetGemCards() const;
    Shared<ShopConfig::ShopItemConfig> GetAdvertChest() const;  // none: there is none to be had now
    void BuildTab();
    void FillTab();
    void LayOut(const List<Card>& cards);
    void ShowNewMarks();
    void ForgetNew(Tab tab);
    Ref<ScrollView> GetRoot(Tab tab) const;

    void AskForOffers(bool showLoading);
    void AskLater();
    void CheckTimes();

    void TurnBanners(int step);
    void CenterOnBanner();
    void FillStrip(bool hasBanner);

    List<Ref<Widget>> BelowBanners = List<Ref<Widget>>::Empty();  // hang at the upper border
    float BannerRoom = 110;                                       // by which they move up without any
    bool isStripFilled = true;
    Ref<Grid> BannerRoot;
    Ref<Object> BannerPrefab;
    Ref<Object> BannerArrows;
    Ref<rovane::CenterOnChild> CenterOnChild;
    float TimeChangeBanner = 5;  // seconds
    Ref<Object> TimeGroup;
    Ref<Label> TimeLabel;
    Ref<Object> EmptyLabel;
    Ref<Object> ShopItemPrefab;
    Ref<ScrollView> ItemRootDaily, ItemRootSpecial, ItemRootStore, ItemRootGem;
    Ref<Toggle> DailyTogg, SpecialTogg, StoreTogg, GemTogg;
    Ref<Object> NewDailyObj, NewSpecialObj, NewGemObj;
    int CellWidth = 510;
    int CellHeightShort = 540;
    int CellHeightLong = 610;

    Tab mTabSelected = Tab::Daily;  // as he left it
    /// What is still to be had depends on the films of the day, the room for food and the headquarters.
    SectionWatch offers{Section::Shop | Section::Daily | Section::Gamer | Section::Building};
    Shared<ShopInfo> mShopData;
    // Seen in this visit first; until their tab is left.
    List<std::string> mListNewSpecialOffer = List<std::string>::Empty();
    bool isDailyNew = false;
    bool isProgressNew = false;

    // None: nothing runs out.
    DateTime mDailyOfferTime;
    DateTime mProcessOfferTime;
    DateTime mRefreshProcessOfferTime;
    DateTime askTime;    // the service has had nothing newer: ask again then
    DateTime askedTime;  // last

    List<Ref<BannerItem>> mListBannerActive = List<Ref<BannerItem>>::Empty();
    int mBannerIndex = 0;
    float mDelayChangeBanner = 0;  // since the last change
};

}  // namespace rovane

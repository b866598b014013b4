#pragma once

#include "core/DateTime.h"
#include "core/List.h"
#include "data/config/ShopConfig.h"
#include "engine/scene/Object.h"
#include "ui/tools/Ticker.h"

namespace rovane {

class Button;
class Label;
class PTShopItem;
class Sprite;
struct PhanThuong;

/// The card of an offer: what it holds, what it costs and how long it stands. Used again for other offers.
class ShopItem final : public Component {
public:
    using Offer = Shared<ShopConfig::ShopItemConfig>;
    using Kind = ShopConfig::EShopItemType;

    /// `end`: none for an offer that does not end by itself.
    void Set(const Offer& offer, Kind kind, DateTime end, int cellHeight);
    void SetRuongAdsDaily(const Offer& offer, int cellHeight);  // the chest for a watched advert
    void SetFood(int cellHeight);                               // fills the store; hidden when that is full
    void SetNew(bool isNew);

    void OnClick();
    void OnBuyBtnClick();
    void OnWatchAdsBtnClick();

    bool EndTimeSetActive = true;  // hides itself at the end; false: can no longer be bought

    void OnFrame() override;
    static void Describe(Class<ShopItem>& c);

private:
    void Begin(const Offer& offer, Kind kind, int cellHeight);
    void ShowPrice();
    void ShowContents();  // this and what it shows: ShopItemContents.cpp
    void ShowGemPackage();
    void ShowMixed();
    void ShowChest(const std::string& chest);
    void ShowRewards(const List<Shared<PhanThuong>>& rewards);
    void ShowDescription(const std::string& text);
    bool IsBought() const;
    void CheckEndTime();

    Ref<Label> TenHienThiLabel;
    Ref<Label> MoTaLabel;
    Ref<Label> MoTa2Label;
    Ref<Object> BGSprite;
    Ref<Button> GemBtn;
    Ref<Label> GemLabel;
    Ref<Object> SaleGemObj;  // the price of a cheaper offer, beside the one before
    Ref<Label> NewGemLabel;
    Ref<Label> OldGemLabel;
    Ref<Object> SaleObj;
    Ref<Label> SaleLabel;
    Ref<Object> GemPackageObj;
    Ref<Sprite> GemPackageIcon;
    Ref<Label> GemPackageValue;
    Ref<Object> ItemGroup;   // behind a single reward
    Ref<Object> ChestGroup;  // behind chests
    Ref<PTShopItem> PTSItem;
    Ref<Object> PTItemPrefab;
    Ref<Object> PTItemRoot;
    Ref<Object> ItemRootChest;
    Ref<Object> TimeEndObj;
    Ref<Label> TimeEndLabel;
    Ref<Object> NewObj;
    Ref<Object> BestSellerObj;
    Ref<Object> BestValueObj;
    Ref<Object> FoodGroup;
    Ref<Label> FoodLabel;
    Ref<Object> AdsGroup;

    Offer mItemCfg;
    Kind mType = Kind::Daily;
    DateTime mEndTime;
    bool mCheckEndTime = false;  // its time runs
    Ticker clock{.period = 0.5f, .carries = true};
};

}  // namespace rovane

#pragma once

#include "core/DateTime.h"
#include "data/config/ShopConfig.h"
#include "engine/widgets/Widget.h"
#include "ui/tools/Action.h"
#include "ui/tools/Ticker.h"

namespace rovane {

class Label;
class TextureView;

/// The picture of an offer above the shop's tabs. Without a picture, and when the offer has ended, it hides.
class BannerItem final : public Component {
public:
    using Kind = ShopConfig::EShopItemType;

    /// `ended`: its offer has run out. False: there is nothing to show.
    bool Set(const Shared<ShopConfig::BannerOfferConfig>& banner, const Action& ended);
    void SetWidth(int width) { Frame->width = float(width); }
    void OnClick();

    void OnFrame() override;
    static void Describe(Class<BannerItem>& c);

private:
    void FindOffer();
    bool ShowPicture();
    void ShowTime(const std::string& left);

    Ref<Label> BannerTimeLabel;
    Ref<Object> BannerGroup;
    Ref<Widget> Frame;
    Ref<TextureView> Tex;
    Ref<Label> NameLabel;  // one picture serves all languages
    int MaxWidth = 1455;   // of the whole picture; a narrower banner shows its middle

    Shared<ShopConfig::BannerOfferConfig> mCfg;
    Shared<ShopConfig::ShopItemConfig> mItemCfg;
    Kind mBannerType = Kind::Special;
    DateTime EndTime;
    bool mCheckEndTime = false;
    Ticker clock{.period = 0.5f, .carries = true};
    Action mBannerEndTimeAction;
};

}  // namespace rovane

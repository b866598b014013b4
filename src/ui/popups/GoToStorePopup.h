#pragma once

#include <cstdint>
#include <optional>

#include "data/config/ShopConfig.h"
#include "ui/popups/SinglePopup.h"

namespace rovane {

class Label;
struct PhanThuong;

/// Something is short: offers to open the shop where it is sold.
class GoToStorePopup final : public SinglePopup<GoToStorePopup> {
public:
    /// Empty: resources are short. The text of "NotEnoughGem": gems are.
    static void Create(const std::string& notify = "");
    /// Names what is missing. Where the shop has none of it, it is shown where else it comes from.
    static void Create(const List<Shared<PhanThuong>>& missing);
    /// He has less food than that. What his store cannot even hold is not to be bought: then it says so.
    static void CreateForFood(std::int64_t price);

    void SetGUI(const std::string& notify);
    void OnYesBtnClick();
    void OnBackBtnClick() override { Close(); }

    static void Describe(Class<GoToStorePopup>& c);

private:
    using Tab = ShopConfig::EShopItemType;
    Ref<Label> NotifyLabel;
    std::optional<Tab> mTabShop;  // none: whichever the shop shows
};

}  // namespace rovane

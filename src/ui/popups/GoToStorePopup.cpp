/*
 * Tells the player what is short and, on yes, opens the shop and closes all popups.
 * `CreateForFood` makes a list of one item; the list form of `Create` turns items into names,
 * looks for a tab that sells one of them, and goes on to the text form unless another message
 * takes its place. `SetGUI` can choose a tab from the text alone, and the list form then sets its
 * own.
 */
#include "ui/popups/GoToStorePopup.h"

#include <algorithm>

#include "core/Clock.h"
#include "core/CodeName.h"
#include "core/Host.h"
#include "core/Texts.h"
#include "data/GameConfig.h"
#include "data/PhanThuong.h"
#include "data/player/GamerData.h"
#include "data/player/ShopInfo.h"
#include "engine/widgets/Label.h"
#include "profile/Session.h"
#include "profile/UserInfo.h"
#include "ui/popups/OKPopup.h"
#include "ui/popups/PopupManager.h"
#include "ui/tools/OpenShop.h"
#include "ui/views/Popups.h"

namespace rovane {

void GoToStorePopup::Create(const std::string& notify) {
    const Ref<GoToStorePopup> popup =
        Open({.isAlwaysOnTop = true, .keepsCloneName = true, .takesLayer = false});
    if (popup) popup->SetGUI(notify);
}

/// The tab that sells this today; what has been bought is gone.
static std::optional<ShopConfig::EShopItemType> FindTab(const PhanThuong& goods) {
    using enum ShopConfig::EShopItemType;
    if (goods.Loai == LoaiPhanThuong::Food) return Store;
    const Shared<ShopInfo>& shop = User().ShopData;
    if (!shop) return {};
    const auto sells = [&goods](const ShopConfig::ShopItemConfig& offer, const List<std::string>& bought) {
        return !bought.Contains(offer.CodeName) &&
               std::ranges::any_of(offer.ListPT, [&](const auto& each) { return each->Name == goods.Name; });
    };
    for (const auto& offer : shop->ListDailyOffer)
        if (sells(*offer, shop->ListDailyDaMua)) return Daily;
    // Comes after the daily offers, so Daily wins where both sell the goods. An offer needs data
    // and an end that is still ahead by the server's time.
    for (const auto& special : shop->ListSpecialOffer)
        if (special->OfferData && special->OfferTime > ServerNow() &&
            sells(*special->OfferData, shop->ListSpecialDaMua))
            return Special;
    return {};
}

/// Only a larger store helps where what is missing finds no room.
static bool TellSmallStore(std::int64_t missing) {
    // What just fits may be bought: with room for 100, a missing 100 passes and 101 brings the
    // message about the store.
    if (missing <= User().GetRoomForFood()) return false;
    OKPopup::Create(L("Mes_StoreTooSmall"_text, User().GetMaxFood()));
    return true;
}

void GoToStorePopup::CreateForFood(std::int64_t price) {
    // With a price of 500 and 420 food, 80 is missing. Callers must know already that the food is
    // short.
    Create({PhanThuong::Make(LoaiPhanThuong::Food, price - User().Gamer->Food)});
}

void GoToStorePopup::Create(const List<Shared<PhanThuong>>& missing) {
    std::string names;
    std::optional<Tab> tab;
    for (const Shared<PhanThuong>& each : missing) {
        // Ends the whole offer, even when other goods are missing too.
        if (each->Loai == LoaiPhanThuong::Food && TellSmallStore(each->Count)) return;
        const std::string code = each->Loai == LoaiPhanThuong::Food ? "Food" : each->Name;
        names +=
            (names.empty() ? "" : ", ") + Format("{0} × {1}", GameConfig::GetDisplayName(code), each->Count);
        // The first item that a tab sells decides; later ones only add their names.
        if (!tab) tab = FindTab(*each);
    }
    if (missing.IsEmpty()) return Create();
    // Only the first item's sources are looked up. If they cannot be shown, the popup opens
    // without a tab.
    if (!tab && Popups::ShowItemSources(missing.First()->Name)) return;
    Create(L("GUI_Missing"_text, names));
    if (instance) instance->mTabShop = tab;
}

void GoToStorePopup::SetGUI(const std::string& notify) {
    if (notify.empty()) mTabShop = Tab::Store;
    // Compares translated texts, so a caller has to pass exactly this one to get the gem tab.
    if (notify == L("NotEnoughGem"_text)) mTabShop = Tab::Gem;
    NotifyLabel->text =
        (notify.empty() ? L("Mes_NotEnoughResource"_text) : notify) + "\n" + L("Mes_DoUWantGoToShop"_text);
}

void GoToStorePopup::OnYesBtnClick() {
    OpenShop(mTabShop);
    PopupManager::Instance()->CloseAllPopups();
}

void GoToStorePopup::Describe(Class<GoToStorePopup>& c) {
    c.Base<PopupBase>();
    FIELD(NotifyLabel).Needed();
    METHOD(OnYesBtnClick);
}
COMPONENT(GoToStorePopup);

}  // namespace rovane

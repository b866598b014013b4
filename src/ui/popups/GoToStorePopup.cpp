#include "ui/popups/GoToStorePopup.h"

#include "core/Texts.h"
#include "engine/widgets/Label.h"
#include "ui/ScreenManager.h"
#include "ui/popups/MessagePopup.h"
#include "ui/popups/PopupManager.h"

namespace rovane {

// Tabs of the shop.
constexpr int StoreTab = 2, GemTab = 3;

void GoToStorePopup::Create(const std::string& notify) {
    const Ref<GoToStorePopup> popup =
        Open({.isAlwaysOnTop = true, .keepsCloneName = true, .takesLayer = false});
    if (popup) popup->SetGUI(notify);
}

void GoToStorePopup::SetGUI(const std::string& notify) {
    if (notify.empty()) mTabShop = StoreTab;
    if (notify == L("NotEnoughGem")) mTabShop = GemTab;
    NotifyLabel->text =
        (notify.empty() ? L("Mes_NotEnoughResource") : notify) + "\n" + L("Mes_DoUWantGoToShop");
}

void GoToStorePopup::OnYesBtnClick() {
    ScreenManager::setScreen(GAME_SCREEN::ShopScreen);
    const Ref<GameScreen> shop = ScreenManager::instance().GetScreen(GAME_SCREEN::ShopScreen, false);
    if (shop && mTabShop >= 0) shop->GetObject().Send("SetTab", mTabShop, true);
    PopupManager::Instance()->CloseAllPopups();
    if (!shop) SayNotYet();
}

void GoToStorePopup::Describe(Class<GoToStorePopup>& c) {
    c.Base<PopupBase>();
    FIELD(NotifyLabel).Needed();
    METHOD(OnYesBtnClick);
}
COMPONENT(GoToStorePopup);

}  // namespace rovane

#include "ui/popups/GoToStorePopup.h"

#include "core/CodeName.h"
#include "core/Texts.h"
#include "engine/widgets/Label.h"
#include "ui/popups/PopupManager.h"
#include "ui/tools/OpenShop.h"

namespace rovane {

void GoToStorePopup::Create(const std::string& notify) {
    const Ref<GoToStorePopup> popup =
        Open({.isAlwaysOnTop = true, .keepsCloneName = true, .takesLayer = false});
    if (popup) popup->SetGUI(notify);
}

void GoToStorePopup::SetGUI(const std::string& notify) {
    if (notify.empty()) mTabShop = Tab::Store;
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

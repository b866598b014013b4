/*
 * Fills the radio tower's part of the building panel with the gem price of a call, and leads its
 * buttons to the tower's screen and the radio popup. The price is worked out only in Show, so a
 * megaphone gained later changes nothing until Show is called again.
 */
#include "base/radio/GUIRadioTowerContainer.h"

#include <algorithm>

#include "base/radio/RadioPopup.h"
#include "core/Host.h"
#include "data/GameConfig.h"
#include "data/config/OtherConfig.h"
#include "data/player/WeaponData.h"
#include "engine/widgets/Label.h"
#include "profile/Session.h"
#include "profile/UserInfo.h"
#include "ui/views/BaseMapView.h"

namespace rovane {

static bool HasMegaphone() {
    return std::ranges::any_of(User().ListVPTT, [](const Shared<VPTTData>& each) {
        // The list can hold other items too; only those that call people count, and only while at
        // least one is left.
        return each->Quantity > 0 && GameConfig::GetLoudspeakerSurvivors(each->Name) > 0;
    });
}

void GUIRadioTowerContainer::Show() {
    if (const Shared<OtherConfig::RadioConfig> radio = Single<GameConfig>().OtherCfg->RadioCfg)
        GemLabel->text = std::to_string(radio->GemCall);
    GemLabel->GetObject().SetActive(!HasMegaphone());  // then a call costs nothing
}

void GUIRadioTowerContainer::OnUpgradeBtnClick() {
    if (const Ref<BaseMapView> hub = BaseMapView::Find()) hub->HideBuildingPanel();
    ScreenManager::setScreen(GAME_SCREEN::RadioTowerScreen);
}

void GUIRadioTowerContainer::OnCallBtnClick() {
    // 0 means that nobody is missing, so the popup opens without its warning.
    RadioPopup::Create(0);
}

void GUIRadioTowerContainer::Describe(Class<GUIRadioTowerContainer>& c) {
    FIELD(GemLabel).Needed();
    METHOD(OnUpgradeBtnClick);
    METHOD(OnCallBtnClick);
}
COMPONENT(GUIRadioTowerContainer);

}  // namespace rovane

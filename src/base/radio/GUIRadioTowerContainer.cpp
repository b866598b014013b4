#include "base/radio/GUIRadioTowerContainer.h"

#include "base/radio/RadioPopup.h"
#include "core/Host.h"
#include "data/GameConfig.h"
#include "data/config/OtherConfig.h"
#include "engine/widgets/Label.h"
#include "ui/views/BaseMapView.h"

namespace rovane {

void GUIRadioTowerContainer::Show() {
    if (const Shared<OtherConfig::RadioConfig> radio = Single<GameConfig>().OtherCfg->RadioCfg)
        GemLabel->text = std::to_string(radio->GemCall);
}

void GUIRadioTowerContainer::OnUpgradeBtnClick() {
    if (const Ref<BaseMapView> hub = BaseMapView::Find()) hub->HideBuildingPanel();
    ScreenManager::setScreen(GAME_SCREEN::RadioTowerScreen);
}

void GUIRadioTowerContainer::OnCallBtnClick() {
    RadioPopup::Create(0);
}

void GUIRadioTowerContainer::Describe(Class<GUIRadioTowerContainer>& c) {
    FIELD(GemLabel).Needed();
    METHOD(OnUpgradeBtnClick);
    METHOD(OnCallBtnClick);
}
COMPONENT(GUIRadioTowerContainer);

}  // namespace rovane

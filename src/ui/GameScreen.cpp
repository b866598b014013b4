#include "ui/GameScreen.h"

#include "ui/ScreenManager.h"
#include "ui/popups/PopupManager.h"

namespace rovane {

void GameScreen::OnActive() {
    if (isFirstTimeInitialized) return;
    isFirstTimeInitialized = true;
    firstTimeInit();
}

void GameScreen::RemoveAllRectCollider() {
    ScreenManager::instance().ListRect = List<RectItem>::Empty();
}

void GameScreen::OnComeBack() {
    ScreenManager::goBack();
}

void GameScreen::OnFrame() {
    if (backKey.IsTouched()) OnAndroidBackBtnTouch();
}

void GameScreen::OnAndroidBackBtnTouch() {
    const Ref<PopupManager> popups = PopupManager::Instance();
    if (popups && (popups->HasOpenPopup() || popups->IsBackKeyUsed())) return;
    if (!ClosePanel()) OnComeBack();
}

void GameScreen::Describe(Class<GameScreen>& c) {
    METHOD(OnComeBack);
}
COMPONENT(GameScreen);

}  // namespace rovane

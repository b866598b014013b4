/*
 * Gives full screens their common behaviour: a setup that runs once, and a back key that closes an
 * open panel before it leaves the screen.
 */
#include "ui/GameScreen.h"

#include "engine/widgets/TapSound.h"
#include "ui/ScreenManager.h"

namespace rovane {

void GameScreen::OnActive() {
    if (isFirstTimeInitialized) return;
    // Set before the call, so a nested OnActive does not set up twice.
    isFirstTimeInitialized = true;
    firstTimeInit();
}

void GameScreen::RemoveAllRectCollider() {
    ScreenManager::instance().ListRect = List<RectItem>::Empty();
}

void GameScreen::OnComeBack() {
    ScreenManager::goBack();
}

void GameScreen::OnAndroidBackBtnTouch() {
    TapSound::Play();  // the key stands for a button
    if (!ClosePanel()) OnComeBack();
}

void GameScreen::Describe(Class<GameScreen>& c) {
    METHOD(OnComeBack);
}
COMPONENT(GameScreen);

}  // namespace rovane

/*
 * Adds up what a rise in level brings, shows the gems and the further headquarters levels, and
 * logs the gems as income. The popup then waits for its turn, hidden during a battle or while
 * another popup is in the way. Other code opens it and asks about it through the two answers at
 * the end.
 */
#include "player/UserLevelUpPopup.h"

#include "core/Format.h"
#include "core/Host.h"
#include "data/GameConfig.h"
#include "data/PhanThuong.h"
#include "engine/widgets/Label.h"
#include "net/AnalyticsTracker.h"
#include "ui/popups/PopupManager.h"
#include "ui/views/BaseMapView.h"
#include "ui/views/Popups.h"

namespace rovane {

/// The service credits them by itself.
static std::int64_t CountGems(int oldLevel, int newLevel) {
    std::int64_t gems = 0;
    // Begins after the old level: a rise from 3 to 5 counts the rewards of 4 and 5. Without a rise
    // the sum is 0.
    for (int level = oldLevel + 1; level <= newLevel; ++level)
        for (const Shared<PhanThuong>& reward : Single<GameConfig>().GetLevelUpReward(level))
            if (reward->Loai == LoaiPhanThuong::Gem) gems += reward->Count;
    return gems;
}

Ref<UserLevelUpPopup> UserLevelUpPopup::Create(int oldLevel, int newLevel) {
    const Ref<UserLevelUpPopup> popup = Open();
    if (!popup) return nullptr;
    const GameConfig& config = Single<GameConfig>();
    const std::int64_t gems = CountGems(oldLevel, newLevel);
    AnalyticsTracker::LogGoldIncome(gems, "LEVEL_UP");
    popup->lblGem->text = Format("+{0}", gems);
    // The difference between the two limits. If the limit is the same at both levels, it is 0 and
    // the row disappears.
    const int office = config.GetMaxHeadquartersLevel(newLevel) - config.GetMaxHeadquartersLevel(oldLevel);
    popup->lblHeadquaterLevel->text = Format("+{0}", office);
    popup->lblHeadquaterLevel->GetObject().GetParent()->SetActive(office > 0);  // its row
    if (popup->lblNewLevel) popup->lblNewLevel->text = std::to_string(newLevel);
    return popup;
}

// isShown keeps the last decision. A popup that is up and still free to be stays untouched;
// otherwise it is switched off and the question is asked anew.
void UserLevelUpPopup::AwaitTurn() {
    const bool isInBattle = ScreenManager::instance().CurrentScreen() == GAME_SCREEN::PlayScreen;
    const Ref<PopupManager> popups = PopupManager::Instance();
    if (isShown && !isInBattle && popups->IsFree(this)) return;  // a chest may open above it
    GetObject().SetActive(false);                                // or it would be in its own way
    isShown = !isInBattle && popups->IsFree();
    GetObject().SetActive(isShown);
}

void UserLevelUpPopup::OnBackBtnClick() {
    Close();
    if (const Ref<BaseMapView> base = BaseMapView::Find()) base->CheckOnActiveScreen();
}

void UserLevelUpPopup::Describe(Class<UserLevelUpPopup>& c) {
    c.Base<PopupBase>();
    FIELD(lblHeadquaterLevel).Needed();
    FIELD(lblGem).Needed();
    FIELD(lblNewLevel);
}
COMPONENT(UserLevelUpPopup);

// True as soon as the popup exists, even while AwaitTurn keeps it hidden.
static bool IsShown() {
    return bool(UserLevelUpPopup::instance);
}
ANSWERS(ShowLevelUp, &UserLevelUpPopup::Create);
ANSWERS(IsLevelUpShown, &IsShown);

}  // namespace rovane

#include "base/DropNotificationPopup.h"

#include <algorithm>
#include <cmath>

#include "app/ScreenSound.h"
#include "base/buildings/ButtonBuildingPanel.h"
#include "core/CodeName.h"
#include "core/Time.h"
#include "engine/render/Screen.h"
#include "engine/scene/Scenes.h"
#include "engine/tweens/TweenPosition.h"
#include "engine/widgets/Label.h"
#include "player/tutorial/TutorialPopup.h"
#include "ui/ScreenManager.h"
#include "ui/popups/MessagePopup.h"
#include "ui/popups/NetworkLoadingPopup.h"
#include "ui/popups/PopupManager.h"
#include "ui/views/Popups.h"

namespace rovane {

ANSWERS(ShowNotice, &DropNotificationPopup::Create);
ANSWERS(IsBelowFree, &DropNotificationPopup::IsBelowFree);

void DropNotificationPopup::Create(const std::string& txt, float delayTime) {
    const Ref<DropNotificationPopup> popup = Open<DropNotificationPopup>({.isAlwaysOnTop = true});
    if (!popup) return;
    popup->MessageLabel->text = txt;
    popup->ShowTime = delayTime + popup->tweenTime;
    popup->containerMessage->SetLocalPosition(FromBorder(popup->initPos));
}

/// One that does not pass by itself. The guide speaks over any screen, which keeps its counters.
static bool IsPopupOpen() {
    const Ref<PopupManager> popups = PopupManager::Instance();
    return popups && std::ranges::any_of(popups->GetOpen(), [](const Ref<PopupBase>& popup) {
               return popup && popup->GetObject().IsActive() &&
                      !popup->GetObject().Get<DropNotificationPopup>() &&
                      !popup->GetObject().Get<TutorialPopup>() && !popup->GetObject().Get<MessagePopup>() &&
                      !popup->GetObject().Get<NetworkLoadingPopup>();
           });
}

/// Only a view of the world has room there, and not while somebody speaks or the build menu lies over it.
bool DropNotificationPopup::IsBelowFree() {
    const GAME_SCREEN screen = ScreenManager::instance().CurrentScreen();
    const bool isWorld = screen == GAME_SCREEN::BaseMapScreen || screen == GAME_SCREEN::MapScreen ||
                         screen == GAME_SCREEN::PlayScreen;
    const Ref<GameScreen> shown = ScreenManager::Find<GameScreen>(screen);
    const bool isTelling = shown && shown->IsTelling();
    return isWorld && !isTelling && !IsPopupOpen() && !Scenes::Find<TutorialPopup>() &&
           !Scenes::Find<ButtonBuildingPanel>();
}

Vec3 DropNotificationPopup::FindHome() const {
    if (IsBelowFree()) return dropPos;
    if (IsPopupOpen()) return popupDropPos;
    const GAME_SCREEN screen = ScreenManager::instance().CurrentScreen();
    const bool isDesk = screen == GAME_SCREEN::ArenaScreen || screen == GAME_SCREEN::MailScreen ||
                        screen == GAME_SCREEN::ShopScreen;
    return isDesk ? deskDropPos : roomDropPos;
}

/// Below those that hang there already.
void DropNotificationPopup::FindPlace() {
    const List<Ref<DropNotificationPopup>> all = Scenes::FindAll<DropNotificationPopup>();
    int free = 0;
    while (std::ranges::any_of(all, [free](const auto& each) { return each->place == free; })) ++free;
    place = free;
}

void DropNotificationPopup::Drop() {
    constexpr float height = 72;
    const Vec3 first = FromBorder(FindHome());
    const Vec3 goal =
        first - Vec3(0, std::copysign(height, first.y) * float(place), 0);  // towards the middle
    if (goal == target) return;
    const bool isOtherSide = goal.y * target.y <= 0;  // it never crosses the picture
    target = goal;
    if (isOtherSide) containerMessage->SetLocalPosition(GetOutside());
    TweenPosition::Begin(containerMessage, tweenTime, goal)->ignoresTimeScale = true;
}

void DropNotificationPopup::OnFrame() {
    // The base is back before the player has left a battle's result: what happened at home can wait.
    if (place < 0 && ScreenManager::instance().CurrentScreen() == GAME_SCREEN::PlayScreen) return;
    if (place < 0) {
        FindPlace();
        ScreenSound::Play("GUI_Done"_sound);
    }
    if (!isLeaving) Drop();
    ShowTime -= Time::UnscaledDelta();
    if (ShowTime > 0) return;
    if (isLeaving) return Close();
    isLeaving = true;
    ShowTime = tweenTime;
    TweenPosition::Begin(containerMessage, tweenTime, GetOutside())->ignoresTimeScale = true;
}

/// Beyond the border that it hangs at.
Vec3 DropNotificationPopup::GetOutside() const {
    return {target.x, std::copysign(FromBorder(initPos).y, target.y), 0};
}

/// On a tablet, too, it hangs as far from the border as the template says.
Vec3 DropNotificationPopup::FromBorder(Vec3 place) {
    const float higher = Screen::GetCanvasSize().y - Screen::CanvasHeight;
    return place + Vec3(0, std::copysign(higher / 2, place.y), 0);
}

void DropNotificationPopup::Describe(Class<DropNotificationPopup>& c) {
    c.Base<PopupBase>();
    FIELD(MessageLabel).Needed();
    FIELD(containerMessage).Needed();
    FIELD(initPos);
    FIELD(dropPos);
    FIELD(popupDropPos);
    FIELD(deskDropPos);
    FIELD(roomDropPos);
    FIELD(tweenTime);
}
COMPONENT(DropNotificationPopup);

}  // namespace rovane

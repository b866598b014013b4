/*
 * Fills the panels of two huts with their counts and leads the player on to a hut's screen or to
 * the world map. The scouting panel works out its numbers anew from the day's record on each Show,
 * and its frame hook repeats Show for as long as a wait is running. The scavenger panel counts its
 * teams only when it is shown or its map button is pressed.
 */
#include "worldmap/HutPanels.h"

#include "core/CodeName.h"
#include "core/Host.h"
#include "core/Texts.h"
#include "data/BuildingKey.h"
#include "data/GameConfig.h"
#include "data/config/OtherConfig.h"
#include "data/player/DailyMissionInfo.h"
#include "data/player/ListUserChapter.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Slider.h"
#include "profile/Session.h"
#include "profile/UserInfo.h"
#include "ui/popups/MessagePopup.h"
#include "ui/views/BaseMapView.h"
#include "worldmap/MapLookups.h"
#include "worldmap/MapScreen.h"
#include "worldmap/forays/ForayCharges.h"

namespace rovane {

// The list is built again only when the map screen already holds a chapter; without one, switching
// the screen is all that happens.
static void ShowMap() {
    ScreenManager::setScreen(GAME_SCREEN::MapScreen);
    const Ref<MapScreen> map = ScreenManager::Find<MapScreen>();
    if (map && map->mChapterData) map->InitListScene(map->mChapterData->Idx, "", false);
}

static const OtherConfig& GetConfig() {
    return *Single<GameConfig>().OtherCfg;
}

// --- the scouting hut

void GUIForeyContainer::Show() {
    const Shared<DailyActivity> activity = User().GetDailyActivity();
    if (!activity) return;
    const ForayCharges charges = ForayCharges::OfFood(*activity);
    const double rest = charges.GetRest().TotalSeconds();
    lbScout->text = Format("Scout {0}/{1}", charges.left, charges.most);
    lbTime->text = charges.GetRestText();
    isUpdateTime = rest > 0;
    progressBar->GetObject().SetActive(isUpdateTime);
    // The bar fills as the wait runs down: of a cool-down of 600 seconds with 150 left, 450 / 600
    // = 0.75 is done.
    if (isUpdateTime) progressBar->Set(float(charges.coolDown - rest) / float(charges.coolDown));
}

void GUIForeyContainer::OnFrame() {
    // The flag starts out true, so the panel fills itself on the first beat. Show clears it once
    // no wait is left, which ends the refresh.
    if (isUpdateTime && curTime.IsDue()) Show();
}

void GUIForeyContainer::btnInfoOnClick() {
    BaseMapView::HidePanel();
    // Without the hut the panel still closes, but no screen follows.
    if (User().FindBuilding("B_ScoutingHut"_building))
        ScreenManager::setScreen(GAME_SCREEN::ScoutingHutScreen);
}

void GUIForeyContainer::btnLocationOnClick() {
    BaseMapView::HidePanel();
    ShowMap();
}

void GUIForeyContainer::Describe(Class<GUIForeyContainer>& c) {
    FIELD(lbScout).Needed();
    FIELD(lbTime).Needed();
    FIELD(progressBar).Needed();
    METHOD(Show);
    METHOD(btnInfoOnClick);
    METHOD(btnLocationOnClick);
}
COMPONENT(GUIForeyContainer);

// --- the scavenger hut

void GUIScavengerLocation::Show() {
    lbScavenge->text = L("GUI_Deploy_Scaven"_text, CountScavengingTeams(), GetConfig().MaxScavengeDeploy);
}

void GUIScavengerLocation::btnInfoOnClick() {
    BaseMapView::HidePanel();
    ScreenManager::setScreen(GAME_SCREEN::ScavengerHutScreen);
}

void GUIScavengerLocation::btnLocationOnClick() {
    if (CountScavengingTeams() > GetConfig().MaxScavengeDeploy)
        return MessagePopup::Create(L("GUI_MaxScavenge"_text));
    ShowMap();
}

void GUIScavengerLocation::Describe(Class<GUIScavengerLocation>& c) {
    FIELD(lbScavenge).Needed();
    METHOD(Show);
    METHOD(btnSelectLocationClick);
    METHOD(btnInfoOnClick);
    METHOD(btnLocationOnClick);
}
COMPONENT(GUIScavengerLocation);

}  // namespace rovane

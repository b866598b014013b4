/*
 * Carries out the effects that the player's actions have outside his own data, by handing each
 * call to the part of the game that can do it: ScreenManager and its gadgets, Popups, the base map
 * view, ServerApiClient or AnalyticsTracker. No state is kept between calls, so gadgets and views
 * are looked up anew each time. ServerApiClient::OnCreate gives the single instance to the
 * session, and only from then on do the session's effects arrive here.
 */
#include "net/GameEffects.h"

#include "app/BaseManager.h"
#include "core/Texts.h"
#include "data/GameConfig.h"
#include "engine/scene/Scenes.h"
#include "net/AnalyticsTracker.h"
#include "net/ServerApiClient.h"
#include "profile/Session.h"
#include "ui/Gadget.h"
#include "ui/popups/GoToStorePopup.h"
#include "ui/views/BaseMapView.h"
#include "ui/views/Popups.h"

namespace rovane {

// --- what is shown

bool GameEffects::IsBaseMapCurrent() const {
    // The view itself is asked, whereas the workshop below is recognised by ScreenManager's
    // current screen.
    return BaseMapView::IsShown();
}

bool GameEffects::IsVehicleWorkshopCurrent() const {
    return ScreenManager::instance().CurrentScreen() == GAME_SCREEN::VehicleWorkshopScreen;
}

void GameEffects::ShowBaseMap() {
    ScreenManager::setScreen(GAME_SCREEN::BaseMapScreen);
}

// A gadget may be missing, and then nothing is refreshed. The figures are taken from the session's
// user at this moment, so a caller must change the user first and refresh afterwards.
static void Refresh(const Ref<Gadget>& gadget, bool isAnimated) {
    if (gadget) gadget->UpdateInfo(Single<Session>().user, isAnimated);
}

void GameEffects::RefreshTopBar(bool isAnimated) {
    Refresh(ScreenManager::instance().gadgetPanelTop, isAnimated);
}

void GameEffects::RefreshSurvivorGadget() {
    // The caller has no say in the animation here: this gadget is updated without it.
    Refresh(ScreenManager::instance().gadgetSurvivor, false);
}

void GameEffects::RefreshLevelGadget(bool isAnimated) {
    Refresh(ScreenManager::instance().gadgetUserLevel, isAnimated);
}

void GameEffects::PreloadBannerPictures() {
    // Without a BaseManager in the scene the request is dropped, not kept for later.
    if (const Ref<BaseManager> app = Scenes::Find<BaseManager>()) app->PreloadBannerTextures();
}

// --- popups

void GameEffects::ShowNotice(const std::string& key, const std::string& code) {
    // Callers pass the raw code: its display name is looked up first and then put into the text
    // found under the key. The notice is given two seconds.
    constexpr float seconds = 2;
    Popups::ShowNotice(L(key, GameConfig::GetDisplayName(code)), seconds);
}

void GameEffects::OfferStore(const std::string& key) {
    GoToStorePopup::Create(L(key));
}

// The list itself goes to the popup, where OfferStore hands over a finished text; the argument's
// type picks the overload of Create.
void GameEffects::OfferGoods(const List<Shared<PhanThuong>>& missing) {
    GoToStorePopup::Create(missing);
}

bool GameEffects::IsLevelUpShown() const {
    return Popups::IsLevelUpShown();
}

void GameEffects::ShowLevelUp(int oldLevel, int newLevel) {
    Popups::ShowLevelUp(oldLevel, newLevel);
}

void GameEffects::ShowBan(const std::string& message) {
    Popups::ShowBan(message);
}

// --- the home base

void GameEffects::RefreshAllBuildings() {
    // The base map view exists only at times. The reference is held in a local for the check and
    // the call, and an effect that finds no view is lost. The other base effects below follow the
    // same pattern.
    if (const Ref<BaseMapView> base = BaseMapView::Find()) base->RefreshAllBuildings();
}

void GameEffects::CelebrateBuilding(const std::string& id) {
    if (const Ref<BaseMapView> base = BaseMapView::Find()) base->CelebrateBuilding(id);
}

void GameEffects::SpawnEffectSurGate(int count) {
    if (const Ref<BaseMapView> base = BaseMapView::Find()) base->SpawnEffectSurGate(count);
}

void GameEffects::SpawnEffectCrops(int food, int fields) {
    if (const Ref<BaseMapView> base = BaseMapView::Find()) base->SpawnEffectCrops(food, fields);
}

void GameEffects::RunBaseMapChecks() {
    if (const Ref<BaseMapView> base = BaseMapView::Find()) base->CheckOnActiveScreen();
}

// --- the tutorial

std::string GameEffects::GetOpenTutorial() const {
    return Popups::GetTutorialStep();
}

void GameEffects::OpenTutorial(const std::string& step) {
    Popups::OpenTutorial(step);
}

void GameEffects::CompleteOpenTutorial() {
    Popups::CompleteTutorial();
}

void GameEffects::CloseTutorial() {
    Popups::CloseTutorial();
}

// --- the service

void GameEffects::RequestSections(const List<std::string>& keys) {
    // No check for null as with the views: Instance() makes the client if there is none yet.
    ServerApiClient::Instance()->GetUserInfo(keys, false);
}

void GameEffects::SendTutorialStep(const std::string& step) {
    // While an UpdateTut request is unanswered, ServerApiClient keeps the player's own CurTut over
    // the one in a reply, so an older reply cannot set the lessons back.
    ServerApiClient::Instance()->UpdateTut(step);
}

// --- analytics

void GameEffects::SetUserLevel(int level) {
    // From here on the arguments pass through unchanged. A new measure needs its method in
    // Effects, in this class and in AnalyticsTracker.
    AnalyticsTracker::SetUserLevel(level);
}

void GameEffects::SetHQLevel(int level) {
    AnalyticsTracker::SetHQLevel(level);
}

void GameEffects::SetGrindTotal(int forays) {
    AnalyticsTracker::SetGrindTotal(forays);
}

void GameEffects::SetGrindAvg(int foraysPerDay) {
    AnalyticsTracker::SetGrindAvg(foraysPerDay);
}

void GameEffects::SetCampaignMax(int mapNumber) {
    AnalyticsTracker::SetCampaignMax(mapNumber);
}

void GameEffects::SetCrews(int capacity) {
    AnalyticsTracker::SetCrews(capacity);
}

void GameEffects::SetLevelSum(int score) {
    AnalyticsTracker::SetLevelSum(score);
}

void GameEffects::SetDayOld(int days) {
    AnalyticsTracker::SetDayOld(days);
}

void GameEffects::LogLevelUp(int level) {
    AnalyticsTracker::LogLevelUp(level);
}

void GameEffects::LogTutorialStep(const std::string& step, const std::string& description) {
    AnalyticsTracker::LogTutorialStep(step, description);
}

void GameEffects::LogGoldOutcome(int gems, const std::string& spentOn) {
    AnalyticsTracker::LogGoldOutcome(gems, spentOn);
}

void GameEffects::LogFoodOutcomeBuilding(std::int64_t food) {
    // The amount stays 64 bits wide on its way. What the food was spent on is told by the choice
    // of method, not by a parameter.
    AnalyticsTracker::LogFoodOutcomeBuilding(food);
}

void GameEffects::LogFoodOutcomeWeapon(std::int64_t food) {
    AnalyticsTracker::LogFoodOutcomeWeapon(food);
}

void GameEffects::LogFoodOutcomeVehicle(std::int64_t food) {
    AnalyticsTracker::LogFoodOutcomeVehicle(food);
}

void GameEffects::LogFastCraft(int gems, double seconds) {
    AnalyticsTracker::LogFastCraft(gems, seconds);
}

void GameEffects::LogFastUpgrade(int gems, double seconds) {
    AnalyticsTracker::LogFastUpgrade(gems, seconds);
}

}  // namespace rovane

/*
 * Links the building screens with the kinds they show and fills them with the user's building of
 * that kind. One table serves both directions, from screen to kind and back. FindBuilding gets the
 * screen from the name of the object's class, so the derived screens need no lookup of their own.
 * SetGUI fills portrait and upgrade panel on activation; after that, OnFrame renews the portrait
 * when the building data changes.
 */
#include "base/buildings/BuildingScreen.h"

#include "base/BaseMapScreen.h"
#include "base/radio/RadioPopup.h"
#include "core/Host.h"
#include "data/BuildingKey.h"
#include "profile/Session.h"
#include "profile/UserInfo.h"
#include "ui/show/BuildingPortrait.h"
#include "workshop/VWUpgradeContainer.h"

namespace rovane {

// A kind that is missing here has no screen, and a screen that is missing finds no building.
static constexpr struct {
    GAME_SCREEN screen;
    const char* kind;
} kinds[] = {{GAME_SCREEN::RadioTowerScreen, "B_RadioTower"_building},
             {GAME_SCREEN::ScavengerHutScreen, "B_ScavengerHut"_building},
             {GAME_SCREEN::HeadquartersScreen, "B_Headquarters"_building},
             {GAME_SCREEN::ScoutingHutScreen, "B_ScoutingHut"_building},
             {GAME_SCREEN::FoodStorageScreen, "B_FoodStorage"_building},
             {GAME_SCREEN::TentScreen, "B_Tent"_building},
             {GAME_SCREEN::FarmScreen, "B_Farm"_building}};

std::string BuildingScreen::FindKind(GAME_SCREEN screen) {
    for (const auto& each : kinds)
        if (each.screen == screen) return each.kind;
    return "";
}

std::optional<GAME_SCREEN> BuildingScreen::FindScreen(const std::string& kind) {
    for (const auto& each : kinds)
        if (each.kind == kind) return each.screen;
    return {};
}

void BuildingScreen::OnActive() {
    GameScreen::OnActive();
    ScreenManager::ShowGadgets(ScreenManager::TopBar);
    SetGUI();
}

Shared<BuildingInfo> BuildingScreen::FindBuilding() const {
    // For instance, the class name RadioTowerScreen gives the enum value of that name, and the
    // table turns it into B_RadioTower. A new screen thus needs a class named like its enum value,
    // and a row above.
    const std::optional<GAME_SCREEN> screen = FromName<GAME_SCREEN>(GetClass().Name());
    return User().FindBuilding(screen ? FindKind(*screen) : std::string());
}

void BuildingScreen::SetGUI() {
    // Takes the present data as known, so that OnFrame reacts to later changes.
    buildings.Note();
    const Shared<BuildingInfo> info = FindBuilding();
    Portrait->Show(info);
    // Without a building the portrait is still told so, but the upgrade panel keeps what it had.
    if (info) UpgradeCont->SetGUI(info);
}

/// The panel looks after itself.
void BuildingScreen::OnFrame() {
    if (buildings.HasNews()) Portrait->Show(FindBuilding());
}

void BuildingScreen::Describe(Class<BuildingScreen>& c) {
    c.Base<GameScreen>();
    FIELD(Portrait).Needed();
    FIELD(UpgradeCont).Needed();
}

void RadioTowerScreen::OnTabCallClick() {
    RadioPopup::Create(0);
}

void RadioTowerScreen::Describe(Class<RadioTowerScreen>& c) {
    c.Base<BuildingScreen>();
    METHOD(OnTabCallClick);
}

void FarmScreen::OnTabPlantClick() {
    ScreenManager::setScreen(GAME_SCREEN::BaseMapScreen);
    // Looked up after the switch of screens, and skipped if there is no base map.
    if (const Ref<BaseMapScreen> hub = BaseMapScreen::Instance()) hub->SelectBuilding("B_FarmField"_building);
}

void FarmScreen::Describe(Class<FarmScreen>& c) {
    c.Base<BuildingScreen>();
    METHOD(OnTabPlantClick);
}

COMPONENT(ScavengerHutScreen);
COMPONENT(HeadquartersScreen);
COMPONENT(ScoutingHutScreen);
COMPONENT(FoodStorageScreen);
COMPONENT(TentScreen);
COMPONENT(RadioTowerScreen);
COMPONENT(FarmScreen);

}  // namespace rovane

/*
 * Declares the shared screen for a single building and one small class for each kind that has such
 * a screen. The classes differ mainly by name, and that name leads the base class to the building.
 * Two of them add a button that leads on, to a popup or to the fields on the base.
 */
#pragma once

#include <optional>

#include "ui/ScreenManager.h"
#include "ui/tools/SectionWatch.h"

namespace rovane {

class BuildingPortrait;
class VWUpgradeContainer;
struct BuildingInfo;

/// Shows one building of the home base from near, and the panel that upgrades it.
class BuildingScreen : public GameScreen {
public:
    static std::string FindKind(GAME_SCREEN screen);  // empty: that screen shows no building
    // No value for a kind without a screen, such as B_FarmField.
    static std::optional<GAME_SCREEN> FindScreen(const std::string& kind);

    void OnActive() override;
    void SetGUI();
    void OnFrame() override;

    static void Describe(Class<BuildingScreen>& c);

private:
    // Null when the user has no such building; looked up anew on each call.
    Shared<BuildingInfo> FindBuilding() const;

    Ref<BuildingPortrait> Portrait;
    Ref<VWUpgradeContainer> UpgradeCont;
    // SetGUI notes the state, OnFrame asks for news.
    SectionWatch buildings{Section::Building};
};

// Empty on purpose: renaming this class would cut its link to the enum value and so to its
// building.
class ScavengerHutScreen final : public BuildingScreen {
public:
    static void Describe(Class<ScavengerHutScreen>& c) { c.Base<BuildingScreen>(); }
};
class HeadquartersScreen final : public BuildingScreen {
public:
    static void Describe(Class<HeadquartersScreen>& c) { c.Base<BuildingScreen>(); }
};
class ScoutingHutScreen final : public BuildingScreen {
public:
    static void Describe(Class<ScoutingHutScreen>& c) { c.Base<BuildingScreen>(); }
};
class FoodStorageScreen final : public BuildingScreen {
public:
    static void Describe(Class<FoodStorageScreen>& c) { c.Base<BuildingScreen>(); }
};
class TentScreen final : public BuildingScreen {
public:
    static void Describe(Class<TentScreen>& c) { c.Base<BuildingScreen>(); }
};
class RadioTowerScreen final : public BuildingScreen {
public:
    void OnTabCallClick();
    static void Describe(Class<RadioTowerScreen>& c);
};
class FarmScreen final : public BuildingScreen {
public:
    void OnTabPlantClick();  // back to the base, to a field
    static void Describe(Class<FarmScreen>& c);
};

}  // namespace rovane

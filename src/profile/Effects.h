#pragma once

#include <cstdint>
#include <string>

#include "core/List.h"

namespace rovane {

struct PhanThuong;

/// What the player's actions set off beyond his data, and what they must know of it. The rules call these in
/// the order in which things happen. Here nothing does anything and nothing is open, as the service wants it;
/// the game overrides all. What does not exist at the moment, like a screen, is skipped.
class Effects {
public:
    virtual ~Effects() = default;

    // --- What is shown
    virtual bool IsBaseMapCurrent() const { return false; }
    virtual bool IsVehicleWorkshopCurrent() const { return false; }
    virtual void ShowBaseMap() {}
    virtual void RefreshTopBar(bool /*isAnimated*/) {}
    virtual void RefreshSurvivorGadget() {}
    virtual void RefreshLevelGadget(bool /*isAnimated*/) {}
    virtual void PreloadBannerPictures() {}  // those that the shop needs and that are not here yet

    // --- Popups; a key stands for its text in the player's language
    /// Drops in for two seconds; the text has the thing's display name as {0}.
    virtual void ShowNotice(const std::string& /*key*/, const std::string& /*code*/) {}
    virtual void OfferStore(const std::string& /*key*/) {}
    /// So much of each is missing: names it, and shows where to get it.
    virtual void OfferGoods(const List<Shared<PhanThuong>>& /*missing*/) {}
    virtual bool IsLevelUpShown() const { return false; }
    virtual void ShowLevelUp(int /*oldLevel*/, int /*newLevel*/) {}
    virtual void ShowBan(const std::string& /*message*/) {}  // from there one can only quit

    // --- The home base
    virtual void RefreshAllBuildings() {}
    /// Celebrates it, now or when the base is shown next.
    virtual void CelebrateBuilding(const std::string& /*id*/) {}
    virtual void SpawnEffectSurGate(int /*count*/) {}
    virtual void SpawnEffectCrops(int /*food*/, int /*fields*/) {}  // of each field
    /// Runs what waits for the base to be shown, the next step of the tutorial among it.
    virtual void RunBaseMapChecks() {}

    // --- The tutorial's overlay
    virtual std::string GetOpenTutorial() const { return {}; }  // its step; empty: none is open
    virtual void OpenTutorial(const std::string& /*step*/) {}   // in place of an open one; can be skipped
    virtual void CompleteOpenTutorial() {}  // moves `CurTut` on and tells the service; it stays open
    virtual void CloseTutorial() {}

    // --- The service
    virtual void RequestSections(const List<std::string>& /*keys*/) {}
    virtual void SendTutorialStep(const std::string& /*step*/) {}

    // --- Analytics: what describes the player ...
    virtual void SetUserLevel(int) {}
    virtual void SetHQLevel(int) {}
    virtual void SetGrindTotal(int) {}
    virtual void SetGrindAvg(int) {}
    virtual void SetCampaignMax(int) {}
    virtual void SetCrews(int) {}
    virtual void SetLevelSum(int) {}
    virtual void SetDayOld(int) {}
    // ... and what he does.
    virtual void LogLevelUp(int /*level*/) {}
    virtual void LogTutorialStep(const std::string& /*step*/, const std::string& /*description*/) {}
    virtual void LogGoldOutcome(int /*gems*/, const std::string& /*spentOn*/) {}
    virtual void LogFoodOutcomeBuilding(std::int64_t /*food*/) {}
    virtual void LogFoodOutcomeWeapon(std::int64_t /*food*/) {}
    virtual void LogFoodOutcomeVehicle(std::int64_t /*food*/) {}
    virtual void LogFastCraft(int /*gems*/, double /*seconds*/) {}
    virtual void LogFastUpgrade(int /*gems*/, double /*seconds*/) {}
};

}  // namespace rovane

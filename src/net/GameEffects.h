/*
 * Declares the game's side of the Effects interface, so that code holding an Effects can set off
 * screens, popups, requests and analytics without including their headers. The class has no
 * fields: each call is passed on at once, and what it needs is found at that moment. The session
 * gets the one instance from ServerApiClient::OnCreate.
 */
#pragma once

#include <cstdint>

#include "profile/Effects.h"

namespace rovane {

/// What the player's actions set off in the game: screens, popups, the tutorial, requests and analytics.
class GameEffects final : public Effects {
public:
    bool IsBaseMapCurrent() const override;
    bool IsVehicleWorkshopCurrent() const override;
    void ShowBaseMap() override;
    void RefreshTopBar(bool isAnimated) override;
    void RefreshSurvivorGadget() override;
    void RefreshLevelGadget(bool isAnimated) override;
    void PreloadBannerPictures() override;

    // The key names a text, the code something whose display name is filled into that text.
    void ShowNotice(const std::string& key, const std::string& code) override;
    void OfferStore(const std::string& key) override;
    void OfferGoods(const List<Shared<PhanThuong>>& missing) override;
    bool IsLevelUpShown() const override;
    void ShowLevelUp(int oldLevel, int newLevel) override;
    void ShowBan(const std::string& message) override;

    // This group needs the base map view and has no effect while there is none. A caller is not
    // told, as nothing is returned.
    void RefreshAllBuildings() override;
    void CelebrateBuilding(const std::string& id) override;
    void SpawnEffectSurGate(int count) override;
    void SpawnEffectCrops(int food, int fields) override;
    void RunBaseMapChecks() override;

    std::string GetOpenTutorial() const override;
    void OpenTutorial(const std::string& step) override;
    void CompleteOpenTutorial() override;
    void CloseTutorial() override;

    // An empty list makes the same call as ServerApiClient::AskForNews, which is meant to bring
    // what has changed since the last answer taken over.
    void RequestSections(const List<std::string>& keys) override;
    void SendTutorialStep(const std::string& step) override;

    // A part of what AnalyticsTracker offers: gold spent is here, for instance, but gold received
    // is not.
    void SetUserLevel(int level) override;
    void SetHQLevel(int level) override;
    void SetGrindTotal(int forays) override;
    void SetGrindAvg(int foraysPerDay) override;
    void SetCampaignMax(int mapNumber) override;
    void SetCrews(int capacity) override;
    void SetLevelSum(int score) override;
    void SetDayOld(int days) override;
    void LogLevelUp(int level) override;
    void LogTutorialStep(const std::string& step, const std::string& description) override;
    void LogGoldOutcome(int gems, const std::string& spentOn) override;
    void LogFoodOutcomeBuilding(std::int64_t food) override;
    void LogFoodOutcomeWeapon(std::int64_t food) override;
    void LogFoodOutcomeVehicle(std::int64_t food) override;
    void LogFastCraft(int gems, double seconds) override;
    void LogFastUpgrade(int gems, double seconds) override;
};

}  // namespace rovane

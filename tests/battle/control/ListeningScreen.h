/*
 * Stands in for the battle's screen in tests and turns chosen reports into plain text. Results,
 * refusals, food and lost vehicles go into one list in the order in which they arrive, so a test
 * can compare the whole course at once. Calls that only change the picture do nothing, and those
 * that should return an object or a place return none.
 */
#pragma once

#include "battle/BattleScreen.h"
#include "core/Format.h"
#include "engine/scene/Scenes.h"

namespace rovane {

/// A battle's screen that shows nothing and remembers what it was told of the battle's course.
class ListeningScreen final : public BattleScreen {
public:
    std::vector<std::string> heard;
    // Floating texts are only counted and stay out of heard, where they would upset exact
    // comparisons.
    int poolTexts = 0;

    void OnCreate() override {  // in place of the game's own
        // Other screens are switched off and not destroyed, so references to them stay valid.
        // Leaving out this one matters, as the search finds it too.
        for (const Ref<BattleScreen>& other : Scenes::FindAll<BattleScreen>())
            if (other.Get() != this) other->GetObject().SetActive(false);
    }
    void OnStartGame() override { heard.push_back("start"); }
    void ShowResult(bool isWin, int casualties, LoseType loseType) override {
        heard.push_back(Format("{0}, {1} dead, {2}", isWin ? "won" : "lost", casualties, NameOf(loseType)));
    }
    void OnZombieHaveResources(const Ref<Object>&, int food) override {
        heard.push_back(Format("{0} food", food));
    }
    void OnVehicleDie(int lost, const std::string& id) override {
        // The text names the id first although it is the second argument: 1 and "2" become
        // "vehicle 2, 1 lost".
        heard.push_back(Format("vehicle {0}, {1} lost", id, lost));
    }

    void AddPoolText(const std::string&, const Ref<Object>&, Color, EPoolTextSize, Vec3, int,
                     float) override {
        ++poolTexts;
    }
    // No bar is made, so code under test gets an empty reference here and must cope with it.
    Ref<Object> CreateHealthBar(const Ref<UnitHealth>&) override { return nullptr; }
    // The bare reason is stored without its place, so that a test can compare it directly with the
    // expected key.
    void ShowRefusal(const std::string& reason, Vec3) override { heard.push_back(reason); }
    void ShowGameMessage(const std::string&, float) override {}
    void HideGameMessage() override {}
    void SetZombieCount(int, int) override {}
    void OnZombieSpawn(int) override {}
    void OnZombieDie(int, const Ref<ZombieBase>&) override {}
    void OnFarm2ShowResource(const Ref<Object>&, const Shared<PhanThuong>&, int) override {}
    void OnSoldierDie() override {}
    void OnCrewChange(const std::string&, int) override {}
    void OnVehicleChangeHP(float, const std::string&) override {}
    void LockVehicle(const std::string&) override {}
    void UnLockVehicle(const std::string&) override {}
    void HideVehicle(const std::string&) override {}
    void UnHideVehicle(const std::string&) override {}
    void OnVehicleRepair(const std::string&, bool) override {}
    void On3DVehicleSelectedToGUI(const std::string&, bool) override {}
    void On3DSelectAllVehicle(const List<Ref<VehicleUnit>>&) override {}
    void ShowVehicleButtons(bool) override {}
    // Stays false even after ShowVehicleButtons(true), since that call keeps no state.
    bool AreVehicleButtonsShown() const override { return false; }
    void ShowTouchFiringMode(bool) override {}
    Ref<Object> CreateSpawnIndicator(const Ref<Object>&, bool, float) override { return nullptr; }
    Ref<Object> ShowIndicator(const IndicatorLook&, const Ref<Object>&) override { return nullptr; }
    void HideIndicator(const Ref<Object>&) override {}
    std::optional<Vec3> FindMarkedPlace(Vec2) const override { return {}; }
    void ShowMissionMessage(const Ref<MissionMessageHelper>&) override {}
    void RefreshMissionMessage(const Ref<MissionMessageHelper>&) override {}
    void HideMissionMessage(EMissionEndType) override {}
    static void Describe(Class<ListeningScreen>&) {}
};

}  // namespace rovane

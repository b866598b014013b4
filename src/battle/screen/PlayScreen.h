/*
 * Declares the screen through which a running battle shows itself. The battle calls the
 * BattleScreen overrides, grouped by what they concern: texts and signs over the fight, who lives
 * and dies, the vehicle bar, the goals. The private references name the panels, labels and
 * templates that serve those calls. Vehicles are named by ID strings throughout, so the bar must
 * already hold a button for an ID before a call about it can have an effect there.
 */
#pragma once

#include "battle/BattleScreen.h"

namespace rovane {

// Forward declarations are enough because these types appear here only inside Ref or as reference
// parameters. A member held by value would need the full header.
class GameManager;
class Label;
class MissionMessageContainer;
class PoolTextItem;
class SelectVehiclePlay;
class TouchFiringMode;
class Widget;
struct PoolTextLook;

/// What lies over a battle. It decides nothing: whatever the battle tells it goes to the panel, bar or pool
/// that shows it.
class PlayScreen final : public BattleScreen {
public:
    void OnActive() override;
    void OnDeactive() override;
    void OnAndroidBackBtnTouch() override {}  // nobody leaves a battle by accident

    void OnStartGame() override;
    // The arguments match ResultPopup::Create, which fills its reason and lesson labels from
    // loseType whether or not isWin is true.
    void ShowResult(bool isWin, int casualties, LoseType loseType) override;
    void OnPauseBattleClick();

    // --- Over the fight
    void AddPoolText(const std::string& text, const Ref<Object>& over, Color color, EPoolTextSize size,
                     Vec3 direction, int fontSize, float seconds) override;
    Ref<Object> CreateHealthBar(const Ref<UnitHealth>& health) override;
    void OnZombieHaveResources(const Ref<Object>& zombie, int food) override;
    void OnFarm2ShowResource(const Ref<Object>& place, const Shared<PhanThuong>& goods, int count) override;
    void ShowRefusal(const std::string& reason, Vec3 place) override;
    void ShowGameMessage(const std::string& text, float seconds) override;
    void HideGameMessage() override;
    Ref<Object> CreateSpawnIndicator(const Ref<Object>& place, bool showsDistance, float seconds) override;
    Ref<Object> ShowIndicator(const IndicatorLook& look, const Ref<Object>& place) override;
    void HideIndicator(const Ref<Object>& indicator) override;
    // An empty optional means that no marked place was found for the pixel, so test it before
    // using the position.
    std::optional<Vec3> FindMarkedPlace(Vec2 pixel) const override;

    // --- Who lives and dies
    void SetZombieCount(int zombies, int allies) override;
    void OnZombieSpawn(int zombies) override;
    void OnZombieDie(int zombies, const Ref<ZombieBase>& zombie) override;
    void OnSoldierDie() override;
    // SelectVehiclePlay::OnSoldierDied takes the same pair and treats a count below 1 as a lost
    // vehicle. With 1 or more its button can be tapped.
    void OnCrewChange(const std::string& vehicleId, int living) override;
    void OnVehicleDie(int vehiclesLost, const std::string& vehicleId) override;
    void OnVehicleChangeHP(float, const std::string&) override {}  // the bar over the vehicle shows it

    // --- The vehicle bar
    void LockVehicle(const std::string& vehicleId) override;
    void UnLockVehicle(const std::string& vehicleId) override;
    void HideVehicle(const std::string& vehicleId) override;
    void UnHideVehicle(const std::string& vehicleId) override;
    void OnVehicleRepair(const std::string& vehicleId, bool isRepairing) override;
    void On3DVehicleSelectedToGUI(const std::string& vehicleId, bool isBuilder) override;
    // With an empty list SelectVehiclePlay's method of this name clears the bar, the button for
    // all included.
    void On3DSelectAllVehicle(const List<Ref<VehicleUnit>>& vehicles) override;
    void ShowVehicleButtons(bool isShown) override;
    bool AreVehicleButtonsShown() const override;
    void ShowTouchFiringMode(bool isShown) override;
    void AddUserWeapon(const Ref<ManualWeaponAim>& weapon) override;

    // --- Goals
    void ShowMissionMessage(const Ref<MissionMessageHelper>& mission) override;
    void RefreshMissionMessage(const Ref<MissionMessageHelper>& mission) override;
    void HideMissionMessage(EMissionEndType end) override;

    static void Describe(Class<PlayScreen>& c);

private:
    void SetGUI();
    void Clear();
    void DisableAllMission();
    List<Ref<MissionMessageContainer>> GetMissionPanels() const;
    const Ref<MissionMessageContainer>& PanelOf(EMissionMessageType type) const;
    bool TakePlaceOfLast(const PoolTextLook& look, const Ref<Object>& over);
    void ShowGoals(bool areShown) const;
    Routine Shout(float seconds);
    void SpawnEffectAddResource(const Ref<Object>& over, int value, LoaiPhanThuong kind,
                                const std::string& itemName);

    Ref<Object> HudPanel;        // what follows units
    Ref<Object> IndicatorPanel;  // signs that lead somewhere
    Ref<Object> Controls;        // all that the player reads and taps
    Ref<SelectVehiclePlay> SelectVehicle;
    Ref<TouchFiringMode> TouchFiringGrp;
    Ref<MissionMessageContainer> MMContainerMessage, MMContainerUHealth, MMContainerTime, MMContainerRepair,
        MMContainerProtect, MMContainerBringAllVehicle, MMContainerKillZombie, MMContainerKillAllZomBie;
    Ref<Object> poolText, poolIndicator, poolSpawnIndicator, poolEffectAddResource,
        healthBar;  // templates
    Ref<Label> zombieLabel, allyLabel;
    Ref<Label> NumZombieLabel;  // both, for developers
    Ref<Object> PanelDebug;
    Ref<Label> lblGameMessage;
    List<Ref<Widget>> goalRoots = List<Ref<Widget>>::Empty();  // all goals hang below these
    Ref<Label> refusal;

    // An item despawns itself when its target is gone or its tween ends, and does not tell this
    // vector, so test an entry before using it. PoolTextItem::Shows compares size and target: a
    // Big number over a unit is no match for a Normal one over the same unit.
    std::vector<Ref<PoolTextItem>> numbers;  // damage; some may be gone
    Ref<GameManager> shownBattle;
    RoutineRef shouting;
};

}  // namespace rovane

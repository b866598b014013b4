#pragma once

#include <optional>

#include "core/Vec.h"
#include "data/Enums.h"
#include "engine/render/Atlas.h"
#include "ui/GameScreen.h"

namespace rovane {

class ManualWeaponAim;
class MissionMessageHelper;
class UnitHealth;
class VehicleUnit;
class ZombieBase;
struct PhanThuong;

ENUM(EPoolTextSize, ExtremeSmall, Small, Normal, Big, VeryBig)

/// What a mission asks for; each has its own panel.
ENUM(EMissionMessageType, Time, UnitHealth, Message, RepairVehicle, BringAllVehicle, KillZombie,
     KillAllZombie, ProtectVehicle)
ENUM(EMissionEndType, End, Complete, Fail)

/// A sign over a place, or at the screen's edge on the way there.
struct IndicatorLook {
    std::string message;
    std::string spriteName;  // empty: no icon
    Asset<Atlas> atlas;
    float spriteScale = 1;
    bool showsDistance = false;
};

/// What a battle tells its screen. Units, spawners and the controller know this much of it and go without
/// where there is none:
///
///     if (const Ref<BattleScreen> screen = BattleScreen::Find()) screen->SetZombieCount(12, 3);
class BattleScreen : public GameScreen {
public:
    static Ref<BattleScreen> Find();  // while it is shown
    /// Tells the player why his tap there does nothing. What scenes order in vain is not his business.
    static void Refuse(const std::string& reason, Vec3 place);

    /// A word that floats over a place: damage, a shout. Zeros mean the usual direction, size and time; a
    /// colour of zeros is white.
    virtual void AddPoolText(const std::string& text, const Ref<Object>& over, Color color = {0, 0, 0, 0},
                             EPoolTextSize size = EPoolTextSize::Normal, Vec3 direction = Vec3(0),
                             int fontSize = 0, float seconds = 0) = 0;
    /// A bar that follows the unit and its hit points as long as it is switched on; the unit's health keeps
    /// it.
    virtual Ref<Object> CreateHealthBar(const Ref<UnitHealth>& health) = 0;
    virtual void ShowRefusal(const std::string& reason, Vec3 place) = 0;
    virtual void ShowGameMessage(const std::string& text, float seconds) = 0;
    virtual void HideGameMessage() = 0;

    virtual void OnStartGame() = 0;  // also when a vehicle of the scene itself has joined
    virtual void ShowResult(bool isWin, int casualties, LoseType loseType) = 0;  // the battle is over
    virtual void SetZombieCount(int zombies, int allies) = 0;
    virtual void OnZombieSpawn(int zombies) = 0;
    virtual void OnZombieDie(int zombies, const Ref<ZombieBase>& zombie) = 0;
    virtual void OnZombieHaveResources(const Ref<Object>& zombie, int food) = 0;
    virtual void OnFarm2ShowResource(const Ref<Object>& place, const Shared<PhanThuong>& goods,
                                     int count) = 0;
    virtual void OnSoldierDie() = 0;
    virtual void OnCrewChange(const std::string& vehicleId, int living) = 0;
    virtual void OnVehicleDie(int vehiclesLost, const std::string& vehicleId) = 0;
    virtual void OnVehicleChangeHP(float share, const std::string& vehicleId) = 0;

    virtual void LockVehicle(const std::string& vehicleId) = 0;
    virtual void UnLockVehicle(const std::string& vehicleId) = 0;
    virtual void HideVehicle(const std::string& vehicleId) = 0;
    virtual void UnHideVehicle(const std::string& vehicleId) = 0;
    virtual void OnVehicleRepair(const std::string& vehicleId, bool isRepairing) = 0;
    virtual void On3DVehicleSelectedToGUI(const std::string& vehicleId, bool isBuilder) = 0;  // "": none
    virtual void On3DSelectAllVehicle(const List<Ref<VehicleUnit>>& vehicles) = 0;  // none: no longer
    virtual void ShowVehicleButtons(bool isShown) = 0;
    virtual bool AreVehicleButtonsShown() const = 0;
    virtual void ShowTouchFiringMode(bool isShown) = 0;
    virtual void AddUserWeapon(const Ref<ManualWeaponAim>&) {}  // one that the player fires himself

    virtual Ref<Object> CreateSpawnIndicator(const Ref<Object>& place, bool showsDistance, float seconds) = 0;

    virtual Ref<Object> ShowIndicator(const IndicatorLook& look, const Ref<Object>& place) = 0;
    virtual void HideIndicator(const Ref<Object>& indicator) = 0;
    /// Where the frame is whose sign stands there in the picture.
    virtual std::optional<Vec3> FindMarkedPlace(Vec2 pixel) const = 0;

    // The mission's goal; one at a time. The helper hears how it ends.
    virtual void ShowMissionMessage(const Ref<MissionMessageHelper>& mission) = 0;
    virtual void RefreshMissionMessage(const Ref<MissionMessageHelper>& mission) = 0;
    virtual void HideMissionMessage(EMissionEndType end) = 0;

    EPlayMode PlayMode = EPlayMode::Default;
};

}  // namespace rovane

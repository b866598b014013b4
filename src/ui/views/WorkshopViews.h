#pragma once

#include "ui/ScreenManager.h"

namespace rovane {

/// The tabs of the weapon workshop.
ENUM(WeaponWorkshopEnum, Weapon, UpgradeBuilding, Craft, Recycle)

/// What replies ask of the weapon workshop's screen, which derives from this.
class WeaponWorkshopView : public GameScreen {
public:
    static Ref<WeaponWorkshopView> Find() {
        return ScreenManager::Find<WeaponWorkshopView>(GAME_SCREEN::WeaponWorkshopScreen);
    }
    static void Open(WeaponWorkshopEnum tab) {
        if (const auto workshop =
                ScreenManager::Find<WeaponWorkshopView>(GAME_SCREEN::WeaponWorkshopScreen, true))
            workshop->SetGroupEnum(tab);
        ScreenManager::setScreen(GAME_SCREEN::WeaponWorkshopScreen);
    }

    /// Shows that tab and fills it anew; a hidden screen does so when it is shown.
    virtual void SetGroupEnum(WeaponWorkshopEnum tab) = 0;
    void SetWeapon() { SetGroupEnum(WeaponWorkshopEnum::Weapon); }
    void SetUpgradeBuilding() { SetGroupEnum(WeaponWorkshopEnum::UpgradeBuilding); }
    void SetCraft() { SetGroupEnum(WeaponWorkshopEnum::Craft); }
    void SetRecycle() { SetGroupEnum(WeaponWorkshopEnum::Recycle); }
    bool IsCraftShown() const { return GrpEnum == WeaponWorkshopEnum::Craft; }

    WeaponWorkshopEnum GrpEnum = WeaponWorkshopEnum::Weapon;

    static void Describe(Class<WeaponWorkshopView>& c) {
        c.Base<GameScreen>();
        FIELD(GrpEnum);
    }
};

/// What replies ask of the vehicle workshop's screen, which derives from this.
class VehicleWorkshopView : public GameScreen {
public:
    NESTED_ENUM(ETabVW, Vehicle, Upgrade, Craft)

    static Ref<VehicleWorkshopView> Find() {  // loads it
        return ScreenManager::Find<VehicleWorkshopView>(GAME_SCREEN::VehicleWorkshopScreen, true);
    }

    static void Open(ETabVW tab) {
        if (const Ref<VehicleWorkshopView> workshop = Find()) workshop->CurrentTab = tab;
        ScreenManager::setScreen(GAME_SCREEN::VehicleWorkshopScreen);
    }

    virtual bool IsCraftShown() const = 0;

    ETabVW CurrentTab = ETabVW::Upgrade;

    static void Describe(Class<VehicleWorkshopView>& c) {
        c.Base<GameScreen>();
        FIELD(CurrentTab);
    }
};

}  // namespace rovane

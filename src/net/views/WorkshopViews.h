#pragma once

#include "net/views/FilledScreen.h"

namespace rovane {

/// What replies ask of the weapon workshop's screen, which derives from this.
class WeaponWorkshopView : public GameScreen {
public:
    static Ref<WeaponWorkshopView> Find() {
        return ScreenManager::Find<WeaponWorkshopView>(GAME_SCREEN::WeaponWorkshopScreen);
    }

    virtual bool IsWeaponListShown() const = 0;
    virtual bool IsCraftShown() const = 0;
    virtual void SetWeapon() = 0;
    virtual void SetCraft() = 0;
    virtual void SetRecycle() = 0;

    static void Describe(Class<WeaponWorkshopView>& c) { c.Base<GameScreen>(); }
};

/// What replies ask of the vehicle workshop's screen, which derives from this.
class VehicleWorkshopView : public FilledScreen {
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
    /// `hardSelect` fills the present one anew.
    virtual void SelectTab(ETabVW tab, bool hardSelect) = 0;

    ETabVW CurrentTab = ETabVW::Upgrade;

    static void Describe(Class<VehicleWorkshopView>& c) {
        c.Base<FilledScreen>();
        FIELD(CurrentTab);
    }
};

}  // namespace rovane

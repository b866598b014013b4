#pragma once

#include "core/Enum.h"

namespace rovane {

/// The full screens. The name is also that of the screen's class and of its template in GUI/Screens/; the
/// numbers stand in saved data.
ENUM(GAME_SCREEN, LoginScreen, MapScreen, PlayScreen, MainScreen, SelectVehicleScreen, CustomizeScreen,
     BuildVehicleScreen, BaseMapScreen, CustomizeVehicleScreen, RecycleWeaponScreen, PVPScreen,
     WeaponWorkshopScreen, CustomizeDoiHinhScreen, VehicleWorkshopScreen, RadioTowerScreen,
     ScavengerHutScreen, HeadquartersScreen, ScoutingHutScreen, FoodStorageScreen, TentScreen, FarmScreen,
     ArenaScreen, MailScreen, ShopScreen, StartScreen)

}  // namespace rovane

#pragma once

#include "core/Dict.h"
#include "engine/scene/Object.h"

namespace rovane {

/// What the device tells the player while the game is closed. The device knows them by these numbers.
ENUM(NotificationId, UpgradeBuilding = 12344, UpgradeWeapon, UpgradeVehicle, CraftWeapon, CraftVehicle,
     Survivor, Morning, Evening, Scavenge, FoodForay, PartForay)

/// Keeps one notification of each kind in step with the player's data.
class NotificationScheduler final : public Component {
public:
    void StartNotificationScheduler();  // once there is a player; more calls change nothing
    /// What it tells of has happened early. When more of its kind is under way, the next one takes its place.
    void Cancel(NotificationId id);

    Dict<DateTime> DicLocalNotifycation;  // what the scheduled ones are for: their names, and when it happens

    static void Describe(Class<NotificationScheduler>& c);

private:
    Routine KeepInStep();
    void Update(int kind);

    RoutineRef running;
    std::string language;  // of the scheduled ones
};

}  // namespace rovane

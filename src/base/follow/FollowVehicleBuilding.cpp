/*
 * Feeds the shared timer with one vehicle's job: its icon, its end time and the length of the
 * work. SetData stores all this before Begin, which already reads the end time.
 */
#include "base/follow/FollowVehicleBuilding.h"

#include "core/Clock.h"
#include "core/Host.h"
#include "data/BuildingKey.h"
#include "data/GameConfig.h"
#include "data/RequirementInfo.h"
#include "data/player/VehicleData.h"
#include "engine/widgets/Sprite.h"
#include "net/ServerApiClient.h"
#include "profile/Session.h"
#include "profile/UserInfo.h"
#include "ui/popups/MessagePopup.h"

namespace rovane {

void FollowVehicleBuilding::SetData(const Shared<VehicleData>& data, const Ref<Object>& building) {
    mVehicleData = data;
    // The count runs against this copy, while Finish looks at the time in the data, which may have
    // changed since.
    TimeCompleted = data->FinishTime;
    IconLong->spriteName = IconShort->spriteName = data->Name;
    // Below level 1 the vehicle is still to be made, so the length comes from crafting, not from
    // an upgrade.
    const Shared<RequirementInfo> work =
        data->Level < 1
            ? Single<GameConfig>().GetCraftRequirement(data->Name, data->NextLevel, data->NextLevel)
            : GameConfig::GetUpgradeRequirement(data->Name, data->Level);
    Begin(building, "B_Vehicle"_building, {3.5f, 3, -3.5f}, work ? work->Time : -1);
}

void FollowVehicleBuilding::Finish() {
    const std::string id = mVehicleData->ID;
    if (id.empty()) return;
    // Time may run out before the player agrees to finish; then there is nothing left to shorten.
    if (mVehicleData->FinishTime <= ServerNow()) return;
    if (!ShowRefusal(User().FinishCraftVehicle(id).refusal))
        ServerApiClient::Instance()->FinishCraftVehicle(id, false);
}

void FollowVehicleBuilding::Describe(Class<FollowVehicleBuilding>& c) {
    c.Base<FollowTimer>();
}
COMPONENT(FollowVehicleBuilding);

}  // namespace rovane

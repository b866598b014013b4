/*
 * Ties the shared timer to a weapon that is being crafted or upgraded. A level below 1 means
 * crafting, which decides both the requirement that gives the length of the work and the calls
 * that end it early. GetEnd reads the weapon's data at each refresh, so SetData stores it before
 * Begin.
 */
#include "base/follow/FollowWeaponItem.h"

#include "core/Host.h"
#include "data/BuildingKey.h"
#include "data/GameConfig.h"
#include "data/RequirementInfo.h"
#include "data/player/WeaponData.h"
#include "engine/widgets/Sprite.h"
#include "net/ServerApiClient.h"
#include "profile/Session.h"
#include "profile/UserInfo.h"
#include "ui/popups/MessagePopup.h"

namespace rovane {

void FollowWeaponItem::SetData(const Shared<WeaponData>& data, const Ref<Object>& building) {
    mWeaponData = data;
    IconLong->spriteName = IconShort->spriteName = data->WeaponName;
    const Shared<RequirementInfo> work =
        data->Level < 1
            ? Single<GameConfig>().GetCraftRequirement(data->WeaponName, data->NextLevel, data->BaseLevel)
            : GameConfig::GetWeaponUpgradeRequirement(data->WeaponName, data->Level);
    // Without a requirement, -1 keeps the length of the earlier binding, or 0 if there was none.
    Begin(building, "B_WeaponWorkshop"_building, {3.5f, 3, -3.5f}, work ? work->Time : -1);
}

DateTime FollowWeaponItem::GetEnd() const {
    return mWeaponData->FinishTime;
}

void FollowWeaponItem::Finish() {
    const std::string id = mWeaponData->WeaponID;
    if (id.empty()) return;
    UserInfo& user = User();
    // Read before the profile is called, which works on the same shared weapon and could raise its
    // level. The server call below must match the work that was ended.
    const bool isNew = mWeaponData->Level < 1;
    const auto work = isNew ? user.FinishCraftWeapon(mWeaponData) : user.FinishUpgradeWeapon(id);
    if (ShowRefusal(work.refusal)) return;
    if (isNew)
        ServerApiClient::Instance()->FinishCraftWeapon(id, false);
    else
        ServerApiClient::Instance()->FinishUpgradeWeapon(id);
}

void FollowWeaponItem::Describe(Class<FollowWeaponItem>& c) {
    c.Base<FollowTimer>();
}
COMPONENT(FollowWeaponItem);

}  // namespace rovane

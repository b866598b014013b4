/*
 * Registers the player's stored members under their own names, by which Sections.cpp finds the
 * sixteen that are sections. Renaming one here means changing its string there too. LevelTold and
 * CachedDefaultFormation are left out, so they stay local to this object.
 */
#include "profile/UserInfo.h"

#include "data/player/BuildingInfo.h"
#include "data/player/CropsInfo.h"
#include "data/player/DailyMissionInfo.h"
#include "data/player/DoiHinhInfo.h"
#include "data/player/GamerData.h"
#include "data/player/ListUserChapter.h"
#include "data/player/MailData.h"
#include "data/player/MapData.h"
#include "data/player/MiniBattleInfo.h"
#include "data/player/PVPSeasonData.h"
#include "data/player/RadioInfo.h"
#include "data/player/ShopInfo.h"
#include "data/player/VehicleData.h"
#include "data/player/WeaponData.h"

namespace rovane {

void UserInfo::Describe(Class<UserInfo>& c) {
    FIELD(ServerTimeTick);
    FIELD(AccessToken).NullWhenEmpty();
    FIELD(GID).NullWhenEmpty();
    FIELD(Gamer);
    FIELD(RegisterTime);
    FIELD(LastLoginTime);
    FIELD(FarmMissionList);
    FIELD(listChapter);
    FIELD(pvpSeasonData);
    FIELD(BxhPvp);
    FIELD(ListMail);
    FIELD(ServerCfg);
    FIELD(ListVehicle);
    FIELD(DailyActivities);
    FIELD(CropsData);
    FIELD(MiniBattleData);
    FIELD(ShopData);
    FIELD(ListBlueprint);
    FIELD(DoiHinh);
    FIELD(ListWeapon);
    FIELD(RadioData);
    // This list and ListVPTT start empty instead of none, so Info::IsIn also looks at their count
    // to tell whether the section came.
    FIELD(ListBuilding);
    FIELD(ListVPTT);
    FIELD(ListDoiHinhPlay);
    FIELD(ListDailyMission);
    FIELD(HQ);
    FIELD(mapScreenInfo);
}

}  // namespace rovane

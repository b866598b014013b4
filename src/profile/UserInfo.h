#pragma once

#include "core/Class.h"

namespace rovane {

struct BlueprintData;
struct BuildingInfo;
struct CropsInfo;
struct DailyActivity;
struct DailyMissionInfo;
struct DoiHinhInfo;
struct GamerData;
struct HQInfo;
struct ListUserChapter;
struct MailData;
struct MapScreenInfo;
struct MiniBattleInfo;
struct PVPSeasonData;
struct RadioInfo;
struct ServerConfig;
struct ShopInfo;
struct VehicleData;
struct VPTTData;
struct WeaponData;

/// The player: sixteen sections as the service sent them last. A reply carries a copy with those that
/// changed; a section that it lacks is none.
struct UserInfo {
    std::int64_t ServerTimeTick = 0;  // the service's clock; only in its copies
    std::string AccessToken;
    std::string GID;
    Shared<GamerData> Gamer;
    DateTime RegisterTime;
    DateTime LastLoginTime;
    List<DateTime> FarmMissionList = List<DateTime>::Empty();  // read by nothing
    Shared<ListUserChapter> listChapter;
    Shared<PVPSeasonData> pvpSeasonData;
    List<Shared<PVPSeasonData>> BxhPvp;  // the ranking
    List<Shared<MailData>> ListMail;
    Shared<ServerConfig> ServerCfg;
    List<Shared<VehicleData>> ListVehicle;
    Shared<DailyActivity> DailyActivities;
    Shared<CropsInfo> CropsData;
    Shared<MiniBattleInfo> MiniBattleData;
    Shared<ShopInfo> ShopData;
    List<Shared<BlueprintData>> ListBlueprint;
    List<Shared<DoiHinhInfo>> DoiHinh;  // one column of each kind at most
    List<Shared<WeaponData>> ListWeapon;
    Shared<RadioInfo> RadioData;
    List<Shared<BuildingInfo>> ListBuilding = List<Shared<BuildingInfo>>::Empty();
    List<Shared<VPTTData>> ListVPTT = List<Shared<VPTTData>>::Empty();
    List<std::string> ListDoiHinhPlay = List<std::string>::Empty();  // vehicles of the next battle
    List<Shared<DailyMissionInfo>> ListDailyMission;
    Shared<HQInfo> HQ;  // read by nothing
    Shared<MapScreenInfo> mapScreenInfo;

    static void Describe(Class<UserInfo>& c);
};

}  // namespace rovane

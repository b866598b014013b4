#include "service/Endpoint.h"
#include "service/Handlers.h"

namespace rovane {

using namespace Section;
using namespace Handlers;

constexpr bool unread = true;
constexpr Set works = Gamer | Vptt | Blueprint;  // what workshops cost

static constexpr Endpoint endpoints[] = {
    Row<StartGame>("/StartGame"),
    Row<Login>("/Login", All),
    Row<GetUserInfo>("/GetUserInfo"),
    Row<UpdateTut>("/UpdateTut"),
    Row<AssignName>("/AssignName", Gamer),
    Row<UpdateAccLog>("/UpdateAccLog", None, unread),
    Row<UpdateLogInDay>("/UpdateLogInDay", None, unread),

    Row<AddBuilding>("/AddBuilding", Section::Building | Gamer),
    Row<UpdatePoisitionBuilding>("/UpdatePoisitionBuilding", Section::Building),
    Row<UpgradeBuilding>("/UpgradeBuilding", Section::Building | Gamer),
    Row<FinishBuilding>("/FinishBuilding", Section::Building | Gamer),
    Row<PlantCrops>("/PlantCrops", Crops | Gamer),
    Row<FinishPlantCrops>("/FinishPlantCrops", Crops | Gamer | Vptt),
    Row<ArrivedSurFromGate>("/ArrivedSurFromGate", Radio | Gamer | Section::Building | DailyMission),
    Row<WatchAdsSurvivor>("/WatchAdsSurvivor", Radio | Gamer),
    Row<BuyVPTT>("/BuyVPTT", Radio | Gamer),
    Row<UseVPTT>("/UseVPTT", Radio | Vptt),

    Row<ScanMission>("/ScanMission", Chapter | Daily | Gamer),
    Row<ScanScavenge>("/ScanScavenge", Chapter | Gamer),
    Row<WatchAdsForay>("/WatchAdsForay", Daily | Gamer),
    Row<ResetForay>("/ResetForay", Daily | Gamer),
    Row<SetConversationMapData>("/SetConversationMapData", None, unread),
    Row<SetNextMap>("/SetNextMap", Chapter),
    Row<Scavenge>("/Scavenge", Chapter | Gamer),
    Row<NhanThuongScavenge>("/NhanThuongScavenge", Chapter | Gamer),
    Row<ScavengeLocation>("/ScavengeLocation"),
    Row<FinishScavengerLocation>("/FinishScavengerLocation"),

    Row<UpgradeWeapon>("/UpgradeWeapon", Section::Weapon | works),
    Row<FinishUpgradeWeapon>("/FinishUpgradeWeapon", Section::Weapon | Gamer),
    Row<CraftWeapon>("/CraftWeapon", Section::Weapon | works),
    Row<FinishCraftWeapon>("/FinishCraftWeapon", Section::Weapon | Gamer),
    Row<RecycleWeapon>("/RecycleWeapon", Section::Weapon | Blueprint | Gamer),
    Row<UnNewWeapon>("/UnNewWeapon"),
    Row<CraftVehicle>("/CraftVehicle", Section::Vehicle | works),
    Row<FinishCraftVehicle>("/FinishCraftVehicle", Section::Vehicle | Gamer),
    Row<UpgradeVehicle>("/UpgradeVehicle", Section::Vehicle | works),
    Row<FinishUpgradeVehicle>("/FinishUpgradeVehicle", Section::Vehicle | Gamer),
    Row<UnNewVehicle>("/UnNewVehicle"),

    Row<BuyShop>("/BuyShop", Shop | Gamer),
    Row<WatchAdsRuongDaily>("/WatchAdsRuongDaily", Shop | Gamer),
    Row<VerifyMoHop>("/VerifyMoHop", Gamer),
    Row<SellInventoryItem>("/SellInventoryItem", Vptt | Gamer),
    Row<UseMail>("/UseMail", Mail | Gamer),
    Row<CompleteDailyMission>("/CompleteDailyMission", DailyMission | Gamer),
    Row<UpdateIsNewDailyMission>("/UpdateIsNewDailyMission", None, unread),
    Row<AddDailyMissionTrade>("/AddDailyMissionTrade"),
    Row<RemoveDailyMission>("/RemoveDailyMission", DailyMission),

    Row<SaveDoiHinh>("/SaveDoiHinh"),
    Row<GoToMission>("/GoToMission", Gamer | Daily | Chapter),
    Row<EndBattle>("/EndBattle", Gamer | Chapter | DailyMission | MiniBattle),
    Row<FindMatchPvP>("/FindMatchPvP"),
    Row<EndPvPBattle>("/EndPvPBattle", PvpSeason | Gamer),
};
static_assert(std::size(endpoints) == 52);

std::span<const Endpoint> AllEndpoints() {
    return endpoints;
}

const Endpoint* FindEndpoint(std::string_view name) {
    for (const Endpoint& each : endpoints)
        if (each.name == name) return &each;
    return nullptr;
}

}  // namespace rovane

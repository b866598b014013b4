/*
 * Keeps one table of the service's calls, each row tying a request's name to what its reply does
 * and how that reply is judged. Row, Plain and Unread build the rows, from most handling to least:
 * a function of its own, a reply that is judged and no more, a reply that nobody looks at.
 * FindServiceCall looks a row up by name and hands out a reference into the table. The table is
 * constexpr, so it is complete before any code runs and does not change afterwards.
 */
#include "net/Replies.h"
#include "net/ServiceCall.h"

namespace rovane {

using namespace Replies;
using Loading = ServiceCall::Loading;
using Check = ServiceCall::Check;

// Takes the base record, so a row built on it needs no field that is special to one reply.
static void DoNothing(ServerApiClient&, const HTTPResponseBase&) {}

/// A row whose reply is only judged.
static constexpr ServiceCall Plain(std::string_view name, ServiceCall::Ways ways = {}) {
    return Row<DoNothing>(name, ways);
}

/// A row whose reply nobody looks at, a failure among them.
static constexpr ServiceCall Unread(std::string_view name) {
    // Only the name is given and the other members keep their defaults. A call whose failure must
    // be noticed needs Plain instead.
    return {name, {}};
}

// These four serve rows that need nothing else. A row with a further field spells its ways out,
// with the fields in the order of their declaration, since designated initialisers allow no other.
constexpr ServiceCall::Ways shown = {.loading = Loading::Shown};
constexpr ServiceCall::Ways asked = {.loading = Loading::AsAsked};
constexpr ServiceCall::Ways own = {.check = Check::Own};
constexpr ServiceCall::Ways shownOwn = {.loading = Loading::Shown, .check = Check::Own};

// Name, what its reply does (with the record that it reads), and how that reply is judged.
static constexpr ServiceCall calls[] = {
    Row<StartGame>("/StartGame", {.isStart = true}),
    Row<Login>("/Login", {.loading = Loading::Shown, .before = ForgetOtherAccount, .isStart = true}),
    Row<GetUserInfo>("/GetUserInfo", {.loading = Loading::AsAsked, .check = Check::Own}),
    Plain("/UpdateTut"),
    Row<AssignName>("/AssignName", shown),
    Unread("/UpdateAccLog"),
    Unread("/UpdateLogInDay"),

    Row<AddBuilding>("/AddBuilding", {.loading = Loading::Shown, .actsOnRefusal = true}),
    Plain("/UpdatePoisitionBuilding"),
    Row<UpgradeBuilding>("/UpgradeBuilding", own),
    Row<FinishBuilding>("/FinishBuilding", own),
    Row<PlantCrops>("/PlantCrops", own),
    Row<FinishPlantCrops>("/FinishPlantCrops", own),
    Row<ArrivedSurFromGate>("/ArrivedSurFromGate", {.check = Check::OwnWithRefusals}),
    Row<WatchAdsSurvivor>("/WatchAdsSurvivor", shown),
    Row<CallSurvivors>("/BuyVPTT", shown),
    Row<CallSurvivors>("/UseVPTT", shown),

    Row<ScanMission>("/ScanMission", shown),
    Row<ChangeMap>("/ScanScavenge", shown),
    Row<RefillForay>("/WatchAdsForay", shown),
    Row<RefillForay>("/ResetForay", shown),
    Unread("/SetConversationMapData"),
    Row<ChangeMap>("/SetNextMap", shown),
    Row<Scavenge>("/Scavenge", shownOwn),
    Row<NhanThuongScavenge>("/NhanThuongScavenge", shownOwn),
    Plain("/ScavengeLocation", own),
    Row<TakeOver>("/FinishScavengerLocation", own),

    Row<UpgradeWeapon>("/UpgradeWeapon", own),
    Row<FinishUpgradeWeapon>("/FinishUpgradeWeapon", own),
    Row<CraftWeapon>("/CraftWeapon", shown),
    Row<FinishCraftWeapon>("/FinishCraftWeapon", asked),
    Row<RecycleWeapon>("/RecycleWeapon", shownOwn),
    Plain("/UnNewWeapon"),
    Row<CraftVehicle>("/CraftVehicle", shown),
    Row<FinishCraftVehicle>("/FinishCraftVehicle", asked),
    Plain("/UpgradeVehicle"),
    Row<FinishUpgradeVehicle>("/FinishUpgradeVehicle", asked),
    Plain("/UnNewVehicle"),

    Row<BuyShop>("/BuyShop", {.loading = Loading::Shown, .actsOnRefusal = true}),
    Row<WatchAdsRuongDaily>("/WatchAdsRuongDaily", {.loading = Loading::Shown, .actsOnRefusal = true}),
    Row<VerifyMoHop>("/VerifyMoHop", shownOwn),
    Row<SellInventoryItem>("/SellInventoryItem", {.actsOnRefusal = true}),
    Row<UseMail>("/UseMail", {.loading = Loading::AsAsked, .actsOnRefusal = true}),
    Row<CompleteDailyMission>("/CompleteDailyMission", shownOwn),
    Unread("/UpdateIsNewDailyMission"),
    Row<AddDailyMissionTrade>("/AddDailyMissionTrade"),
    Row<RemoveDailyMission>("/RemoveDailyMission", shown),

    Plain("/SaveDoiHinh"),
    Row<GoToMission>("/GoToMission", shown),
    Row<EndBattle>("/EndBattle", {.loading = Loading::AsAsked, .actsOnRefusal = true}),
    Row<FindMatchPvP>("/FindMatchPvP"),
    Row<EndPvPBattle>("/EndPvPBattle", {.loading = Loading::Shown, .actsOnRefusal = true}),
};

// Names must match whole, slash and odd spelling included: "/Login" finds its row, "Login" throws.
// Were a name listed twice, the first row would win.
const ServiceCall& FindServiceCall(std::string_view name) {
    // By reference, because the caller gets the row itself; a copy would die with the loop.
    for (const ServiceCall& each : calls)
        if (each.name == name) return each;
    throw std::logic_error("no service call " + std::string(name));
}

}  // namespace rovane

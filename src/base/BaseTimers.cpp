/*
 * Completes weapons, vehicles and buildings whose end time has passed, and announces ripe crops.
 * TimerLoopRoutine goes through the kinds in turn and then pauses for a second of real time.
 * Weapons and vehicles are finished in the local user data first and reported to the service only
 * if that was not refused. Buildings go through FinishWork, which FinishBuildingNow shares.
 */
#include "base/BaseMapControler.h"
#include "core/Clock.h"
#include "core/CodeName.h"
#include "core/Host.h"
#include "core/Texts.h"
#include "data/player/BuildingInfo.h"
#include "data/player/CropsInfo.h"
#include "data/player/VehicleData.h"
#include "data/player/WeaponData.h"
#include "net/ServerApiClient.h"
#include "profile/Session.h"
#include "profile/UserInfo.h"
#include "ui/popups/MessagePopup.h"
#include "ui/views/Popups.h"
#include "workshop/BuildingWork.h"

// Work whose time has come is completed while the base stands, one thing a frame.
namespace rovane {

static bool IsSignedIn() {
    return !User().GID.empty();
}

// A default DateTime means that no work is running, so it is never over. The end must lie strictly
// before the server's time; the device's own clock plays no part.
static bool IsOver(DateTime end) {
    return end != DateTime() && end < ServerNow();
}

Routine BaseMapControler::TimerLoopRoutine() {
    while (true) {
        // A reply that is on its way would bring the same work back unfinished.
        if (!ServerApiClient::Instance()->IsWaiting()) {
            co_await WeaponTimersRoutine();
            co_await VehicleTimersRoutine();
            co_await BuildingTimersRoutine();
        }
        // Crops are only announced, not harvested, so this need not wait for replies. Once the
        // notice has been given the routine is skipped.
        if (!IsCropsReadyNotified) co_await CropsReadyRoutine();
        co_await RealSeconds(1);
    }
}

Routine BaseMapControler::WeaponTimersRoutine() {
    if (!IsSignedIn()) co_return;
    const Shared<UserInfo> user = Single<Session>().user;
    // Crafting and upgrading are separate lists with separate calls, so the upgrades are fetched
    // only after the crafted weapons are through.
    const List<Shared<WeaponData>> crafted = user->GetCraftingWeapons();
    for (int i = 0; i < crafted.Count(); ++i) {
        const Shared<WeaponData> weapon = crafted[i];
        if (weapon->WeaponID.empty() || !IsOver(weapon->FinishTime)) continue;
        // The local finish comes first and decides. If it gives a refusal, that is shown and the
        // service hears nothing.
        if (!ShowRefusal(user->FinishCraftWeapon(weapon).refusal))
            ServerApiClient::Instance()->FinishCraftWeapon(weapon->WeaponID, false);
        // Waited only after a finished weapon. With five in the list and two of them over, the
        // loop takes two frames, not five.
        co_await NextFrame();
    }
    co_await NextFrame();
    const List<Shared<WeaponData>> upgraded = user->GetUpgradingWeapons();
    for (int i = 0; i < upgraded.Count(); ++i) {
        const Shared<WeaponData> weapon = upgraded[i];
        if (!IsOver(weapon->FinishTime)) continue;
        if (!ShowRefusal(user->FinishUpgradeWeapon(weapon->WeaponID).refusal))
            ServerApiClient::Instance()->FinishUpgradeWeapon(weapon->WeaponID);
        co_await NextFrame();
    }
}

// Goes the same way as the weapons: crafted ones first, then upgrades, each finished locally
// before it is reported.
Routine BaseMapControler::VehicleTimersRoutine() {
    if (!IsSignedIn()) co_return;
    const Shared<UserInfo> user = Single<Session>().user;
    const List<Shared<VehicleData>> crafted = user->GetCraftingVehicles();
    for (int i = 0; i < crafted.Count(); ++i) {
        const Shared<VehicleData> vehicle = crafted[i];
        if (vehicle->ID.empty() || !IsOver(vehicle->FinishTime)) continue;
        if (!ShowRefusal(user->FinishCraftVehicle(vehicle->ID).refusal))
            ServerApiClient::Instance()->FinishCraftVehicle(vehicle->ID, false);
        co_await NextFrame();
    }
    co_await NextFrame();
    const List<Shared<VehicleData>> upgraded = user->GetUpgradingVehicles();
    for (int i = 0; i < upgraded.Count(); ++i) {
        const Shared<VehicleData> vehicle = upgraded[i];
        if (!IsOver(vehicle->FinishTime)) continue;
        if (!ShowRefusal(user->FinishUpgradeVehicle(vehicle->ID).refusal))
            ServerApiClient::Instance()->FinishUpgradeVehicle(vehicle->ID, false);
        co_await NextFrame();
    }
}

Routine BaseMapControler::BuildingTimersRoutine() {
    if (!IsSignedIn()) co_return;
    // The list may be exchanged while this waits.
    const List<Shared<BuildingInfo>> buildings = User().ListBuilding.Copy();
    for (int i = 0; i < buildings.Count(); ++i) {
        if (!IsOver(buildings[i]->EndBuildingTime)) continue;
        // The copy may hold buildings that the user's present list no longer has, since a reply
        // can replace them during an earlier wait. Those are passed over, and the next round finds
        // their successors.
        if (!User().ListBuilding.Contains(buildings[i])) continue;
        FinishWork(buildings[i]);
        co_await NextFrame();
    }
    co_await NextFrame();
}

Routine BaseMapControler::CropsReadyRoutine() {
    const Shared<CropsInfo> crops = User().CropsData;
    // Without crops, or with a time that cannot be parsed, ripe is empty and nothing is announced.
    const std::optional<DateTime> ripe = crops ? DateTime::Parse(crops->ThoiGianThuHoach) : std::nullopt;
    if (ripe && !crops->VPName.empty() && *ripe <= ServerNow()) {
        // Set before the notice, so it appears once and not again every second.
        IsCropsReadyNotified = true;
        Popups::ShowNotice(L("GUI_FinishedPlantReadyForHarvest"_text), 2);
    }
    co_await NextFrame();
}

// Does not look at the end time, so the caller decides that the work may end now. The rest is the
// same as when the timer runs out.
void BaseMapControler::FinishBuildingNow(const Shared<BuildingInfo>& building) {
    FinishWork(building);
}

}  // namespace rovane

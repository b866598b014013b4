/*
 * Answers the requests of the weapon and vehicle workshops: craft, upgrade, finish, recycle, and
 * take the mark of a new item away. The handlers work on the player in `account.user`, leave the
 * rules to UserInfo and return a refusal, which is empty when all went through. Work that takes
 * time comes as two requests: one begins it, a later one finishes it by the item's id. Crafting
 * checks first, then pays, and only then makes the item; recycling gathers rewards while it takes
 * things and hands them out at the end.
 */
#include <algorithm>

#include "core/CodeName.h"
#include "core/Host.h"
#include "data/FindById.h"
#include "data/GameConfig.h"
#include "data/PhanThuong.h"
#include "data/RequirementInfo.h"
#include "data/player/GamerData.h"
#include "data/player/VehicleData.h"
#include "data/player/WeaponData.h"
#include "profile/messages/ItemMessages.h"
#include "service/Account.h"
#include "service/Handlers.h"
#include "service/Missions.h"
#include "service/Rewards.h"

// The workshops: weapons, then vehicles.
namespace rovane::Handlers {

std::string UpgradeWeapon(Account& account, const HTTPRequestUpgradeWeapon& request,
                          HTTPResponseUpgradeWeapon& reply) {
    UserInfo& user = *account.user;
    const UserInfo::Work<WeaponData> work = user.UpgradeWeapon(request.WeaponID, request.isFinishNow);
    // Only an upgrade that is finished at once counts here. One that merely begins is counted by
    // FinishUpgradeWeapon, so the same upgrade does not count at both ends.
    if (work.refusal.empty() && request.isFinishNow) CountMissions(user, EDailyMissionType::UpgradeWeapon, 1);
    reply.WData = work.item;
    return work.refusal;
}

std::string FinishUpgradeWeapon(Account& account, const HTTPRequestFinishWeapon& request,
                                HTTPResponseUpgradeWeapon& reply) {
    UserInfo& user = *account.user;
    const auto weapon = FindById(&WeaponData::WeaponID, request.WeaponID, user.ListWeapon);
    // Has to be read before the call below, which works on the same weapon. A finish for a weapon
    // with NextLevel 0, where nothing is under way, counts for no mission even if it is not
    // refused.
    const bool isRunning = weapon && weapon->NextLevel > 0;
    const UserInfo::Work<WeaponData> work = user.FinishUpgradeWeapon(request.WeaponID);
    if (work.refusal.empty() && isRunning) CountMissions(user, EDailyMissionType::UpgradeWeapon, 1);
    reply.WData = work.item;
    return work.refusal;
}

/// What gems cannot replace.
static RewardList TakeBlueprints(RequirementInfo& requirement) {
    // Collects first and erases afterwards, since the list must not shrink while the loop walks
    // it. The caller's `requirement` itself changes: what is left in it is the part that gems can
    // pay.
    RewardList blueprints = RewardList::Empty();
    for (const Shared<PhanThuong>& each : requirement.ListComponent)
        if (each->Loai == LoaiPhanThuong::BluePrints) blueprints.Add(each);
    std::erase_if(requirement.ListComponent.Items(),
                  [](const Shared<PhanThuong>& each) { return each->Loai == LoaiPhanThuong::BluePrints; });
    return blueprints;
}

std::string CraftWeapon(Account& account, const HTTPRequestCraftVehicle& request,
                        HTTPResponseCraftWeapon& reply) {
    UserInfo& user = *account.user;
    const Shared<BlueprintData> blueprint = user.FindBlueprint(request.CraftCodeName, request.Level);
    // Name and base level come from the player's blueprint, not from the request. Both workshops
    // take the same kind of request, so a blueprint that the weapon tables do not know is refused
    // here like a missing one.
    if (!blueprint || !Single<GameConfig>().m_weaponCfg.Has(blueprint->Name)) return "Mes_NotEnoughItem"_text;
    const UserInfo::WorkCheck check =
        user.CheckCraftWeapon(blueprint->Name, blueprint->Level, blueprint->BaseLevel, request.IsInstant);
    if (!check.refusal.empty()) return check.refusal;
    RequirementInfo& needed = *check.requirement;
    RewardList price = needed.ListComponent;
    // At once, the blueprints are still paid as such, and gems stand for the rest and for the
    // time. With 2 blueprints, 30 of a material and 600 seconds, GetGemCost gets the 30 and the
    // 600, and the price is the 2 blueprints and one entry of gems. TakeBlueprints must therefore
    // run before GetGemCost.
    if (request.IsInstant) {
        price = TakeBlueprints(needed);
        const int gems = GameConfig::GetGemCost(needed.ListComponent, needed.Time);
        price.Add(PhanThuong::Make(LoaiPhanThuong::Gem, gems));
    }
    // Comes before the weapon is made, so that a player who cannot pay gets nothing added to the
    // list.
    if (std::string refusal = user.PayCost(price); !refusal.empty()) return refusal;
    const float seconds = request.IsInstant ? 0 : float(needed.Time);
    reply.weapon =
        user.CreateCraftingWeapon(blueprint->Name, blueprint->BaseLevel, blueprint->Level, seconds);
    // The id is set before the weapon joins the list, where later requests look it up by that id.
    reply.weapon->WeaponID = account.NewId();
    reply.IsInstant = request.IsInstant;
    user.ListWeapon.Add(reply.weapon);
    // An instant weapon was made with 0 seconds and is finished within the same request. Any other
    // waits for a request to FinishCraftWeapon.
    return request.IsInstant ? user.FinishCraftWeapon(reply.weapon).refusal : "";
}

std::string FinishCraftWeapon(Account& account, const HTTPRequestFinishCraft& request,
                              HTTPResponseCraftWeapon& reply) {
    reply.weapon = FindById(&WeaponData::WeaponID, request.Id, account.user->ListWeapon);
    return account.user->FinishCraftWeapon(reply.weapon).refusal;
}

// --- Recycling

static std::string RecycleWeapons(UserInfo& user, const List<std::string>& ids, RewardList& rewards) {
    // Looks at the whole list before the first weapon is taken.
    if (std::string refusal = user.CheckRecycleWeapons(ids); !refusal.empty()) return refusal;
    for (const std::string& id : ids) {
        const auto weapon = FindById(&WeaponData::WeaponID, id, user.ListWeapon);
        if (!weapon) return "Mes_InvalidRequest"_text;  // named twice
        const Shared<PhanThuong> reward =
            Single<GameConfig>().GetWeaponRecycleReward(weapon->WeaponName, weapon->BaseLevel, weapon->Level);
        // A weapon without a reward, or with a count of 0, is still taken but leaves no empty
        // entry among the rewards.
        if (reward && reward->Count > 0) rewards.Add(reward);
        // Removed within the loop, so an id finds its weapon once: for a, b, a the third round
        // finds none and refuses.
        user.ListWeapon.Remove(weapon);
    }
    return "";
}

static std::string RecycleBlueprints(UserInfo& user, const RewardList& blueprints, RewardList& rewards) {
    if (!AreSensible(blueprints)) return "Mes_InvalidRequest"_text;
    for (const Shared<PhanThuong>& each : blueprints) {
        // A clone pays, so that the entry in the request keeps its own kind while PayCost sees
        // blueprints.
        const Shared<PhanThuong> price = each->Clone();
        price->Loai = LoaiPhanThuong::BluePrints;  // the game calls them scrap already
        // Entries are paid one by one, each before its reward is added.
        if (std::string refusal = user.PayCost({price}); !refusal.empty()) return refusal;
        rewards.Add(
            Single<GameConfig>().GetBlueprintRecycleReward(each->Name, each->BaseLevel, int(each->Count)));
    }
    return "";
}

std::string RecycleWeapon(Account& account, const HTTPRequestRecycle& request, HTTPResponseBase&) {
    RewardList rewards = RewardList::Empty();
    std::string refusal = RecycleWeapons(*account.user, request.lWData, rewards);
    // Blueprints have their turn only if the weapons were not refused. Both add to one list, which
    // goes into the boxes in one piece after the last check.
    if (refusal.empty()) refusal = RecycleBlueprints(*account.user, request.ListBlueprint, rewards);
    if (!refusal.empty()) return refusal;
    PutInBoxes(account, GameConfig::MergeRewards(rewards), "RECYCLE_WEAPON");
    return "";
}

std::string UnNewWeapon(Account& account, const HTTPRequestUnNewItem& request, HTTPResponseBase&) {
    const auto weapon = FindById(&WeaponData::WeaponID, request.Id, account.user->ListWeapon);
    // Asking again for the same weapon changes nothing and is no error; only an unknown id is
    // refused.
    if (weapon) weapon->IsNew = false;
    return weapon ? "" : "Mes_InvalidRequest"_text;
}

// --- Vehicles

std::string CraftVehicle(Account& account, const HTTPRequestCraftVehicle& request,
                         HTTPResponseCraftVehicle& reply) {
    UserInfo& user = *account.user;
    const Shared<BlueprintData> blueprint = user.FindBlueprint(request.CraftCodeName, request.Level);
    if (!blueprint || !Single<GameConfig>().m_vehicleCfg.Has(blueprint->Name))
        return "Mes_NotEnoughItem"_text;
    const UserInfo::WorkCheck check =
        user.CheckCraftVehicle(blueprint->Name, blueprint->Level, blueprint->BaseLevel, request.IsInstant);
    if (!check.refusal.empty()) return check.refusal;
    // The order is that of CraftWeapon: check, pay, make, give an id, add to the list. The
    // components are paid as they are listed, and the vehicle is made with the required time.
    if (std::string refusal = user.PayCost(check.requirement->ListComponent); !refusal.empty())
        return refusal;
    reply.vehicle =
        user.CreateCraftingVehicle(blueprint->Name, blueprint->Level, float(check.requirement->Time));
    reply.vehicle->ID = account.NewId();
    user.ListVehicle.Add(reply.vehicle);
    return "";
}

std::string FinishCraftVehicle(Account& account, const HTTPRequestFinishCraft& request,
                               HTTPResponseCraftVehicle&) {
    UserInfo& user = *account.user;
    const auto vehicle = FindById(&VehicleData::ID, request.Id, user.ListVehicle);
    // The sign over the garage ends upgrades like this, too.
    const bool isUpgrade = vehicle && vehicle->Level > 0 && vehicle->NextLevel > 0;
    // `isUpgrade` is read before this call, which ends the work. Level 2 with NextLevel 3 counts
    // as an upgrade; Level 0 with NextLevel 1 is a first build and does not.
    const std::string refusal = user.FinishCraftVehicle(request.Id).refusal;
    if (refusal.empty() && isUpgrade) CountMissions(user, EDailyMissionType::UpgradeVehicle, 1);
    return refusal;
}

std::string UpgradeVehicle(Account& account, const HTTPRequestUpdateVehicleInfo& request,
                           HTTPResponseUpdateVehicleInfo& reply) {
    const UserInfo::Work<VehicleData> work =
        account.user->UpgradeVehicle(request.VehicleID, request.isFinishNow);
    reply.vehicle = work.item;
    return work.refusal;
}

std::string FinishUpgradeVehicle(Account& account, const HTTPRequestUpdateVehicleInfo& request,
                                 HTTPResponseUpdateVehicleInfo& reply) {
    UserInfo& user = *account.user;
    const auto vehicle = FindById(&VehicleData::ID, request.VehicleID, user.ListVehicle);
    // Noted before the finish, as with weapons, so that a vehicle with nothing under way counts
    // for no mission.
    const bool isRunning = vehicle && vehicle->NextLevel > 0;
    const UserInfo::Work<VehicleData> work = user.FinishUpgradeVehicle(request.VehicleID);
    if (work.refusal.empty() && isRunning) CountMissions(user, EDailyMissionType::UpgradeVehicle, 1);
    reply.vehicle = work.item;
    return work.refusal;
}

std::string UnNewVehicle(Account& account, const HTTPRequestUnNewItem& request, HTTPResponseBase&) {
    const auto vehicle = FindById(&VehicleData::ID, request.Id, account.user->ListVehicle);
    if (vehicle) vehicle->IsNew = false;
    return vehicle ? "" : "Mes_InvalidRequest"_text;
}

}  // namespace rovane::Handlers

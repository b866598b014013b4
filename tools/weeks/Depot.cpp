/*
 * Does the player's chores at home by checking the local state in user and sending a request for
 * whatever seems possible. LookAfterDepot runs one round: it first collects boxes, finished work,
 * harvests, mission rewards and finds, and then begins new work with what is there. Building,
 * crafting and upgrading share one pattern: leave if something of that kind is under way, order
 * the candidates, start the first that can be paid for and count it in steps. Sending scavengers
 * and shopping are separate entry points that this round does not call.
 */
#include <algorithm>

#include "Player.h"
#include "core/Clock.h"
#include "core/Format.h"
#include "data/FindById.h"
#include "data/GameConfig.h"
#include "data/PhanThuong.h"
#include "data/RequirementInfo.h"
#include "data/config/BuildingCfg.h"
#include "data/config/ChapterCfg.h"
#include "data/config/CropScavengeConfig.h"
#include "data/config/DailyMissionCfg.h"
#include "data/config/OtherConfig.h"
#include "data/config/VehicleCfg.h"
#include "data/config/WeaponCfg.h"
#include "data/player/BuildingInfo.h"
#include "data/player/CropsInfo.h"
#include "data/player/DailyMissionInfo.h"
#include "data/player/GamerData.h"
#include "data/player/ListUserChapter.h"
#include "data/player/MailData.h"
#include "data/player/MapScavengeData.h"
#include "data/player/ShopInfo.h"
#include "data/player/WeaponData.h"
#include "profile/messages/BaseMessages.h"
#include "profile/messages/BattleMessages.h"
#include "profile/messages/ItemMessages.h"
#include "profile/messages/RewardMessages.h"

// What he does at home. Whatever can be begun is begun; one building, one weapon and one vehicle at a time.
using namespace rovane;

// Negative once the time has passed, which FetchFinds uses to measure how long ago something
// happened.
static double SecondsUntil(DateTime time) {
    return (time - ServerNow()).TotalSeconds();
}

// The pause is the time until his next look, in the unit of a crop's Duration; it decides what is
// sown.
void Player::LookAfterDepot(double pause) {
    OpenBoxes();
    FinishWork();
    if (user.GetWaitingSurvivorCount(true) > 0 && user.Gamer->Survivor < user.Gamer->MaxSurvivor)
        Tap("/ArrivedSurFromGate", HTTPRequestBase());
    TendFields(pause);
    CompleteMissions();
    FetchFinds();
    for (bool hasBegun = true; hasBegun;) {  // work that ends at once makes room for more
        hasBegun = Build();
        // The operator |= evaluates its right side even when something has begun already, so
        // weapons and vehicles get their turn in each round. Within a pair, || skips the upgrade
        // if crafting has just begun. The loop ends after a round that begins nothing.
        hasBegun |= MakeWeapon() || RaiseWeapon();
        hasBegun |= MakeVehicle() || RaiseVehicle();
        FinishWork();
    }
}

/// Of several he takes the rarest blueprint.
void Player::OpenBoxes() {
    while (!user.Gamer->CurrentChestList.IsEmpty()) {
        HttpVerifyMoHopRequest request;
        for (const auto& box : user.Gamer->CurrentChestList)
            for (const auto& entry : box->ListPhanThuong) {
                // Pairs compare their first part first: a higher BaseLevel wins whatever the
                // rarity, and rarity decides between equals. Whatever is not in the weapon table
                // counts as rarity 0.
                const auto worth = [](const Shared<PhanThuong>& each) {
                    const Shared<WeaponCfg> weapon = Single<GameConfig>().m_weaponCfg.Find(each->Name);
                    return std::pair(each->BaseLevel, weapon ? int(weapon->Rarity) : 0);
                };
                // An entry without choices is left out, because max_element would return the end
                // of the list, which must not be dereferenced.
                if (!entry->ListPt.IsEmpty())
                    request.ListPhanThuong.Add(*std::ranges::max_element(entry->ListPt, {}, worth));
            }
        Spend(6);
        // An answer without rewards ends the loop; otherwise boxes that remain in the list would
        // be asked for again and again.
        if (link.Ask<HTTPPhanThuongResponse>("/VerifyMoHop", request).PhanThuongList.IsEmpty()) break;
    }
}

// --- Building, crafting, upgrading

bool Player::IsWorthGems(DateTime end) const {
    // With this little time left, or with the end already past, the answer is yes without a look
    // at the gems. So FinishWork also collects what has ended by itself.
    constexpr double FreeSeconds = 30;
    const double seconds = SecondsUntil(end);
    if (seconds <= FreeSeconds) return true;
    const int price = GameConfig::GetGemCost(int(seconds)), gems = user.Gamer->Gem;
    // A spender pays whatever his gems cover. Anyone else pays at most 20 and keeps a reserve: a
    // price of 20 passes with 101 gems, but not with 100, and a price of 21 never does.
    return kind.spendsGems ? price <= gems : price <= 20 && gems > 100;
}

void Player::FinishWork() {
    for (const Shared<BuildingInfo>& building : user.GetBuildingsUnderConstruction())
        if (IsWorthGems(building->EndBuildingTime)) {
            HTTPRequestUpgradeBuilding request;
            request.BuildingID = building->ID;
            Tap("/FinishBuilding", request);
        }
    // A copy is walked, so the loop does not depend on the list staying the same while requests
    // are answered.
    for (const Weapon& weapon : user.ListWeapon.Copy()) {
        if (weapon->NextLevel == 0 || !IsWorthGems(weapon->FinishTime)) continue;
        HTTPRequestFinishCraft craft;
        craft.Id = weapon->WeaponID;
        HTTPRequestFinishWeapon upgrade;
        upgrade.WeaponID = weapon->WeaponID;
        // NextLevel is set during both kinds of work. Level 0 tells a weapon still being made from
        // one being upgraded, and the two need different requests.
        weapon->Level == 0 ? Tap("/FinishCraftWeapon", craft) : Tap("/FinishUpgradeWeapon", upgrade);
    }
    for (const Vehicle& vehicle : user.ListVehicle.Copy()) {
        if (vehicle->NextLevel == 0 || !IsWorthGems(vehicle->FinishTime)) continue;
        HTTPRequestFinishCraft craft;
        craft.Id = vehicle->ID;
        HTTPRequestUpdateVehicleInfo upgrade;
        upgrade.VehicleID = vehicle->ID;
        vehicle->Level == 0 ? Tap("/FinishCraftVehicle", craft) : Tap("/FinishUpgradeVehicle", upgrade);
    }
}

/// The lowest first, and of those the most useful. For office, workshops and stores he saves.
bool Player::Build() {
    if (!user.GetBuildingsUnderConstruction().IsEmpty()) return false;
    // The position counts: it is the base of the rank below, and the first entry is treated as the
    // office, whose upgrades depend on the player's own level. Each name needs an entry in the
    // building table.
    static constexpr const char* byUse[] = {
        "B_Headquarters", "B_WeaponWorkshop", "B_Vehicle",   "B_FoodStorage",  "B_Tent",
        "B_ScoutingHut",  "B_Farm",           "B_FarmField", "B_ScavengerHut", "B_RadioTower"};
    struct Option {
        double rank;
        const char* name;
        Shared<BuildingInfo> building;  // none: a new one
        std::int64_t food;
    };
    std::vector<Option> options;
    for (int place = 0; place < int(std::size(byUse)); ++place) {
        const char* const name = byUse[place];
        const BuildingCfg& cfg = *Single<GameConfig>().m_buildingCfg[name];
        // Fields are never looked up, so each one is a new building at level 0 with the fixed rank
        // of 7. CheckConstructBuilding decides whether another may be added.
        const bool isField = name == std::string_view("B_FarmField");
        const Shared<BuildingInfo> own = isField ? nullptr : user.FindBuilding(name);
        const int level = own ? own->Level : 0;
        const Shared<ResourcesValue> cost = cfg.GetUpgradeCostByLevel(level);
        // No cost means there is nothing to build at this level. An existing building that is
        // refused while food is short stays an option, so that he can save for it; if the food
        // would do, the refusal has another reason and the building is dropped.
        if (!cost || (own ? !user.CanUpgradeBuilding(own) && cost->Food <= user.Gamer->Food
                          : !user.CheckConstructBuilding(name).empty()))
            continue;
        const bool isOffice = place == 0;
        const List<int>& needs = isOffice ? cfg.ListUserLvlReq : cfg.ListHeadQuatersReq;
        // needs[level] is the condition for leaving that level, and a list that ends earlier sets
        // none. The test is needed here because a refusal was let through above when food was
        // short, and he must not save for something that his level still forbids.
        if (own && level < needs.Count() &&
            (isOffice ? user.Gamer->Level : GetLevel("B_Headquarters")) < needs[level])
            continue;
        // One level weighs as much as two and a half places. A headquarters at level 1 has rank
        // 2.5 and comes before a missing food storage at 3, but at level 2 it has rank 5 and comes
        // after a missing tent at 4.
        options.push_back({place + 2.5 * level, name, own, cost->Food});
    }
    std::ranges::sort(options, {}, &Option::rank);
    for (const Option& option : options) {
        if (option.food > user.Gamer->Food) {
            // Below 4 are the first four buildings while missing, the headquarters at level 1
            // (2.5) and the weapon workshop at level 1 (3.5). For these he stops, so that nothing
            // cheaper eats up the food; later ones are passed over.
            if (option.rank < 4) return false;
            continue;
        }
        if (option.building) {
            HTTPRequestUpdateBuildingPoisition request;
            request.BuildingID = option.building->ID;
            // The incremented count is not zero, so it returns as true.
            if (Tap("/UpgradeBuilding", request)) return ++steps;
        } else {
            // Counts every attempt at a new building, not just fields, and also those refused, so
            // the next attempt gets another spot.
            ++fields;
            HTTPRequestAddBuilding request;
            request.BuildingName = option.name;
            // Rows of eight, 6 apart: number 1 stands at (-18, -30), number 7 at (18, -30), and
            // number 8 starts the next row at (-24, -24).
            request.Position = Format("({0}.0, 0.0, {1}.0)", 6 * (fields % 8) - 24, 6 * (fields / 8) - 30);
            if (Tap("/AddBuilding", request)) return ++steps;
        }
    }
    return false;
}

// Weapons and vehicles are crafted with the same request; the address it is sent to makes the
// difference.
static HTTPRequestCraftVehicle Craft(const BlueprintData& blueprint) {
    HTTPRequestCraftVehicle request;
    request.CraftCodeName = blueprint.Name;
    request.Level = blueprint.Level;
    request.BaseLevel = blueprint.BaseLevel;
    return request;
}

bool Player::MakeWeapon() {
    if (std::ranges::any_of(user.ListWeapon, [](const Weapon& each) { return each->NextLevel > 0; }))
        return false;
    const Shared<BlueprintData> print = FindBetterBlueprint();
    if (!print) return false;
    const auto check = user.CheckCraftWeapon(print->Name, print->Level, print->BaseLevel, false);
    // The requirement is read only after an empty refusal, and the parts are checked separately
    // from the refusal.
    if (!check.refusal.empty() || !user.CanAfford(check.requirement->ListComponent)) return false;
    return Tap("/CraftWeapon", Craft(*print)) && ++steps;
}

bool Player::RaiseWeapon() {
    if (std::ranges::any_of(user.ListWeapon, [](const Weapon& each) { return each->NextLevel > 0; }))
        return false;
    std::vector<Weapon> weapons = GetBestWeapons();
    const Goal goal = FindGoal();
    // Cut before sorting by level, while the list is still in the order of GetBestWeapons. With
    // three soldiers and levels 5, 4, 4, 2 the last one drops out, and the others are tried as 4,
    // 4, 5. The stable sort keeps that first order among equal levels.
    if (goal.map && int(weapons.size()) > goal.soldiers) weapons.resize(std::size_t(goal.soldiers));
    std::ranges::stable_sort(weapons, {}, &WeaponData::Level);
    for (const Weapon& weapon : weapons) {
        const auto check = user.CheckUpgradeWeapon(weapon, false);
        if (!check.refusal.empty() || !user.CanAfford(check.requirement->ListComponent)) continue;
        HTTPRequestUpgradeWeapon request;
        request.WeaponID = weapon->WeaponID;
        if (Tap("/UpgradeWeapon", request)) return ++steps;
    }
    return false;
}

bool Player::MakeVehicle() {
    if (std::ranges::any_of(user.ListVehicle, [](const Vehicle& each) { return each->NextLevel > 0; }))
        return false;
    for (const Shared<BlueprintData>& print : user.ListBlueprint) {
        // One vehicle of each name is enough; further blueprints of it are left alone.
        const bool isNew =
            std::ranges::find(user.ListVehicle, print->Name, &VehicleData::Name) == user.ListVehicle.end();
        // The list holds blueprints of other things too, hence the look into the vehicle table.
        if (print->Quantity < 1 || !isNew || !Single<GameConfig>().m_vehicleCfg.Has(print->Name)) continue;
        const auto check = user.CheckCraftVehicle(print->Name, print->Level, print->BaseLevel, false);
        if (!check.refusal.empty() || !user.CanAfford(check.requirement->ListComponent)) continue;
        if (Tap("/CraftVehicle", Craft(*print))) return ++steps;
    }
    return false;
}

/// They need not be better than the weapons on them, unless there is food to spare.
bool Player::RaiseVehicle() {
    if (std::ranges::any_of(user.ListVehicle, [](const Vehicle& each) { return each->NextLevel > 0; }))
        return false;
    std::vector<Vehicle> vehicles(user.ListVehicle.begin(), user.ListVehicle.end());
    std::ranges::stable_sort(vehicles, {}, &VehicleData::Level);
    // Cut to a whole number. If it is 3, a vehicle at level 3 is still raised, while one at level
    // 4 has to wait until food is above nine tenths of the maximum.
    const int enough = int(FillColumn(4).level);
    const bool hasPlenty = user.Gamer->Food > user.Gamer->MaxFood * 9 / 10;
    for (const Vehicle& vehicle : vehicles) {
        // Lowest levels come first, so all that follow are at least as high and the loop can end.
        if (vehicle->Level > enough && !hasPlenty) break;
        const auto check = user.CheckUpgradeVehicle(vehicle, false);
        if (!check.refusal.empty() || !user.CanAfford(check.requirement->ListComponent)) continue;
        HTTPRequestUpdateVehicleInfo request;
        request.VehicleID = vehicle->ID;
        if (Tap("/UpgradeVehicle", request)) return ++steps;
    }
    return false;
}

// --- Farm, missions, scavengers, shop

/// Sows what is ripe when he looks next.
void Player::TendFields(double pause) {
    const ChapterCfg& chapter = *Single<GameConfig>().m_Chapter[user.GetCurrentChapter()->Name];
    HTTPRequestPlantCrops sow;
    // Starting from 0 leaves out crops that yield nothing. If no unlocked crop ripens within the
    // pause, the name in the request stays empty.
    int most = 0;
    for (const Shared<CropScavengeConfig>& crop : Single<GameConfig>().OtherCfg->ListCropConfig)
        if (chapter.ListCropsUnlock.Contains(crop->Name) && crop->Duration <= pause &&
            crop->FoodHarvest > most) {
            most = int(crop->FoodHarvest);
            sow.VPName = crop->Name;
        }
    // A reference, so the comparison after the harvest sees what user.CropsData holds by then.
    // Ripe crops wait while they would lift the food above 1.3 times the maximum: with a maximum
    // of 1000 and 900 in store, 400 are fetched and 401 are not.
    const Shared<CropsInfo>& fields = user.CropsData;
    if (!fields || fields->VPName.empty()) {
        Tap("/PlantCrops", sow);
    } else if (fields->IsRipe() &&
               user.Gamer->Food + fields->GetFoodCanHavest() <= 1.3 * double(user.Gamer->MaxFood)) {
        const std::int64_t before = user.Gamer->Food;
        Tap("/FinishPlantCrops", HTTPRequestPlantCrops());
        // Counts what really arrived in the store, not what the field promised.
        harvested += user.Gamer->Food - before;
        // Sows again only if another crop now suits the pause better than the one on the field.
        if (!sow.VPName.empty() && fields->VPName != sow.VPName) Tap("/PlantCrops", sow);
    }
}

// Fills goods with what he would hand over. After false the list may be half filled, so it must
// not be sent.
bool Player::PrepareTrade(const DailyMissionCfg& mission, Rewards& goods) {
    for (const Shared<PhanThuong>& wanted : mission.ListItemNeed) {
        // A clone, because the ID of his own weapon is written into it and the shared mission
        // table must stay as it is.
        const Shared<PhanThuong> given = wanted->Clone();
        goods.Add(given);
        if (wanted->Loai != LoaiPhanThuong::Weapon) {
            if (user.GetOwnedAmount(*wanted) < wanted->Count) return false;
            continue;
        }
        // Weapons being worked on or placed in the default formation are not given away. Of
        // several spare ones the last in the list goes.
        for (const Weapon& weapon : user.ListWeapon)
            if (weapon->WeaponName == wanted->Name && weapon->NextLevel == 0 &&
                !weapon->IsWeaponInUsed(user.GetDefaultFormation()))
                given->ID = weapon->WeaponID;
        if (given->ID.empty()) return false;
    }
    return true;
}

void Player::CompleteMissions() {
    for (const Shared<DailyMissionInfo>& mission : user.ListDailyMission.Copy()) {
        if (mission->IsComplete) continue;
        const Shared<DailyMissionCfg> cfg = mission->FindCfg();
        HTTPRequestCompleteDailyMission request;
        request.MissionID = mission->ID;
        bool isReady = mission->IsDone();
        // For both kinds of trader the goods in his possession decide, in place of IsDone.
        // TraderStack also has to name the exact goods in the request.
        if (mission->MissionType == EDailyMissionType::Trader) isReady = user.CanAfford(cfg->ListItemNeed);
        if (mission->MissionType == EDailyMissionType::TraderStack)
            isReady = PrepareTrade(*cfg, request.ListItemTrade);
        // The reward may contain boxes, which are opened before the next mission is checked.
        if (isReady && Tap("/CompleteDailyMission", request)) OpenBoxes();
    }
}

/// Of three goods he takes the parts that he is shortest of.
void Player::FetchFinds() {
    const auto& sites = user.listChapter->listMapScavenge;
    bool hasFree = false;
    for (const Shared<MapScavengeData>& site : sites.Copy()) {
        // A finish time left at its default marks a site to which nobody has been sent.
        const bool isOut = site->FinishTimeSca != DateTime();
        hasFree |= !isOut;
        if (!isOut || site->FinishTimeSca > ServerNow()) continue;
        HTTPRequestNhanThuongScavenge request;
        request.MapID = site->ID;
        // False sorts before true, so parts come first, and among them the one he has fewest of. A
        // part he owns 40 of is still taken before another good he has none of. The list must not
        // be empty.
        request.PtData = *std::ranges::min_element(site->ListPhanThuong, {}, [this](const auto& each) {
            return std::pair(!each->Name.ends_with("_Part"), Count(each->Name.c_str()));
        });
        Tap("/NhanThuongScavenge", request);
        OpenBoxes();
    }
    // New sites are scouted only when none is left waiting. One emptied just now does not count as
    // waiting, since it was out when the loop reached it.
    if (hasFree || !user.FindBuilding("B_ScavengerHut")) return;
    // The cooldown is in minutes and the time since the last scouting is negative. With a cooldown
    // of 30, a scouting 20 minutes ago gives -1200, which is above -1800, so he waits.
    if (SecondsUntil(user.Gamer->LastScavengeScout) > -60.0 * Single<GameConfig>().OtherCfg->ScavengeCoolDown)
        return;
    HTTPScanMissionRequest scout;
    scout.chapterName = user.GetCurrentChapter()->Name;
    Tap("/ScanScavenge", scout);
}

void Player::SendScavengers() {
    if (!user.FindBuilding("B_ScavengerHut")) return;
    for (const Shared<MapScavengeData>& site : user.listChapter->listMapScavenge.Copy()) {
        HTTPRequestScavenge request;
        request.MapID = site->ID;
        // The number of survivors is read afresh for each site, so that people who have left for
        // an earlier one are not counted twice.
        if (site->FinishTimeSca == DateTime() && user.Gamer->Survivor >= site->Survivor)
            Tap("/Scavenge", request);
    }
}

void Player::BuyOffers() {
    HTTPUseMailRequest gifts;
    for (const Shared<MailData>& mail : user.ListMail)
        if (mail->Status != MAIL_STATUS::Received) gifts.ListID.Add(mail->ID);
    // All mail not yet received goes into one request, and none is sent for an empty list.
    if (!gifts.ListID.IsEmpty()) Tap("/UseMail", gifts);
    const int adverts = kind.watchesAdverts ? Single<GameConfig>().OtherCfg->MaxAdsRuongDaily : 0;
    // A refused request ends the loop even if the daily count has not been reached.
    while (user.GetAdsDailyChestCountToday() < adverts && Tap("/WatchAdsRuongDaily", HTTPRequestBase())) {
        Spend(10);
        OpenBoxes();
    }
    // From here on it concerns only those who spend gems; the others have their own purchase.
    if (!kind.spendsGems) return BuyBestChest();
    if (user.ShopData->ProcessDangBan.empty()) return;
    HTTPRequestBuyShop request;
    request.CodeName = user.ShopData->ProcessDangBan;
    request.ItemType = ShopConfig::EShopItemType::Progress;
    const Shared<ShopConfig::ShopItemConfig> offer =
        FindById(&ShopConfig::ShopItemConfig::CodeName, request.CodeName,
                 Single<GameConfig>().ShopCfg->ListProgressOffer);
    // The offer must still be in the shop's table, be affordable and not be among those already
    // bought.
    if (offer && offer->GemNeed <= user.Gamer->Gem &&
        !user.ShopData->ListProcessDaMua.Contains(request.CodeName))
        Tap("/BuyShop", request);
}

/// Whoever does not spend his gems on time saves them for this, as long as some of his weapons end early. It
/// does not stand on the shelf every day.
void Player::BuyBestChest() {
    const std::vector<Weapon> weapons = GetBestWeapons();
    // The last of his best weapons stands for the weakest. Once its limit equals the full number
    // of upgrade levels, the chest is not worth saving for. The count for SWORD serves for every
    // weapon here.
    if (weapons.empty() || GetLimit(weapons.back()) == Single<GameConfig>().GetUpgradeLevelCount("SWORD"))
        return;
    HTTPRequestBuyShop request;
    request.CodeName = "OF_Harbour";
    request.ItemType = ShopConfig::EShopItemType::Daily;
    // Looked up in his own daily offers rather than in the shop's table, so on days without it
    // nothing is found and nothing is bought.
    const Shared<ShopConfig::ShopItemConfig> offer =
        FindById(&ShopConfig::ShopItemConfig::CodeName, request.CodeName, user.ShopData->ListDailyOffer);
    if (offer && offer->GemNeed <= user.Gamer->Gem && Tap("/BuyShop", request)) OpenBoxes();
}

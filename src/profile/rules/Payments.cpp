/*
 * Takes costs from the player's holdings and adds rewards to them. Paying runs every check from
 * the cost rules before the first subtraction, so a refused cost changes nothing. Rewards are
 * summed or merged by kind and then raised within the limits of each store. The last methods
 * choose which rewards a mission gives.
 */
#include "core/CodeName.h"
#include "core/Host.h"
#include "core/Numbers.h"
#include "data/BuildingKey.h"
#include "data/FindById.h"
#include "data/PhanThuong.h"
#include "data/config/MapCfg.h"
#include "data/player/GamerData.h"
#include "data/player/ListUserChapter.h"
#include "data/player/MapData.h"
#include "data/player/RadioInfo.h"
#include "data/player/VehicleData.h"
#include "data/player/WeaponData.h"
#include "profile/Session.h"
#include "profile/UserInfo.h"

// What the player pays and gets.
namespace rovane {

using Entries = List<Shared<PhanThuong>>;

/// A full store stays full.
static void Raise(int& holding, std::int64_t count) {
    // The sum is made in double because two large ints could overflow before Truncate brings the
    // result back to an int.
    holding = Truncate(double(holding) + double(count));
}

std::string UserInfo::PayCost(const Amounts& cost) {
    if (std::string refusal = CheckEnoughResources(cost); !refusal.empty()) return refusal;
    // Only amounts above zero are taken, so a negative one can't add to the holdings.
    if (cost.gems > 0) Gamer->Gem -= cost.gems;
    if (cost.food > 0) Gamer->Food -= cost.food;
    if (cost.survivors > 0) Gamer->Survivor -= cost.survivors;
    return "";
}

std::string UserInfo::PayCost(const Entries& cost) {
    // A cost that is null is refused, while an empty list is free.
    if (!cost) return "Mes_InvalidRequest"_text;
    if (cost.IsEmpty()) return "";
    // The first refusal is kept and the later checks are skipped.
    std::string refusal = CheckEnoughResources(cost);
    if (refusal.empty()) refusal = CheckEnoughItems(cost);
    if (refusal.empty()) refusal = CheckEnoughBlueprints(cost);
    if (refusal.empty()) refusal = CheckOwnedWeapons(cost);
    if (refusal.empty()) refusal = CheckOwnedVehicles(cost);
    if (!refusal.empty()) return refusal;

    // The result can be ignored, as the same amounts have just passed the same check.
    PayCost(SumResourceCosts(cost));
    // The checks above make sure that the item exists and that its Quantity covers the merged
    // Count, so neither the pointer nor the cast needs a test. From a stock of 10, entries of 3
    // and 4 take 7 and leave 3.
    for (const Shared<PhanThuong>& entry : MergeItemEntries(cost))
        if (entry->Count > 0) FindItem(entry->Name)->Quantity -= int(entry->Count);
    for (const Shared<PhanThuong>& entry : MergeBlueprintEntries(cost))
        if (entry->Count > 0) FindBlueprint(entry->Name, entry->Level)->Quantity -= int(entry->Count);
    for (const Shared<PhanThuong>& entry : FilterWeaponEntries(cost))
        ListWeapon.Remove(FindById(&WeaponData::WeaponID, entry->ID, ListWeapon));
    for (const Shared<PhanThuong>& entry : FilterVehicleEntries(cost))
        ListVehicle.Remove(FindById(&VehicleData::ID, entry->ID, ListVehicle));
    return "";
}

void UserInfo::ApplyRewards(const Amounts& rewards) {
    if (!Gamer) return;
    if (rewards.gems > 0) Raise(Gamer->Gem, rewards.gems);
    if (rewards.food > 0) {
        Gamer->Food += rewards.food;
        // A maximum of 0 means no limit. With 450 held, a limit of 500 and 100 more, the sum of
        // 550 is cut to 500 and the notice is shown.
        if (GetMaxFood() > 0 && Gamer->Food > GetMaxFood()) {
            Gamer->Food = GetMaxFood();
            Single<Session>().GetEffects().ShowNotice("Mes_FullFood"_text, "B_FoodStorage"_building);
        }
    }
    if (rewards.exp > 0) {
        const int oldLevel = Gamer->Level;
        const int newLevel = Gamer->AddExp(rewards.exp);
        if (newLevel > oldLevel) ReportLevelUp(oldLevel, newLevel);
        Single<Session>().GetEffects().RefreshLevelGadget(true);
    }
    if (rewards.survivors > 0) {
        Raise(Gamer->Survivor, rewards.survivors);
        // Those above the limit move to the radio's ExtraSurvivor: 18 held, 5 more and a limit of
        // 20 give 23, so 20 stay and 3 move. Without RadioData the 3 are dropped.
        const int withoutBed = GetMaxSurvivor() > 0 ? Gamer->Survivor - GetMaxSurvivor() : 0;
        // Leaves the whole method, so any further kind of reward has to be handled above this
        // block.
        if (withoutBed < 1) return;
        Gamer->Survivor = GetMaxSurvivor();
        if (RadioData) Raise(RadioData->ExtraSurvivor, withoutBed);
    }
}

std::string UserInfo::ApplyRewardList(const Entries& rewards) {
    if (rewards.IsEmpty()) return "Mes_InvalidRequest"_text;
    ApplyRewards(SumResourceCosts(rewards));
    AddItems(MergeItemEntries(rewards));
    AddBlueprints(MergeBlueprintEntries(rewards));
    return "";
}

// A new item starts at 0 and is then raised like the others, so there is one path for both.
void UserInfo::AddItems(const Entries& merged) {
    for (const Shared<PhanThuong>& entry : merged) {
        if (entry->Count <= 0) continue;
        Shared<VPTTData> item = FindItem(entry->Name);
        if (!item) ListVPTT.Add(item = New<VPTTData>(GID, entry->Name, 0));
        Raise(item->Quantity, entry->Count);
    }
}

std::string UserInfo::AddBlueprints(const Entries& merged) {
    // Blueprints are not added to a section that hasn't been loaded.
    if (!ListBlueprint) return "Mess_ChuaCoBlueprint"_text;
    for (const Shared<PhanThuong>& entry : merged) {
        if (entry->Count <= 0) continue;
        Shared<BlueprintData> blueprint = FindBlueprint(entry->Name, entry->Level);
        if (!blueprint) {
            // An entry without a base level of its own starts from its Level: BaseLevel 0 and
            // Level 3 give 3.
            const int baseLevel = entry->BaseLevel > 0 ? entry->BaseLevel : entry->Level;
            blueprint = New<BlueprintData>(entry->Name, baseLevel, entry->Level, 0, GID);
            ListBlueprint.Add(blueprint);
        }
        Raise(blueprint->Quantity, entry->Count);
    }
    return "";
}

Entries UserInfo::GetCurrentMissionRewards() const {
    return GetMissionRewards(GetCurrentMissionMap());
}

Entries UserInfo::GetMissionRewards(const Shared<MapData>& map) const {
    if (!map) return nullptr;
    // Here the map's own list is handed out, not clones, so a caller that changes an entry changes
    // the map.
    if (map->IsFarm2) return map->Reward;
    const Shared<MapCfg> cfg = map->GetMapCfg();
    if (!cfg) return nullptr;
    const bool isSide = cfg->IsSide || cfg->IsPvPRovane;
    if (!isSide && cfg->IsFarmWave) return CloneRewards(map->Reward);

    // Side missions stay at 0, as do maps that aren't main or whose ChapIdx is out of range. The
    // first reward whose LevelDiff equals this number is given, and if none does the result is
    // null.
    int difficulty = 0;
    const List<Shared<ChapterData>>& chapters = listChapter->ListChapter;
    if (!isSide && map->IsMain && map->ChapIdx >= 0 && map->ChapIdx < chapters.Count())
        difficulty = chapters[map->ChapIdx]->Diff;
    for (const Shared<PhanThuongMainMissionClass>& reward : cfg->VictoryReward)
        if (reward->LevelDiff == difficulty) return CloneRewards(reward->ListPhanThuong);
    return nullptr;
}

}  // namespace rovane

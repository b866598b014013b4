/*
 * Adds up, merges and filters lists of PhanThuong entries, then weighs them against what the
 * player holds. The checks that return text give an empty string for "enough" and a message to
 * show otherwise, while CanAfford gives a plain yes or no. Each text check looks at its own kinds
 * alone, so a mixed cost needs them one after another, as PayCost does. Items and blueprints are
 * merged before weighing, and weapons and vehicles are matched by ID.
 */
#include "core/CodeName.h"
#include "core/Host.h"
#include "core/Numbers.h"
#include "data/FindById.h"
#include "data/GameConfig.h"
#include "data/PhanThuong.h"
#include "data/RequirementInfo.h"
#include "data/player/GamerData.h"
#include "data/player/VehicleData.h"
#include "data/player/WeaponData.h"
#include "profile/Session.h"
#include "profile/UserInfo.h"

// What things cost, and whether the player has that much. Nothing here changes his data.
namespace rovane {

using Entries = List<Shared<PhanThuong>>;

// Entries of other kinds are passed over, and a count of zero or less adds nothing, so one entry
// can't make the others cheaper. ApplyRewardList uses the same sum for what is given, which is why
// exp is in it though no check compares it.
UserInfo::Amounts UserInfo::SumResourceCosts(const Entries& cost) {
    Amounts sum;
    // More than a player can ever hold stays at that: it must not come out as little.
    const auto add = [](int& to, std::int64_t count) { to = Truncate(double(to) + double(count)); };
    for (const Shared<PhanThuong>& entry : cost) {
        if (entry->Count <= 0) continue;
        if (entry->Loai == LoaiPhanThuong::Food) sum.food += entry->Count;
        if (entry->Loai == LoaiPhanThuong::Exp) sum.exp += entry->Count;
        if (entry->Loai == LoaiPhanThuong::Survivor) add(sum.survivors, entry->Count);
        if (entry->Loai == LoaiPhanThuong::Gem) add(sum.gems, entry->Count);
    }
    return sum;
}

// Only entries of the given kind come through, in the order of their first appearance. The first
// of a group goes in as a clone and later ones add their Count to that clone, so the caller's
// entries keep their numbers. Counts of 2 and 3 for the same thing become one entry of 5.
template <class Alike>
static Entries Merge(const Entries& entries, LoaiPhanThuong kind, Alike areAlike) {
    Entries merged = Entries::Empty();
    for (const Shared<PhanThuong>& entry : entries) {
        if (entry->Loai != kind) continue;
        Shared<PhanThuong> same;
        for (const Shared<PhanThuong>& each : merged)
            if (areAlike(*each, *entry)) same = each;
        if (same)
            same->Count += entry->Count;
        else
            merged.Add(entry->Clone());
    }
    return merged;
}

// The name alone tells items apart, just as FindItem looks them up.
Entries UserInfo::MergeItemEntries(const Entries& entries) {
    return Merge(entries, LoaiPhanThuong::VatPhamTieuThu,
                 [](const PhanThuong& a, const PhanThuong& b) { return a.Name == b.Name; });
}

// The level counts as well: the same name at levels 1 and 2 stays two entries, because
// FindBlueprint keeps a separate stock for each level.
Entries UserInfo::MergeBlueprintEntries(const Entries& entries) {
    return Merge(entries, LoaiPhanThuong::BluePrints, [](const PhanThuong& a, const PhanThuong& b) {
        return a.Name == b.Name && a.Level == b.Level;
    });
}

// Unlike Merge, this hands on the very same entries and keeps repeated ones. CheckOwned relies on
// that to notice an ID that is named twice.
static Entries Filter(const Entries& entries, LoaiPhanThuong kind) {
    Entries found = Entries::Empty();
    for (const Shared<PhanThuong>& entry : entries)
        if (entry->Loai == kind) found.Add(entry);
    return found;
}

Entries UserInfo::FilterWeaponEntries(const Entries& entries) {
    return Filter(entries, LoaiPhanThuong::Weapon);
}

Entries UserInfo::FilterVehicleEntries(const Entries& entries) {
    return Filter(entries, LoaiPhanThuong::Vehicle);
}

// When several things are lacking, the order decides which message is given: survivors, then gems,
// then food. Without Gamer even a cost of nothing is refused.
std::string UserInfo::CheckEnoughResources(const Amounts& cost) const {
    if (!Gamer) return "Mes_InvalidRequest"_text;
    if (Gamer->Survivor < cost.survivors) return "Mes_NotEnoughSurvivor"_text;
    if (Gamer->Gem < cost.gems) return "NotEnoughGem"_text;
    if (Gamer->Food < cost.food) return "NotEnoughFood"_text;
    return "";
}

std::string UserInfo::CheckEnoughResources(const Entries& cost) const {
    return CheckEnoughResources(SumResourceCosts(cost));
}

// Expects a merged list: entries of 3 and 4 for one item must be weighed as 7, or a stock of 5
// would pass both. A thing the player has no record of is refused, whatever its Count.
template <class Find>
static std::string CheckEnough(const Entries& merged, bool isLoaded, Find find) {
    // This comes before the test for loaded data, so a cost without such entries passes even when
    // the section isn't there.
    if (merged.IsEmpty()) return "";
    if (!isLoaded) return "Mes_InvalidRequest"_text;
    for (const Shared<PhanThuong>& entry : merged)
        if (const auto held = find(*entry); !held || held->Quantity < entry->Count)
            return "Mes_NotEnoughItem"_text;
    return "";
}

std::string UserInfo::CheckEnoughItems(const Entries& cost) const {
    return CheckEnough(MergeItemEntries(cost), bool(ListVPTT),
                       [this](const PhanThuong& entry) { return FindItem(entry.Name); });
}

std::string UserInfo::CheckEnoughBlueprints(const Entries& cost) const {
    return CheckEnough(MergeBlueprintEntries(cost), bool(ListBlueprint),
                       [this](const PhanThuong& entry) { return FindBlueprint(entry.Name, entry.Level); });
}

/// Each entry stands for one thing; named twice it would pay twice.
template <class R>
static std::string CheckOwned(const Entries& entries, std::string R::* id, const List<Shared<R>>& owned) {
    if (entries.IsEmpty()) return "";
    if (!owned) return "Mes_InvalidRequest"_text;
    // Each thing found is taken out of this copy, so it can't answer for a second entry. With A
    // and B owned and a cost of A and A, the first A is found, the second is not, and the cost is
    // refused.
    List<Shared<R>> left = owned.Copy();
    for (const Shared<PhanThuong>& entry : entries)
        if (const Shared<R> found = FindById(id, entry->ID, left); !found || !left.Remove(found))
            return "Mes_NotEnoughItem"_text;
    return "";
}

std::string UserInfo::CheckOwnedWeapons(const Entries& cost) const {
    return CheckOwned(FilterWeaponEntries(cost), &WeaponData::WeaponID, ListWeapon);
}

std::string UserInfo::CheckOwnedVehicles(const Entries& cost) const {
    return CheckOwned(FilterVehicleEntries(cost), &VehicleData::ID, ListVehicle);
}

// Stops at the first entry that can't be met, and neither gives a reason nor opens an offer.
bool UserInfo::CanAfford(const Entries& cost) const {
    for (const Shared<PhanThuong>& entry : cost) {
        switch (entry->Loai) {
            case LoaiPhanThuong::BluePrints:
            case LoaiPhanThuong::Gem:
            case LoaiPhanThuong::Food:
            case LoaiPhanThuong::Survivor:
            case LoaiPhanThuong::VatPhamTieuThu:
                // A section that isn't loaded counts as 0 here, so an entry with a Count of 1
                // fails and one with a Count of 0 passes.
                if (entry->Count > GetOwnedAmount(*entry)) return false;
                break;
            // Weapons and vehicles are single things with an ID, so Count plays no part.
            case LoaiPhanThuong::Weapon:
                if (!FindById(&WeaponData::WeaponID, entry->ID, ListWeapon)) return false;
                break;
            case LoaiPhanThuong::Vehicle:
                if (!FindById(&VehicleData::ID, entry->ID, ListVehicle)) return false;
                break;
            case LoaiPhanThuong::Scrap:  // these are never charged
            case LoaiPhanThuong::Time:
            case LoaiPhanThuong::Exp:
            case LoaiPhanThuong::Chest: break;
        }
    }
    return true;
}

bool UserInfo::CanAfford(const BlueprintData& plan) const {
    // A blueprint without a known requirement, or whose requirement has no component list, can't
    // be afforded; it is not taken to be free.
    const Shared<RequirementInfo> needed =
        Single<GameConfig>().GetCraftRequirement(plan.Name, plan.Level, plan.BaseLevel);
    return needed && needed->ListComponent && CanAfford(needed->ListComponent);
}

// Data that isn't there reads as 0, so callers needn't test for it. Kinds that aren't held as an
// amount, such as weapons, give 0 too.
std::int64_t UserInfo::GetOwnedAmount(const PhanThuong& entry) const {
    switch (entry.Loai) {
        case LoaiPhanThuong::Gem: return Gamer ? Gamer->Gem : 0;
        case LoaiPhanThuong::Food: return Gamer ? Gamer->Food : 0;
        case LoaiPhanThuong::Survivor: return Gamer ? Gamer->Survivor : 0;
        case LoaiPhanThuong::VatPhamTieuThu: {
            const Shared<VPTTData> item = FindItem(entry.Name);
            return item ? item->Quantity : 0;
        }
        case LoaiPhanThuong::BluePrints: {
            const Shared<BlueprintData> blueprint = FindBlueprint(entry.Name, entry.Level);
            return blueprint ? blueprint->Quantity : 0;
        }
        default: return 0;
    }
}

Shared<VPTTData> UserInfo::FindItem(const std::string& name) const {
    return FindById(&VPTTData::Name, name, ListVPTT);
}

// Two fields make up the key, so this loop stands in for FindById. The result is null when the
// player has no such blueprint at that level.
Shared<BlueprintData> UserInfo::FindBlueprint(const std::string& name, int level) const {
    for (const Shared<BlueprintData>& each : ListBlueprint)
        if (each->Name == name && each->Level == level) return each;
    return nullptr;
}

// Unlike CheckEnoughResources, this acts on a shortage: it offers the store before returning
// false. Without Gamer it returns false and offers nothing.
bool UserInfo::CheckEnoughGem(int gems) const {
    if (!Gamer) return false;
    if (Gamer->Gem >= gems) return true;
    Single<Session>().GetEffects().OfferStore("NotEnoughGem"_text);
    return false;
}

}  // namespace rovane

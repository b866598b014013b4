/*
 * Keeps the player's column of vehicles and crews, and turns it into records for battle and into
 * figures. GetDefaultFormation reads the saved JSON into CachedDefaultFormation, from which the
 * battle records and the counts are made. SaveFormation writes to DoiHinh alone, while
 * SetCachedFormation replaces only the cache, so the two are kept in step by their callers.
 * BattleVehicleData::CreateList joins the column with the owned vehicles, the owned weapons and
 * the config tables. Only the Default kind is served; others get an empty list, a null or a
 * refusal.
 */
#include "core/CodeName.h"
#include "core/Host.h"
#include "core/Json.h"
#include "core/Numbers.h"
#include "data/AtLevel.h"
#include "data/FindById.h"
#include "data/GameConfig.h"
#include "data/config/VehicleCfg.h"
#include "data/config/WeaponCfg.h"
#include "data/player/BattleVehicleData.h"
#include "data/player/VehicleData.h"
#include "data/player/WeaponData.h"
#include "profile/UserInfo.h"

// The column of vehicles with their crews: saved, edited, on its way into battle.
namespace rovane {

static Shared<DoiHinhInfo> FindKind(const List<Shared<DoiHinhInfo>>& saved, LoaiDoiHinh kind) {
    for (const Shared<DoiHinhInfo>& each : saved)
        if (each->Loai == kind) return each;
    return nullptr;
}

// A missing record, an empty text, or one that cannot be read gives an empty column. The error is
// logged and goes no further.
static UserInfo::Column ReadSaved(const List<Shared<DoiHinhInfo>>& saved) {
    const Shared<DoiHinhInfo> own = FindKind(saved, LoaiDoiHinh::Default);
    try {
        if (own && !own->DoiHinhData.empty())
            if (const auto column = Json::Read<UserInfo::Column>(own->DoiHinhData)) return column;
    } catch (const Json::Error& error) {
        Log::Error(std::string("The saved column cannot be read: ") + error.what());
    }
    return UserInfo::Column::Empty();
}

// Returns the cache itself, so changes by the caller stay in it. DoiHinh is read only while the
// cache has no column. Places whose vehicle is gone are dropped at each call, but not while
// ListVehicle is missing, when nothing could tell which are gone.
UserInfo::Column& UserInfo::GetDefaultFormation() {
    if (!CachedDefaultFormation) CachedDefaultFormation = ReadSaved(DoiHinh);
    // One that was handed over would keep a place from the others, and its crew their weapons.
    if (ListVehicle)
        std::erase_if(CachedDefaultFormation.Items(), [this](const Shared<VehicleDoiHinhInfo>& place) {
            return !place || !FindById(&VehicleData::ID, place->VehicleID, ListVehicle);
        });
    return CachedDefaultFormation;
}

// Ids already in ListDoiHinhPlay stay as they are.
void UserInfo::SetCachedFormation(const Column& column) {
    CachedDefaultFormation = column;
}

UserInfo::Column UserInfo::GetFormationList(LoaiDoiHinh kind) {
    return kind == LoaiDoiHinh::Default ? GetDefaultFormation() : Column::Empty();
}

// The whole column goes along unless ListDoiHinhPlay already names vehicles. Once filled, the list
// is returned as it stands and does not follow later changes of the column.
List<std::string> UserInfo::GetFormationVehicleIds() {
    if (ListDoiHinhPlay.IsEmpty())
        for (const Shared<VehicleDoiHinhInfo>& entry : GetDefaultFormation())
            if (!entry->VehicleID.empty()) ListDoiHinhPlay.Add(entry->VehicleID);
    return ListDoiHinhPlay;
}

// Builds the place anew from what the player owns, and gives null for a vehicle that is not owned.
// A seat with an unknown weapon is kept but emptied. With two seats given, the second weapon
// unknown and a Count of 4 in the config, the result is the first seat, an empty seat 1, and the
// added seats 2 and 3. Seats beyond Count are not cut off.
Shared<VehicleDoiHinhInfo> UserInfo::BuildFormationVehicle(
    const std::string& vehicleId, const List<Shared<SoldierDoiHinhInfo>>& seats) const {
    const Shared<VehicleData> vehicle = FindById(&VehicleData::ID, vehicleId, ListVehicle);
    if (!vehicle) return nullptr;
    const auto entry = New<VehicleDoiHinhInfo>();
    entry->VehicleID = vehicleId;
    List<Shared<SoldierDoiHinhInfo>>& crew = entry->ListSolider;
    for (const Shared<SoldierDoiHinhInfo>& seat : seats) {
        const bool isArmed = bool(FindById(&WeaponData::WeaponID, seat->WeaponID, ListWeapon));
        crew.Add(New<SoldierDoiHinhInfo>(isArmed ? *seat : SoldierDoiHinhInfo{"", crew.Count()}));
    }
    const Shared<VehicleCfg> cfg = Single<GameConfig>().m_vehicleCfg.Find(vehicle->Name);
    while (cfg && crew.Count() < cfg->Count) crew.Add(New<SoldierDoiHinhInfo>("", crew.Count()));
    return entry;
}

// Takes over crews only, never vehicles. With A and B in the own column and B and C given, B gets
// the new crew, A keeps its own and C is ignored. The places are shared with the cache, so the
// crews change there too.
Shared<DoiHinhInfo> UserInfo::CreateFormationInfo(const Column& column, LoaiDoiHinh kind) {
    if (!column || kind != LoaiDoiHinh::Default) return nullptr;
    const Column own = GetDefaultFormation();
    for (const Shared<VehicleDoiHinhInfo>& entry : column)
        if (const auto place = FindById(&VehicleDoiHinhInfo::VehicleID, entry->VehicleID, own))
            place->ListSolider = entry->ListSolider;
    return DoiHinhInfo::CreateDoiHinhInfo(own, LoaiDoiHinh::Default);
}

std::string UserInfo::SaveFormation(const Shared<DoiHinhInfo>& formation) {
    if (!formation || formation->DoiHinhData.empty() || formation->Loai != LoaiDoiHinh::Default || !DoiHinh)
        return "Mes_InvalidRequest"_text;
    // Collected apart from DoiHinh, so a text that fails halfway leaves the saved column
    // untouched. Vehicles that are not owned are left out without a refusal.
    Column kept = Column::Empty();
    try {
        for (const Shared<VehicleDoiHinhInfo>& entry : Json::Read<Column>(formation->DoiHinhData))
            if (const auto vehicle = BuildFormationVehicle(entry->VehicleID, entry->ListSolider))
                kept.Add(vehicle);
    } catch (const std::runtime_error& error) {  // no list of vehicles, or one with holes
        return error.what();
    }
    const Shared<DoiHinhInfo> saved = DoiHinhInfo::CreateDoiHinhInfo(kept, formation->Loai);
    // Keeps one record for each kind: it is replaced in its place, or added when there is none
    // yet.
    const int place = DoiHinh.IndexOf(FindKind(DoiHinh, formation->Loai));
    if (place < 0)
        DoiHinh.Add(saved);
    else
        DoiHinh[place] = saved;
    return "";
}

// --- On its way into battle

List<Shared<BattleVehicleData>> BattleVehicleData::CreateList(UserInfo& user, LoaiDoiHinh kind) {
    auto records = List<Shared<BattleVehicleData>>::Empty();
    if (kind != LoaiDoiHinh::Default) return records;
    const UserInfo::Column column = user.GetDefaultFormation();
    // The ids set the choice and the order, not the column. One that is not in the column, or
    // whose vehicle cannot go, yields no record, so the result may be shorter.
    for (const std::string& id : user.GetFormationVehicleIds())
        if (const auto record = CreateList(user, FindById(&VehicleDoiHinhInfo::VehicleID, id, column)))
            records.Add(record);
    return records;
}

Shared<BattleVehicleData> BattleVehicleData::CreateList(UserInfo& user,
                                                        const Shared<VehicleDoiHinhInfo>& entry) {
    return entry ? CreateList(user, entry->VehicleID, entry->ListSolider) : nullptr;
}

Shared<BattleVehicleData> BattleVehicleData::CreateList(UserInfo& user, const std::string& vehicleId,
                                                        const List<Shared<SoldierDoiHinhInfo>>& seats) {
    const Shared<VehicleData> vehicle = FindById(&VehicleData::ID, vehicleId, user.ListVehicle);
    // Level 1 is the least that goes into battle, for vehicles here and for weapons below.
    if (!vehicle || vehicle->Level < 1) return nullptr;
    const auto record = New<BattleVehicleData>();
    record->VehicleName = vehicle->Name;
    record->Level = vehicle->Level;
    record->ID = vehicle->ID;
    for (const Shared<SoldierDoiHinhInfo>& seat : seats) {
        if (!seat) continue;
        const Shared<WeaponData> weapon = FindById(&WeaponData::WeaponID, seat->WeaponID, user.ListWeapon);
        if (!weapon || weapon->Level < 1) continue;
        const auto soldier = New<BattleSoliderData>();
        soldier->WeaponName = weapon->WeaponName;
        soldier->Level = weapon->Level;
        // Unarmed seats are skipped, so the index in ListSoliders is not the seat; PosSlot tells
        // which it is.
        soldier->PosSlot = seat->PosSlot;
        record->ListSoliders.Add(soldier);
    }
    const Shared<VehicleCfg> cfg = Single<GameConfig>().m_vehicleCfg.Find(vehicle->Name);
    // Without a config the record still goes out, but with no hit points or extra lines filled in.
    if (!cfg) return record;
    if (const Shared<VehicleLevelStats> stats = AtLevel(cfg->LevelStats, vehicle->Level)) {
        record->MaxHP = stats->HP;
        // The vehicle's own HP is a percentage: 75 of a level with 400 leaves 300.
        record->RemainHP = stats->HP * (float(vehicle->HP) / 100);
    }
    // The lines are those of the config, not copies, so they must not be changed through the
    // record.
    for (const Shared<DongThuocTinhCfg>& line : cfg->ListDongThuocTinh)
        if (line->RequireLevel <= record->Level) record->ListDongThuocTinh.Add(line);
    return record;
}

// --- In figures

static float GetRarityFactor(RarityType rarity) {
    switch (rarity) {
        case RarityType::COMMON: return 0.85f;
        case RarityType::UNCOMMON: return 1;
        case RarityType::RARE: return 1.15f;
        case RarityType::EPIC: return 1.5f;
        case RarityType::LEGEND: return 2;
    }
    return 1;  // tables may hold other numbers
}

// Adds factor times level for each armed soldier; vehicles add nothing themselves. A rare weapon
// at level 4 and a common one at level 2 make 4.6 + 1.7 = 6.3, so 6. Truncating once at the end
// matters: done for each soldier, it would give 5.
int UserInfo::GetFormationRarityScore() {
    const GameConfig& config = Single<GameConfig>();
    float score = 0;
    for (const Shared<BattleVehicleData>& vehicle :
         BattleVehicleData::CreateList(*this, LoaiDoiHinh::Default))
        for (const Shared<BattleSoliderData>& soldier : vehicle->ListSoliders)
            if (const Shared<WeaponCfg> weapon = config.m_weaponCfg.Find(soldier->WeaponName))
                score += GetRarityFactor(weapon->Rarity) * float(soldier->Level);
    return Truncate(score);
}

// Counts what the column takes into battle, not everything the player owns. All keys are set to 0
// first, so a kind that is absent can still be looked up, and only these keys are ever counted.
Dict<int> UserInfo::CountOwnedByRarity() {
    // wordOf uses the number of a RarityType as index, so the order must follow that enum.
    static constexpr const char* rarities[] = {"Common", "Uncommon", "Rare", "Epic", "Legend"};
    static constexpr struct {
        const char *prefix, *key;
    } weapons[] = {{"HANDGUN", "W_Handgun"}, {"HUNTING", "W_Hunting"}, {"DAGGER", "W_Dagger"},
                   {"SHOTGUN", "W_Shotgun"}, {"BLUNT", "W_Blunt"},     {"SWORD", "W_Sword"},
                   {"BOW", "W_Bow"},         {"SHIELD", "W_Shield"},   {"SMG", "W_SMG"},
                   {"SPEAR", "W_Spear"},     {"MOLOTOV", "W_Molotov"}};
    Dict<int> counts = Dict<int>::Empty();
    for (const char* rarity : rarities) counts.Set(std::string("Rarity_W_") + rarity, 0);
    for (const char* rarity : rarities) counts.Set(std::string("Rarity_V_") + rarity, 0);
    for (const auto& weapon : weapons) counts.Set(weapon.key, 0);
    for (const char* body : {"V_Sedan", "V_Pickup", "V_ATV", "V_SUV"}) counts.Set(body, 0);

    const auto count = [&counts](const std::string& key) {
        if (counts.Has(key)) ++counts[key];  // other kinds are not asked for
    };
    const auto wordOf = [](RarityType rarity) {
        // A number outside the table gives an empty word. The key is then just the prefix, which
        // is not in counts and is passed over.
        return std::size_t(rarity) < std::size(rarities) ? rarities[std::size_t(rarity)] : "";
    };
    const GameConfig& config = Single<GameConfig>();
    for (const Shared<BattleVehicleData>& vehicle :
         BattleVehicleData::CreateList(*this, LoaiDoiHinh::Default)) {
        if (const Shared<VehicleCfg> cfg = config.m_vehicleCfg.Find(vehicle->VehicleName)) {
            count(std::string("Rarity_V_") + wordOf(cfg->Rarity));
            // The keys tell capitals apart, so without this change of spelling pickups would not
            // be counted.
            count("V_" + (cfg->ProfileName == "PickUp" ? "Pickup" : cfg->ProfileName));
        }
        for (const Shared<BattleSoliderData>& soldier : vehicle->ListSoliders) {
            const Shared<WeaponCfg> cfg = config.m_weaponCfg.Find(soldier->WeaponName);
            if (!cfg) continue;
            count(std::string("Rarity_W_") + wordOf(cfg->Rarity));
            for (const auto& weapon : weapons) {
                // No prefix is the start of another, so the order of the table does not matter,
                // and a weapon counts for one kind at most.
                if (!soldier->WeaponName.starts_with(weapon.prefix)) continue;
                count(weapon.key);
                break;
            }
        }
    }
    return counts;
}

}  // namespace rovane

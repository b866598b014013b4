/*
 * Reads the JSON tables into a set of its own and reports through ContentCheck what is wrong in
 * them: misspelt fields, repeated keys, null entries and names that lead nowhere. CheckTables
 * drives it. Tables::Check first reads all tables listed in Each and then runs the cross checks,
 * which look from one table into another and so need all of them filled. Faults are collected
 * instead of thrown, so one run can show many. Two flags steer the flow: isReadable guards the
 * cross checks, canLoad the trial load of the same texts at the end.
 */
#include "data/TableCheck.h"

#include <algorithm>
#include <set>

#include "core/Host.h"
#include "core/Json.h"
#include "core/Log.h"
#include "data/BuildingKey.h"
#include "data/GameConfig.h"
#include "data/PhanThuong.h"
#include "data/RequirementInfo.h"
#include "data/config/BuildingCfg.h"
#include "data/config/ChapterCfg.h"
#include "data/config/CraftCfg.h"
#include "data/config/CropScavengeConfig.h"
#include "data/config/DailyMissionCfg.h"
#include "data/config/OtherConfig.h"
#include "data/config/RankPVPCfg.h"
#include "data/config/RuongConfig.h"
#include "data/config/ShopConfig.h"
#include "data/config/TutorialData.h"
#include "data/config/VPTTConfig.h"
#include "data/config/VehicleCfg.h"
#include "data/config/WeaponCfg.h"
#include "data/config/ZombieCfg.h"

namespace rovane {

namespace {

// The word filter is plain text and the others are JSON, hence two endings. The rule that reads
// the files and the fault messages both take the name from here, so a message names the very file
// that was read.
std::string FileOf(const std::string& table) {
    return "tables/" + table + (table == "TextFilter" ? ".txt" : ".json");
}

/// "tables/Weapon.json: BLUNT_BASIC1.EffectName"
std::string At(const std::string& table, const std::string& place) {
    return FileOf(table) + ": " + place;
}

/// The way down to a member, written like a path.
std::string operator/(const std::string& key, const std::string& field) {
    // "Chapter1" / "MainMap" gives "Chapter1.MainMap". One side must already be a std::string,
    // since two literals would not find this operator.
    return key + "." + field;
}

/// Calls `visit(place, record)` for every R inside a value.
template <class R, class Visit>
void ForEach(const Type& type, const void* value, const std::string& place, const Visit& visit) {
    // A record is visited before its fields and the walk goes on below it, so an R nested in
    // another R is found too. The test compares addresses and relies on one ClassInfo object per
    // class; only then is the cast right.
    const auto fields = [&](const void* record) {
        const ClassInfo& info = type.record();
        if (&info == &ClassOf<R>()) visit(place, *static_cast<const R*>(record));
        for (const FieldInfo& field : info.Fields())
            ForEach<R>(*field.type, field.In(record), place / field.name, visit);
    };
    switch (type.kind) {
        case Type::Kind::Record: return fields(value);
        case Type::Kind::Shared:
            // An unset Shared has no record behind it, so the walk ends there. Nothing guards
            // against cycles: records that point back to each other would keep this running
            // forever, which is one more reason to use it on tables that are not linked.
            if (!type.isNone(value)) fields(type.get(value));
            return;
        case Type::Kind::List:
            for (int i = 0; i < type.count(value); ++i)
                ForEach<R>(type.item(), type.at(value, i), place + "[" + std::to_string(i) + "]", visit);
            return;
        case Type::Kind::Dict:
            for (int i = 0; i < type.count(value); ++i) {
                // At the root of a table the place is still empty and the key stands alone, as in
                // "Chapter1"; further down it is appended, as in "Chapter1.MainMap[0]".
                const std::string key(type.keyAt(value, i));
                ForEach<R>(type.item(), type.at(value, i), place.empty() ? key : place / key, visit);
            }
            return;
        default: return;
    }
}

/// The tables as their texts have them: not linked, so that each fault shows up once, where it stands.
class Tables {
public:
    explicit Tables(ContentCheck& check) : check(check) {}
    void Check(const Dict<std::string>& texts);
    bool canLoad = true;  // nothing has been found yet that keeps the game from it

private:
    // The members have different types, so `visit` must be generic. A table added here is read,
    // counted, searched for nulls and walked for rewards without further code. TextFilter is left
    // out because it is not JSON and has no records.
    template <class Visit>
    void Each(Visit visit) {
        visit("Map", Map);
        visit("FarmWaves", FarmWaves);
        visit("FarmPUBG", FarmPUBG);
        visit("Vehicle", Vehicle);
        visit("Weapon", Weapon);
        visit("Building", Building);
        visit("Other", Other);
        visit("Tutorial", Tutorial);
        visit("VPTT", VPTT);
        visit("Zombie", Zombie);
        visit("WeaponStats", WeaponStats);
        visit("WeaponEffects", WeaponEffects);
        visit("CraftInfo", CraftInfo);
        visit("ScapScavenge", ScapScavenge);
        visit("UpgradeInfo", UpgradeInfo);
        visit("UserLevel", UserLevel);
        visit("DailyMission", DailyMission);
        visit("MapMission", MapMission);
        visit("Conversation", Conversation);
        visit("PVPSeason", PVPSeason);
        visit("TotalFoodUpgrade", TotalFoodUpgrade);
        visit("Shop", Shop);
        visit("Ruong", Ruong);
        visit("PhanThuongBonus", PhanThuongBonus);
    }

    void Read(const std::string& name, const std::string& text, const Type& type, void* table);
    /// Reading skips what it does not know; here it is taken for a typing error.
    void CheckKeys(const std::string& where, const Type& type, Json::Node node);
    void CheckKeys(const std::string& where, const ClassInfo& info, Json::Node node);
    void ExpectEachOnce(const std::string& where, Json::Node node);
    void FindNulls(const std::string& name, const std::string& place, const Type& type, const void* value);

    void CheckRewards();
    void CheckWeapons();
    void CheckVehicles();
    void CheckWorldMap();
    void CheckMissions();
    void CheckBase();
    void CheckShop();
    void CheckTutorial();
    void CheckNumbers();
    void CheckCodesOfTheProgram();
    void CheckTexts();

    /// A fault unless the named table has the key.
    template <class T>
    void Expect(const std::string& where, const char* name, const Dict<T>& table, const std::string& key) {
        // Where the place already names the table, callers pass "it" as the name, so the message
        // reads "it has no 'BLUNT_BASIC1'" instead of naming the table twice.
        if (!table.Has(key)) check.Fault(where, std::string(name) + " has no '" + key + "'");
    }
    // Two texts hang on one code: "BLUNT_BASIC1" needs both "TenHienThi_BLUNT_BASIC1" and
    // "MoTa_BLUNT_BASIC1".
    void ExpectTexts(const std::string& where, const std::string& code) {
        check.Expect(where, Names::Text, "TenHienThi_" + code);
        check.Expect(where, Names::Text, "MoTa_" + code);
    }
    // Names are relative to one folder: "X" is looked up as the template "FX1/Prefabs/X". An empty
    // name means no effect and passes.
    void ExpectEffects(const char* table, const std::string& place, const List<std::string>& names) {
        for (const std::string& name : names)
            if (!name.empty()) check.Expect(At(table, place), Names::Template, "FX1/Prefabs/" + name);
    }
    // Crops stand in a list and not in a Dict, so the name is searched one by one. Entries are
    // dereferenced untested, which relies on FindNulls having put a record in the place of each
    // null one.
    void ExpectCrop(const std::string& where, const std::string& name) {
        for (const Shared<CropScavengeConfig>& crop : Other.ListCropConfig)
            if (crop->Name == name) return;
        check.Fault(where, "Other.ListCropConfig has no '" + name + "'");
    }
    // Only too few places are a fault; spare ones are accepted.
    void ExpectPlaces(const std::string& chapter, const std::string& list, const List<std::string>& places,
                      int count) {
        if (places.Count() < count) check.Fault(chapter, "Other." + list + " has too few places for it");
    }
    /// Upgrades must not lead an item beyond its stats.
    void CheckSteps(const std::string& upgrade, const std::string& item, int levels) {
        // With n steps an item climbs from its first level to level n + 1, so a row needs fewer
        // steps than the item has levels: 5 levels allow 4 steps, and a fifth is a fault. An
        // unknown row is passed over because the callers report it themselves, and a row without
        // steps passes even for an item without levels.
        const Shared<UpgradeCfg> steps = UpgradeInfo.Find(upgrade);
        if (steps && !steps->ListUpgradeInfo.IsEmpty() && steps->ListUpgradeInfo.Count() >= levels)
            check.Fault(At("UpgradeInfo", upgrade), "leads " + item + " beyond its last level");
    }

    ContentCheck& check;
    // Cleared when a table ends in a Json::Error. A null entry clears only canLoad, since an empty
    // record takes its place and the cross checks can still run.
    bool isReadable = true;
    // The records hold just what the text gives. What TableLoader adds later, such as CodeName or
    // the value for an empty UpgradeCodeName, is absent here, so the checks use the Dict key as
    // the code and repeat the defaults themselves.
    Dict<Shared<ChapterCfg>> Map;
    Dict<Shared<MapCfg>> FarmWaves;
    Dict<Shared<MapCfg>> FarmPUBG;
    Dict<Shared<VehicleCfg>> Vehicle;
    Dict<Shared<WeaponCfg>> Weapon;
    Dict<Shared<BuildingCfg>> Building;
    OtherConfig Other;
    TutorialCfgJson Tutorial;
    Dict<Shared<VPTTConfig>> VPTT;
    Dict<Shared<ZombieCfg>> Zombie;
    Dict<Shared<WeaponStatCfg>> WeaponStats;
    Dict<Shared<WeaponEffectConfig>> WeaponEffects;
    Dict<Shared<CraftCfg>> CraftInfo;
    Dict<Shared<ScavengeCfg>> ScapScavenge;
    Dict<Shared<UpgradeCfg>> UpgradeInfo;
    Dict<std::int64_t> UserLevel;
    Dict<Shared<DailyMissionCfg>> DailyMission;
    Dict<Shared<DailyMissionCfg>> MapMission;
    Dict<Shared<ListTalkingData>> Conversation;
    List<Shared<RankPVPCfg>> PVPSeason;
    Dict<List<Shared<TotalFoodUpgradeConfig>>> TotalFoodUpgrade;
    ShopConfig Shop;
    Dict<Shared<RuongConfig>> Ruong;
    Dict<List<Shared<PhanThuongBonusCfg>>> PhanThuongBonus;
};

void Tables::Check(const Dict<std::string>& texts) {
    // Each member arrives with its own type T, whose Type description lets the one untemplated
    // Read fill it. A table that fails does not end the round, so broken texts in several tables
    // show up in a single run.
    Each([&]<class T>(const std::string& name, T& table) {
        Read(name, texts.Find(name), TypeFor<T>::Get(), &table);
    });
    if (!isReadable) return;  // each of the others would miss what it does not find there
    // The word list has no structure to verify and is only counted. The number is that of line
    // ends, so a last line without one is left out.
    const std::string words = texts.Find("TextFilter");
    Log::Info("TextFilter: " + std::to_string(std::count(words.begin(), words.end(), '\n')));
    CheckRewards();
    CheckWeapons();
    CheckVehicles();
    CheckWorldMap();
    CheckMissions();
    CheckBase();
    CheckShop();
    CheckTutorial();
    CheckNumbers();
    CheckCodesOfTheProgram();
    CheckTexts();
}

// Fills the table and then looks at it from two sides. FindNulls and CheckValue go through the
// filled values, whereas CheckKeys goes through the JSON nodes, because an unknown key leaves no
// trace in the table. FindNulls comes before CheckValue, so that the latter meets records where
// list or Dict entries were null.
void Tables::Read(const std::string& name, const std::string& text, const Type& type, void* table) {
    try {
        const Json::Document document(text);
        // The tutorial text keeps its steps one level down in "Tutorials". Counting that member
        // logs the number of steps rather than the number of members at the top.
        const Json::Node root = document.Root(), steps = root["Tutorials"];
        Log::Info(name + ": " + std::to_string((steps ? steps : root).Count()));
        Json::Reader().Read(type, table, root);
        FindNulls(name, "", type, table);
        // A table that is a single record or a list is checked as a whole. A Dict is checked entry
        // by entry below, so that a fault names its row, as in "tables/Weapon.json: BLUNT_BASIC1".
        if (type.kind != Type::Kind::Dict) {
            CheckKeys(FileOf(name), type, root);
            check.CheckValue(FileOf(name), type, table);
            return;
        }
        // Going entry by entry skips the Dict case of CheckKeys, so repeated keys at the root have
        // to be looked for here.
        ExpectEachOnce(FileOf(name), root);
        for (int i = 0; i < root.Count(); ++i)
            CheckKeys(At(name, std::string(root.KeyAt(i))), type.item(), root.ValueAt(i));
        for (int i = 0; i < type.count(table); ++i)
            check.CheckValue(At(name, std::string(type.keyAt(table, i))), type.item(), type.at(table, i));
    } catch (const Json::Error& error) {
        // The first ": " parts the place from the reason: the example is cut at 9 into "Van.Count"
        // and, from 11 on, "no 32-bit integer". A reason that begins with "line " tells a position
        // in the text and stays whole, as does one without a separator.
        const std::string reason = error.what();  // "Van.Count: no 32-bit integer", or the line
        const std::size_t end = reason.starts_with("line ") ? reason.npos : reason.find(": ");
        if (end == reason.npos)
            check.Fault(FileOf(name), reason);
        else
            check.Fault(At(name, reason.substr(0, end)), reason.substr(end + 2));
        // The table may be half filled by now, so the cross checks must not use it, and a trial
        // load would only meet the same error again.
        isReadable = canLoad = false;
    }
}

/// The last one of a name would win, and nobody would know.
void Tables::ExpectEachOnce(const std::string& where, Json::Node node) {
    // The set holds views and not copies, so the key texts must outlast this call. Each repeat
    // gives a fault of its own: a key that stands three times gives two.
    std::set<std::string_view> keys;
    for (int i = 0; i < node.Count(); ++i)
        if (!keys.insert(node.KeyAt(i)).second)
            check.Fault(where, "'" + std::string(node.KeyAt(i)) + "' stands twice");
}

/// Entries that are null where there must be a record: an empty one takes the place, for the checks that
/// follow.
void Tables::FindNulls(const std::string& name, const std::string& place, const Type& type,
                       const void* value) {
    // Only entries of lists and Dicts count as faults when null. A Shared that is a plain field
    // may be unset; the walk ends there without a word.
    const auto fields = [&](const void* record) {
        for (const FieldInfo& field : type.record().Fields())
            FindNulls(name, place.empty() ? field.name : place / field.name, *field.type, field.In(record));
    };
    if (type.kind == Type::Kind::Record) return fields(value);
    if (type.kind == Type::Kind::Shared && !type.isNone(value)) return fields(type.get(value));
    if (type.kind != Type::Kind::List && type.kind != Type::Kind::Dict) return;
    for (int i = 0; i < type.count(value); ++i) {
        void* const entry = type.at(value, i);
        const std::string key = type.kind == Type::Kind::Dict ? std::string(type.keyAt(value, i)) : "";
        // List entries, and Dict entries with an empty key, are named by their index, as in
        // "Chapter1.MainMap[2]". Others are named by key, which stands alone at the root and
        // follows a dot further down.
        const std::string at = key.empty()     ? place + "[" + std::to_string(i) + "]"
                               : place.empty() ? key
                                               : place / key;
        if (type.item().kind == Type::Kind::Shared && type.item().isNone(entry)) {
            // The record put in here lets the later loops dereference entries of lists and Dicts
            // without testing them. The text itself still has the null and the loader reads the
            // text, hence canLoad. The new record is not searched in turn.
            check.Fault(At(name, at), "is null");
            type.item().make(entry);
            canLoad = false;
        } else {
            FindNulls(name, at, type.item(), entry);
        }
    }
}

// Goes down the type and the JSON side by side. Where the text holds another kind of value than
// the type has, such as null for a Shared record, that branch ends without a fault, for this pass
// is about keys alone.
void Tables::CheckKeys(const std::string& where, const Type& type, Json::Node node) {
    switch (type.kind) {
        case Type::Kind::Record:
        case Type::Kind::Shared:
            if (node.IsObject()) CheckKeys(where, type.record(), node);
            return;
        case Type::Kind::List:
            for (int i = 0; node.IsArray() && i < node.Count(); ++i)
                CheckKeys(where + "[" + std::to_string(i) + "]", type.item(), node[i]);
            return;
        case Type::Kind::Dict:
            // The keys of a Dict are data, so any spelling is allowed as long as it stands once.
            // Only the keys of records are held against field names.
            ExpectEachOnce(where, node);
            for (int i = 0; node.IsObject() && i < node.Count(); ++i)
                CheckKeys(where / std::string(node.KeyAt(i)), type.item(), node.ValueAt(i));
            return;
        default: return;
    }
}

// The half of the pair that handles records. It calls the other overload for the value of each
// known field; below an unknown key nothing is searched, since there is no type to compare with.
void Tables::CheckKeys(const std::string& where, const ClassInfo& info, Json::Node node) {
    ExpectEachOnce(where, node);
    for (int i = 0; i < node.Count(); ++i) {
        const std::string key(node.KeyAt(i));
        if (const FieldInfo* field = info.FindField(key))
            CheckKeys(where / key, *field->type, node.ValueAt(i));
        else
            check.Fault(where, std::string(info.Name()) + " has no field '" + key + "'; nearest is '" +
                                   info.Nearest(key) + "'");
    }
}

void Tables::CheckRewards() {
    Each([&]<class T>(const std::string& name, T& table) {
        // Rewards lie at many depths in many tables, so all of them are walked instead of naming
        // the lists one by one. A new list of rewards is covered without a change here.
        ForEach<PhanThuong>(TypeFor<T>::Get(), &table, "",
                            [&](const std::string& place, const PhanThuong& reward) {
                                const std::string where = At(name, place / "Name");
                                const std::string& code = reward.Name;
                                switch (reward.Loai) {
                                    case LoaiPhanThuong::Weapon: return Expect(where, "Weapon", Weapon, code);
                                    case LoaiPhanThuong::Vehicle:
                                        return Expect(where, "Vehicle", Vehicle, code);
                                    case LoaiPhanThuong::VatPhamTieuThu:
                                        return Expect(where, "VPTT", VPTT, code);
                                    case LoaiPhanThuong::Chest: return Expect(where, "Ruong", Ruong, code);
                                    case LoaiPhanThuong::BluePrints:
                                        // A blueprint may be for a vehicle or for a weapon. Weapon
                                        // is asked only if no vehicle has the code, so an unknown
                                        // code is reported as lacking there. Either way it also
                                        // needs a row in CraftInfo, and one code can give both
                                        // faults.
                                        if (!Vehicle.Has(code)) Expect(where, "Weapon", Weapon, code);
                                        return Expect(where, "CraftInfo", CraftInfo, code);
                                    default: return;
                                }
                            });
    });
}

void Tables::CheckWeapons() {
    std::set<std::string> recycled;  // rows of the upgrade table that recycling looks into
    for (const auto& [code, weapon] : Weapon) {
        Expect(At("Weapon", code / "StatConfigName"), "WeaponStats", WeaponStats, weapon->StatConfigName);
        if (!weapon->EffectName.empty())
            Expect(At("Weapon", code / "EffectName"), "WeaponEffects", WeaponEffects, weapon->EffectName);
        // Valid are 0 up to one less than the number of entries: with 3 entries, index 2 passes
        // and 3 is a fault.
        if (weapon->DmgHudConfigIdx < 0 || weapon->DmgHudConfigIdx >= Other.DmgHudConfig.Count())
            check.Fault(At("Weapon", code / "DmgHudConfigIdx"), "Other.DmgHudConfig has no such entry");
        check.Expect(At("Weapon", code / "Visual3DName"), Names::Template,
                     "Prefabs/Weapons/" + weapon->Visual3DName);
        ExpectEffects("Weapon", code / "ListCacheParticles", weapon->ListCacheParticles);

        // LoadWeaponConfig writes the same default into the record. The two must stay alike, or
        // this would check another row than the one the game uses.
        const std::string upgrade = weapon->UpgradeCodeName.empty() ? "SWORD" : weapon->UpgradeCodeName;
        Expect(At("Weapon", code / "UpgradeCodeName"), "UpgradeInfo", UpgradeInfo, upgrade);
        // Without the stat set there are no levels to compare with; its absence has been reported
        // above.
        if (const Shared<WeaponStatCfg> stats = WeaponStats.Find(weapon->StatConfigName))
            CheckSteps(upgrade, code, stats->LevelStats.Count());
        // The key is what stands before the first '_': "BLUNT_BASIC1" asks for "BLUNT", and a code
        // without '_' is taken whole. Since many weapons can share an upgrade row, the set has
        // each row checked once and not once per weapon.
        if (Other.RecycleWeaponCfg.Has(code.substr(0, code.find('_')))) recycled.insert(upgrade);
    }
    for (const std::string& upgrade : recycled) {
        const Shared<UpgradeCfg> steps = UpgradeInfo.Find(upgrade);
        for (int i = 0; steps && i < steps->ListUpgradeInfo.Count(); ++i) {
            const List<Shared<PhanThuong>>& costs = steps->ListUpgradeInfo[i]->ListComponent;
            // A cost counts as a part if its name contains "Part", written with the capital. A
            // step needs one of these and at least two costs in all, so a part alone is a fault
            // too.
            const bool hasPart = std::any_of(costs.begin(), costs.end(), [](const Shared<PhanThuong>& cost) {
                return cost->Name.find("Part") != std::string::npos;
            });
            if (costs.Count() < 2 || !hasPart)
                check.Fault(At("UpgradeInfo", upgrade / "ListUpgradeInfo") + "[" + std::to_string(i) + "]",
                            "needs a part and something else, or recycling gives nothing");
        }
    }
    for (const auto& [name, set] : WeaponStats) {
        // AllStats is a field and not an entry, so FindNulls leaves it unset and it must be tested
        // before use.
        if (set->AllStats)
            ExpectEffects("WeaponStats", name / "AllStats.FiringParticle", {set->AllStats->FiringParticle});
        else
            check.Fault(At("WeaponStats", name / "AllStats"), "is missing");
    }
    for (const auto& [name, effect] : WeaponEffects)
        ExpectEffects("WeaponEffects", name / "ParImpact", {effect->ParImpact});
    for (const auto& [name, zombie] : Zombie)
        ExpectEffects("Zombie", name / "ListCacheParticles", zombie->ListCacheParticles);
}

void Tables::CheckVehicles() {
    for (const auto& [code, vehicle] : Vehicle) {
        // Vehicles have no shared default as weapons do: the upgrade row must bear the vehicle's
        // own code.
        Expect(At("Vehicle", code), "UpgradeInfo", UpgradeInfo, code);
        CheckSteps(code, code, vehicle->LevelStats.Count());
        // The same default as in LoadVehicleConfig. "Sedan_B1" without a profile name needs the
        // templates "Prefabs/Vehicle/Profiles/Sedan_B1" and
        // "Prefabs/Vehicle/Preview/Sedan_B1_preview".
        const std::string profile = vehicle->ProfileName.empty() ? code : vehicle->ProfileName;
        const std::string folder = "Prefabs/Vehicle/";
        if (!code.starts_with("InviVeh"))  // a crew on foot has no body
            check.Expect(At("Vehicle", code), Names::Template, folder + "Models/" + code);
        check.Expect(At("Vehicle", code / "ProfileName"), Names::Template, folder + "Profiles/" + profile);
        check.Expect(At("Vehicle", code / "ProfileName"), Names::Template,
                     folder + "Preview/" + profile + "_preview");
    }
    for (const auto& [code, craft] : CraftInfo)
        if (!Vehicle.Has(code)) Expect(At("CraftInfo", code), "Weapon", Weapon, code);
}

void Tables::CheckWorldMap() {
    if (Map.Count() < 2) check.Fault(FileOf("Map"), "the arena and the forays open in the second chapter");
    // The order of the rows counts: the one at index 0 must be "Chapter1", the next "Chapter2" and
    // so on. Putting a chapter in between means renaming those after it, here and in the tables
    // that use the chapter as their key.
    for (int i = 0; i < Map.Count(); ++i) {
        const auto& [key, chapter] = Map.At(i);
        const std::string where = At("Map", key), name = "Chapter" + std::to_string(i + 1);
        if (key != name) check.Fault(where, "should be '" + name + "'");
        Expect(where, "FarmWaves", FarmWaves, key);
        Expect(where, "ScapScavenge", ScapScavenge, key);
        // The first chapter needs no row in this one.
        if (i > 0) Expect(where, "Other.MapFarm2ByChapter", Other.MapFarm2ByChapter, key);
        // Main and side maps need a place each, so these lists grow with the chapter. Scavengers
        // need one place and forays two, however many maps there are.
        ExpectPlaces(where, "ListMainMapPos", Other.ListMainMapPos.Find(key), chapter->MainMap.Count());
        ExpectPlaces(where, "ListSideMapPos", Other.ListSideMapPos.Find(key), chapter->SideMap.Count());
        ExpectPlaces(where, "ListScavengerPos", Other.ListScavengerPos.Find(key), 1);
        ExpectPlaces(where, "ListForayPos", Other.ListForayPos.Find(key), 2);

        // Index counts from 0 and must equal the position in the list, so moving a map means
        // renumbering it.
        for (int map = 0; map < chapter->MainMap.Count(); ++map)
            if (chapter->MainMap[map]->Index != map)
                check.Fault(where / "MainMap" + "[" + std::to_string(map) + "].Index", "is not its place");
        if (chapter->TimeFarmBonus <= 0) check.Fault(where / "TimeFarmBonus", "is not above 0");
        if (chapter->ListPhanThuongFarmBonus.IsEmpty())
            check.Fault(where / "ListPhanThuongFarmBonus", "is empty");
        for (const std::string& item : chapter->ListPhanThuongFarmBonus)
            Expect(where / "ListPhanThuongFarmBonus", "VPTT", VPTT, item);
        for (const std::string& crop : chapter->ListCropsUnlock) ExpectCrop(where / "ListCropsUnlock", crop);
        for (const std::string& place : chapter->ListScavengeUnlock)
            ExpectCrop(where / "ListScavengeUnlock", place);
    }
    for (const auto& [key, scavenge] : ScapScavenge)
        for (const std::string& item : scavenge->ListVatPham)
            Expect(At("ScapScavenge", key / "ListVatPham"), "VPTT", VPTT, item);
    // Only the row of the first chapter is demanded; others may be left out without a fault.
    Expect(At("Other", "TipConfig"), "it", Other.TipConfig, "Chapter1");
}

void Tables::CheckMissions() {
    // The names are gathered over all chapters first, because a mission may appear on maps of any
    // of them. Main and side maps are kept apart, so a side map listed among the main ones is a
    // fault.
    std::set<std::string> main, side;
    for (const auto& [key, chapter] : Map) {
        for (const Shared<MapCfg>& map : chapter->MainMap) main.insert(map->Name);
        for (const Shared<MapCfg>& map : chapter->SideMap) side.insert(map->Name);
    }
    for (const char* table : {"DailyMission", "MapMission"}) {
        // The first letter tells the two tables apart. Both are members of the same type, so the
        // choice gives a reference to one of them and copies nothing.
        for (const auto& [key, mission] : table[0] == 'D' ? DailyMission : MapMission) {
            for (const std::string& map : mission->ListMainMapAppear)
                if (!main.contains(map))
                    check.Fault(At(table, key / "ListMainMapAppear"), "Map has no main map '" + map + "'");
            for (const std::string& map : mission->ListSideMapAppear)
                if (!side.contains(map))
                    check.Fault(At(table, key / "ListSideMapAppear"), "Map has no side map '" + map + "'");
        }
    }
}

void Tables::CheckBase() {
    for (const auto& [key, building] : Building) {
        // The key of a building is also the name of its sprite and part of two template names: "X"
        // needs "Prefabs/BaseMap/X" and "Prefabs/BaseMap/Model/X_1".
        check.Expect(At("Building", key), Names::Sprite, key);
        check.Expect(At("Building", key), Names::Template, "Prefabs/BaseMap/" + key);
        check.Expect(At("Building", key), Names::Template, "Prefabs/BaseMap/Model/" + key + "_1");
    }
    // The loop below sees only the groups that are there, so this one has to be asked for by name.
    Expect(At("Other", "DicBuildingGroup"), "it", Other.DicBuildingGroup, "All");
    for (const auto& [group, buildings] : Other.DicBuildingGroup)
        for (const std::string& building : buildings)
            Expect(At("Other", "DicBuildingGroup." + group), "Building", Building, building);
    for (const auto& [prefix, row] : Other.RecycleWeaponCfg)
        Expect(At("Other", "RecycleWeaponCfg." + prefix + ".Name"), "VPTT", VPTT, row->Name);
    // Key and value lead to different places: the key must be a sound of the content, the value a
    // row of Other.SoundFXConfig.
    for (const auto& [sound, group] : Other.SoundFXGrp) {
        Expect(At("Other", "SoundFXGrp." + sound), "Other.SoundFXConfig", Other.SoundFXConfig, group);
        check.Expect(At("Other", "SoundFXGrp." + sound), Names::Sound, sound);
    }
}

void Tables::CheckShop() {
    // Finds the offers at any depth of the shop, whichever list holds them. Only their chests are
    // looked at here, as CheckRewards has already walked the same table for the rewards.
    ForEach<ShopConfig::ShopItemConfig>(
        TypeFor<ShopConfig>::Get(), &Shop, "", [&](const std::string& place, const auto& offer) {
            for (const std::string& chest : offer.ListRuongOffer)
                Expect(At("Shop", place / "ListRuongOffer"), "Ruong", Ruong, chest);
        });
    for (const std::string& chest : Shop.ListRuongAdsDaily)
        Expect(At("Shop", "ListRuongAdsDaily"), "Ruong", Ruong, chest);
    for (const auto& chapter : Shop.ListWeaponUnlockChapter)
        for (const std::string& weapon : chapter->WeaponUnlockChapter)
            Expect(At("Shop", "ListWeaponUnlockChapter"), "Weapon", Weapon, weapon);
}

void Tables::CheckTutorial() {
    // Key and value are both names of steps. Faults of either are filed under the key, for that is
    // where the entry stands in the text.
    for (const auto& [from, to] : Tutorial.TutorialsActiveFromBase) {
        Expect(At("Tutorial", "TutorialsActiveFromBase." + from), "Tutorials", Tutorial.Tutorials, from);
        Expect(At("Tutorial", "TutorialsActiveFromBase." + from), "Tutorials", Tutorial.Tutorials, to);
    }
    for (const auto& [name, step] : Tutorial.Tutorials) {
        const std::string& key = name;  // clang 14 takes no part of a pair into a lambda
        const auto expectStep = [&](const char* field, const std::string& other) {
            if (!other.empty()) Expect(At("Tutorial", key / field), "Tutorials", Tutorial.Tutorials, other);
        };
        // The text does not say which table a code belongs to, so a hit in any of the three is
        // enough. An empty code passes, like an empty step name above.
        const auto expectCode = [&](const char* field, const std::string& code) {
            if (!code.empty() && !Building.Has(code) && !Vehicle.Has(code) && !Weapon.Has(code))
                check.Fault(At("Tutorial", key / field), "nothing is called '" + code + "'");
        };
        expectStep("NextTutName", step->NextTutName);
        for (const TutorialData::Turn& turn : step->Turns) expectStep("Turns", turn.Step);
        // The spelled-out std::pair fixes the element type, and the second pair of braces is
        // converted to it. The field name travels along so that a fault can tell which of the two
        // lists it came from.
        for (const auto& [field, ways] : {std::pair("Unless", step->Unless), {"First", step->First}})
            for (const TutorialData::Detour& way : ways)
                expectStep(field, way.Step), expectCode(field, way.Of);
        expectCode("Item", step->Item);
    }
}

void Tables::CheckNumbers() {
    // Walks the members of the enum and not rows of a table, so a rarity that was added without a
    // ratio is noticed too.
    for (RarityType rarity : ValuesOf<RarityType>())
        if (Other.GetRarityPerkRate(rarity) <= 0)
            check.Fault(FileOf("Other"), "the ratio of " + NameOf(rarity) + " weapons is not above 0");
    // Emptiness is tested first, since an empty list has no entry 0 to compare.
    if (Other.Languages.IsEmpty() || Other.Languages[0] != "English")
        check.Fault(At("Other", "Languages"), "does not begin with English");
    if (PVPSeason.IsEmpty()) check.Fault(FileOf("PVPSeason"), "has no rank");
    for (const auto& [key, rows] : PhanThuongBonus) {
        if (rows.Count() < 3) check.Fault(At("PhanThuongBonus", key), "a bonus box holds three");
        for (const Shared<PhanThuongBonusCfg>& row : rows)
            if (!Vehicle.Has(row->BlueprintName))
                Expect(At("PhanThuongBonus", key / "BlueprintName"), "Weapon", Weapon, row->BlueprintName);
    }
    // Weapons without experience of their own get that of the first club.
    const Shared<WeaponCfg> club = Weapon.Find("BLUNT_BASIC1");
    const Shared<WeaponStatCfg> stats = club ? WeaponStats.Find(club->StatConfigName) : nullptr;
    // The last level has no step beyond it, so the loop stops one short: with 5 levels it asks for
    // "BLUNT_BASIC1_1_Craft" and "BLUNT_BASIC1_1_Upgrade" up to level 4, 8 rows in all. If the
    // club or its stats are unknown, the loop does not run; other checks report that.
    for (int level = 1; stats && level < stats->LevelStats.Count(); ++level)
        for (const char* action : {"_Craft", "_Upgrade"})
            Expect(FileOf("UserLevel"), "it", UserLevel, "BLUNT_BASIC1_" + std::to_string(level) + action);
}

// These codes are named in the program and not in a table, so the checks between tables would not
// notice if one of them disappeared. Code that starts to rely on another fixed row should add it
// here.
void Tables::CheckCodesOfTheProgram() {
    for (const BuildingKey* each = BuildingKey::first; each; each = each->next)
        Expect(FileOf("Building"), "it", Building, each->name);
    for (const char* code : {"ATV_B1", "Sedan_B1", "InviVeh2", "InviVeh4", "InviVeh6"})
        Expect(FileOf("Vehicle"), "it", Vehicle, code);
    for (const char* code :
         {"BLUNT_BASIC1", "BLUNT_COMMON1", "DAGGER_COMMON1", "HANDGUN_BASIC1", "HUNTING_RIFLE_COMMON1"})
        Expect(FileOf("Weapon"), "it", Weapon, code);
    for (const char* code : {"VP_Loa1", "VP_Loa2", "VP_Loa3"}) Expect(FileOf("VPTT"), "it", VPTT, code);
    // The counterpart of LoadZombieConfig, which refuses a row that is no ZombieType. Here each
    // ZombieType must have its row, so table and enum have to match both ways.
    for (ZombieType type : ValuesOf<ZombieType>()) Expect(FileOf("Zombie"), "it", Zombie, NameOf(type));
}

void Tables::CheckTexts() {
    for (const auto& [code, weapon] : Weapon) ExpectTexts(At("Weapon", code), code);
    for (const auto& [code, vehicle] : Vehicle) ExpectTexts(At("Vehicle", code), code);
    for (const auto& [key, building] : Building) {
        ExpectTexts(At("Building", key), key);
        // These come on top of the two from ExpectTexts, so a building needs six texts.
        for (const char* text : {"MoTa_Building_", "TacDung_", "TacDung_Value_", "TacDung_Value_Upgrade_"})
            check.Expect(At("Building", key), Names::Text, text + key);
    }
    for (const auto& [code, item] : VPTT) ExpectTexts(At("VPTT", code), code);
    for (const auto& [kind, zombie] : Zombie)
        check.Expect(At("Zombie", kind), Names::Text, "GUI_BeatenBy_" + kind);
    for (const auto& [code, chest] : Ruong) ExpectTexts(At("Ruong", code), code);
    for (const auto& [key, chapter] : Map) {
        ExpectTexts(At("Map", key), key);
        // For a map "X" the texts are "TenHienThi_X", "MoTa_X" and "Conversation_X_00". The fault
        // names the chapter and the list, the text's name tells which map it is.
        for (const auto& [field, maps] :
             {std::pair("MainMap", chapter->MainMap), {"SideMap", chapter->SideMap}})
            for (const Shared<MapCfg>& map : maps) {
                ExpectTexts(At("Map", key / field), map->Name);
                check.Expect(At("Map", key / field), Names::Text, "Conversation_" + map->Name + "_00");
            }
    }
    for (const auto& rank : PVPSeason)
        check.Expect(FileOf("PVPSeason"), Names::Text, "TenHienThi_" + rank->RankName);
    for (const auto& crop : Other.ListCropConfig)
        check.Expect(At("Other", "ListCropConfig"), Names::Text, "TenHienThi_" + crop->Name);
    const auto expectOfJobs = [this](const char* table, const auto& jobs) {
        for (const auto& [key, job] : jobs) {
            // ShowInfoByCodeName decides whether the first two texts belong to this one job or to
            // its type. The short one goes by type in either case, so jobs of a type share it.
            const std::string type = NameOf(job->Type);
            ExpectTexts(At(table, key), job->ShowInfoByCodeName ? key : type);
            check.Expect(At(table, key), Names::Text, "MoTa_Short_" + type);
        }
    };
    expectOfJobs("DailyMission", DailyMission);
    expectOfJobs("MapMission", MapMission);
}

// A constant at namespace scope, built during static initialization, so no other code has to
// mention it. All files are read before the check begins, because the tables refer to one another.
const ContentCheck::Rule tables([](ContentCheck& check) {
    Dict<std::string> texts;
    for (const std::string& name : GameConfig::GetTableNames()) texts.Set(name, check.ReadFile(FileOf(name)));
    CheckTables(check, texts);
});

/// Loads the texts on a side of its own: neither its tables nor its log concern anybody else.
std::string LoadingErrorOf(const Dict<std::string>& texts) {
    // The order of these locals matters, for they end in reverse: the scope has to be left before
    // the host goes, and the listener whose address the host was given must outlast it.
    struct : Log::Listener {
        void OnLog(Log::Level, std::string_view) override {}
    } silence;
    Host host(&silence);
    const HostScope scope(host);
    try {
        Single<GameConfig>().LoadAll(texts);
    } catch (const Json::Error& error) {
        // Returned as a string of its own, since the text behind what() ends with the exception.
        // An empty result means that loading went through; errors of other types pass on to the
        // caller.
        return error.what();
    }
    return "";
}

}  // namespace

void CheckTables(ContentCheck& check, const Dict<std::string>& texts) {
    Tables tables(check);
    tables.Check(texts);
    // Unreadable texts and null entries have been reported with their place, and a trial load
    // would just stumble over them again. Faults of the cross checks leave canLoad true, so a
    // reference that the loader refuses as well, such as an unknown stat set, can be reported a
    // second time here.
    if (!tables.canLoad) return;
    const std::string error = LoadingErrorOf(texts);
    if (!error.empty()) check.Fault("tables", "would not load: " + error);
}

}  // namespace rovane

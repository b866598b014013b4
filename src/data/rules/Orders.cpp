/*
 * Compares weapons, blueprints and vehicles for sorted lists; a negative result puts the first
 * argument ahead, a positive one the second, and 0 leaves them equal. Weapons and blueprints are
 * reduced to an Item, and a chain of key functions runs over the two Items until one gives
 * something other than 0. Vehicles go another way: VehicleKeys works out its four results at once,
 * and each comparison only picks their order of precedence.
 */
#include "core/Host.h"
#include "core/TextTools.h"
#include "data/FindById.h"
#include "data/GameConfig.h"
#include "data/StatsCalculator.h"
#include "data/config/VehicleCfg.h"
#include "data/config/WeaponCfg.h"
#include "data/player/DoiHinhInfo.h"
#include "data/player/VehicleData.h"
#include "data/player/WeaponData.h"

// Orders in which the player sees what he owns. Each is a chain of keys: the first that tells two things
// apart decides.
namespace rovane {

using Vehicle = GameConfig::Vehicle;
using Weapon = GameConfig::Weapon;
using Blueprint = GameConfig::Blueprint;

namespace {

/// What the keys look at, of a weapon or a blueprint.
struct Item {
    explicit Item(const WeaponData& weapon)
        : code(weapon.WeaponName), level(weapon.Level), baseLevel(weapon.BaseLevel) {}
    explicit Item(const BlueprintData& blueprint)
        : code(blueprint.Name), level(blueprint.Level), baseLevel(blueprint.BaseLevel) {}

    // Only a reference, so an Item must not outlive the weapon or blueprint it was made from; here
    // Items live for a single comparison.
    const std::string& code;
    int level;
    int baseLevel;
};

using Keys = std::initializer_list<int (*)(const Item& a, const Item& b)>;

template <class N>
int LargerFirst(N a, N b) {
    // The larger value gets the negative result: 7 against 3 gives -1, 3 against 7 gives 1. Of two
    // bools true is the larger, which is how present, known and used things come to lead.
    return a > b ? -1 : a < b ? 1 : 0;
}

/// Below every other for what the table does not know.
template <class Cfg>
int GetRarity(const Dict<Shared<Cfg>>& table, const std::string& code) {
    const Shared<Cfg> cfg = table.Find(code);
    return cfg ? int(cfg->Rarity) : -1;
}

int ByAttack(const Item& a, const Item& b) {
    return LargerFirst(StatsCalculator::GetWeaponPower(a.code, a.level).AtkPower,
                       StatsCalculator::GetWeaponPower(b.code, b.level).AtkPower);
}

int ByDefence(const Item& a, const Item& b) {
    return LargerFirst(StatsCalculator::GetWeaponPower(a.code, a.level).DefPower,
                       StatsCalculator::GetWeaponPower(b.code, b.level).DefPower);
}

int ByRarity(const Item& a, const Item& b) {
    const auto& table = Single<GameConfig>().m_weaponCfg;
    return LargerFirst(GetRarity(table, a.code), GetRarity(table, b.code));
}

int ByLevel(const Item& a, const Item& b) {
    // The base level counts only between equal levels: level 5 with base 3 comes before level 5
    // with base 1, but after level 6 with base 1.
    return a.level != b.level ? LargerFirst(a.level, b.level) : LargerFirst(a.baseLevel, b.baseLevel);
}

/// Clubs, daggers and hunting weapons lead.
int ByGroup(const Item& a, const Item& b) {
    const auto rank = [](const std::string& code) {
        return code.starts_with("BLUNT_")     ? 3
               : code.starts_with("DAGGER_")  ? 2
               : code.starts_with("HUNTING_") ? 1
                                              : 0;
    };
    return LargerFirst(rank(a.code), rank(b.code));
}

int ByTypeWord(const Item& a, const Item& b) {
    // Without an underscore find gives npos and substr takes the whole code; DAGGER_A is compared
    // as DAGGER.
    return CompareText(a.code.substr(0, a.code.find('_')), b.code.substr(0, b.code.find('_')));
}

int ByName(const Item& a, const Item& b) {
    return CompareText(a.code, b.code);
}

int Decide(const Item& a, const Item& b, Keys keys) {
    // Later keys are not called once one has decided, so the order in the list is the order of
    // precedence. An empty list gives 0.
    for (const auto key : keys)
        if (const int order = key(a, b)) return order;
    return 0;
}

int Order(const Weapon& a, const Weapon& b, Keys keys) {
    // Items are made only when both exist, since making one reads the object. Otherwise the
    // existing one leads, and two missing ones are equal.
    return a && b ? Decide(Item(*a), Item(*b), keys) : LargerFirst(bool(a), bool(b));
}

/// After the first keys, those of known weapons lead; the others are equal.
int Order(const Blueprint& a, const Blueprint& b, Keys first, Keys keysOfKnown) {
    if (!a || !b) return LargerFirst(bool(a), bool(b));
    // These keys are put to unknown blueprints too, so they should need nothing but the code and
    // the levels.
    if (const int order = Decide(Item(*a), Item(*b), first)) return order;
    const auto& table = Single<GameConfig>().m_weaponCfg;
    const bool isKnownA = table.Has(a->Name), isKnownB = table.Has(b->Name);
    // Power and rarity are asked only when the table has both. One known against one unknown is
    // decided at once, whatever the later keys would say.
    return isKnownA && isKnownB ? Decide(Item(*a), Item(*b), keysOfKnown) : LargerFirst(isKnownA, isKnownB);
}

}  // namespace

int GameConfig::CompareWeaponsByOffense(const Weapon& a, const Weapon& b) {
    return Order(a, b, {ByAttack, ByRarity, ByLevel, ByGroup, ByName});
}

int GameConfig::CompareWeaponsByDefense(const Weapon& a, const Weapon& b) {
    return Order(a, b, {ByDefence, ByRarity, ByLevel, ByGroup, ByName});
}

int GameConfig::CompareWeaponsByRarity(const Weapon& a, const Weapon& b) {
    return Order(a, b, {ByRarity, ByLevel, ByGroup, ByName});
}

int GameConfig::CompareWeaponsByType(const Weapon& a, const Weapon& b) {
    // ByGroup stands before ByTypeWord, so BLUNT, DAGGER and HUNTING come in that order and the
    // remaining types follow by their word.
    return Order(a, b, {ByGroup, ByTypeWord, ByLevel, ByRarity, ByName});
}

int GameConfig::CompareWeaponsByLevel(const Weapon& a, const Weapon& b) {
    return Order(a, b, {ByLevel, ByRarity, ByGroup, ByName});
}

int GameConfig::CompareBlueprintsByLevel(const Blueprint& a, const Blueprint& b) {
    return Order(a, b, {ByLevel}, {ByRarity, ByName});
}

int GameConfig::CompareBlueprintsByRarity(const Blueprint& a, const Blueprint& b) {
    return Order(a, b, {}, {ByRarity, ByLevel, ByName});
}

int GameConfig::CompareBlueprintsByOffense(const Blueprint& a, const Blueprint& b) {
    return Order(a, b, {}, {ByAttack, ByRarity, ByLevel, ByName});
}

int GameConfig::CompareBlueprintsByDefense(const Blueprint& a, const Blueprint& b) {
    return Order(a, b, {}, {ByDefence, ByRarity, ByLevel, ByName});
}

int GameConfig::CompareBlueprintsByType(const Blueprint& a, const Blueprint& b) {
    return Order(a, b, {ByTypeWord, ByLevel}, {ByRarity, ByName});
}

static int Decide(std::initializer_list<int> keys) {
    for (const int key : keys)
        if (key != 0) return key;
    return 0;
}

/// What each key says of two vehicles; nothing when one of them is none.
struct VehicleKeys {
    VehicleKeys(const Vehicle& a, const Vehicle& b, const GameConfig::Column& column) {
        if (!a || !b) return;
        const auto& table = Single<GameConfig>().m_vehicleCfg;
        const auto isInUse = [&](const Vehicle& vehicle) {
            return bool(FindById(&VehicleDoiHinhInfo::VehicleID, vehicle->ID, column));
        };
        rarity = LargerFirst(GetRarity(table, a->Name), GetRarity(table, b->Name));
        level = LargerFirst(a->Level, b->Level);
        use = LargerFirst(isInUse(a), isInUse(b));
        name = CompareText(a->Name, b->Name);
    }
    int rarity = 0, level = 0, use = 0, name = 0;
};

int GameConfig::CompareVehicles(const Vehicle& a, const Vehicle& b, const Column& column) {
    const VehicleKeys keys(a, b, column);
    return Decide({keys.rarity, keys.level, keys.use, keys.name});
}

int GameConfig::CompareVehiclesInUseFirst(const Vehicle& a, const Vehicle& b, const Column& column) {
    const VehicleKeys keys(a, b, column);
    return Decide({keys.use, keys.level, keys.rarity, keys.name});
}

int GameConfig::CompareVehiclesByLevel(const Vehicle& a, const Vehicle& b, const Column& column) {
    const VehicleKeys keys(a, b, column);
    return Decide({keys.level, keys.rarity, keys.use, keys.name});
}

int GameConfig::CompareWeaponsInUseFirst(const Weapon& a, const Weapon& b, const Column& column) {
    // This must come first: the list below works out its four values before Decide looks at them,
    // and each value reads both weapons.
    if (!a || !b) return LargerFirst(bool(a), bool(b));
    // Being in use depends on the column, which an Item does not hold, so this chain is built from
    // values. It ends with WeaponID instead of the code, which can tell apart two copies of one
    // weapon at equal levels.
    return Decide({LargerFirst(a->IsWeaponInUsed(column), b->IsWeaponInUsed(column)),
                   LargerFirst(a->Level, b->Level), ByRarity(Item(*a), Item(*b)),
                   CompareText(a->WeaponID, b->WeaponID)});
}

}  // namespace rovane

#include "Curves.h"
#include "Tables.h"
#include "data/config/VehicleCfg.h"

namespace rovane::tables {

namespace {

using enum RarityType;
using Line = DongThuocTinhCfg;
using enum Line::ELoaiDong;
using enum Line::ETarget;

/// What it gives its crew.
struct Gift {
    Line::ELoaiDong kind;
    Line::ETarget target;
};

struct Row {
    const char* code;
    const char* profile;
    RarityType rarity;
    int seats;
    float hp, speed, ram;  // hit points and damage at level 1
    int shield;            // percent of a hit on the crew that the body takes
    Gift first, second;
    List<int> shootsFrom = {};  // seats that fight while it drives
};

// clang-format off
const Row vehicles[] = {
    //                           seats  hp  speed ram shield  from level 2         from level 6
    {"ATV_B1",    "ATV",    COMMON,   2, 180, 9,   14,  0, {Damage, Range},     {RateOfFire, All}},
    {"Sedan_B1",  "Sedan",  COMMON,   4, 320, 7,   24, 50, {HP, Melee},         {Damage, Range}},
    {"PickUp_B1", "PickUp", UNCOMMON, 4, 420, 6.5, 34, 25, {RateOfFire, Range}, {HP, All}, {2, 3}},
    {"SUV_B1",    "SUV",    RARE,     6, 520, 6.5, 36, 50, {HP, All},           {Damage, Melee}},
    {"Bus_B1",    "Bus",    EPIC,     6, 800, 5,   60, 50, {HP, All},           {Damage, All}},
};

// Nobody owns these: the builders' lorry of some maps, and what moves a crew that goes on foot.
const Row scenery[] = {
    {"Works_B1", "Works",    COMMON, 2, 400, 5,   20, 50, {}, {}},
    {"InviVeh2", "InviVeh2", COMMON, 2, 100, 3.2,  0,  0, {}, {}},
    {"InviVeh4", "InviVeh4", COMMON, 4, 100, 3.2,  0,  0, {}, {}},
    {"InviVeh6", "InviVeh6", COMMON, 6, 100, 3.2,  0,  0, {}, {}},
};
// clang-format on

Shared<VehicleCfg> Make(const Row& row) {
    const Shared<VehicleCfg> vehicle = New<VehicleCfg>();
    vehicle->ProfileName = row.profile;
    vehicle->Speed = row.speed;
    vehicle->Count = row.seats;
    vehicle->ListAttackMove = row.shootsFrom;
    vehicle->Rarity = row.rarity;
    vehicle->Scale = 1;
    vehicle->SoldierVisualGrp = {"Militia"};
    vehicle->CollideDamageReturnCoef = 0.3f;
    vehicle->AccurationMoving = 70;
    vehicle->SoliderShield = row.shield;
    vehicle->LevelStats = ByLevel(ItemLevels, [&](int level) {
        return New<VehicleLevelStats>(Grown(row.hp, level), Grown(row.ram, level), row.seats);
    });
    return vehicle;
}

}  // namespace

Dict<RarityType> GetVehicles() {
    Dict<RarityType> codes;
    for (const Row& row : vehicles) codes.Set(row.code, row.rarity);
    return codes;
}

void MakeVehicles(Texts& texts) {
    Dict<Shared<VehicleCfg>> table;
    for (const Row& row : vehicles) {
        const Shared<VehicleCfg> vehicle = Make(row);
        vehicle->ListDongThuocTinh = {New<Line>(COMMON, row.first.kind, row.first.target, 10.f, 2),
                                      New<Line>(UNCOMMON, row.second.kind, row.second.target, 10.f, 6)};
        table.Set(row.code, vehicle);
    }
    for (const Row& row : scenery) table.Set(row.code, Make(row));
    texts.Set("Vehicle", WriteReadable(table));
}

}  // namespace rovane::tables

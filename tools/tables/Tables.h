#pragma once

#include "ReadableJson.h"
#include "core/Dict.h"
#include "data/Enums.h"

namespace rovane {
struct MapCfg;
}

/// The game's numbers. One file for each theme: its data first, as a designer thinks of it, then how the
/// tables follow from it. After a change run `make_tables`, which writes content/tables.
namespace rovane::tables {

/// The tables by name, as texts.
using Texts = Dict<std::string>;

// What players can own, in table order.
Dict<RarityType> GetWeapons();
bool IsGun(const std::string& weapon);  // or fights from afar in another way
Dict<RarityType> GetVehicles();
Dict<int> GetBuildings();  // with their highest level

void MakeWeapons(Texts& texts);
void MakeVehicles(Texts& texts);
void MakeEnemies(Texts& texts);
void MakeCrafting(Texts& texts);
void MakeBuildings(Texts& texts);
void MakeChapters(Texts& texts);
Dict<Shared<MapCfg>> MakePartRuns();  // by chapter; they stand in the table "Other"
void MakeMissions(Texts& texts);
void MakeShop(Texts& texts);
void MakeArena(Texts& texts);
void MakeTalk(Texts& texts);
void MakeTutorial(Texts& texts);
void MakeOther(Texts& texts);

}  // namespace rovane::tables

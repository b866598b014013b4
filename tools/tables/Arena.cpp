#include "Rewards.h"
#include "Tables.h"
#include "data/config/RankPVPCfg.h"

namespace rovane::tables {

namespace {

/// From the lowest up. A name is the road and the lane on it.
struct Rank {
    const char* name;
    int points;         // to leave it for the next
    int gems;           // for reaching it
    const char* chest;  // at the end of the season
    int seasonGems;
};

const Rank ranks[] = {
    {"Dirt_1", 100, 5, "Chest_Comfort", 10},     {"Dirt_2", 150, 5, "Chest_Comfort", 15},
    {"Gravel_1", 200, 10, "Chest_Iron", 20},     {"Gravel_2", 250, 10, "Chest_Works", 25},
    {"Asphalt_1", 300, 15, "Chest_Safe", 35},    {"Asphalt_2", 400, 15, "Chest_Safe", 45},
    {"Highway_1", 500, 25, "Chest_Harbour", 60}, {"Highway_2", 600, 40, "Chest_Harbour", 100},
};

}  // namespace

void MakeArena(Texts& texts) {
    List<Shared<RankPVPCfg>> table;
    for (const Rank& rank : ranks) {
        const Shared<RankPVPCfg> row =
            New<RankPVPCfg>(rank.name, rank.points, Rewards{Gems(rank.gems), Item(Bolts, rank.gems / 2)},
                            Rewards{Chest(rank.chest), Gems(rank.seasonGems)});
        row->WinPoints = 30;
        row->WinInRowPoints = 5;
        row->MostWinPoints = 50;
        row->DefeatPoints = 15;
        table.Add(row);
    }
    texts.Set("PVPSeason", WriteReadable(table));
}

}  // namespace rovane::tables

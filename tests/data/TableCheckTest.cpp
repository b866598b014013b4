/*
 * Checks that a single fault in the configuration tables yields exactly the expected error lines.
 * The fixture starts from the tiny tables and adds entries that refer to each other. For each case
 * one piece of one table's text is replaced, the tables are checked with and without the change,
 * and only the lines that are new are compared. Faults that the unchanged tables already have
 * therefore do not disturb the result.
 */
#include "data/TableCheck.h"

#include <gmock/gmock.h>

#include <algorithm>
#include <iterator>
#include <set>

#include "core/Host.h"
#include "core/Json.h"
#include "data/GameConfig.h"
#include "data/TinyTables.h"

using namespace rovane;
using testing::UnorderedElementsAreArray;

namespace {

/// What one fault costs: the lines that a change of one table adds.
struct TableCheckTest : testing::Test {
    struct Errors final : Log::Listener {
        // Kept as a sorted set, which set_difference needs and which makes the order of reporting
        // irrelevant.
        std::set<std::string> lines;
        void OnLog(Log::Level level, std::string_view message) override {
            if (level == Log::Level::Error) lines.emplace(message);
        }
    };

    TableCheckTest() {
        // Tables that the tiny set lacks are filled with empty ones, so that their absence gives
        // no lines of its own. PVPSeason holds a list, so its empty form differs.
        for (const std::string& name : GameConfig::GetTableNames())
            if (!tables.Has(name)) tables.Set(name, name == "PVPSeason" ? "[]" : "{}");
        // This and the box and mission below refer to BOW_RARE1, so removing that one weapon must
        // show up in three tables.
        tables.Set("CraftInfo", R"({"BOW_RARE1": {}})");
        // SWORD has one upgrade here. The weapon SWORD itself follows Own, which is why
        // lengthening this list is reported only for the two other weapons.
        tables.Set("UpgradeInfo", R"({"SWORD": {"ListUpgradeInfo": [{}]}, "Own": {}, "Van": {}})");
        tables.Set(
            "Ruong",
            R"({"Box": {"ListPTChon": [{"ListBasePT": [{"PT": {"Loai": "BluePrints", "Name": "BOW_RARE1"}}]}]}})");
        // The weapon stands second in the list, which gives the index [1] in the expected path.
        tables.Set(
            "DailyMission",
            R"({"Trade": {"ListItemNeed": [{"Loai": "Gem"}, {"Loai": "Weapon", "Name": "BOW_RARE1"}]}})");
    }
    // Each run has its own listener and host, so the lines of two runs cannot mix. The listener is
    // declared first as the host points to it.
    static std::set<std::string> FaultsOf(const Dict<std::string>& texts) {
        Errors errors;
        Host host(&errors);
        const HostScope scope(host);
        ContentCheck check("nowhere");  // its files would give other lines
        CheckTables(check, texts);
        return errors.lines;
    }
    std::vector<std::string> FaultsAddedBy(const char* table, const std::string& part,
                                           const std::string& other) {
        // A copy, because the unchanged tables are still needed for the comparison below and for
        // the next case.
        Dict<std::string> changed = tables.Copy();
        std::string& text = changed[table];
        const std::size_t at = text.find(part);
        // An ASSERT cannot stand in a function that returns a value. If the part is not found,
        // this names it before replace throws for the position.
        EXPECT_NE(at, text.npos) << part;
        // Only the first occurrence is replaced, so the part must be long enough to hit the right
        // place.
        text.replace(at, part.size(), other);
        std::vector<std::string> added;
        const std::set<std::string> before = FaultsOf(tables), after = FaultsOf(changed);
        // Takes the lines found after but not before; lines that a change makes vanish are not
        // reported.
        std::set_difference(after.begin(), after.end(), before.begin(), before.end(),
                            std::back_inserter(added));
        return added;
    }

    Dict<std::string> tables = TinyTables();
};

}  // namespace

TEST_F(TableCheckTest, a_fault_shows_wherever_it_matters_and_nowhere_else) {
    // Some changes give more than one line: an unknown effect is named both by the check and by
    // the failed loading. The weapons' stats have three levels, which leaves room for two
    // upgrades, so three lead beyond the last. Paths count list entries from 0.
    const struct {
        const char* table;
        const char* part;
        const char* other;
        std::vector<std::string> faults;
    } cases[] = {
        {"Weapon",
         R"("BOW_RARE1": {"StatConfigName": "Club", "Rarity": "RARE", "EffectName": "Slow"},)",
         "",
         {"tables/CraftInfo.json: BOW_RARE1: Weapon has no 'BOW_RARE1'",
          "tables/DailyMission.json: Trade.ListItemNeed[1].Name: Weapon has no 'BOW_RARE1'",
          "tables/Ruong.json: Box.ListPTChon[0].ListBasePT[0].PT.Name: Weapon has no 'BOW_RARE1'"}},
        {"Weapon",
         R"("EffectName": "Slow")",
         R"("EffectName": "Slaw")",
         {"tables/Weapon.json: BOW_RARE1.EffectName: WeaponEffects has no 'Slaw'",
          "tables: would not load: Weapon: BOW_RARE1: no effect 'Slaw'"}},
        {"Vehicle",
         "Count",
         "Cuont",
         {"tables/Vehicle.json: Van: VehicleCfg has no field 'Cuont'; nearest is 'Count'"}},
        {"Vehicle",
         R"("Count": 4)",
         R"("Count": 4.5)",
         {"tables/Vehicle.json: Van.Count: no 32-bit integer"}},
        {"Vehicle",
         R"("Count": 4)",
         R"("Count": 4, "Count": 5)",
         {"tables/Vehicle.json: Van: 'Count' stands twice"}},
        {"UpgradeInfo",
         "[{}]",
         "[{}, {}, {}]",
         {"tables/UpgradeInfo.json: SWORD: leads BLUNT_BASIC1 beyond its last level",
          "tables/UpgradeInfo.json: SWORD: leads BOW_RARE1 beyond its last level"}},
        {"Tutorial",
         R"("Three": {})",
         R"("Three": null)",
         {"tables/Tutorial.json: Tutorials.Three: is null"}},
        {"Vehicle",
         R"("LevelStats": [{"HP": 90, "Damage": 10}, {"HP": 180, "Damage": 20}])",
         R"("LevelStats": [])",
         {"tables/Vehicle.json: Van.LevelStats: is missing"}},
        {"Tutorial",
         R"("NextTutName": "One")",
         R"("NextTutName": "Won")",
         {"tables/Tutorial.json: Two.NextTutName: Tutorials has no 'Won'"}},
        {"Tutorial",
         R"("Three": {})",
         R"("Three": {"Unless": [{"Is": "HasBuilding", "Of": "B_Hose", "Step": "Won"}]})",
         {"tables/Tutorial.json: Three.Unless: Tutorials has no 'Won'",
          "tables/Tutorial.json: Three.Unless: nothing is called 'B_Hose'"}},
        {"Map",
         R"("Index": 1, "Name": "Yard")",
         R"("Index": 2, "Name": "Yard")",
         {"tables/Map.json: Chapter1.MainMap[1].Index: is not its place"}},
    };
    for (const auto& each : cases)
        EXPECT_THAT(FaultsAddedBy(each.table, each.part, each.other), UnorderedElementsAreArray(each.faults));
}

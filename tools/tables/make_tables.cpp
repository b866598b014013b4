/*
 * Runs the table makers one after another and compares each text they produce with the file of the
 * same name under content/tables. Equal files stay untouched; a differing one is replaced, or in a
 * check reported by its first differing line. The exit code carries the outcome: 0 when all is
 * well, 1 for differences in a check or for a failure, 2 for wrong arguments.
 */
#include <cstdio>
#include <exception>
#include <sstream>

#include "Tables.h"
#include "core/FileTools.h"
#include "core/Host.h"

// Writes the game's tables from the data beside this file:
//
//     make_tables           writes content/tables
//     make_tables --check   says which of them differ from what it would write

using namespace rovane;

namespace {

struct Maker {
    // Stem of the .cpp named in the report. The table's own name would not do, as one maker may
    // fill several: MakeWeapons makes WeaponStats, WeaponEffects and Weapon.
    const char* source;
    void (*make)(tables::Texts&);
};
constexpr Maker makers[] = {{"Weapons", tables::MakeWeapons},     {"Vehicles", tables::MakeVehicles},
                            {"Enemies", tables::MakeEnemies},     {"Crafting", tables::MakeCrafting},
                            {"Buildings", tables::MakeBuildings}, {"Chapters", tables::MakeChapters},
                            {"Missions", tables::MakeMissions},   {"Shop", tables::MakeShop},
                            {"Arena", tables::MakeArena},         {"Talk", tables::MakeTalk},
                            {"Tutorial", tables::MakeTutorial},   {"Other", tables::MakeOther}};

/// Where the file was changed by hand, or what is new in its source.
void TellDifference(const std::string& path, const std::string& found, const std::string& made,
                    const char* source) {
    std::istringstream here(found), there(made);
    std::string line, wanted;
    int number = 0;
    do {
        // std::getline can leave its string as it was once the stream has ended, so without this
        // the shorter text would seem to repeat its last line.
        line.clear(), wanted.clear();
        std::getline(here, line), std::getline(there, wanted);
        ++number;
    } while (line == wanted && (here || there));
    std::printf(
        "%s:%d: %s\n  tools/tables/%s.cpp makes: %s\n  Change it there and run make_tables: it writes this "
        "file anew.\n",
        path.c_str(), number, line.c_str(), source, wanted.c_str());
}

}  // namespace

int main(int count, char** arguments) try {
    const bool onlyChecks = count == 2 && std::string_view(arguments[1]) == "--check";
    if (count > 1 && !onlyChecks) {
        std::fputs("make_tables [--check]\n", stderr);
        return 2;
    }
    Host host;
    const HostScope scope(host);
    int different = 0;
    for (const Maker& maker : makers) {
        tables::Texts texts;
        maker.make(texts);
        for (const auto& [name, text] : texts) {
            const std::string path = "content/tables/" + name + ".json", found = ReadFile(path).value_or("");
            if (found == text) continue;
            ++different;
            if (onlyChecks) {
                TellDifference(path, found, text, maker.source);
            } else if (ReplaceFile(path, text, Readers::All)) {
                std::printf("%s written\n", path.c_str());
            } else {
                std::fprintf(stderr, "%s cannot be written\n", path.c_str());
                // Stops at the first failure; tables replaced before it stay replaced.
                return 1;
            }
        }
    }
    return onlyChecks && different > 0;
} catch (const std::exception& error) {
    std::fprintf(stderr, "%s\n", error.what());
    return 1;
}

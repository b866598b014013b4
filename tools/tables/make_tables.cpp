#include <cstdio>

#include "Tables.h"
#include "core/FileTools.h"
#include "core/Host.h"

// Writes the game's tables from the data beside this file:
//
//     make_tables           writes content/tables
//     make_tables --check   says which of them differ from what it would write

using namespace rovane;

int main(int count, char** arguments) {
    const bool onlyChecks = count == 2 && std::string_view(arguments[1]) == "--check";
    if (count > 1 && !onlyChecks) {
        std::fputs("make_tables [--check]\n", stderr);
        return 2;
    }
    Host host;
    const HostScope scope(host);
    tables::Texts texts;
    for (const auto make :
         {tables::MakeWeapons, tables::MakeVehicles, tables::MakeEnemies, tables::MakeCrafting,
          tables::MakeBuildings, tables::MakeChapters, tables::MakeMissions, tables::MakeShop,
          tables::MakeArena, tables::MakeTalk, tables::MakeTutorial, tables::MakeOther})
        make(texts);

    int different = 0;
    for (const auto& [name, text] : texts) {
        const std::string path = "content/tables/" + name + ".json";
        if (ReadFile(path) == text) continue;
        ++different;
        if (!onlyChecks) ReplaceFile(path, text);
        std::printf("%s %s\n", path.c_str(), onlyChecks ? "differs: run make_tables" : "written");
    }
    return onlyChecks && different > 0;
}

#include <cstdio>
#include <cstdlib>
#include <exception>

#include "Player.h"

// Plays the game for weeks and writes a table by day, to see whether there is always something to want. The
// last line sums it up:
//
//     play_weeks [KIND [DAYS [SEED [FOLDER]]]]     careful, careless, spending or returning
//     for seed in 1 2 3; do play_weeks careless 30 $seed | tail -1; done
//
// A folder gets the columns that he sends to the main maps, C2L1_0.json for Twin Landings on normal
// difficulty: tools/battles.sh fights with them.

int main(int count, char** words) try {
    const std::string_view name = count > 1 ? words[1] : "careful";
    const int days = count > 2 ? std::atoi(words[2]) : 30;
    for (const Kind& kind : kinds) {
        if (kind.name != name) continue;
        Player player(kind, count > 3 ? unsigned(std::atoi(words[3])) : 1, count > 4 ? words[4] : "");
        std::fputs(Player::Heading, stdout);
        for (int day = 1; day <= days; ++day) {
            player.PlayDay(day);
            std::fputs(player.Report(day).c_str(), stdout);
        }
        std::fputs(("\n" + player.SumUp()).c_str(), stdout);
        return 0;
    }
    std::fputs("play_weeks [careful|careless|spending|returning [DAYS [SEED [FOLDER]]]]\n", stderr);
    return 2;
} catch (const std::exception& error) {
    std::fprintf(stderr, "%s\n", error.what());
    return 1;
}

/*
 * Holds what Read makes of the command line: a field for each option, whose default stands when
 * the option is absent, and the text that explains them. It is plain data that can be copied and
 * changed freely after reading.
 */
#pragma once

#include <cstdint>
#include <optional>
#include <string>

namespace rovane {

/// What the command line asks for.
struct Options {
    // Read compares words with its own list and not with this text, so a new option has to be
    // added in both places.
    static constexpr const char* Usage =
        "rovane [--headless] [--seed N] [--run FILE] [--shots DIR] [--small FILE] [--size WIDTHxHEIGHT] "
        "[--notch UNITS] "
        "[--language NAME] [--data DIR] "
        "[--sound FILE] [--http] [--scene NAME] [--check]\n"
        "  --headless  no window, and time that passes as fast as the machine can play; needs --run\n"
        "  --seed N    the same seed gives the same game\n"
        "  --run FILE  plays a script of taps, waits and expectations; ends with 1 when it fails\n"
        "  --shots DIR keeps the script's pictures there\n"
        "  --small FILE keeps what is too small or cramped in them, drawn or not; DIR/small.txt unless told\n"
        "  --sound FILE keeps what the script would hear, and says what it was made of\n"
        "  --size      of the window or the pictures; 1280x720 unless told\n"
        "  --notch     canvas units that nothing may cover at the left and right: a phone can be turned "
        "round\n"
        "  --language  what a script's player speaks: English unless told\n"
        "  --data DIR  where the player's data stands; a script starts with none unless told\n"
        "  --http      a script's web service runs in a process of its own, as the real one does\n"
        "  --scene     begins in this battle, without service and player\n"
        "  --check     resolves all references in the content and ends with 1 when one is broken\n";

    bool isHeadless = false;
    // Optional, because 0 is a seed like others and must differ from none given.
    std::optional<std::uint64_t> seed;
    // Empty means that the option was not given; Read relies on this for run, shots and small.
    std::string run;
    std::string shots;
    // Read fills this from shots when only that is given.
    std::string small;
    std::string sound;
    std::string data;
    std::string scene;
    std::string language;
    // Sizes that come through --size are at least 16 each way.
    int width = 1280, height = 720;
    int notch = 0;
    bool isOverHttp = false;
    bool isCheck = false;
    bool isHelp = false;

    /// Throws RunError for what nobody understands.
    static Options Read(int count, const char* const* words);
};

}  // namespace rovane

/*
 * Reads the command line in one pass from left to right into an Options that starts with its
 * defaults, so an option given twice keeps the later value. Options that need a value take the
 * following word and move the loop past it. What depends on several options is settled after the
 * loop, so their order does not matter. Whatever cannot be understood ends the reading with a
 * RunError.
 */
#include "engine/runs/Options.h"

#include <charconv>

#include "engine/runs/Script.h"

namespace rovane {

// The whole text must be the number: "12a" stops before the end and is refused, as are an empty
// text and one too large for T. An unsigned T takes no minus sign either.
template <class T>
static T ReadNumber(std::string_view text) {
    T number = 0;
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    if (error != std::errc() || end != text.data() + text.size())
        throw RunError("'" + std::string(text) + "' is no number");
    return number;
}

Options Options::Read(int count, const char* const* words) {
    Options options;
    for (int i = 1; i < count; ++i) {
        const std::string_view word = words[i];
        // The next word is taken as the value whatever it looks like, even when it begins with two
        // dashes. Raising i here keeps the loop from reading it again as an option.
        const auto next = [&]() -> std::string {
            if (i + 1 == count) throw RunError(std::string(word) + " needs a value");
            return words[++i];
        };
        if (word == "--headless") {
            options.isHeadless = true;
        } else if (word == "--check") {
            options.isCheck = true;
        } else if (word == "--http") {
            options.isOverHttp = true;
        } else if (word == "--help") {
            options.isHelp = true;
        } else if (word == "--run") {
            options.run = next();
        } else if (word == "--shots") {
            options.shots = next();
        } else if (word == "--small") {
            options.small = next();
        } else if (word == "--sound") {
            options.sound = next();
        } else if (word == "--data") {
            options.data = next();
        } else if (word == "--scene") {
            options.scene = next();
        } else if (word == "--seed") {
            options.seed = ReadNumber<std::uint64_t>(next());
        } else if (word == "--language") {
            options.language = next();
        } else if (word == "--notch") {
            options.notch = ReadNumber<int>(next());
        } else if (word == "--size") {
            const std::string size = next();
            // Without an x the last character is cut off as if it were one: "1280" gives the width
            // "128" and an empty height, which ReadNumber refuses.
            const std::size_t cross = std::min(size.find('x'), size.size() - 1);
            options.width = ReadNumber<int>(std::string_view(size).substr(0, cross));
            options.height = ReadNumber<int>(std::string_view(size).substr(cross + 1));
            if (options.width < 16 || options.height < 16)
                throw RunError(size + " is too small to show anything");
        } else {
            throw RunError("unknown option " + std::string(word));
        }
    }
    // With --shots out and no --small this becomes out/small.txt; a file that was named is kept.
    if (options.small.empty() && !options.shots.empty()) options.small = options.shots + "/small.txt";
    if (options.isHeadless && options.run.empty())
        throw RunError("--headless needs --run, or it would never end");
    return options;
}

}  // namespace rovane

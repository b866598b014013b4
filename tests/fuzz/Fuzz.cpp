/*
 * Feeds a chosen reader its seeds and then variations of them, and reports the text during which
 * it broke. Main shares a piece of memory with a forked child, where Try stores each text before
 * reading it, so the bytes outlast a crash. A variation depends on nothing but the seeds and its
 * number, so the number from a report can be given as FIRST to make the same text again. The exit
 * code is 1 after a break and 2 for an unknown reader or too few words.
 */
#include <sys/mman.h>
#include <sys/resource.h>
#include <sys/wait.h>
#include <unistd.h>

#include <algorithm>
#include <cctype>
#include <charconv>
#include <cstdint>
#include <cstdio>
#include <cstdlib>
#include <cstring>
#include <fstream>
#include <random>

#include "fuzz/Reader.h"

// What the program sends is tried in one process, which may crash; the other keeps the bytes that did it.
namespace rovane {

constexpr const char* usage = R"(usage: fuzz READER COUNT [FIRST]
Gives a reader its seeds and COUNT variations of them, from the FIRST one on: the same numbers, the same bytes.
Readers: request, reply, compact, pack, picture, scene, table. What breaks one is kept as fuzz_READER.
)";

// The cast comes before the shift because 3 << 30 does not fit an int.
constexpr std::size_t longest = 1 << 20, mostMemory = std::size_t(3) << 30;
constexpr unsigned patience = 20;  // seconds for one text

// Shared between the processes, hence a fixed array: a std::string would keep its bytes on the
// child's own heap, where the parent cannot read them.
struct Attempt {
    std::uint64_t number;
    std::size_t size;
    char bytes[longest];
};

class Chance {
public:
    explicit Chance(std::uint64_t seed) : next(seed) {}
    // From 0 to count - 1. A count of 0 is taken as 1, which gives place 0 for an empty text
    // instead of a division by zero.
    std::size_t Pick(std::size_t count) { return next() % std::max<std::size_t>(count, 1); }

private:
    std::mt19937_64 next;
};

// Overwrites one byte, cuts or doubles a run of up to 40, or inserts up to 200 bytes of another
// seed. The place lies inside the text, or is 0 in an empty one, so the string's own range checks
// do not throw.
static void ChangeBytes(std::string& text, const std::string& other, Chance& chance) {
    const std::size_t at = chance.Pick(text.size()), length = 1 + chance.Pick(40);
    switch (chance.Pick(4)) {
        case 0: text.replace(at, 1, 1, char(chance.Pick(256))); return;
        case 1: text.erase(at, length); return;
        case 2: text.insert(at, text.substr(at, length)); return;
        default: text.insert(at, other.substr(chance.Pick(other.size()), 5 * length));
    }
}

/// JSON stays well-formed, and mostly what it is: a strange value takes the place of another of its kind, or
/// an empty one stands first in a list.
static void ChangeValue(std::string& text, Chance& chance) {
    static const std::vector<std::string> numbers{"0",
                                                  "-1",
                                                  "1",
                                                  "1000000",
                                                  "2147483647",
                                                  "-2147483648",
                                                  "9223372036854775807",
                                                  "0.12345678901234567890e-330"},
        texts{"null", "\"\"", "\"\\u0000\"", "\"1\"", "\"12/31/9999 23:59:59\""},
        others{"null", "true", "false", "[]", "{}"};
    const auto any = [&chance](const auto& list) { return list[chance.Pick(list.size())]; };
    // In {"Level": 3} the colon is at 8, the value starts at 10 and ends before the brace at 11,
    // so the 3 may become -1. After a bracket nothing is replaced: [1, 2] becomes [null, 1, 2],
    // and [] becomes [null].
    const std::size_t at = text.find_first_of(":[", chance.Pick(text.size()));
    const std::size_t from = at == text.npos ? at : text.find_first_not_of(" \n", at + 1);
    if (from == text.npos) return;
    if (text[at] == '[') return void(text.insert(from, text[from] == ']' ? "null" : "null, "));
    const std::size_t end =
        text[from] == '"' ? text.find('"', from + 1) + 1 : text.find_first_of(",]} \n", from);
    // Whole objects and lists stay; the values inside them can be picked by their own colons and
    // brackets.
    if (text[from] == '{' || text[from] == '[' || end > text.size()) return;
    const bool isNumber = text[from] == '-' || std::isdigit(static_cast<unsigned char>(text[from]));
    text.replace(from, end - from, any(isNumber ? numbers : text[from] == '"' ? texts : others));
}

static std::string Vary(const std::vector<std::string>& seeds, std::uint64_t number) {
    // The number seeds the generator, and all later choices draw from it in a fixed order. Another
    // draw in between would change the text that belongs to a number.
    Chance chance(number);
    std::string text = seeds[chance.Pick(seeds.size())];
    for (std::size_t changes = 1 + chance.Pick(5); changes-- > 0;) {
        // One number in four changes raw bytes, 8 for example; 9, 10 and 11 change values, to get
        // past the parser and reach the code behind it.
        if (number % 4 == 0)
            ChangeBytes(text, seeds[chance.Pick(seeds.size())], chance);
        else
            ChangeValue(text, chance);
    }
    // Insertions may have made the text longer than the array in Attempt.
    text.resize(std::min(text.size(), longest));
    return text;
}

[[noreturn]] static void Try(const Reader& reader, std::uint64_t first, std::uint64_t count,
                             Attempt& attempt) {
    const auto read = [&](const std::string& text) {
        attempt.size = text.size();
        std::memcpy(attempt.bytes, text.data(), text.size());
        // Replaces the alarm of the text before, so the time counts anew. SIGALRM has no handler
        // here: it ends the process, and Main reports a hang.
        alarm(patience);
        reader.read(text);
    };
    for (const std::string& seed : reader.seeds) read(seed);
    for (attempt.number = first; attempt.number < first + count; ++attempt.number)
        read(Vary(reader.seeds, attempt.number));
    // Leaves without running destructors of statics or exit handlers, so the result speaks of the
    // reading alone.
    std::_Exit(0);
}

static int Main(const std::string& name, std::uint64_t count, std::uint64_t first) {
    static constexpr std::pair<const char*, Reader (*)()> readers[] = {
        {"request", MakeRequestReader}, {"reply", MakeReplyReader},     {"compact", MakeCompactTextReader},
        {"pack", MakePackReader},       {"picture", MakePictureReader}, {"scene", MakeSceneReader},
        {"table", MakeTableReader}};
    const auto found = std::find_if(std::begin(readers), std::end(readers),
                                    [&name](const auto& each) { return name == each.first; });
    if (found == std::end(readers)) return std::fputs(usage, stderr), 2;

    // Anonymous memory starts as zeros. A child that dies while its reader is still being made
    // therefore leaves size 0 and an empty file.
    void* const shared =
        mmap(nullptr, sizeof(Attempt), PROT_READ | PROT_WRITE, MAP_SHARED | MAP_ANONYMOUS, -1, 0);
    if (shared == MAP_FAILED) return std::perror("mmap"), 1;
    Attempt& attempt = *static_cast<Attempt*>(shared);
    const int process = fork();
    if (process == 0) {
#ifndef __SANITIZE_ADDRESS__
        const rlimit memory{mostMemory, mostMemory};
        setrlimit(RLIMIT_AS, &memory);
#endif
        // The reader is made here, in the child and under the limit, so a crash in its preparation
        // does not take the parent along. Try does not return, which keeps the child out of the
        // code below.
        Try(found->second(), first, count, attempt);
    }
    int end = 0;
    if (waitpid(process, &end, 0) == process && WIFEXITED(end) && WEXITSTATUS(end) == 0) return 0;
    const std::string file = "fuzz_" + name;
    std::ofstream(file, std::ios::binary).write(attempt.bytes, std::streamsize(attempt.size));
    std::fprintf(stderr, "%s breaks at %llu%s: see %s\n", name.c_str(),
                 static_cast<unsigned long long>(attempt.number),
                 WIFSIGNALED(end) && WTERMSIG(end) == SIGALRM ? " (it hangs)" : "", file.c_str());
    return 1;
}

}  // namespace rovane

/// The sanitizer takes more addresses than any limit allows: it counts for itself.
extern "C" const char* __asan_default_options() {
    return "hard_rss_limit_mb=3000:allocator_may_return_null=0";
}

int main(int count, char** words) {
    const auto number = [&](int place) {
        // A missing or unreadable number is 0: with a COUNT of 0 the seeds alone are read.
        return count > place ? std::strtoull(words[place], nullptr, 10) : 0;
    };
    return rovane::Main(count > 2 ? words[1] : "", number(2), number(3));
}

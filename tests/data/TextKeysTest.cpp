/*
 * Checks that the text keys written in the source code exist in the localization tables. It
 * gathers all keys first, then scans each file under src for string literals and looks up those
 * that seem to name a text. Both directories are relative to the working directory.
 */
#include <gtest/gtest.h>

#include <filesystem>
#include <set>

#include "core/FileTools.h"
#include "core/Json.h"

using namespace rovane;

namespace {

std::set<std::string> KnownKeys() {
    std::set<std::string> keys;
    for (const auto& table : std::filesystem::directory_iterator("content/texts/Localization")) {
        if (table.path().extension() != ".json") continue;
        const Json::Document texts(ReadFile(table.path()).value());
        // Keys of all tables go into one set, so a literal may come from any of them.
        for (int i = 0; i < texts.Root()["texts"].Count(); ++i) keys.emplace(texts.Root()["texts"].KeyAt(i));
    }
    return keys;
}

/// Whether code asks for a text by this literal: in a call of L, or by what messages and labels begin with.
bool NamesText(std::string_view before, std::string_view literal) {
    return before.ends_with("L(") || literal.starts_with("Mes_") || literal.starts_with("Mess_");
}

}  // namespace

TEST(TextKeys, that_code_names_have_texts) {
    const std::set<std::string> keys = KnownKeys();
    int found = 0;
    for (const auto& file : std::filesystem::recursive_directory_iterator("src")) {
        if (!file.is_regular_file()) continue;
        const std::string code = ReadFile(file.path()).value();
        for (std::size_t from = 0, quote; (quote = code.find('"', from)) != code.npos;) {
            // A literal ends at the next quote or at the end of its line, so a lone quote cannot
            // swallow the lines below. If neither follows, find gives npos and the size is used
            // instead.
            const std::size_t end = std::min(code.find_first_of("\"\n", quote + 1), code.size());
            const std::string literal = code.substr(quote + 1, end - quote - 1);
            from = end + 1;
            if (!NamesText(std::string_view(code).substr(0, quote), literal)) continue;
            ++found;
            // "TenHienThi_" + code: some text must begin so.
            const auto next = keys.lower_bound(literal);
            // The set is sorted, so if any key begins with the literal, the first one not below it
            // does.
            const bool isKnown = literal.ends_with('_') ? next != keys.end() && next->starts_with(literal)
                                                        : keys.contains(literal);
            EXPECT_TRUE(isKnown) << file.path() << " names '" << literal << "'";
        }
    }
    EXPECT_GT(found, 20);  // or the search itself is broken
}

/*
 * Scans the C++ sources under src for co_await expressions that hold a capturing lambda or a
 * braced record, and fails with the file and the expression. Strip first reduces the text to bare
 * code, FindRisks looks for co_await in it, and FindRisk walks the expression behind it up to its
 * end. The test tries this on small samples before it goes through the files, whose path is
 * relative to the working directory.
 */
#include <gtest/gtest.h>

#include <cctype>
#include <filesystem>
#include <vector>

#include "core/FileTools.h"

using namespace rovane;

namespace {

bool IsPartOfName(char c) {
    return std::isalnum(static_cast<unsigned char>(c)) || c == '_';
}

/// The code without blanks, remarks and the insides of texts.
std::string Strip(std::string_view source) {
    std::string code;
    for (std::size_t i = 0; i < source.size(); ++i) {
        const char c = source[i];
        if (c == '/' && source.substr(i).starts_with("//")) {
            // Stops on the line break, or at the end of the source when find gives npos.
            i = std::min(source.find('\n', i), source.size());
        } else if (c == '"') {
            while (++i < source.size() && source[i] != '"') i += source[i] == '\\';
            // An empty text stays in place, so brackets and semicolons inside a text cannot
            // mislead the search.
            code += "\"\"";
        } else if (!std::isspace(static_cast<unsigned char>(c))) {
            code += c;
        } else if (!code.empty() && IsPartOfName(code.back()) && i + 1 < source.size() &&
                   IsPartOfName(source[i + 1])) {
            // One blank is kept between two names, since "co_await Ask" must not become
            // "co_awaitAsk". In a run of blanks just the last one has a name behind it, so one is
            // kept.
            code += ' ';
        }
    }
    return code;
}

/// g++ 12 destroys what lambdas capture and braced records hold twice when they are written inside a
/// `co_await` expression. It compiles, and the game crashes some time later. The answer is the expression up
/// to the part at risk, or nothing.
std::string FindRisk(std::string_view expression) {
    int depth = 0;
    for (std::size_t i = 0; i < expression.size(); ++i) {
        const char c = expression[i], before = i ? expression[i - 1] : ' ';
        // A closing bracket at depth 0 belongs to the code around: in "while(co_await Next()){"
        // the second ) ends the expression, and the body of the loop is not looked at.
        if (depth == 0 && (c == ';' || c == ')' || c == '}')) return "";
        depth += (c == '(' || c == '{') - (c == ')' || c == '}');
        // After a name, >, ) or ], a { opens a braced record and a [ an index; elsewhere a [ is
        // taken for a lambda.
        const bool followsName = IsPartOfName(before) || before == '>' || before == ')' || before == ']';
        if (c == '{' && followsName) return std::string(expression.substr(0, i + 1));
        if (c != '[' || followsName) continue;

        const std::size_t end = expression.find(']', i);
        const std::string_view captures = expression.substr(i + 1, end - i - 1);
        if (!captures.empty() && captures != "this" && captures != "&")
            return std::string(expression.substr(0, end + 1));
        i = expression.find('{', end);  // the body may do what it likes
        for (int open = 1; open > 0 && ++i < expression.size();)
            open += (expression[i] == '{') - (expression[i] == '}');
    }
    return "";
}

std::vector<std::string> FindRisks(const std::string& source) {
    const std::string code = Strip(source), keyword = "co_await ";
    std::vector<std::string> risks;
    // Searching on from at + 1 also finds a co_await nested in the expression before.
    for (std::size_t at = code.find(keyword); at != code.npos; at = code.find(keyword, at + 1)) {
        const std::string_view expression = std::string_view(code).substr(at + keyword.size());
        if (expression.starts_with("Until(")) continue;  // the compiler refuses it
        if (std::string risk = FindRisk(expression); !risk.empty()) risks.push_back(std::move(risk));
    }
    return risks;
}

}  // namespace

TEST(Await, no_expression_holds_what_would_be_destroyed_twice) {
    EXPECT_EQ(FindRisks("if (co_await Ask(1, [this, item] { Buy(item); })) { Go(); }").size(), 1u);
    EXPECT_EQ(FindRisks("co_await Ask(Question{.text = \"Why?\"});").size(), 1u);
    EXPECT_EQ(FindRisks("co_await Ask(list[i], [this] { if (a) { b[item] = c; } }); Call([item] {});").size(),
              0u);
    EXPECT_EQ(FindRisks("while (co_await Next()) { Use(Question{1}); }  // co_await Question{2}").size(), 0u);

    for (const auto& file : std::filesystem::recursive_directory_iterator("src")) {
        if (file.path().extension() != ".cpp" && file.path().extension() != ".h") continue;
        for (const std::string& risk : FindRisks(ReadFile(file.path().string()).value_or("")))
            ADD_FAILURE() << file.path().string() << ": name the last part on the line before: co_await "
                          << risk;
    }
}

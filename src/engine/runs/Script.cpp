/*
 * Turns the text of a script into steps and checks each line against a table of forms. ReadScript
 * and ReadStep both go through ReadLine, which cuts the line into words and tries the forms in
 * turn until Fill accepts one. Fill takes words off the front as the form asks for them, so
 * whatever is left at the end is an error. ReadInto puts file, line number and text before such
 * errors, and reads an included file on the spot, so its steps stand where the include line was.
 */
#include "engine/runs/Script.h"

#include <algorithm>
#include <cctype>
#include <charconv>
#include <cmath>
#include <filesystem>
#include <sstream>

#include "core/FileTools.h"

namespace rovane {

namespace {

// The quotes are gone from the text, so isQuoted keeps what they meant: `expect text "Hello"`
// looks for a text on screen, but `expect "text"` for an object of that name.
struct Word {
    std::string text;
    bool isQuoted = false;
    bool Is(std::string_view literal) const { return !isQuoted && text == literal; }
};

/// How a step is written. T is a text, S a number, C a condition, V any number of texts; what stands in
/// brackets may be left out, and then `otherwise` holds. Of two that begin alike the longer comes first.
struct Form {
    // Split at blanks, so brackets must stand apart from their neighbours.
    std::string_view words;
    Step::Kind kind;
    float otherwise = 0;
};
// The order decides. Were "wait S" before "wait for C", the word "for" would be read as a number
// and the line refused; were "expect C" before "expect legible", "legible" would pass for the name
// of an object.
constexpr Form forms[] = {
    {"tap T", Step::Kind::Tap},
    {"doubletap T", Step::Kind::DoubleTap},
    {"hold T S", Step::Kind::Hold},
    {"drag T to T [ in S ]", Step::Kind::Drag, 0.5f},
    {"pinch T from S to S [ in S ]", Step::Kind::Pinch, 0.5f},
    {"back", Step::Kind::Back},
    {"type T", Step::Kind::Type},
    {"follow T until C [ within S ]", Step::Kind::Follow, 300},
    {"wait for C [ within S ]", Step::Kind::WaitFor, 10},
    {"wait S", Step::Kind::Wait},
    {"expect legible", Step::Kind::ExpectLegible},
    {"expect C", Step::Kind::Expect},
    {"print T", Step::Kind::Print},
    {"call T V", Step::Kind::Call},
    {"clock S", Step::Kind::Clock},
    {"away S", Step::Kind::Away},
    {"answer T T", Step::Kind::Answer},
    {"allow T", Step::Kind::Allow},
    {"picture T", Step::Kind::Picture},
    {"film T [ every S ]", Step::Kind::Film, 2},
    {"scene T", Step::Kind::Scene},
    {"show T", Step::Kind::Show},
    {"wander S", Step::Kind::Wander},
    {"lose graphics", Step::Kind::LoseGraphics},
};

std::vector<std::string> Split(std::string_view text) {
    std::istringstream stream{std::string(text)};
    std::vector<std::string> parts;
    for (std::string part; stream >> part;) parts.push_back(part);
    return parts;
}

// A # starts a comment where a word could begin; inside a bare word, as in `a#b`, it is part of
// the text.
std::vector<Word> ReadWords(std::string_view line) {
    std::vector<Word> words;
    for (std::size_t i = 0; i < line.size();) {
        if (std::isspace(static_cast<unsigned char>(line[i]))) {
            ++i;
        } else if (line[i] == '#') {
            break;
        } else if (line[i] != '"') {
            const std::size_t end = std::min(line.find_first_of(" \t\r", i), line.size());
            words.push_back({std::string(line.substr(i, end - i))});
            i = end;
        } else {
            Word word{"", true};
            for (++i; i < line.size() && line[i] != '"'; ++i) {
                // A backslash takes the next character as it is, so \" does not end the text, and
                // \n becomes a line break.
                const bool isEscaped = line[i] == '\\' && i + 1 < line.size();
                if (isEscaped) ++i;
                word.text += isEscaped && line[i] == 'n' ? '\n' : line[i];
            }
            // Here i stands on the closing quote, or at the end of the line if there was none; the
            // increment also steps over the quote.
            if (i++ == line.size()) throw RunError("a text begins with a quote and does not end with one");
            words.push_back(word);
        }
    }
    return words;
}

float ReadNumber(const Word& word) {
    const char* const end = word.text.data() + word.text.size();
    const char* const begin = word.text.data() + (word.text.starts_with('+') ? 1 : 0);
    float number = 0;
    // from_chars takes no plus sign, which is why begin skips it. It stops at the first character
    // that does not fit, so "3s" fails by stop != end, and it accepts "inf" and "nan", which
    // isfinite turns away.
    const auto [stop, error] = std::from_chars(begin, end, number);
    if (error != std::errc() || stop != end || !std::isfinite(number) || number < 0)
        throw RunError("'" + word.text + "' is no number from 0 on");
    return number;
}

/// Takes what belongs to one condition off the front.
Condition ReadCondition(std::vector<Word>& words) {
    // What follows the condition stays in words for the caller: `not gate/BoxTrigger.count > 3
    // within 5` gives isNot, the name, ">" and "3", and leaves `within 5`.
    Condition condition;
    const auto take = [&] {
        if (words.empty()) throw RunError("the condition is not complete");
        const Word first = words.front();
        words.erase(words.begin());
        return first;
    };
    Word word = take();
    if (word.Is("not")) {
        condition.isNot = true;
        word = take();
    }
    if (word.Is("text")) {
        condition.kind = Condition::Kind::Text;
        word = take();
    }
    condition.name = word.text;
    static constexpr std::string_view comparisons[] = {"=", "!=", "<", ">"};
    if (words.empty() || std::ranges::find(comparisons, words[0].text) == std::end(comparisons))
        return condition;
    if (condition.kind == Condition::Kind::Text) throw RunError("a text is on screen or not");
    condition.kind = Condition::Kind::Property;
    condition.comparison = take().text;
    condition.value = take().text;
    return condition;
}

/// False: the line is another kind of step.
bool Fill(Step& step, const Form& form, std::vector<Word> words) {
    const std::vector<std::string> parts = Split(form.words);
    // At most two leading keywords decide whether the line is of this kind. Up to here the step is
    // untouched, so the next form can be tried on it; from here on a mistake throws, and the
    // message speaks of this form.
    for (std::size_t i = 0; i < 2 && i < parts.size() && std::islower(parts[i][0]); ++i)
        if (i >= words.size() || !words[i].Is(parts[i])) return false;

    step.kind = form.kind;
    for (const std::string& part : parts) {
        // Optional parts stand last in their forms, so with no words left the step is done: "drag
        // A to B" gets the number 0.5, "drag A to B in 2" gets 2.
        if (part == "[") {
            if (!words.empty()) continue;
            step.numbers.push_back(form.otherwise);
            return true;
        }
        if (part == "]") continue;
        if (part == "C") {
            step.condition = ReadCondition(words);
            continue;
        }
        // Takes all that is left, which may be nothing: a call without arguments is complete.
        if (part == "V") {
            for (const Word& word : words) step.texts.push_back(word.text);
            return true;
        }
        if (words.empty()) throw RunError("something is missing: " + std::string(form.words));
        const Word word = words.front();
        words.erase(words.begin());
        if (part == "T")
            step.texts.push_back(word.text);
        else if (part == "S")
            step.numbers.push_back(ReadNumber(word));
        else if (!word.Is(part))
            throw RunError("'" + word.text + "' where '" + part + "' belongs");
    }
    if (!words.empty()) throw RunError("'" + words.front().text + "' is too much");
    return true;
}

/// The file that the line includes, or "".
std::string ReadLine(Step& step, const std::string& line) {
    // The line must hold at least one word, since words[0] is read unasked; ReadInto skips blank
    // lines and comments before it calls.
    const std::vector<Word> words = ReadWords(line);
    if (words[0].Is("include")) {
        if (words.size() != 2) throw RunError("include takes one file");
        return words[1].text;
    }
    // Fill gets its own copy of the words and uses it up, so each form starts from the whole line.
    // none_of stops at the first form that fits.
    const auto fits = [&](const Form& form) { return Fill(step, form, words); };
    if (std::ranges::none_of(forms, fits)) throw RunError("no step is called '" + words[0].text + "'");
    return "";
}

void ReadInto(std::vector<Step>& steps, const std::string& file, const std::string& from, int depth) {
    const std::optional<std::string> text = ReadFile(file);
    if (!text || !std::filesystem::is_regular_file(file)) throw RunError(from + "cannot read " + file);
    // The first script has depth 0, so includes may go eight deep; the ninth throws, which also
    // ends a circle of files.
    if (depth > 8) throw RunError(from + "scripts include each other without end");
    std::istringstream lines(*text);
    int number = 0;
    for (std::string line; std::getline(lines, line);) {
        ++number;
        // For a line of blanks find_first_not_of returns npos, and erase then empties it. The \r
        // covers blank lines in files with Windows line ends.
        line.erase(0, line.find_first_not_of(" \t\r"));
        if (line.empty() || line[0] == '#') continue;
        Step step;
        step.line = file + ":" + std::to_string(number) + ": " + line;
        std::string included;
        try {
            included = ReadLine(step, line);
        } catch (const RunError& error) {
            // The ReadInto below stays outside this try, because its errors already name their own
            // place and would get a second one here.
            throw RunError(step.line + ": " + error.what());
        }
        if (included.empty())
            steps.push_back(std::move(step));
        else
            ReadInto(steps, (std::filesystem::path(file).parent_path() / included).string(), step.line + ": ",
                     depth + 1);
    }
}

}  // namespace

Step ReadStep(const std::string& line) {
    Step step;
    step.line = line;
    if (!ReadLine(step, line).empty()) throw RunError("a line by itself includes nothing");
    return step;
}

std::vector<Step> ReadScript(const std::string& file) {
    std::vector<Step> steps;
    ReadInto(steps, file, "", 0);
    return steps;
}

}  // namespace rovane

#include "engine/runs/Interpreter.h"

#include <algorithm>
#include <cctype>
#include <optional>

#include "core/TextTables.h"
#include "core/Texts.h"
#include "engine/render/Font.h"

namespace rovane {

namespace {

/// A text of a table between its places for values: "Needs {0} level {1}".
struct Pattern {
    std::vector<std::string> parts;
    std::vector<int> values;  // which one stands after each part but the last

    explicit Pattern(const std::string& text) {
        std::size_t from = 0;
        for (std::size_t i = 0; i + 1 < text.size(); ++i) {
            const std::size_t end = text.find('}', i);
            if (text[i] != '{' || !std::isdigit(static_cast<unsigned char>(text[i + 1])) || end == text.npos)
                continue;
            parts.push_back(text.substr(from, i - from));
            values.push_back(text[i + 1] - '0');
            from = end + 1;
            i = end;
        }
        parts.push_back(text.substr(from));
    }

    /// The values with which it says this, perhaps among other things; none: it never does.
    std::optional<std::vector<std::string>> Match(const std::string& text) const {
        for (std::size_t first = 0; first < values.size(); ++first)
            if (auto found = MatchFrom(first, text)) return found;
        return {};
    }

private:
    /// `text` begins in this part, and may end in any later one.
    std::optional<std::vector<std::string>> MatchFrom(std::size_t first, const std::string& text) const {
        std::vector<std::string> found(10);
        std::size_t at = Overlap(parts[first], text);
        std::string own = text.substr(0, at);  // what is no value
        for (std::size_t i = first; i < values.size() && at < text.size(); ++i) {
            const std::string& next = parts[i + 1];
            std::size_t end = i + 1 < values.size() ? text.find(next, at) : text.npos;
            if (end == text.npos) end = text.size() - Overlap(text.substr(at), next);
            found[std::size_t(values[i])] = text.substr(at, end - at);
            at = std::min(end + next.size(), text.size());
            own += text.substr(end, at - end);
        }
        const auto letters = std::ranges::count_if(own, [](unsigned char c) { return std::isalpha(c); });
        return letters > 1 ? std::optional(found) : std::nullopt;
    }

    /// How much of the second text the first one ends with.
    static std::size_t Overlap(std::string_view ending, std::string_view text) {
        std::size_t size = std::min(ending.size(), text.size());
        while (!ending.ends_with(text.substr(0, size))) --size;
        return size;
    }
};

/// What a whole text of the built-in language is called in the spoken one; "" where it has several names.
std::string NameOf(const std::string& text) {
    std::string name;
    for (const auto& entry : Texts::GetTable(Texts::GetLanguages()[0])) {
        if (entry.value != text) continue;
        if (!name.empty() && name != L(entry.key)) return "";
        name = L(entry.key);
    }
    return name.empty() ? text : name;
}

}  // namespace

void Interpreter::Translate(const std::string& text) {
    translated = text;
    language = Texts::GetLanguage();
    meanings = {{text}};
    if (language.empty() || language == Texts::GetLanguages()[0]) return;
    for (const auto& entry : Texts::GetTable(Texts::GetLanguages()[0])) {
        const Pattern known(Font::Strip(entry.value)), spoken(Font::Strip(L(entry.key)));
        const auto holds = [&](const std::string& part) { return part.find(text) != part.npos; };
        if (std::ranges::any_of(known.parts, holds)) {
            meanings.push_back(spoken.parts);
        } else if (const auto values = known.Match(text)) {
            Parts parts;
            for (std::size_t i = 0; i < spoken.parts.size(); ++i) {
                parts.push_back(spoken.parts[i]);
                if (i < spoken.values.size())
                    parts.push_back(NameOf((*values)[std::size_t(spoken.values[i])]));
            }
            meanings.push_back(parts);
        }
    }
}

bool Interpreter::Says(const std::string& shown, const std::string& text) {
    if (text != translated || Texts::GetLanguage() != language) Translate(text);
    return std::ranges::any_of(meanings, [&](const Parts& parts) {
        std::size_t at = 0;
        for (const std::string& part : parts) {
            at = shown.find(part, at);
            if (at == shown.npos) return false;
            at += part.size();
        }
        return true;
    });
}

}  // namespace rovane

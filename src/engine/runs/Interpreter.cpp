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

    bool HasWords() const {
        return std::ranges::any_of(parts, [](const std::string& part) {
            return std::ranges::count_if(part, [](unsigned char c) { return std::isalpha(c); }) > 1;
        });
    }

    /// The values with which it reads like this; none: it never does.
    std::optional<std::vector<std::string>> Match(const std::string& text) const {
        if (!text.starts_with(parts[0]) || !text.ends_with(parts.back())) return {};
        std::vector<std::string> found(10);
        std::size_t at = parts[0].size();
        for (std::size_t i = 0; i < values.size(); ++i) {
            const bool isLast = i + 1 == values.size();
            const std::size_t end = isLast ? text.size() - parts.back().size() : text.find(parts[i + 1], at);
            if (end == text.npos || end < at) return {};
            found[std::size_t(values[i])] = text.substr(at, end - at);
            at = end + parts[i + 1].size();
        }
        return at == text.size() ? std::optional(found) : std::nullopt;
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
        } else if (const auto values = known.HasWords() ? known.Match(text) : std::nullopt) {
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

/*
 * Holds the tables of texts by language for the current Host and looks up texts by key. Merge
 * fills them from JSON, and the first language merged becomes the current one until SetLanguage
 * picks another. Before that there is no current language, and a lookup finds nothing.
 */
#include "core/Texts.h"

#include "core/Host.h"
#include "core/HostParts.h"
#include "core/Json.h"
#include "core/TextTables.h"

namespace rovane::Texts {

static auto& Store() {
    return Host::Current().Parts().texts;
}

/// The current language first. A text that it lacks is shown in another one: the tables of the first screens
/// exist in the built-in language alone.
static const std::string* Look(std::string_view key) {
    const auto& store = Store();
    const auto in = [&](const Dict<std::string>& texts) -> const std::string* {
        const int place = texts.IndexOf(key);
        return place < 0 ? nullptr : &texts.At(place).value;
    };
    const int current = store.languages.IndexOf(store.current);
    if (current < 0) return nullptr;
    if (const std::string* text = in(store.languages.At(current).value)) return text;
    for (const auto& language : store.languages)
        if (const std::string* text = in(language.value)) return text;
    return nullptr;
}

// The view points into a table or, for a missing text, to the caller's key, so it must not outlive
// either.
std::string_view Find(std::string_view key) {
    if (const std::string* text = Look(key)) return *text;
    auto& reported = Store().reported;
    // Remembered by key, so a missing text that is asked for repeatedly is logged once.
    if (!key.empty() && !reported.Has(key)) {
        reported.Set(std::string(key), true);
        Log::Warning(Format("no text for '{0}'", key));
    }
    return key;
}

bool Has(std::string_view key) {
    // Also true for a text that only another language has, and a missing one is not logged.
    return Look(key);
}

namespace {
struct Table {
    std::string language;
    Dict<std::string> texts;
    static void Describe(Class<Table>& c) {
        FIELD(language);
        FIELD(texts);
    }
};
}  // namespace

void Merge(std::string_view text) {
    // Read and checked in full before the store is touched, so a broken table changes nothing.
    const Table table = Json::Read<Table>(text);
    if (table.language.empty()) throw Json::Error("language: a table of texts needs one");
    auto& store = Store();
    if (!store.languages.Has(table.language)) store.languages.Set(table.language, Dict<std::string>::Empty());
    if (store.current.empty()) store.current = table.language;
    Dict<std::string> known = store.languages.Find(table.language);
    for (const auto& entry : table.texts) known.Set(entry.key, entry.value);
}

List<std::string> GetLanguages() {
    List<std::string> names = List<std::string>::Empty();
    for (const auto& language : Store().languages) names.Add(language.key);
    return names;
}

const std::string& GetLanguage() {
    return Store().current;
}

Dict<std::string> GetTable(const std::string& language) {
    return Store().languages.Find(language);
}

bool SetLanguage(const std::string& name) {
    // An unknown name must not become the current one: Look would then find no text at all, not
    // even in the other languages.
    if (!Store().languages.Has(name)) return false;
    Store().current = name;
    return true;
}

}  // namespace rovane::Texts

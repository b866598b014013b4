#pragma once

#include "core/Format.h"
#include "core/List.h"

namespace rovane {

namespace Texts {
/// The text of a key in the current language, or the key itself; valid until a table is merged.
std::string_view Find(std::string_view key);
}  // namespace Texts

/// The text of a key in the current language; a missing key answers itself and is logged once.
inline std::string L(std::string_view key) {
    return std::string(Texts::Find(key));
}

template <class First, class... More>
std::string L(std::string_view key, const First& first, const More&... more) {
    return Format(Texts::Find(key), first, more...);
}

namespace Texts {

bool Has(std::string_view key);

/// Adds a table: {"language": "English", "texts": {key: text}}. Throws Json::Error and adds nothing when it
/// is broken.
void Merge(std::string_view table);

List<std::string> GetLanguages();  // in the order in which they came
const std::string& GetLanguage();
bool SetLanguage(const std::string& name);  // false and unchanged when no table has it

}  // namespace Texts

}  // namespace rovane

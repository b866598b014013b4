#pragma once

#include "core/ContentCheck.h"

namespace rovane {

/// Looks for what the configuration texts name in vain, among themselves and in the rest of the content.
/// Each fault tells table, key and field; each table logs how many entries it has. `rovane --check` runs it
/// over `tables/NAME.json` (the word filter is `TextFilter.txt`).
void CheckTables(ContentCheck& check, const Dict<std::string>& texts);

}  // namespace rovane

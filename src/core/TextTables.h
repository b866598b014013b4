#pragma once

#include "core/Dict.h"

namespace rovane::Texts {

/// All texts of a language by their keys, for whoever has a text and looks for its key.
Dict<std::string> GetTable(const std::string& language);

}  // namespace rovane::Texts

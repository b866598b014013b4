#pragma once

#include <cstdint>

#include "core/Texts.h"

namespace rovane {

/// Lines that are heard again and again have further versions: "Ingame_Kya", "Ingame_Kya_v2", "Ingame_Kya_v3"
/// ... Each turn takes the next one. Nothing is drawn for it, so that a seed still gives the same battle.
inline std::string GetVersion(const std::string& key, std::int64_t turn) {
    const auto name = [&](std::int64_t version) { return Format("{0}_v{1}", key, version); };
    std::int64_t count = 1;
    while (Texts::Has(name(count + 1))) ++count;
    const std::int64_t version = turn % count + 1;
    return L(version == 1 ? key : name(version));
}

}  // namespace rovane

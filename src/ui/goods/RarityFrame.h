#pragma once

#include <string>

#include "data/Enums.h"

namespace rovane {

/// The sprite of the plate for a rarity, "bgr_rank_1" to "bgr_rank_5"; the first one for an unknown rarity.
inline std::string GetRarityFrame(RarityType rarity) {
    const int number = int(rarity);
    return "bgr_rank_" + std::to_string(number >= 0 && number <= int(RarityType::LEGEND) ? number + 1 : 1);
}

}  // namespace rovane

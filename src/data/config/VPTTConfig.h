#pragma once

#include "core/Class.h"

namespace rovane {

/// One kind of consumable item.
struct VPTTConfig {
    std::string Name;       // from the table's key
    float HeSoGiaTri = 15;  // gems a unit; also written "_HeSoGiaTri"
    int HeSoRandom = 100;   // read by nothing
    int CountPerSlot = 0;   // read by nothing

    static void Describe(Class<VPTTConfig>& c);
};

}  // namespace rovane

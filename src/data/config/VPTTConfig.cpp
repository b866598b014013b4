/*
 * Registers a consumable item's keys; HeSoGiaTri has two, both filling one member.
 */
#include "data/config/VPTTConfig.h"

namespace rovane {

void VPTTConfig::Describe(Class<VPTTConfig>& c) {
    FIELD(Name);
    FIELD(HeSoRandom);
    c.Field("_HeSoGiaTri", &VPTTConfig::HeSoGiaTri);
    FIELD(CountPerSlot);
    FIELD(HeSoGiaTri);
}

}  // namespace rovane

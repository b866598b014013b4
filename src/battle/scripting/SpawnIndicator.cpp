/*
 * Registers the settings of a wave's warning; the component itself only holds them.
 */
#include "battle/scripting/SpawnIndicator.h"

namespace rovane {

void SpawnIndicator::Describe(Class<SpawnIndicator>& c) {
    FIELD(DelaySpawn).Range(0, 1000);
    FIELD(ShowIndicatorEverySpawn);
    FIELD(ShowDistance);
}
COMPONENT(SpawnIndicator);

}  // namespace rovane

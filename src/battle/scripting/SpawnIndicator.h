#pragma once

#include "engine/scene/Object.h"

namespace rovane {

/// Beside a spawner: warns of a wave on the battle's screen before it comes.
class SpawnIndicator final : public Component {
public:
    float DelaySpawn = 0;                 // seconds from the warning to the first unit
    bool ShowIndicatorEverySpawn = true;  // or before the first wave only
    bool ShowDistance = true;

    static void Describe(Class<SpawnIndicator>& c);
};

}  // namespace rovane

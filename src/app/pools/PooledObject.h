#pragma once

#include <limits>

#include "app/pools/Pool.h"

namespace rovane {

/// On every copy that a pool has made: where it belongs, and when it has to go back. Nothing of one life
/// reaches into the next.
class PooledObject final : public Component {
public:
    static constexpr float Never = std::numeric_limits<float>::infinity();

    void OnDestroy() override;

    const Shared<Pool>& GetPool() const { return pool; }
    bool IsInUse() const { return isInUse; }

    // Seconds of game time, counted down by the manager.
    float lifetime = Never;  // of a timed spawn
    float delay = Never;     // until a despawn that was asked for ahead
    bool isCounted = false;  // the manager has it on its list

private:
    friend class Pool;
    Shared<Pool> pool;
    Ref<Object> rest;  // where it stands unused
    bool isInUse = false;
    int place = -1;  // in the pool's list
};

}  // namespace rovane

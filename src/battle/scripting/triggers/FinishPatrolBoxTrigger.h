#pragma once

#include "engine/physics/LayerMask.h"
#include "engine/scene/Object.h"

namespace rovane {

/// A waypoint: whoever walks into it goes on to the next point of its patrol.
class FinishPatrolBoxTrigger final : public Component {
public:
    LayerMask TargetMask;

    void OnTriggerEnter(Collider& other) override;
    static void Describe(Class<FinishPatrolBoxTrigger>& c);
};

}  // namespace rovane

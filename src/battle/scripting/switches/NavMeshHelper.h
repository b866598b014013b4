#pragma once

#include "engine/scene/Object.h"

namespace rovane {

/// Lets an event send the navigation agent beside it somewhere.
class NavMeshHelper final : public Component {
public:
    void SetDestinationTarget(const Ref<Object>& target);

    static void Describe(Class<NavMeshHelper>& c);
};

}  // namespace rovane

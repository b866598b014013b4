#pragma once

#include "engine/scene/Object.h"

namespace rovane {

class AlliedSoliderSpawner;

/// Lets a scene send a spawner's soldiers somewhere.
class AlliedSoldierHelper final : public Component {
public:
    Ref<AlliedSoliderSpawner> spawner;
    Ref<Object> targetMove;

    void MoveToTarget();  // there they guard nothing and go for whom they see

    static void Describe(Class<AlliedSoldierHelper>& c);
};

}  // namespace rovane

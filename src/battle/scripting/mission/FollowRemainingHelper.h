#pragma once

#include "engine/scene/Object.h"

namespace rovane {

class SpawnerBase;
class UnitBase;

/// Goes along with a zombie that is still to be beaten: a sign on the same object leads to it. When it falls,
/// or the column has passed it, it is the nearest one's turn.
class FollowRemainingHelper final : public Component {
public:
    List<Ref<SpawnerBase>> ListSpawners = List<Ref<SpawnerBase>>::Empty();  // whose zombies; none: all

    void OnFrame() override;
    static void Describe(Class<FollowRemainingHelper>& c);

private:
    Ref<UnitBase> followed;
};

}  // namespace rovane

#pragma once

#include "engine/scene/Scenes.h"

namespace rovane {

class Camera;

/// What screens ask of a battle; its controller derives from this.
class BattleState : public Component {
public:
    /// None outside a battle.
    static Ref<BattleState> Find() { return Scenes::Find<BattleState>(); }

    static bool IsBattleOn() {
        const Ref<BattleState> battle = Find();
        return battle && battle->IsPlaying();
    }

    virtual bool IsPlaying() const = 0;            // it has begun
    virtual float GetLoadingProgress() const = 0;  // 0 to 1, while the scene is being prepared
    virtual Ref<Camera> GetCamera() const { return nullptr; }

    static void Describe(Class<BattleState>&) {}
};

}  // namespace rovane

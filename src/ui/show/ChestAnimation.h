#pragma once

#include "engine/scene/Object.h"

namespace rovane {

class Animator;
class Particles;

/// A reward chest that drops in and opens, with the effect that belongs to its kind.
class ChestAnimation final : public Component {
public:
    bool isMo = false;  // it has opened

    void PlayDrop();
    void PlayOpen();
    void DaMo();  // from the end of the opening clip

    void OnStart() override;
    static void Describe(Class<ChestAnimation>& c);

private:
    Ref<Animator> GetAnimator();

    Ref<Animator> animator;
    Ref<Particles> par;          // none: found by the chest's name
    Ref<Object> particleParent;  // none: the chest itself
};

}  // namespace rovane

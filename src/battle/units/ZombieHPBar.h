#pragma once

#include "engine/scene/Object.h"

namespace rovane {

class SpriteView;

/// A hit-point bar that a unit wears itself: a template under GUI/HPBar/.
class ZombieHPBar final : public Component {
public:
    Ref<SpriteView> spHP;  // as long as the share that is left

    void SetShare(float share);

    static void Describe(Class<ZombieHPBar>& c);
};

}  // namespace rovane

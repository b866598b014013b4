/*
 * Shortens a bar to a share between 0 and 1.
 */
#include "battle/units/ZombieHPBar.h"

#include "core/Maths.h"
#include "engine/render/SpriteView.h"

namespace rovane {

void ZombieHPBar::SetShare(float share) {
    const float filled = Clamp01(share);
    Object& bar = spHP->GetObject();
    bar.SetLocalScale({filled, 1, 1});
    // With a width of 2 and a share of 0.25 the centre moves to -0.75, so the left edge stays at
    // -1.
    bar.SetLocalPosition({(filled - 1) * spHP->size.x / 2, 0, 0});  // empties from the right
}

void ZombieHPBar::Describe(Class<ZombieHPBar>& c) {
    FIELD(spHP).Needed();
}
COMPONENT(ZombieHPBar);

}  // namespace rovane

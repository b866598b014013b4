/*
 * Counts frame time down and plays the object's Particles, if it has them, each time it runs out.
 */
#include "ui/gallery/Salvo.h"

#include "core/Time.h"
#include "engine/render/Particles.h"

namespace rovane {

void Salvo::OnFrame() {
    left -= Time::Delta();
    if (left > 0) return;
    // Added, not assigned, so a late frame does not shift the rhythm: -0.02 becomes 0.98.
    left += every;
    if (const Ref<Particles> effect = GetObject().Get<Particles>()) effect->Play();
}

void Salvo::Describe(Class<Salvo>& c) {
    FIELD(every).Range(0.05, 100);
    FIELD(delay).Range(0, 100);
}
COMPONENT(Salvo);

}  // namespace rovane

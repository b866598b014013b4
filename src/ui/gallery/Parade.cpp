/*
 * Moves the children by speed times frame time, so their pace does not depend on the frame rate.
 */
#include "ui/gallery/Parade.h"

#include "core/Time.h"

namespace rovane {

void Parade::OnFrame() {
    for (const Ref<Object>& child : GetObject().Children()) {
        Vec3 place = child->GetLocalPosition();
        place.z += speed * Time::Delta();
        // Taking off the whole length keeps the overshoot, and so the gaps: with 60, 30.5 becomes
        // -29.5.
        if (place.z > length / 2) place.z -= length;
        child->SetLocalPosition(place);
    }
}

void Parade::Describe(Class<Parade>& c) {
    FIELD(speed);
    FIELD(length).Range(1, 1000);
}
COMPONENT(Parade);

}  // namespace rovane

/*
 * On creation, destroys its object if another Kept has the same object name, and otherwise hands
 * it to Scenes::Keep.
 */
#include "ui/tools/Kept.h"

#include "engine/scene/Scenes.h"

namespace rovane {

void Kept::OnCreate() {
    const Ref<Object> own = &GetObject();
    for (const Ref<Kept>& other : Scenes::FindAll<Kept>(true))
        if (other != Ref<Kept>(this) && other->GetObject().name == own->name) return Destroy(own);
    Scenes::Keep(own);
}

void Kept::Describe(Class<Kept>&) {}
COMPONENT(Kept);

}  // namespace rovane

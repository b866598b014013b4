/*
 * Shows the veil with the highest panel depth at its own alpha and sets the alpha of the others to
 * 0.
 */
#include "ui/popups/Veil.h"

#include "engine/scene/Scenes.h"
#include "engine/widgets/Panel.h"

namespace rovane {

int Veil::GetDepth() const {
    const Ref<Panel> panel = GetObject().GetInParents<Panel>();
    return panel ? panel->depth : 0;
}

void Veil::ShowFrontOne() {
    Ref<Veil> front;
    // On equal depths the one found later wins, so just one is chosen.
    for (const Ref<Veil>& veil : Scenes::FindAll<Veil>())
        if (!front || veil->GetDepth() >= front->GetDepth()) front = veil;
    for (const Ref<Veil>& veil : Scenes::FindAll<Veil>())
        if (veil->sprite) veil->sprite->alpha = veil == front ? veil->alpha : 0;
}

void Veil::OnCreate() {
    sprite = GetObject().Get<Widget>();
    if (sprite) alpha = sprite->alpha;
}

COMPONENT(Veil);

}  // namespace rovane

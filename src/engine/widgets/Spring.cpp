/*
 * Moves an object towards a local position by a share of the remaining way each frame, until it
 * snaps there. Begin() finds or adds the component and Renew() sets it going; OnFrame() then works
 * out each step and hands it to the virtual MoveBy(). PanelSpring replaces only that step, so that
 * scrolling and clipping follow the panel.
 */
#include "engine/widgets/Spring.h"

#include <cmath>

#include "core/Maths.h"
#include "core/Time.h"
#include "engine/widgets/Panel.h"
#include "engine/widgets/PanelSpring.h"
#include "engine/widgets/ScrollView.h"

namespace rovane {

void Spring::Renew(Vec3 newTarget, float newStrength) {
    target = newTarget;
    strength = newStrength;
    ignoresTimeScale = true;
    // Drops earlier listeners, so a caller binds its own after Begin().
    onFinished = {};
    SetEnabled(true);
}

Ref<Spring> Spring::Begin(Ref<Object> object, Vec3 target, float strength) {
    Ref<Spring> spring;
    for (const Ref<Spring>& each : object->GetAll<Spring>())
        if (&each->GetClass() == &ComponentClassOf<Spring>()) spring = each;
    if (!spring) spring = object->Add<Spring>();
    spring->Renew(target, strength);
    return spring;
}

void Spring::OnFrame() {
    const float seconds = ignoresTimeScale ? Time::UnscaledDelta() : Time::Delta();
    // The share of the way that is left falls by strength/1000 in each millisecond.
    const float left = std::pow(1 - std::min(strength, 999.0f) * 0.001f, seconds * 1000);
    const Vec3 way = target - GetObject().GetLocalPosition();
    // At strength 10 a frame of 0.016 seconds leaves 0.99^16, about 0.85, so 100 units of way
    // shrink to about 85. Once less than half a unit would be left, the whole way is taken, as
    // shares alone would never end.
    const bool arrives = Length(way) * left < 0.5f;
    MoveBy(arrives ? way : way * (1 - left));
    if (!arrives) return;
    // Switched off before the event, so that a listener can start the spring again and it stays
    // on.
    SetEnabled(false);
    onFinished.Fire();
}

void Spring::MoveBy(Vec3 offset) {
    GetObject().SetLocalPosition(GetObject().GetLocalPosition() + offset);
}

void Spring::Describe(Class<Spring>& c) {
    FIELD(target);
    FIELD(strength).Range(0, 999);
    FIELD(ignoresTimeScale);
    FIELD(onFinished);
}
COMPONENT(Spring);

Ref<PanelSpring> PanelSpring::Begin(Ref<Object> panel, Vec3 target, float strength) {
    if (const Ref<ScrollView> view = panel->Get<ScrollView>()) view->StopMomentum();
    Ref<PanelSpring> spring = panel->Get<PanelSpring>();
    if (!spring) spring = panel->Add<PanelSpring>();
    spring->Renew(target, strength);
    return spring;
}

void PanelSpring::MoveBy(Vec3 offset) {
    if (const Ref<ScrollView> view = GetObject().Get<ScrollView>()) return view->MoveRelative(offset);
    Spring::MoveBy(offset);
    const Ref<Panel> panel = GetObject().Get<Panel>();
    if (!panel) return;
    // The clip region moves against the panel and so stays in place on the screen: 10 up for the
    // panel is 10 down for `clipOffset`.
    panel->clipOffset -= Vec2(offset);
    panel->onClipMove.Fire();
}

void PanelSpring::Describe(Class<PanelSpring>& c) {
    c.Base<Spring>();
}
COMPONENT(PanelSpring);

}  // namespace rovane

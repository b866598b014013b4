/*
 * Dresses a unit in a look drawn at random from a named group, and plays its body's reactions to
 * blows and leaps. OnCreate saves the look and group of the template; LoadVisualMesh goes back to
 * that look before each draw, first from StartRoutine, later from InitUnit when the group has
 * changed. OnEnable notices a new owner and has to run before that owner's group name is set,
 * since it puts the template's name back.
 */
#include "battle/units/UnitVisual.h"

#include <algorithm>

#include "app/BaseManager.h"
#include "app/pools/ObjectPoolManager.h"
#include "battle/units/UnitBase.h"
#include "battle/units/UnitHealth.h"
#include "battle/units/VisualUnitGroup.h"
#include "core/Format.h"
#include "core/Log.h"
#include "core/Maths.h"
#include "core/Random.h"
#include "engine/navigation/Nav.h"
#include "engine/render/Model.h"

namespace rovane {

void UnitVisual::OnCreate() {
    ownerUnit = GetObject().GetInParents<UnitBase>();
    rendererCache = GetObject().GetAllInChildren<Renderer>(true);
    templateGroup = VisualGrpName;
    if (!mainMesh) return;
    // Saved before the first LoadVisualMesh, which writes over both in mainMesh.
    templateLook = mainMesh->look;
    templateColors = mainMesh->colors;
}

/// A body out of the pool serves somebody else, who need not look like the last one.
void UnitVisual::OnEnable() {
    const Ref<UnitBase> unit = GetObject().GetInParents<UnitBase>();
    // The same owner keeps its group name. For a new one loadedGroup stays as it was, so InitUnit
    // draws again only if the names differ.
    if (unit == ownerUnit) return;
    ownerUnit = unit;
    VisualGrpName = templateGroup;
}

void UnitVisual::OnStart() {
    Run(StartRoutine());
}

Routine UnitVisual::StartRoutine() {
    if (!ownerUnit) ownerUnit = GetObject().GetInParents<UnitBase>();
    // The group is spawned from the object pool, so the draw waits until startup is complete.
    co_await Until([] { return BaseManager::Instance()->IsStartupComplete(); });
    LoadVisualMesh();
}

void UnitVisual::InitUnit() {
    Show();
    if (loadedGroup != VisualGrpName) LoadVisualMesh();
}

void UnitVisual::LoadVisualMesh() {
    // Noted before anything can fail, so InitUnit does not try the same name again at each new
    // life.
    loadedGroup = VisualGrpName;
    if (!mainMesh) return;
    // Every early return below thus leaves the template's look, not that of the body's last user.
    mainMesh->look = templateLook;
    mainMesh->colors = templateColors;
    if (VisualGrpName.empty()) return;
    Ref<Object> group = ObjectPoolManager::Spawn("Meshes/" + VisualGrpName);
    // An unknown group falls back by its ending: "Guard_Melee" takes Meshes/Militia_Melee, any
    // name without "Melee" at its end takes Meshes/Militia_Range.
    if (!group)
        group = ObjectPoolManager::Spawn(VisualGrpName.ends_with("Melee") ? "Meshes/Militia_Melee"
                                                                          : "Meshes/Militia_Range");
    // Only read: it need not stay for that.
    ObjectPoolManager::Despawn(group);
    const Ref<VisualUnitGroup> looks = group ? group->Get<VisualUnitGroup>() : nullptr;
    if (!looks || looks->ListMeshes.IsEmpty()) return;
    const Ref<Model> chosen = looks->ListMeshes[Random::Int(0, looks->ListMeshes.Count())];
    if (!chosen) return Log::Error(Format("{0} has NULL mesh assignment", VisualGrpName));
    mainMesh->look = chosen->look;
    mainMesh->colors = chosen->colors;
}

void UnitVisual::Flash() {
    constexpr Color Ours{1, 0.2f, 0.12f, 1}, Theirs{1, 0.97f, 0.88f, 1};
    constexpr Color Vehicle{1, 0.2f, 0.12f, 0.45f};  // so large that it would outshine whom it rams
    constexpr UnitKinds Guarded{UnitType::WALL, UnitType::TARGET};
    const Ref<Model> body = mainMesh ? mainMesh : GetObject().GetInChildren<Model>();
    if (!body || !ownerUnit) return;
    // Walls and targets count as ours whatever their TeamID. A vehicle gets its fainter red only
    // if it is ours, otherwise it flashes white like the rest.
    const bool isOurs = ownerUnit->TeamID == 0 || Guarded.Has(ownerUnit->unitType);
    body->Flash(!isOurs ? Theirs : ownerUnit->unitType == UnitType::VEHICLE ? Vehicle : Ours);
}

void UnitVisual::ThrowBack(Vec3 from, float height) {
    constexpr float Least = 0.4f, Highest = 1.2f;  // heavy ones stay on their feet
    constexpr float Width = 1.7f;                  // of the flight, in heights
    Object& object = ownerUnit->GetObject();
    const Ref<Model> body = object.Get<Model>();
    if (!ownerUnit->IsZombie() || !body || height <= Least) return;
    // A height of 0.3 does nothing, and 2 is cut to 1.2, which carries a dead zombie at most 1.2 *
    // 1.7 = 2.04 metres. A living one goes straight up, since its way stays zero.
    height = std::min(height, Highest);
    Vec3 way(0);
    if (ownerUnit->IsDead()) {
        const Vec3 place = object.GetPosition();
        const Vec3 away = Normalized(Vec3(place.x - from.x, 0, place.z - from.z)) * (height * Width);
        way = Nav::Raycast(place, place + away, {}).point - place;  // not into a house
        // The object is put at the landing place at once; Toss gets the way from the old place to
        // the new one, as in LeapFrom.
        object.SetPosition(place + way);
    }
    body->Toss(height, way);
}

// The unit must already stand at its new place, since the way is measured from the old place to
// there. A move of 2 metres is shown as a leap; none at all, or one of 3 and more, is not.
void UnitVisual::LeapFrom(Vec3 place) {
    constexpr float Height = 0.5f, Farthest = 3;
    const Vec3 way = ownerUnit ? ownerUnit->GetObject().GetPosition() - place : Vec3(0);
    if (const Ref<Model> body = mainMesh ? mainMesh : GetObject().GetInChildren<Model>();
        body && way != Vec3(0) && Length(way) < Farthest)
        body->Toss(Height, way);
}

void UnitVisual::SetShown(bool shown) {
    // Hide and Show may be repeated freely: only a change reaches the renderers and the health
    // display.
    if (isShown == shown) return;
    isShown = shown;
    for (const Ref<Renderer>& renderer : rendererCache)
        if (renderer) renderer->isShown = shown;
    if (ownerUnit && ownerUnit->unitHealth) ownerUnit->unitHealth->SetVisible(shown);
}

void UnitVisual::Describe(Class<UnitVisual>& c) {
    FIELD(mainMesh);
    FIELD(VisualGrpName);
    FIELD(weaponMesh);
    FIELD(arrow);
    FIELD(ChestBond);
    FIELD(FX_Impacts);
    FIELD(SFX_Impacts).Naming(Names::Sound);
    FIELD(FX_Stun);
    FIELD(FX_Die);
    FIELD(DelayFXDie).Range(0, 60);
    FIELD(SFX_Die).Naming(Names::Sound);
    METHOD(Hide);
    METHOD(Show);
}
COMPONENT(UnitVisual);

}  // namespace rovane

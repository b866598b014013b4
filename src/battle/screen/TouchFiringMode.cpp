/*
 * Turns fingers on the firing plane into input: the two mouse axes and the Fire1 button. Presses
 * and releases change the list of touches, and on each frame the last of them sets the aim. The
 * weapon list and the grid's cells go together: AddUserWeapon extends both, ClearWeapons empties
 * both, and SelectWeapon enables one weapon and tells the cells which it is.
 */
#include "battle/screen/TouchFiringMode.h"

#include "battle/screen/SelectUserWeaponItem.h"
#include "battle/touch/ManualWeaponAim.h"
#include "engine/input/Input.h"
#include "engine/widgets/Grid.h"
#include "engine/widgets/Listener.h"
#include "engine/widgets/Ui.h"

namespace rovane {

/// Machine guns first, then mortars.
static int GetVal(const Ref<ManualWeaponAim>& weapon) {
    // The rank comes from the start of the object's name. The weapon list and the grid both sort
    // by it, so renaming a weapon's object can move it.
    const std::string& name = weapon->GetObject().name;
    return name.starts_with("Machine") ? 1 : name.starts_with("Mortar") ? 2 : 3;
}

// The axes carry the touch's position as it stands, not a movement since the last frame.
static void AimAt(Vec2 point) {
    Input::SetAxis("Mouse X", point.x);
    Input::SetAxis("Mouse Y", point.y);
}

void TouchFiringMode::OnCreate() {
    sampleItem->SetActive(false);
    gridItems->order = Grid::Order::Custom;
    gridItems->compare = [](const Ref<Object>& a, const Ref<Object>& b) {
        return GetVal(a->Get<SelectUserWeaponItem>()->userWeapon) -
               GetVal(b->Get<SelectUserWeaponItem>()->userWeapon);
    };
    Ui::Listen(firingPlane)->onPress.Set(this, [this](bool isPressed) { OnPressPlane(isPressed); });
}

void TouchFiringMode::OnPressPlane(bool isPressed) {
    const Shared<Touch> touch = Ui::GetTouch();
    if (!touch) return;
    if (isPressed)
        touches.push_back(touch);
    else
        std::erase(touches, touch);
    AimAt(touch->position);  // first: whoever hears of the release reads where it was
    // The trigger is let go only with the last finger: when one of two thumbs lifts, one touch is
    // left and Fire1 stays pressed.
    if (touches.empty())
        Input::Release("Fire1");
    else
        Input::Press("Fire1");
}

/// The finger that came last aims. One that lies beside the plane has no part in it.
void TouchFiringMode::OnFrame() {
    if (!touches.empty()) AimAt(touches.back()->position);
}

// A finger that is still down would otherwise stay in the list and keep Fire1 held after the plane
// is gone.
void TouchFiringMode::OnDisable() {
    touches.clear();
    Input::Release("Fire1");
}

void TouchFiringMode::AddUserWeapon(const Ref<ManualWeaponAim>& weapon) {
    listWeapons.Add(weapon);
    Sort(listWeapons,
         [](const Ref<ManualWeaponAim>& a, const Ref<ManualWeaponAim>& b) { return GetVal(a) - GetVal(b); });
    const Ref<Object> cell = Instantiate(sampleItem, &gridItems->GetObject());
    const Ref<SelectUserWeaponItem> item = cell->Get<SelectUserWeaponItem>();
    item->Set(weapon);
    item->onChoose.Set(this, [this, weapon] { SelectWeapon(weapon); });
    cell->SetActive(true);
    gridItems->Reposition();
    // Each addition selects the front of the sorted list anew: a machine gun added after a mortar
    // takes over from it.
    SelectWeapon(listWeapons[0]);
}

void TouchFiringMode::SelectWeapon(const Ref<ManualWeaponAim>& weapon) {
    for (const Ref<ManualWeaponAim>& each : listWeapons)
        if (each) each->SetEnabled(each == weapon);
    for (const Ref<Object>& cell : gridItems->GetObject().Children())
        if (cell != sampleItem) cell->Get<SelectUserWeaponItem>()->ShowChosen(weapon);
}

void TouchFiringMode::ClearWeapons() {
    listWeapons = List<Ref<ManualWeaponAim>>::Empty();
    // Walks a copy, so that destroying cells cannot upset the list under the loop.
    for (const Ref<Object>& cell : std::vector<Ref<Object>>(gridItems->GetObject().Children()))
        if (cell != sampleItem) Destroy(cell);
}

void TouchFiringMode::Describe(Class<TouchFiringMode>& c) {
    FIELD(sampleItem).Needed();
    FIELD(gridItems).Needed();
    FIELD(firingPlane).Needed();
}
COMPONENT(TouchFiringMode);

}  // namespace rovane

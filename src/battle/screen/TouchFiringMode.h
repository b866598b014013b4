#pragma once

#include <vector>

#include "core/List.h"
#include "core/Shared.h"
#include "engine/scene/Object.h"
#include "engine/widgets/Touch.h"

namespace rovane {

class Grid;
class ManualWeaponAim;

/// The weapons that the player fires himself, and the plane on which he aims: a finger on it is a held
/// trigger at this point of the screen. One weapon at a time obeys.
class TouchFiringMode final : public Component {
public:
    void AddUserWeapon(const Ref<ManualWeaponAim>& weapon);
    void SelectWeapon(const Ref<ManualWeaponAim>& weapon);
    void ClearWeapons();

    // On the plane.
    void OnPressPlane(bool isPressed);

    void OnCreate() override;
    void OnFrame() override;
    void OnDisable() override;
    static void Describe(Class<TouchFiringMode>& c);

private:
    Ref<Object> sampleItem;
    Ref<Grid> gridItems;
    Ref<Object> firingPlane;
    List<Ref<ManualWeaponAim>> listWeapons = List<Ref<ManualWeaponAim>>::Empty();
    std::vector<Shared<Touch>> touches;  // on the plane; two thumbs that take turns overlap
};

}  // namespace rovane

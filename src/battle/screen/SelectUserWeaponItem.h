#pragma once

#include "engine/scene/Event.h"
#include "engine/scene/Object.h"

namespace rovane {

class Label;
class ManualWeaponAim;
class Sprite;

/// A weapon that the player fires himself, and how long until it can.
class SelectUserWeaponItem final : public Component {
public:
    Ref<ManualWeaponAim> userWeapon;
    Event<> onChoose;

    void Set(const Ref<ManualWeaponAim>& weapon);
    void ShowChosen(const Ref<ManualWeaponAim>& chosen);
    void OnClick() { onChoose.Fire(); }

    void OnFrame() override;
    static void Describe(Class<SelectUserWeaponItem>& c);

private:
    Ref<Sprite> spWeapon;  // named after the weapon
    Ref<Label> lblWeaponName;
    Ref<Label> lblCoolDown;
};

}  // namespace rovane

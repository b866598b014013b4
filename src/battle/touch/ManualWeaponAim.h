#pragma once

#include "engine/scene/Object.h"

namespace rovane {

class UnitWeapon;

/// A weapon of the scene that the player fires himself, by taps or as long as he holds his finger down.
/// Nobody can be sent anywhere meanwhile.
class ManualWeaponAim final : public Component {
public:
    bool FireOnHolding = false;

    Ref<UnitWeapon> GetWeapon() const { return mWeapon; }

    void OnCreate() override;
    void OnStart() override;
    void OnFrame() override;
    static void Describe(Class<ManualWeaponAim>& c);

private:
    void StartGame();
    void UpdateHold();
    void UpdateTap();
    void FireAt(Vec2 point);

    Ref<UnitWeapon> mWeapon;
    bool aimActive = false;
    bool isFiring = false;
    Vec2 pressPosition{0, 0};
    bool isTap = false;
};

}  // namespace rovane

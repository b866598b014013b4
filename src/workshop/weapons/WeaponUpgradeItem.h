#pragma once

#include "engine/scene/Object.h"
#include "ui/goods/SortType.h"
#include "workshop/UpgradeWatch.h"

namespace rovane {

class PowerBadge;
class WeaponAvatar;

/// One of the player's weapons on its shelf in the workshop, with a bar while it is being improved.
class WeaponUpgradeItem final : public Component {
public:
    void SetData(const Shared<WeaponData>& weapon, bool inUse);  // none, or a blank one: an empty place
    void ShowPower(SortType order);
    Shared<WeaponData> GetWeapon() const { return shown; }

    void OnFrame() override;
    static void Describe(Class<WeaponUpgradeItem>& c);

private:
    Ref<WeaponAvatar> weaponAvt;
    Ref<Slider> progress;
    Ref<PowerBadge> Power;
    Shared<WeaponData> shown;  // none in an empty place
    UpgradeWatch upgrade;
};

}  // namespace rovane

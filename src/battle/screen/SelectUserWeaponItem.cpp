/*
 * Shows one weapon that the player aims by hand. Set takes name and picture from the weapon's
 * object, and OnFrame then reads the cooldown each frame.
 */
#include "battle/screen/SelectUserWeaponItem.h"

#include <cmath>

#include "battle/touch/ManualWeaponAim.h"
#include "battle/units/weapons/UnitWeapon.h"
#include "core/Texts.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Sprite.h"
#include "engine/widgets/Toggle.h"

namespace rovane {

void SelectUserWeaponItem::Set(const Ref<ManualWeaponAim>& weapon) {
    userWeapon = weapon;
    const std::string& name = weapon->GetObject().name;
    spWeapon->spriteName = name;
    const std::string key = "TenHienThi_" + name;
    // A weapon without a text of its own shows its object name.
    lblWeaponName->text = Texts::Has(key) ? L(key) : name;
}

void SelectUserWeaponItem::ShowChosen(const Ref<ManualWeaponAim>& chosen) {
    if (const Ref<Toggle> toggle = GetObject().Get<Toggle>()) toggle->Set(userWeapon == chosen);
}

void SelectUserWeaponItem::OnFrame() {
    const Ref<UnitWeapon> weapon = userWeapon ? userWeapon->GetWeapon() : nullptr;
    if (!weapon) return;
    const float left = weapon->GetCooldown();
    // Hidden through alpha, so the old text may stay in the label unseen.
    lblCoolDown->alpha = left > 0 ? 1 : 0;
    // Whole seconds are rounded up, so 3.2 shows as 4; below one second two decimals appear, such
    // as 0.45.
    if (left > 0) lblCoolDown->text = left < 1 ? Format("{0:F2}", left) : Format("{0}", int(std::ceil(left)));
}

void SelectUserWeaponItem::Describe(Class<SelectUserWeaponItem>& c) {
    FIELD(spWeapon).Needed();
    FIELD(lblWeaponName).Needed();
    FIELD(lblCoolDown).Needed();
    METHOD(OnClick);
}
COMPONENT(SelectUserWeaponItem);

}  // namespace rovane

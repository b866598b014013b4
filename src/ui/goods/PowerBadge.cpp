/*
 * Shows one of two power numbers and the icon that goes with it, as the sort order asks. The
 * overloads for a weapon and for a code with a level only fetch both numbers; the first one alone
 * touches the widgets.
 */
#include "ui/goods/PowerBadge.h"

#include "core/CodeName.h"
#include "core/Numbers.h"
#include "data/StatsCalculator.h"
#include "data/player/WeaponData.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Sprite.h"

namespace rovane {

void PowerBadge::Show(SortType order, float attack, float defence) {
    const bool isAttack = order == SortType::Offense, isDefence = order == SortType::Defense;
    // Hide depends on this: it passes SortType::Level, which is neither of the two, and so
    // switches the object off.
    GetObject().SetActive(isAttack || isDefence);
    PowerLbl->text = std::to_string(Truncate(isAttack ? attack : defence));
    PowerIcon->spriteName = isAttack ? "chienluc_cong"_sprite : "chienluc_thu"_sprite;
}

void PowerBadge::Show(SortType order, const WeaponData& weapon) {
    Show(order, weapon.GetOffense(), weapon.GetDefense());
}

void PowerBadge::Show(SortType order, const std::string& code, int level) {
    if (code.empty() || level < 1) return Hide();
    const StatsCalculator::PowerInfo power = StatsCalculator::GetWeaponPower(code, level);
    Show(order, power.AtkPower, power.DefPower);
}

void PowerBadge::Describe(Class<PowerBadge>& c) {
    FIELD(PowerLbl).Needed();
    FIELD(PowerIcon).Needed();
}
COMPONENT(PowerBadge);

}  // namespace rovane

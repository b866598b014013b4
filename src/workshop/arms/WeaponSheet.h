#pragma once

#include "data/StatsCalculator.h"
#include "engine/scene/Object.h"

namespace rovane {

class Label;
class PowerWeaponItem;
class ToolTipItem;
struct WeaponCfg;

/// "12.5 m"; the unit is a text's key.
std::string WithUnit(float value, const char* unit);

/// What there is to know of a weapon: power, figures, and what it does beside its damage. Figures that a
/// vehicle improves are yellow; a tap on them says by how much.
class WeaponSheet final : public Component {
public:
    void Show(const WeaponCfg& weapon, const StatsCalculator::WeaponStats& stats);
    /// In green behind the figures, until they are shown again.
    void ShowGains(const StatsCalculator::WeaponStats& next);

    void OnHPClick(Ref<Object> target);
    void OnDamageClick(Ref<Object> target);
    void OnAtkTimeClick(Ref<Object> target);

    static void Describe(Class<WeaponSheet>& c);

private:
    Ref<Label> NameLabel;
    Ref<PowerWeaponItem> PowerItem;
    Ref<Label> HPLabel;
    Ref<Label> DamageLabel;
    Ref<Label> RateOfFireLabel;
    Ref<Label> RangeLabel;
    Ref<Label> NoiseLabel;
    Ref<Label> ReloadLabel;
    Ref<Label> AmmoLabel;
    Ref<Object> ItemRootSpecial;
    Ref<ToolTipItem> ToolTipObj;
    StatsCalculator::WeaponStats mChiSoBattle;
};

}  // namespace rovane

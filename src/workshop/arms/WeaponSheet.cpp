/*
 * Writes a weapon's stats into labels, colours those raised by a bonus and explains them in
 * tooltips. Show must run first, because it keeps the stats that ShowGains and the click handlers
 * read later. ShowGains only adds to two of the labels, and the next Show overwrites them.
 */
#include "workshop/arms/WeaponSheet.h"

#include "core/CodeName.h"
#include "core/Numbers.h"
#include "core/Texts.h"
#include "data/GameConfig.h"
#include "data/config/WeaponCfg.h"
#include "engine/widgets/Label.h"
#include "ui/goods/PowerWeaponItem.h"
#include "ui/show/ToolTipItem.h"
#include "workshop/HoldItem.h"

namespace rovane {

constexpr float NeverAgain = 1000;  // seconds between the attacks of what is used once

static std::string Figure(float value, float bonus) {
    // The fraction is cut off, not rounded, so 12.9 reads 12.
    return Format(bonus > 0 ? "[ffff00]{0}[-]" : "{0}", int(value));
}

static std::string WithGain(float now, float next, float bonus) {
    // Both values are cut before subtracting, so that the sum agrees with the figures on screen:
    // 10.6 to 12.2 reads 10 + 2, not 1.6. No gain still reads + 0.
    return Figure(now, bonus) + Format(" + [00FF00]{0}[-]", int(next) - int(now));
}

std::string WithUnit(float value, const char* unit) {
    return Format("{0} {1}", value, L(unit));
}

void WeaponSheet::Show(const WeaponCfg& weapon, const StatsCalculator::WeaponStats& stats) {
    // Kept for ShowGains and the tooltips, which get no current stats of their own.
    mChiSoBattle = stats;
    NameLabel->text = GameConfig::GetDisplayName(weapon.CodeName);
    const StatsCalculator::PowerInfo power = StatsCalculator::ComputeWeaponPower(stats);
    PowerItem->MarkBonus(stats.BuffDamage > 0 || stats.BuffRateOfFire > 0, stats.BuffHP > 0);
    PowerItem->Set(int(power.AtkPower), int(power.DefPower), int(weapon.Rarity));

    HPLabel->text = Figure(stats.HP, stats.BuffHP);
    DamageLabel->text = Figure(stats.Damage, stats.BuffDamage);
    // Two decimals are enough to read: 0.4567 becomes 0.46. An interval of NeverAgain or more gets
    // the "not available" text instead of a number.
    const auto interval = float(RoundHalfEven(stats.GetAttackInterval(), 2));
    RateOfFireLabel->text = interval < NeverAgain
                                ? Format(stats.BuffRateOfFire > 0 ? "[ffff00]{0}[-] {1}" : "{0} {1}",
                                         interval, L("SecondShortLabel"_text))
                                : L("GUI_NA"_text);

    RangeLabel->text = WithUnit(stats.Range, "GUI_MetShortLabel"_text);
    NoiseLabel->text = stats.NoiseRange > 0 ? WithUnit(stats.NoiseRange, "GUI_MetShortLabel"_text) : "Silent";
    ReloadLabel->text = WithUnit(stats.ReloadTime, "SecondShortLabel"_text);
    // A melee weapon has nothing to reload, so this label and the ammo label below are hidden,
    // though their texts are set all the same.
    ReloadLabel->GetObject().SetActive(!weapon.IsMelee());
    // A clip of exactly one has its own singular wording. A clip of 0 is hidden further down.
    AmmoLabel->text = stats.AmmoClip == 1 ? "1 " + L("GUI_Hit"_text)
                                          : Format("{0} {1}", stats.AmmoClip, L("GUI_Rounds"_text));
    AmmoLabel->GetObject().SetActive(!weapon.IsMelee() && stats.AmmoClip > 0);
    ShowSpecials(ItemRootSpecial, weapon.ListSpecial);
}

void WeaponSheet::ShowGains(const StatsCalculator::WeaponStats& next) {
    // Only health and damage show a gain. The colour follows the current bonus, not that of the
    // next level, and mChiSoBattle stays unchanged.
    HPLabel->text = WithGain(mChiSoBattle.HP, next.HP, mChiSoBattle.BuffHP);
    DamageLabel->text = WithGain(mChiSoBattle.Damage, next.Damage, mChiSoBattle.BuffDamage);
}

// --- what the figures mean

static std::string Explain(const char* key, float bonus) {
    // The bonus is a fraction, so 0.25 reads +25%. Without one the tip is the bare text.
    return L(key) + (bonus > 0 ? Format(" [ffff00](+{0}%)", bonus * 100) : "");
}

void WeaponSheet::OnHPClick(Ref<Object> target) {
    ToolTipObj->OnShowToolTip(Explain("Weapon_HP"_text, mChiSoBattle.BuffHP), target);
}

void WeaponSheet::OnDamageClick(Ref<Object> target) {
    ToolTipObj->OnShowToolTip(Explain("Weapon_Damage"_text, mChiSoBattle.BuffDamage), target);
}

void WeaponSheet::OnAtkTimeClick(Ref<Object> target) {
    // The label shows the time between attacks, but the bonus applies to the rate of fire. The tip
    // therefore names what the percentage belongs to, which Explain wouldn't do.
    const float bonus = mChiSoBattle.BuffRateOfFire;
    const std::string more =
        bonus > 0 ? Format(" [ffff00](+{0}% {1})", bonus * 100, L("Weapon_RateOfFire"_text)) : "";
    ToolTipObj->OnShowToolTip(L("Weapon_AtkTime"_text) + more, target);
}

void WeaponSheet::Describe(Class<WeaponSheet>& c) {
    FIELD(NameLabel).Needed();
    FIELD(PowerItem).Needed();
    FIELD(HPLabel).Needed();
    FIELD(DamageLabel).Needed();
    FIELD(RateOfFireLabel).Needed();
    FIELD(RangeLabel).Needed();
    FIELD(NoiseLabel).Needed();
    FIELD(ReloadLabel).Needed();
    FIELD(AmmoLabel).Needed();
    FIELD(ItemRootSpecial).Needed();
    FIELD(ToolTipObj).Needed();
    METHOD(OnHPClick);
    METHOD(OnDamageClick);
    METHOD(OnAtkTimeClick);
}
COMPONENT(WeaponSheet);

}  // namespace rovane

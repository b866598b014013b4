#include "workshop/BlueprintsPopup.h"

#include "core/Host.h"
#include "core/Texts.h"
#include "data/GameConfig.h"
#include "data/config/VehicleCfg.h"
#include "data/config/WeaponCfg.h"
#include "engine/widgets/Label.h"
#include "rewards/PowerWeaponItem.h"
#include "ui/tools/ToolTipItem.h"
#include "workshop/BluePrintsAvatar.h"
#include "workshop/HoldItem.h"
#include "workshop/VehicleSheet.h"
#include "workshop/WeaponAvatar.h"

namespace rovane {

constexpr float NeverAgain = 1000;  // attack time of what is used once

void BlueprintsPopup::Create(const std::string& name, int level, int baseLevel) {
    if (const Ref<BlueprintsPopup> popup = Open({.takesLayer = false})) popup->Set(name, level, baseLevel);
}

void BlueprintsPopup::Set(const std::string& name, int level, int baseLevel) {
    BAvatar->Set(name, level, baseLevel, 0);
    BluePrintsMoTaLabel->text = GameConfig::GetDescription(name);
    const GameConfig& tables = Single<GameConfig>();
    if (tables.m_weaponCfg.Has(name))
        SetWeapon(name, level, baseLevel);
    else if (tables.m_vehicleCfg.Has(name))
        SetVehicle(name, level);
    else
        Close();
}

void BlueprintsPopup::SetWeapon(const std::string& name, int level, int baseLevel) {
    const Shared<WeaponCfg> cfg = Single<GameConfig>().m_weaponCfg.Find(name);
    WeaponGroup->SetActive(true);
    VehicleGroup->SetActive(false);
    WAvatar->Set(name, level, baseLevel);
    WeaponNameLabel->text = GameConfig::GetDisplayName(name);
    mChiSoBattle = *StatsCalculator::GetWeaponStats(name, level);
    const StatsCalculator::PowerInfo power = StatsCalculator::ComputeWeaponPower(mChiSoBattle);
    PowerItem->Set(int(power.AtkPower), int(power.DefPower), int(cfg->Rarity));

    const std::string second = " " + L("SecondShortLabel");
    const auto withUnit = [](float value, const std::string& unit) { return Format("{0}", value) + unit; };
    WeaponHPLabel->text = std::to_string(int(mChiSoBattle.HP));
    WeaponDamageLabel->text = std::to_string(int(mChiSoBattle.Damage));
    WeaponRangeLabel->text = withUnit(mChiSoBattle.Range, " " + L("GUI_MetShortLabel"));
    WeaponReloadLabel->text = withUnit(mChiSoBattle.ReloadTime, second);
    WeaponRateOfFireLabel->text =
        cfg->GetAtkTime() < NeverAgain ? withUnit(mChiSoBattle.GetAttackInterval(), second) : L("GUI_NA");
    ReloadGo->SetActive(!cfg->IsMelee());
    const bool hasClip = cfg->AllStats->AmmoClip > 1, hasOneShot = mChiSoBattle.AmmoClip == 1;
    AmmoGo->SetActive(!cfg->IsMelee() && (hasClip || hasOneShot));
    WeaponAmmoLabel->text =
        hasClip ? std::to_string(mChiSoBattle.AmmoClip) + " " + L("GUI_Rounds") : "1 " + L("GUI_Hit");
    ShowSpecials(ItemRootSpecial, cfg->ListSpecial);
}

void BlueprintsPopup::SetVehicle(const std::string& name, int level) {
    const Shared<VehicleCfg> cfg = Single<GameConfig>().m_vehicleCfg.Find(name);
    WeaponGroup->SetActive(false);
    VehicleGroup->SetActive(true);
    Vehicle->ShowModel(*cfg);
    Vehicle->Show(*cfg, level < 1 ? 1 : level, false);  // reward cells pass -1 for an unnamed level
}

void BlueprintsPopup::OnDamageClick(Ref<Object> target) {
    const float bonus = mChiSoBattle.BuffDamage;
    ToolTipObj->OnShowToolTip(L("Weapon_Damage") + (bonus > 0 ? Format(" [ffff00](+{0}%)", bonus * 100) : ""),
                              target);
}

void BlueprintsPopup::OnAtkTimeClick(Ref<Object> target) {
    const float bonus = mChiSoBattle.BuffRateOfFire;
    const std::string more =
        bonus > 0 ? Format(" [ffff00](+{0}% {1})", bonus * 100, L("Weapon_RateOfFire")) : "";
    ToolTipObj->OnShowToolTip(L("Weapon_AtkTime") + more, target);
}

/// The model would be drawn over it.
void BlueprintsPopup::OnNewPopup(const std::string&) {
    Cam3D->SetActive(false);
}

void BlueprintsPopup::OnDestroyFrontPopup() {
    Cam3D->SetActive(true);
}

void BlueprintsPopup::Describe(Class<BlueprintsPopup>& c) {
    c.Base<PopupBase>();
    FIELD(WeaponGroup).Needed();
    FIELD(VehicleGroup).Needed();
    FIELD(BAvatar).Needed();
    FIELD(BluePrintsMoTaLabel).Needed();
    FIELD(WAvatar).Needed();
    FIELD(WeaponNameLabel).Needed();
    FIELD(WeaponHPLabel).Needed();
    FIELD(WeaponDamageLabel).Needed();
    FIELD(WeaponAmmoLabel).Needed();
    FIELD(WeaponReloadLabel).Needed();
    FIELD(WeaponRangeLabel).Needed();
    FIELD(WeaponRateOfFireLabel).Needed();
    FIELD(AmmoGo).Needed();
    FIELD(ReloadGo).Needed();
    FIELD(ItemRootSpecial).Needed();
    FIELD(ToolTipObj).Needed();
    FIELD(PowerItem).Needed();
    FIELD(Vehicle).Needed();
    FIELD(Cam3D).Needed();
    METHOD(OnDamageClick);
    METHOD(OnAtkTimeClick);
}
COMPONENT(BlueprintsPopup);

}  // namespace rovane

/*
 * Fills a popup with what a blueprint makes. Create opens it and hands the name to Set, which
 * fills the common part and then looks the name up to choose the weapon or the vehicle group.
 * While another popup is in front, the camera object of the model is switched off. Callers
 * elsewhere get here through Popups::ShowBlueprint, which is bound at the end.
 */
#include "workshop/BlueprintsPopup.h"

#include "core/Host.h"
#include "data/GameConfig.h"
#include "data/StatsCalculator.h"
#include "data/config/VehicleCfg.h"
#include "data/config/WeaponCfg.h"
#include "engine/widgets/Label.h"
#include "ui/goods/BluePrintsAvatar.h"
#include "ui/goods/WeaponAvatar.h"
#include "ui/views/Popups.h"
#include "workshop/VehicleSheet.h"
#include "workshop/arms/WeaponSheet.h"

namespace rovane {

void BlueprintsPopup::Create(const std::string& name, int level, int baseLevel) {
    // Open may give no popup, and then the request ends here.
    if (const Ref<BlueprintsPopup> popup = Open({.takesLayer = false})) popup->Set(name, level, baseLevel);
}

void BlueprintsPopup::Set(const std::string& name, int level, int baseLevel) {
    BAvatar->Set(name, level, baseLevel, 0);
    BluePrintsMoTaLabel->text = GameConfig::GetDescription(name);
    const GameConfig& tables = Single<GameConfig>();
    // The weapon table is asked first, so a name in both would be shown as a weapon. A name in
    // neither closes the popup again.
    if (tables.m_weaponCfg.Has(name))
        SetWeapon(name, level, baseLevel);
    else if (tables.m_vehicleCfg.Has(name))
        SetVehicle(name, level);
    else
        Close();
}

void BlueprintsPopup::SetWeapon(const std::string& name, int level, int baseLevel) {
    // Set has found the name in this table already, which is why the result is used without a
    // check. SetVehicle relies on the same.
    const Shared<WeaponCfg> cfg = Single<GameConfig>().m_weaponCfg.Find(name);
    WeaponGroup->SetActive(true);
    VehicleGroup->SetActive(false);
    WAvatar->Set(name, level, baseLevel);
    Weapon->Show(*cfg, *StatsCalculator::GetWeaponStats(name, level));
}

void BlueprintsPopup::SetVehicle(const std::string& name, int level) {
    const Shared<VehicleCfg> cfg = Single<GameConfig>().m_vehicleCfg.Find(name);
    WeaponGroup->SetActive(false);
    VehicleGroup->SetActive(true);
    Vehicle->ShowModel(*cfg);
    // A level of -1 or 0 is shown as 1, while 5 stays 5.
    Vehicle->Show(*cfg, level < 1 ? 1 : level, false);  // reward cells pass -1 for an unnamed level
}

/// The model would be drawn over it.
void BlueprintsPopup::OnNewPopup(const std::string&) {
    Cam3D->SetActive(false);
}

void BlueprintsPopup::OnDestroyFrontPopup() {
    // The popup in front is gone, so the model may be drawn again.
    Cam3D->SetActive(true);
}

void BlueprintsPopup::Describe(Class<BlueprintsPopup>& c) {
    c.Base<PopupBase>();
    FIELD(WeaponGroup).Needed();
    FIELD(VehicleGroup).Needed();
    FIELD(BAvatar).Needed();
    FIELD(BluePrintsMoTaLabel).Needed();
    FIELD(WAvatar).Needed();
    FIELD(Weapon).Needed();
    FIELD(Vehicle).Needed();
    FIELD(Cam3D).Needed();
}
COMPONENT(BlueprintsPopup);

// Binds Create during static initialization. The arguments of Create must fit the signature that
// ShowBlueprint declares.
ANSWERS(ShowBlueprint, &BlueprintsPopup::Create);

}  // namespace rovane

#pragma once

#include "data/Enums.h"
#include "ui/tools/Ticker.h"
#include "workshop/weapons/WeaponCraftContainer.h"

namespace rovane {

class BluePrintsAvatar;
class CraftRow;
class Label;
class PowerBadge;
class WeaponAvatar;

/// A row of the craft list: a blueprint, the weapon that comes of it with its figures, and the work from the
/// cost to the end.
class CraftWeaponItem final : public Component {
public:
    void SetCraft(const Shared<CraftItemData>& entry);
    void ShowPower(SortType order);
    Shared<CraftItemData> CraftData() const { return mCraftData; }

    void craftBtnClick();
    void yesBtnClick();
    void instantCraft();
    void FinishCraftClick();
    void OnYesFinishClick();
    void ShowInfoClick();

    void OnCreate() override;
    void OnFrame() override;
    static void Describe(Class<CraftWeaponItem>& c);

private:
    void ShowFigures(const BlueprintData& plan);
    void UpdateTimeFinish(ETimeParse style);
    bool HasWeapon() const;  // known to the service

    Ref<CraftRow> Row;
    Ref<BluePrintsAvatar> blueAva;
    Ref<WeaponAvatar> weaponAva;
    Ref<PowerBadge> Power;
    Ref<Object> InfoGrp;  // the figures
    Ref<Label> HealthLabel, DamageLabel, RangeLabel, AtkLabel, ReloadLabel, AmmoLabel;
    Shared<CraftItemData> mCraftData;
    bool mcheckUpdate = false;
    Ticker beat{.period = 0.5f};
};

}  // namespace rovane

#pragma once

#include "ui/popups/SinglePopup.h"
#include "ui/tools/SectionWatch.h"

namespace rovane {

class Label;
class Slider;
class WeaponAvatar;
class WeaponSheet;
class Widget;
struct RequirementInfo;
struct WeaponCfg;
struct WeaponData;

/// A weapon in detail, and the work that makes it better. One that the player doesn't own, or that cannot get
/// any better, is only looked at.
class WeaponPopup final : public SinglePopup<WeaponPopup> {
public:
    static bool CreateDetail(const Shared<WeaponData>& weapon);  // false: nothing has opened
    /// One of a kind, not of the player's.
    static bool CreateDetail(const std::string& code, int level, int baseLevel);

    void SetWeaponUpgrade(const Shared<WeaponData>& weapon);

    // --- An upgrade: what it brings, then its beginning
    void BtnUpgradeWeaponOnClick();
    void CanCelConfirmOnClick();
    void ConfirmOnClick();
    void InstantOnClick();
    void InstantWeapon();

    // --- Its end, for gems
    void OnFinishWeapon();
    void CancelFinishWeapon();
    void ConfirmFinishWeapon();

    void OnRecycleClick();
    void OnBackBtnClick() override { Close(); }

    void OnFrame() override;
    static void Describe(Class<WeaponPopup>& c);

private:
    void CheckNew();
    void ShowFigures();
    void ShowUpgrade();
    void ShowCost(const RequirementInfo& requirement);
    void ShowWait();
    void ShowNews();
    std::string FindLock(const RequirementInfo& requirement) const;  // empty: only costs are in the way
    void ShowAskFinish(bool isAsked);
    Shared<RequirementInfo> GetRequirement() const;  // of the next level; none at the last one

    Ref<WeaponAvatar> WeaponAvt;
    Ref<Object> Rays;  // behind one that has just got better
    Ref<WeaponSheet> Sheet;
    Ref<Label> DesLabel;
    Ref<Label> NotifyLabel;
    Ref<Object> NormalGroup;
    Ref<Object> ReadOnlyGroup;
    Ref<Object> BlueprintHint;  // how to come by one
    Ref<Object> RecycleBtn;     // of every weapon that he owns

    Ref<Object> ResourceGroup;  // while nothing is done to it
    Ref<Object> GridRequrement;
    Ref<Object> BtnGrp;
    Ref<Object> UpgradeBtn;
    Ref<Object> ConfirmBtn, UpgradeYesBtn;
    Ref<Label> TimeUpgradeLabel;
    Ref<Label> TimeUpgrade2Label;

    Ref<Object> TimeUpgradeGroup;  // while it is improved
    Ref<Slider> slider1;
    Ref<Label> TimeFinishUpgrade;
    Ref<Object> GemBtn;
    Ref<Label> GemFinishUpgradeLabel;
    Ref<Widget> GemFinishSprite;
    Ref<Object> YesNoTimeGroup;

    Shared<WeaponData> mWeaponSelected;
    int shownLevel = 0;
    Shared<WeaponCfg> mCfg;
    float TimeBuilding = 0;           // of the running upgrade, seconds
    bool checkFinishUpgrade = false;  // one runs
    SectionWatch goods{Section::Building | Section::Weapon | Section::Vptt};
};

}  // namespace rovane

#pragma once

#include "core/List.h"
#include "engine/scene/Object.h"
#include "ui/tools/SectionWatch.h"
#include "ui/tools/Ticker.h"

namespace rovane {

class Button;
class Label;
class Slider;
class Sprite;
class VehicleSheet;
class Widget;
struct RequirementInfo;
struct VehicleCfg;
struct VehicleData;

/// Shows the player's vehicles one at a time, or a given one, and upgrades it: the cost, the question, the
/// wait, and the end of it for gems.
class VWVehicleContainer final : public Component {
public:
    void SetGUI();                                            // pages through all that are finished
    void SetVehicleData(const Shared<VehicleData>& vehicle);  // this one alone
    void ShowInfoVehicle(const Shared<VehicleData>& vehicle);
    void ShowNewOne();  // what has just been made is what he comes for

    void OnLeftVehicleClick() { Turn(-1); }
    void OnRightVehicleClick() { Turn(1); }
    void OnLevelUpBtnClick();
    void OnNoUpgradeClick();
    void OnYesUpgradeClick();
    void InstantUpgradeVehicle();
    void OnFinishBtnClick();
    void OnNoFinishClick();
    void OnYesFinishClick();
    void OnInfoBtnClick();

    void OnFrame() override;
    void OnDisable() override;
    static void Describe(Class<VWVehicleContainer>& c);

private:
    void InitListData();
    void UpdateGUI();
    void SelectVehicle();
    void Turn(int step);
    void DisplayInfoVehicle(bool showNextStat);
    void DisplayRequireInfo();
    bool IsAtMaxLevel() const;
    bool NameLock() const;  // false: nothing but costs is in the way
    bool ShowCosts();       // true: something is missing
    void UpdateLevelUpTime();
    void AskToLevelUp();
    void AskToFinish();
    void ShowNews();

    Ref<VehicleSheet> Sheet;
    Ref<Label> NotifyLabel;
    Ref<Label> STTLabel;
    Ref<Label> TimeLevelUpLabel;
    Ref<Label> GemInstantLabel;
    Ref<Label> GemFinishLabel;
    Ref<Sprite> GemIconSprite;
    Ref<Label> TimeFinishLabel;
    Ref<Slider> TimeSlider;
    Ref<Object> ItemRootRI;
    Ref<Button> LevelUpBtn;
    Ref<Object> YesNoUpgrade, UpgradeYesBtn;
    Ref<Object> FinishBtn;
    Ref<Object> YesNoFinish;
    Ref<Object> ResourceGroup;
    Ref<Object> FinishGroup;
    Ref<Object> InfoBtn;  // its tip stands there
    Ref<Widget> newVehicle;
    Ref<Widget> canUpgrade;
    Ref<Object> NotifyUpgradeVehicle;

    int mVIndex = 0;
    Shared<VehicleData> VData;
    std::string shownID;
    int shownLevel = 0;
    Shared<VehicleCfg> VCfg;
    List<Shared<VehicleData>> ListData = List<Shared<VehicleData>>::Empty();
    Shared<RequirementInfo> mRequirementInfo;
    bool mNeedUpdateTime = false;
    SectionWatch goods{Section::Building | Section::Vehicle | Section::Vptt};
    Ticker beat{.period = 1, .carries = true};
};

}  // namespace rovane

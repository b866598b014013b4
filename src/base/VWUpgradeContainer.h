#pragma once

#include "engine/scene/Object.h"
#include "ui/tools/Ticker.h"

namespace rovane {

class Button;
class Label;
class Slider;
class Sprite;
struct BuildingCfg;
struct BuildingInfo;
struct ResourcesValue;

/// The panel that upgrades a building, on the screen of each. It is given the building and does the rest:
/// what the next level brings and costs, the question, the wait, and the end of it for gems.
class VWUpgradeContainer final : public Component {
public:
    void SetGUI(const Shared<BuildingInfo>& info);

    void OnUpgradeBtnClick();
    void OnYesUpgradeBtnClick(bool instant);
    void InstantBuilding() { OnYesUpgradeBtnClick(true); }
    void OnNoUpgradeBtnClick();
    void OnFinishBtnClick();
    void OnYesFinishBtnClick();
    void OnNoFinishBtnClick();

    void OnFrame() override;
    static void Describe(Class<VWUpgradeContainer>& c);

private:
    void ShowIdle();
    std::string FindUnmetNeed() const;  // its message, or empty
    void UpdateBuildTime(bool sendRequest);
    bool OfferToFinishWork() const;  // something is being made in this workshop
    Shared<ResourcesValue> GetCost() const;

    Ref<Label> TacDungLabel, ValueLabel, NotifyLabel, TimeUpgradeLabel, FoodLabel;
    Ref<Label> GemInstantLabel, GemFinishLabel, TimeSliderLabel;
    Ref<Sprite> GemIconSprite;
    Ref<Slider> TimeSlider;
    Ref<Button> UpgradeBtn, InstantBtn, FinishBtn;
    Ref<Object> YesNoFinishObj, YesNoUpgradeObj;
    Ref<Object> NormalGroup, MaxGroup;      // below the highest level, and at it
    Ref<Object> UpgradeGroup, FinishGroup;  // while nothing is built, and while it is
    Ref<Object> NotifyUpgradeBuilding;
    Shared<BuildingInfo> mInfo;
    Shared<BuildingCfg> mCfg;
    bool mNeedUpdateTime = false;
    Ticker beat{.period = 1, .carries = true};
};

}  // namespace rovane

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

/// The panel that upgrades the weapon workshop. It shows the gain at once, and offers either the upgrade or,
/// when food is short, the instant one.
class WeaponWorkshopUpgradeContainer final : public Component {
public:
    void SetGUI(const Shared<BuildingInfo>& info);

    void OnUpgradeBtnClick();
    void OnYesUpgradeBtnClick();
    void OnNoUpgradeBtnClick();
    void OnFinishBtnClick();
    void OnYesFinishBtnClick();
    void OnNoFinishBtnClick();

    void OnFrame() override;
    static void Describe(Class<WeaponWorkshopUpgradeContainer>& c);

private:
    void ShowIdle();
    void ShowStart();  // the one of the two buttons that the food allows
    void UpdateBuildTime(bool sendRequest);
    bool HasFood() const;
    Shared<ResourcesValue> GetCost() const;

    Ref<Label> ValueLabel, NotifyLabel, TimeUpgradeLabel, FoodLabel;
    Ref<Label> GemInstantLabel, GemFinishLabel, TimeSliderLabel;
    Ref<Sprite> GemIconSprite;
    Ref<Slider> TimeSlider;
    Ref<Button> UpgradeBtn, InstantBtn, FinishBtn;
    Ref<Object> YesNoFinishObj, YesNoUpgradeObj;
    Ref<Object> NormalGroup, MaxGroup;      // below the highest level, and at it
    Ref<Object> UpgradeGroup, FinishGroup;  // while nothing is built, and while it is
    Ref<Object> OldModel, NewModel;         // for templates
    Shared<BuildingInfo> mInfo;
    Shared<BuildingCfg> mCfg;
    bool mNeedUpdateTime = false;
    Ticker beat{.period = 1, .carries = true};
};

}  // namespace rovane

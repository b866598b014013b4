#pragma once

#include "engine/scene/Object.h"
#include "ui/tools/SectionWatch.h"
#include "ui/tools/Ticker.h"

namespace rovane {

class Button;
class Label;
class Slider;
class Sprite;
struct BuildingCfg;
struct BuildingInfo;
struct ResourcesValue;

/// What the panels that upgrade a building have in common: which of their groups is seen, the cost, the wait
/// and the end of it. They differ in how an upgrade begins.
class BuildingUpgradePanel : public Component {
public:
    void SetGUI(const Shared<BuildingInfo>& info);

    void OnYesFinishBtnClick();
    void OnNoFinishBtnClick();

    void OnFrame() override;
    static void Describe(Class<BuildingUpgradePanel>& c);

protected:
    virtual void ShowEffect() = 0;              // what the building is good for at its level
    virtual std::string FindUnmetNeed() const;  // of the next level: its message, or empty
    virtual void ShowStart() = 0;               // the buttons with which an upgrade begins
    virtual void AskToUpgrade() = 0;
    Shared<ResourcesValue> GetCost() const;  // none: there is no next level
    bool HasFood() const;                    // enough for it
    void BeginUpgrade(bool instant);
    void AskToFinish();
    static void Show(const Ref<Button>& button, bool isShown);

    Ref<Label> ValueLabel, NotifyLabel;
    Ref<Button> UpgradeBtn, InstantBtn;
    Ref<Object> YesNoUpgradeObj;
    Shared<BuildingInfo> mInfo;
    Shared<BuildingCfg> mCfg;

private:
    void ShowNews();
    void ShowIdle();
    void UpdateBuildTime(bool sendRequest);

    Ref<Label> TimeUpgradeLabel, FoodLabel, GemInstantLabel, GemFinishLabel, TimeSliderLabel;
    Ref<Sprite> GemIconSprite;
    Ref<Slider> TimeSlider;
    Ref<Button> FinishBtn;
    Ref<Object> YesNoFinishObj;
    Ref<Object> NormalGroup, MaxGroup;      // below the highest level, and at it
    Ref<Object> UpgradeGroup, FinishGroup;  // while nothing is built, and while it is
    SectionWatch buildings{Section::Building};
    bool mNeedUpdateTime = false;
    Ticker beat{.period = 1, .carries = true};
};

}  // namespace rovane

#pragma once

#include "ui/tools/Ticker.h"
#include "workshop/vehicles/VWCraftContainer.h"

namespace rovane {

class BluePrintsAvatar;
class Label;
class Slider;
class Sprite;
class VehicleAvatar;

/// A row of the craft list: a blueprint, the vehicle that comes of it, and the work from the cost to the end.
class VWCraftVehicleItem final : public Component {
public:
    using CraftItemData = VWCraftContainer::CraftItemData;

    void Set(const Shared<CraftItemData>& entry);

    void OnCraftBtnClick();
    void OnNoCraftClick();
    void OnYesCraftClick();
    void InstantCraftVehicle();
    void OnFinishBtnClick();
    void OnNoFinishClick();
    void OnYesFinishClick();

    Ref<VWCraftContainer> container;

    void OnFrame() override;
    static void Describe(Class<VWCraftVehicleItem>& c);

private:
    void UpdateInfoCraft();
    void UpdateCraftTime();
    bool ShowCosts();  // true: something is missing
    void ShowCraftBtn(bool isAsking);
    void ShowFinishBtn(bool isAsking);
    bool HasVehicle() const;  // known to the service

    Ref<BluePrintsAvatar> BAvatar;
    Ref<VehicleAvatar> VAvatar;
    Ref<Label> TimeCraftLabel, GemInstantLabel, GemFinishLabel, TimeSliderLabel, NotifyLabel;
    Ref<Sprite> GemIconSprite;
    Ref<Slider> TimeSlider;
    Ref<Object> CraftBtn, FinishBtn;
    Ref<Object> YesNoFinish, YesNoCraft;
    Ref<Object> CraftGroup, FinishGroup;  // before the work, and while it goes on
    Ref<Object> ItemRootRI;
    Shared<CraftItemData> mData;
    bool mNeedUpdateTime = false;
    Ticker beat{.period = 1, .carries = true};
};

}  // namespace rovane

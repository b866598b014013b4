#pragma once

#include "core/List.h"
#include "engine/scene/Object.h"
#include "ui/tools/Ticker.h"

namespace rovane {

class GUIFarmItem;
class ItemAvatar;
class Label;
class Slider;
struct CropScavengeConfig;
struct CropsInfo;

/// What the panel of a tapped building shows for the farm and for a field: there the player chooses what to
/// sow, and sees how long the present crop still grows.
class GUIFarmBOC final : public Component {
public:
    void Show(const std::string& bName);
    void OnGrowBtnClick();
    void OnInfoBtnClick();  // to the farm's screen
    void OnCropBtnClick();  // to a field

    void OnFrame() override;
    void OnDisable() override;
    static void Describe(Class<GUIFarmBOC>& c);

private:
    void CreateListCrops();
    void OnItemClick(const Ref<GUIFarmItem>& farmItem);
    void Grow();
    void UpdateTimeCrop();

    Ref<ItemAvatar> IAvatar;  // the chosen crop
    Ref<Object> FarmGroup, FarmFieldGroup;
    Ref<Label> TimeLabel, CollectLabel;
    Ref<Object> ItemRoot;    // the crops to choose from
    Ref<Slider> TimeSlider;  // the growing crop
    Ref<Label> TimeCropsLabel;
    Shared<CropScavengeConfig> mCropCfgSelected;
    Shared<CropsInfo> mCropData;
    Shared<CropScavengeConfig> mCropCfg;  // of the growing one
    bool mCheckTimeCrop = false;
    Ticker beat{.period = 0.5f, .carries = true};
};

}  // namespace rovane

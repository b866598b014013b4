#pragma once

#include "core/DateTime.h"
#include "engine/scene/Object.h"
#include "ui/tools/Ticker.h"

namespace rovane {

class GUIFollow3D;
class Label;
class Slider;
class Sprite;
struct CropScavengeConfig;
struct CropsInfo;

/// Over a field: how long the crop still grows. Plants it, too, in three sizes; when it is ripe the field
/// sparkles.
class FollowFarmFieldItem final : public Component {
public:
    /// None: nothing has been sown.
    void SetData(const Shared<CropsInfo>& plantData, const Ref<Object>& field);
    void OnFinishBtnClick();

    Ref<Object> Harvested;  // rises through the place of the clock, which waits for it

    void OnFrame() override;
    void OnDestroy() override;
    static void Describe(Class<FollowFarmFieldItem>& c);

private:
    void Harvest();
    void UpdateTime();
    void LoadModel();
    void DropModel();
    bool GivesWay() const;

    Ref<Slider> TimeSlider;
    Ref<Label> TimeLabel;
    Ref<GUIFollow3D> Follow;
    Ref<Object> EmptyGroup;
    Ref<Object> RipeGroup;  // the button that harvests
    Ref<Sprite> RipeIcon;
    Shared<CropsInfo> mCropsData;
    Shared<CropScavengeConfig> mCropCfg;
    Ref<Object> ModelRoot, ModelObj, ParticleObj;
    std::string mCropState;  // "_A", "_B" or "_C"
    bool mCheckUpdate = false;
    Ticker beat{.period = 0.5f, .carries = true};
};

}  // namespace rovane

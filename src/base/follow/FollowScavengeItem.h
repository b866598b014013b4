#pragma once

#include "core/List.h"
#include "engine/scene/Object.h"
#include "ui/tools/Ticker.h"

namespace rovane {

class GUIFollow3D;
class Label;
class Slider;
class TweenScale;
struct CropScavengeConfig;
struct ScavengerData;

/// Over a scavengers' hut: when those who went to a location come back. Then it pulses until it is tapped.
class FollowScavengeItem final : public Component {
public:
    void SetFollow(const Ref<Object>& hut);
    void SetData(const Shared<ScavengerData>& data);
    void OnFinishBtnClick();

    void OnFrame() override;
    static void Describe(Class<FollowScavengeItem>& c);

private:
    void UpdateTime();
    void Tween(bool isTween);

    Ref<Slider> TimeSlider;
    Ref<GUIFollow3D> Follow;
    Ref<Label> lbTime, GemLabel;
    Ref<Object> GemGroupObj;
    Ref<TweenScale> pulse;
    Shared<ScavengerData> mScavengeData;
    Shared<CropScavengeConfig> mScavengeCfg;
    bool mCheckUpdate = false;
    Ticker beat{.period = 0.5f, .carries = true};
};

}  // namespace rovane

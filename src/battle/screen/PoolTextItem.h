#pragma once

#include "battle/BattleScreen.h"

namespace rovane {

class FollowTarget;
class Label;
class TouchCamera;
class TweenPlayer;

/// How a floating text looks. Zeros mean the usual: white, up, the size of the configuration.
struct PoolTextLook {
    std::string text;
    Color color{0, 0, 0, 0};
    EPoolTextSize size = EPoolTextSize::Normal;
    Vec3 direction{0, 0, 0};
    int fontSize = 0;
};

/// A text that floats up from somebody in the battle, as large as he looks from where the camera is.
class PoolTextItem final : public Component {
public:
    void Set(const PoolTextLook& look, const Ref<Object>& over);
    void Replace(const PoolTextLook& look);  // begins anew at the same place
    bool Shows(EPoolTextSize size, const Ref<Object>& over) const {
        return curSize == size && target == over;
    }
    void OnPoolTextTweenEnd();

    static Vec3 GetScaleSize(EPoolTextSize size);

    void OnCreate() override;
    void OnFrame() override;
    static void Describe(Class<PoolTextItem>& c);

private:
    void ScaleWithCamera();

    Ref<rovane::FollowTarget> FollowTarget;
    Ref<TweenPlayer> PlayTween;
    Ref<Label> TextLabel;
    Ref<Object> target;
    Ref<TouchCamera> mMainCam;
    EPoolTextSize curSize = EPoolTextSize::Normal;
    float outlineShare = 0;  // of the font's size
};

}  // namespace rovane

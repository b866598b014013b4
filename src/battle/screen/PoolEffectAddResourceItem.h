#pragma once

#include "data/Enums.h"
#include "engine/scene/Object.h"

namespace rovane {

class FollowTarget;
class Label;
class Sprite;
class TweenPlayer;

/// "+6" with a picture: what somebody in the battle has left behind.
class PoolEffectAddResourceItem final : public Component {
public:
    /// `itemName` says the picture of what is used up.
    void Set(const Ref<Object>& over, int value, LoaiPhanThuong kind, const std::string& itemName);
    void OnTweenEnd();

    void OnFrame() override;
    static void Describe(Class<PoolEffectAddResourceItem>& c);

private:
    Ref<rovane::FollowTarget> FollowTarget;
    Ref<TweenPlayer> PlayTween;
    Ref<Label> ValueLabel;
    Ref<Sprite> IconSprite;
    Ref<Object> mTarget;
};

}  // namespace rovane

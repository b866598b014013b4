/*
 * Sets up one pooled floating text and keeps it in step with its target and the camera. Set fills
 * the label, works out scale and offset and starts the tween; after that OnFrame rescales the text
 * each frame. It returns to the pool when the target is gone or when OnPoolTextTweenEnd is called.
 * OnCreate must run before the first Set, which needs the outline share stored there.
 */
#include "battle/screen/PoolTextItem.h"

#include "app/pools/ObjectPoolManager.h"
#include "battle/screen/BesideFight.h"
#include "core/Host.h"
#include "data/GameConfig.h"
#include "data/config/OtherConfig.h"
#include "engine/camera/TouchCamera.h"
#include "engine/render/Camera.h"
#include "engine/tweens/TweenPlayer.h"
#include "engine/widgets/FollowTarget.h"
#include "engine/widgets/Label.h"

namespace rovane {

Vec3 PoolTextItem::GetScaleSize(EPoolTextSize size) {
    switch (size) {
        case EPoolTextSize::ExtremeSmall: return {0.5f, 0.5f, 1};
        case EPoolTextSize::Small: return {0.7f, 0.7f, 1};
        case EPoolTextSize::Big: return {2, 2, 1};
        case EPoolTextSize::VeryBig: return {5, 5, 1};
        case EPoolTextSize::Normal: break;
    }
    return Vec3(1);
}

void PoolTextItem::OnCreate() {
    // An outline of 2 on a font of 20 gives 0.1, so a text of size 40 later gets an outline of 4.
    // A font size of 0 gives 0 instead of a division by zero.
    outlineShare = TextLabel->fontSize > 0 ? TextLabel->outline / TextLabel->fontSize : 0;
}

void PoolTextItem::Set(const PoolTextLook& look, const Ref<Object>& over) {
    const bool hasColor = look.color != Color{0, 0, 0, 0};
    const bool hasDirection = look.direction != Vec3(0);
    constexpr Vec3 Up(0, 80, 0);

    target = over;
    curSize = look.size;
    TextLabel->text = look.text;
    TextLabel->color = hasColor ? look.color : Color();
    TextLabel->fontSize =
        float(look.fontSize >= 1 ? look.fontSize : Single<GameConfig>().OtherCfg->DefaultBattleTextSize);
    TextLabel->outline = outlineShare * TextLabel->fontSize;
    TextLabel->GetObject().SetLocalPosition((hasDirection ? look.direction : Up) * 0.5f);
    // Needed even though ScaleWithCamera follows: without a zoom that call changes nothing, and a
    // reused item would keep its former scale. The width below reads the result.
    GetObject().SetLocalScale(GetScaleSize(curSize));
    ScaleWithCamera();
    // Who is hit bears his number; words are for those who have time to read.
    const float width = TextLabel->GetSize().x * GetObject().GetLocalScale().x;
    FollowTarget->aside = hasDirection ? Vec2(0) : FindRoomBeside(over, width);
    FollowTarget->SetTarget(over);
    PlayTween->PlayForward();
}

void PoolTextItem::Replace(const PoolTextLook& look) {
    // Set moves the label back to its starting offset, so its present place is saved first and
    // restored afterwards.
    const Vec3 place = TextLabel->GetObject().GetLocalPosition();
    Set(look, target);
    TextLabel->GetObject().SetLocalPosition(place);
}

void PoolTextItem::ScaleWithCamera() {
    constexpr float OwnSizeAt = 60;  // the farthest zoom
    if (!mMainCam && FollowTarget->gameCamera)
        mMainCam = FollowTarget->gameCamera->GetObject().Get<TouchCamera>();
    const float zoom = mMainCam ? mMainCam->CamZoom() : 0;
    // At zoom 30 the factor is 60 / 30 = 2, so a Big text gets 4 on x and y.
    if (zoom > 0) GetObject().SetLocalScale(GetScaleSize(curSize) * (OwnSizeAt / zoom));
}

void PoolTextItem::OnFrame() {
    if (!target || !target->IsActive()) return ObjectPoolManager::Despawn(&GetObject());
    ScaleWithCamera();
}

void PoolTextItem::OnPoolTextTweenEnd() {
    ObjectPoolManager::Despawn(&GetObject());
}

void PoolTextItem::Describe(Class<PoolTextItem>& c) {
    FIELD(FollowTarget).Needed();
    FIELD(PlayTween).Needed();
    FIELD(TextLabel).Needed();
    METHOD(OnPoolTextTweenEnd);
}
COMPONENT(PoolTextItem);

}  // namespace rovane

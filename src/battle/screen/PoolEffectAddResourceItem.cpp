/*
 * Fills a pooled sign with a value and a picture, hangs it beside its target and starts its tween,
 * then gives it back to the pool at the tween's end or as soon as the target is gone.
 */
#include "battle/screen/PoolEffectAddResourceItem.h"

#include "app/pools/ObjectPoolManager.h"
#include "battle/screen/BesideFight.h"
#include "core/Format.h"
#include "engine/tweens/TweenPlayer.h"
#include "engine/widgets/FollowTarget.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Sprite.h"
#include "ui/goods/ResourceIcon.h"

namespace rovane {

void PoolEffectAddResourceItem::Set(const Ref<Object>& over, int value, LoaiPhanThuong kind,
                                    const std::string& itemName) {
    ValueLabel->text = Format("+{0}", value);
    IconSprite->spriteName = GetResourceIcon(kind, itemName);
    mTarget = over;
    constexpr float Width = 170;  // of picture and number
    // Room is sought for a fixed width, so "+6" and "+1200" ask for the same space.
    FollowTarget->aside = FindRoomBeside(over, Width);
    FollowTarget->SetTarget(over);
    PlayTween->PlayForward();
}

void PoolEffectAddResourceItem::OnFrame() {
    // Checked each frame because a target can vanish before OnTweenEnd is called.
    if (!mTarget || !mTarget->IsActive()) ObjectPoolManager::Despawn(&GetObject());
}

void PoolEffectAddResourceItem::OnTweenEnd() {
    ObjectPoolManager::Despawn(&GetObject());
}

void PoolEffectAddResourceItem::Describe(Class<PoolEffectAddResourceItem>& c) {
    FIELD(FollowTarget).Needed();
    FIELD(PlayTween).Needed();
    FIELD(ValueLabel).Needed();
    FIELD(IconSprite).Needed();
    METHOD(OnTweenEnd);
}
COMPONENT(PoolEffectAddResourceItem);

}  // namespace rovane

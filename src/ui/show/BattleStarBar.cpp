/*
 * Two helpers for the user interface that keep no state between calls. One rebuilds a row of stars
 * below a holder, sized by the holder's widget; the other moves a scroll view by a given offset,
 * at once or with a spring.
 */
#include "ui/show/BattleStarBar.h"

#include <algorithm>

#include "core/CodeName.h"
#include "core/Numbers.h"
#include "engine/resources/Resources.h"
#include "engine/widgets/Panel.h"
#include "engine/widgets/PanelSpring.h"
#include "engine/widgets/ScrollView.h"
#include "engine/widgets/Sprite.h"

namespace rovane::BattleStarBar {

constexpr int Places = 5;

void BuildStars(int count, Ref<Object> holder, int layout, const std::array<std::string, 3>& sprites) {
    const Ref<Widget> frame = holder ? holder->Get<Widget>() : nullptr;
    if (!frame) return;
    // The old stars go first, so a count of 0 or a missing template leaves the holder empty.
    for (const Ref<Object>& child : holder->Children()) Destroy(child);
    const Ref<Object> original = Resources::Load<Object>("GUI/Items/BattleStarItem"_template);
    if (!original) return;

    const int step = Floor(frame->GetSize().x / Places);
    // A frame 212 wide gives a step of 42 and stars of 38, which leaves a small gap between
    // neighbours.
    const int size = RoundHalfEven(step * 0.9);
    const int shown = std::min(count, Places);
    for (int k = 0; k < shown; ++k) {
        // Places count in steps from the middle. In the centred layout three stars start at (1 -
        // 3) / 2 = -1 and stand at -1, 0 and 1; two stand at -0.5 and 0.5.
        const float place = layout < 0   ? float(k - 2)
                            : layout > 0 ? float(2 - k)
                                         : float(1 - shown) / 2 + float(k);
        const Ref<Object> star = Instantiate(original, holder);
        star->SetLocalPosition({float(step) * place, 0, 0});
        star->SetLocalScale(Vec3(1));
        star->SetLayer(holder->GetLayer(), true);
        const Ref<Sprite> sprite = star->Get<Sprite>();
        // For a count of 7, k = 0 and 1 pass count > 5 + k and get the second sprite; the other
        // three keep the first.
        sprite->spriteName = sprites[std::size_t(count > 10 + k ? 2 : count > 5 + k ? 1 : 0)];
        sprite->width = sprite->height = float(size);
        sprite->depth = 1;  // above the holder's own
    }
}

void ScrollPanelBy(Ref<ScrollView> view, Vec3 offset, bool spring) {
    if (!view) return;
    Vec3 move(0);
    switch (view->movement) {
        // Content moves against the offset: for something 300 to the right move.x is -300, and if
        // the clip offset is already 100, only -200 is left to go.
        case ScrollView::Movement::Horizontal: move.x = -offset.x; break;
        case ScrollView::Movement::Vertical: move.y = -offset.y; break;
        case ScrollView::Movement::Unrestricted: move = {-offset.x, -offset.y, 0}; break;
        case ScrollView::Movement::Custom:
            move = {offset.x * view->customMovement.x, offset.y * view->customMovement.y, 0};
            break;
    }
    // From where the unscrolled view stands, as far as there is content.
    Vec2 way = Vec2(move) + view->GetPanel()->clipOffset;
    if (view->isRestricted) way += view->GetExcess(way);
    constexpr float strength = 8;
    // The spring wants the position to end at, MoveRelative only the distance.
    if (spring && view->dragEffect == ScrollView::DragEffect::MomentumAndSpring)
        PanelSpring::Begin(&view->GetObject(), view->GetObject().GetLocalPosition() + Vec3(way, 0), strength);
    else
        view->MoveRelative(Vec3(way, 0));
}

}  // namespace rovane::BattleStarBar

/*
 * Snaps a scrolled list to one of its children. The end of a drag on the view or on a scroll bar
 * leads to Recenter, which picks a child from the momentum and passes it to CenterOn, which starts
 * a PanelSpring on the view's object. FindView must have found the view before either can work; it
 * looks it up once and subscribes to the drags at the same time.
 */
#include "engine/widgets/CenterOnChild.h"

#include <limits>

#include "core/Log.h"
#include "core/Maths.h"
#include "engine/widgets/Panel.h"
#include "engine/widgets/PanelSpring.h"
#include "engine/widgets/ScrollBar.h"
#include "engine/widgets/ScrollView.h"

namespace rovane {

constexpr float FlickMomentum = 0.05f;  // above it a release goes on to the next child at least

static Vec3 MiddleOf(const ScrollView& view) {
    const Vec2 middle = view.GetPanel()->GetRect().Center();
    return view.GetObject().ToWorld({middle.x, middle.y, 0});
}

// A child without a widget frame counts with its own origin.
static Vec3 MiddleOf(const Object& child) {
    const Ref<Widget> frame = Widget::FrameOf(child);
    const Vec2 middle = frame ? frame->GetRect().Center() : Vec2(0);
    return child.ToWorld({middle.x, middle.y, 0});
}

void CenterOnChild::Recenter() {
    if (!FindView()) return;
    const Vec3 momentum = scrollView->GetMomentum();
    // SpringDampen gets this copy, so that `momentum` stays whole for the flick tests below.
    Vec3 left = momentum;
    // Where the thrown content would come to rest.
    const Vec3 middle = MiddleOf(*scrollView), aim = middle - SpringDampen(left, 9, 1);
    const bool isFlick = Length(momentum) > FlickMomentum;
    Ref<Object> nearest;
    float least = std::numeric_limits<float>::max();
    for (const Ref<Object>& child : GetObject().Children()) {
        if (!child->IsActiveSelf()) continue;
        const float distance = Distance(MiddleOf(*child), aim);
        // A flick leaves the child that it began on, even if it is too weak to reach the next one.
        const Vec3 way = MiddleOf(*child) - middle;
        // `momentum` is that of the content, so the next child lies against it. Content flicked
        // left with (-2, 0) has carried the centered child to, say, (-0.1, 0) from the middle: the
        // product 0.2 is above -0.1 and the child is passed over. One at (0.5, 0) gives -1 and
        // stays in the choice.
        if (isFlick && child == centered && Dot(way, momentum) > -0.1f) continue;
        if (distance < least) least = distance, nearest = child;
    }
    // Beyond the last child there is none: a flick does not lead back.
    if (!nearest || (isFlick && centered && Dot(MiddleOf(*nearest) - MiddleOf(*centered), momentum) > 0))
        nearest = centered;
    CenterOn(nearest);
}

void CenterOnChild::CenterOn(Ref<Object> child) {
    if (!child || !FindView()) return;
    centered = child;
    const Ref<Object> parent = scrollView->GetObject().GetParent();
    Vec3 way = MiddleOf(*scrollView) - MiddleOf(*child);
    // A direction, not a point: taking off the parent's converted origin leaves its scale and
    // rotation without its position.
    if (parent) way = parent->ToLocal(way) - parent->ToLocal(Vec3(0));
    if (scrollView->movement == ScrollView::Movement::Horizontal) way.y = 0;
    if (scrollView->movement == ScrollView::Movement::Vertical) way.x = 0;
    way.z = 0;
    const Ref<PanelSpring> spring = PanelSpring::Begin(
        &scrollView->GetObject(), scrollView->GetObject().GetLocalPosition() + way, springStrength);
    spring->onFinished.Set(this, [this] { onFinished.Fire(); });
    // Fires as the movement begins; `onFinished` waits for the spring.
    onCenter.Fire(child);
}

bool CenterOnChild::FindView() {
    if (scrollView) return true;
    scrollView = GetObject().GetInParents<ScrollView>();
    if (!scrollView) {
        Log::Warning("CenterOnChild: '" + GetObject().name + "' stands below no ScrollView");
        SetEnabled(false);
        return false;
    }
    const auto onDragFinished = [this] {
        if (IsActiveAndEnabled()) Recenter();
    };
    scrollView->onDragFinished.Add(this, onDragFinished);
    if (scrollView->horizontalBar) scrollView->horizontalBar->onDragFinished.Add(this, onDragFinished);
    if (scrollView->verticalBar) scrollView->verticalBar->onDragFinished.Add(this, onDragFinished);
    // CenterOn may come while this is disabled; OnEnable then enters it as the view's pager later.
    if (IsActiveAndEnabled()) scrollView->centerOnPage = this;
    return true;
}

void CenterOnChild::OnEnable() {
    if (!scrollView) return;  // before the start
    scrollView->centerOnPage = this;
    Recenter();
}

void CenterOnChild::OnStart() {
    // A child chosen by CenterOn before the start is kept.
    isRecenterDue = !centered;
}

void CenterOnChild::OnFrame() {
    // In the frame of the start the cells have not found their places yet.
    if (!isRecenterDue || ++frames < 2) return;
    isRecenterDue = false;
    if (!centered) Recenter();
}

void CenterOnChild::OnDisable() {
    // Another component may have taken the place since; its entry must stay.
    if (scrollView && scrollView->centerOnPage == Ref<Component>(this)) scrollView->centerOnPage = nullptr;
}

void CenterOnChild::Describe(Class<CenterOnChild>& c) {
    FIELD(springStrength).Range(0, 999);
    FIELD(onCenter);
    FIELD(onFinished);
    METHOD(GetCenteredObject);
    METHOD(Recenter);
    METHOD(CenterOn);
}
COMPONENT(CenterOnChild);

}  // namespace rovane

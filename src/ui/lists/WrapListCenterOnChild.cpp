/*
 * Brings a paged list to rest on a whole page once a drag has ended. Recenter gets the view and
 * the list through FindList, works out a page from the view's place and momentum, and passes it to
 * CenterOn, which tells the list, starts the spring and fires onCenter. Drags are heard only after
 * FindList has found the view, which OnStart sees to.
 */
#include "ui/lists/WrapListCenterOnChild.h"

#include <algorithm>
#include <cmath>

#include "core/Log.h"
#include "core/Maths.h"
#include "engine/widgets/Panel.h"
#include "engine/widgets/PanelSpring.h"
#include "engine/widgets/ScrollBar.h"
#include "engine/widgets/ScrollView.h"
#include "ui/lists/WrapList.h"

namespace rovane {

constexpr float Damping = 9;          // of the momentum, as the view itself has it
constexpr float TravelShare = 0.01f;  // of the way that content would coast, for the choice of the page

bool WrapListCenterOnChild::FindList() {
    const auto refuse = [this](const std::string& missing) {
        Log::Warning("WrapListCenterOnChild requires " + missing + " to work");
        SetEnabled(false);
        return false;
    };
    // The handlers are added only in the run that finds the view, so later calls do not add them
    // again. If something needed is missing, the component switches itself off.
    if (!scrollView) {
        scrollView = GetObject().GetInParents<ScrollView>();
        if (!scrollView) return refuse("ScrollView on a parent object in order");
        scrollView->centerOnPage = this;
        const auto finished = [this] { OnDragFinished(); };
        scrollView->onDragFinished.Add(this, finished);
        if (scrollView->horizontalBar) scrollView->horizontalBar->onDragFinished.Add(this, finished);
        if (scrollView->verticalBar) scrollView->verticalBar->onDragFinished.Add(this, finished);
    }
    if (!wrapList) wrapList = scrollView->GetObject().Get<WrapList>();
    if (!wrapList) return refuse("WrapList on a parent object in order");
    if (wrapList->WrapType != WrapType::PageGrid) return refuse("WrapList with WrapType == PageGrid");
    return true;
}

void WrapListCenterOnChild::Recenter() {
    if (!FindList()) return;
    const Ref<Panel> panel = scrollView->GetPanel();
    const int count = wrapList->GetPageCount();
    if (!panel || count == 0) return;

    // The page that would come under the view's middle if it coasted on a little.
    const Vec3 momentum = scrollView->GetMomentum();
    // SpringDampen gets a copy, since the flick test below needs the momentum undamped.
    Vec3 thrown = momentum * scrollView->momentumAmount;
    const Vec3 travel = SpringDampen(thrown, Damping, 1) * TravelShare;
    const Object& view = scrollView->GetObject();
    // The difference of two converted points is a pure distance, without the object's own position
    // in it.
    const Vec3 way = view.ToLocal(travel) - view.ToLocal(Vec3(0));
    int page = wrapList->GetPageAtPosition(view.GetLocalPosition() + way);

    // A hard flick leafs through the list.
    const int from = centeredPage < 0 ? centeredPage : wrapList->GetCurrentPage();
    // Momentum to the right leads back, to the left on, and both stop at the ends of the list. A
    // MultiPageMomentum of 0 turns this off.
    if (MultiPageMomentum > 0 && momentum.x > MultiPageMomentum)
        page = std::max(0, from - MultiPageAmmount);
    else if (MultiPageMomentum > 0 && momentum.x < -MultiPageMomentum)
        page = std::min(count - 1, from + MultiPageAmmount);
    CenterOn(page);
}

// A page that does not exist moves nothing, but onCenter still fires, with -1.
void WrapListCenterOnChild::CenterOn(int page) {
    const bool isThere =
        scrollView && scrollView->GetPanel() && wrapList && page >= 0 && page < wrapList->GetPageCount();
    centeredPage = isThere ? page : -1;
    if (isThere) {
        // A finger that slips a little does not turn the page, and costs nobody what he has chosen on it.
        if (page != wrapList->GetCurrentPage()) wrapList->SetCurrentPage(page);
        const Ref<PanelSpring> spring =
            PanelSpring::Begin(&scrollView->GetObject(), wrapList->GetPagePosition(page), springStrength);
        spring->onFinished = onFinished;
    }
    onCenter.Fire(centeredPage);
}

void WrapListCenterOnChild::OnDragFinished() {
    // The handlers stay attached while the component is off, hence the test.
    if (IsActiveAndEnabled()) Recenter();
}

void WrapListCenterOnChild::OnCreate() {
    // Recenter compares the momentum with both signs of the threshold, so these must not be
    // negative.
    MultiPageMomentum = std::abs(MultiPageMomentum);
    MultiPageAmmount = std::abs(MultiPageAmmount);
}

void WrapListCenterOnChild::OnEnable() {
    if (!scrollView) return;  // before the start
    scrollView->centerOnPage = this;
    Recenter();
}

void WrapListCenterOnChild::OnStart() {
    Recenter();
}

void WrapListCenterOnChild::OnDisable() {
    // OnEnable enters this component again when it comes back on.
    if (scrollView) scrollView->centerOnPage = nullptr;
}

void WrapListCenterOnChild::Describe(Class<WrapListCenterOnChild>& c) {
    FIELD(springStrength).Range(0, 999);
    FIELD(MultiPageMomentum);
    FIELD(MultiPageAmmount);
    FIELD(onFinished);
    FIELD(onCenter);
    METHOD(CenteredPage);
    METHOD(Recenter);
    METHOD(CenterOn);
}
COMPONENT(WrapListCenterOnChild);

}  // namespace rovane

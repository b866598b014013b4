#include "ui/show/LoadingRoad.h"

#include <algorithm>

#include "core/Numbers.h"
#include "engine/widgets/Label.h"

namespace rovane {

void LoadingRoad::ShowLoading() {
    lblMessage->text.clear();
    driving.Stop();
    driving = Run(Drive());
}

void LoadingRoad::ShowMessage(const std::string& text, float share) {
    driving.Stop();
    lblMessage->text = text;
    // What begins again after trouble has been there already: nobody drives back.
    reached = std::max(reached, Ceil(double(std::clamp(share, 0.0f, 1.0f) * float(lblLoading.Count()))));
    ShowDashes(reached);
}

/// While nobody knows how long it takes, the next dash blinks.
Routine LoadingRoad::Drive() {
    for (bool isLit = true;; isLit = !isLit) {
        ShowDashes(reached);
        if (reached < lblLoading.Count()) lblLoading[reached]->alpha = isLit ? 1 : 0;
        co_await RealSeconds(0.3f);
    }
}

void LoadingRoad::ShowDashes(int count) {
    for (int i = 0; i < lblLoading.Count(); ++i) lblLoading[i]->alpha = i < count ? 1 : 0;
    if (car && !lblLoading.IsEmpty())
        car->SetPosition(
            lblLoading[std::clamp(count - 1, 0, lblLoading.Count() - 1)]->GetObject().GetPosition());
}

void LoadingRoad::Describe(Class<LoadingRoad>& c) {
    FIELD(lblLoading).Needed();
    FIELD(car);
    FIELD(lblMessage).Needed();
}
COMPONENT(LoadingRoad);

}  // namespace rovane

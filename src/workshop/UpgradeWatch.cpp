#include "workshop/UpgradeWatch.h"

#include "core/Clock.h"
#include "core/Time.h"
#include "data/RequirementInfo.h"
#include "engine/widgets/Slider.h"

namespace rovane {

constexpr float LookEvery = 0.2f;  // seconds

void UpgradeWatch::Begin(DateTime finish, const Shared<RequirementInfo>& step, const Ref<Slider>& progress) {
    finishTime = finish;
    if (step) timeUpdrade = float(step->Time);
    mWaitUpdateData = false;
    mCheckUpdate = finish > ServerNow();
    ShowShare(progress);
}

void UpgradeWatch::Stop() {
    mCheckUpdate = mWaitUpdateData = false;
}

void UpgradeWatch::ShowShare(const Ref<Slider>& progress) const {
    if (!progress) return;
    const double left = (finishTime - ServerNow()).TotalSeconds();
    progress->GetObject().SetActive(mCheckUpdate);
    progress->Set(mCheckUpdate ? float(1 - left / timeUpdrade) : 0, true);
}

bool UpgradeWatch::Update(const Ref<Slider>& progress) {
    if (mCheckUpdate) {
        mCheckUpdate = finishTime > ServerNow();
        mWaitUpdateData = !mCheckUpdate;
        ShowShare(progress);
        return false;
    }
    if (!mWaitUpdateData) return false;
    mDelayWaitUpdate += Time::Delta();
    if (mDelayWaitUpdate <= LookEvery) return false;
    mDelayWaitUpdate -= LookEvery;
    return true;
}

}  // namespace rovane

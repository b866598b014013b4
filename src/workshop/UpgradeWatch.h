#pragma once

#include "core/DateTime.h"
#include "core/List.h"
#include "core/Ref.h"

namespace rovane {

class Slider;
struct RequirementInfo;

/// The bar over a thing that is being upgraded; and once its time has run out, the wait for its new level,
/// which comes with a reply of the service.
class UpgradeWatch {
public:
    /// `step`: what the upgrade needs; without one the last duration holds.
    void Begin(DateTime finish, const Shared<RequirementInfo>& step, const Ref<Slider>& progress);
    void Stop();
    /// Once a frame. True whenever it is time to look for the new level.
    bool Update(const Ref<Slider>& progress);
    bool IsRunning() const { return mCheckUpdate; }

private:
    void ShowShare(const Ref<Slider>& progress) const;

    DateTime finishTime;
    bool mCheckUpdate = false;
    float timeUpdrade = 0;  // seconds that the step takes
    bool mWaitUpdateData = false;
    float mDelayWaitUpdate = 0;
};

}  // namespace rovane

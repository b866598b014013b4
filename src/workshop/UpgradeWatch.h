#pragma once

#include "core/DateTime.h"
#include "core/List.h"
#include "core/Ref.h"

namespace rovane {

class Slider;
struct RequirementInfo;

/// The bar over a thing that is being upgraded.
class UpgradeWatch {
public:
    /// `step`: what the upgrade needs; without one the last duration holds.
    void Begin(DateTime finish, const Shared<RequirementInfo>& step, const Ref<Slider>& progress);
    void Stop() { isRunning = false; }
    void Update(const Ref<Slider>& progress);  // once a frame

private:
    DateTime finishTime;
    float duration = 1;  // seconds that the step takes
    bool isRunning = false;
};

}  // namespace rovane

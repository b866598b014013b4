/*
 * Stops and restarts the game's clock by setting its scale to 0 or 1, and changes the device's
 * sleep timeout along with it. The component is looked up in the scenes, and Instance makes one on
 * a new object if none is found.
 */
#include "ui/tools/TimeManager.h"

#include "core/Time.h"
#include "engine/scene/Scenes.h"
#include "engine/services/Device.h"

namespace rovane {

Ref<TimeManager> TimeManager::GetInstanceIfExists() {
    return Scenes::Find<TimeManager>();
}

Ref<TimeManager> TimeManager::Instance() {
    const Ref<TimeManager> found = GetInstanceIfExists();
    return found ? found : NewObject("TimeManager")->Add<TimeManager>();
}

void TimeManager::Pause() {
    constexpr int sleepTime = 90;  // seconds without a touch
    // The timeout changes only in Pause and Resume. SetTimeScale(0) called by itself stops time
    // but leaves the timeout as it was.
    Device::SetSleepTimeout(sleepTime);
    SetTimeScale(0);
}

void TimeManager::Resume() {
    Device::SetSleepTimeout(Device::NeverSleep);
    SetTimeScale(1);
}

void TimeManager::SetTimeScale(float scale) {
    Time::SetScale(scale);
}

float TimeManager::GetTimeScale() const {
    return Time::GetScale();
}

void TimeManager::Describe(Class<TimeManager>& c) {
    METHOD(Pause);
    METHOD(Resume);
    METHOD(SetTimeScale);
    METHOD(GetTimeScale);
}
COMPONENT(TimeManager);

}  // namespace rovane

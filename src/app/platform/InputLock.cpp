/*
 * Answers whether the pointer counts as over the interface, by weighing what Input says against
 * overrides that all callers share in one Locks.
 */
#include "app/platform/InputLock.h"

#include "core/Clock.h"
#include "core/Host.h"
#include "engine/input/Input.h"

namespace rovane::InputLock {

namespace {

/// Seconds that add up from the last time some were given.
struct Spell {
    float seconds = 0;
    DateTime start;

    void Add(float more) {
        seconds += more;
        // The whole sum runs from the latest call: 2 seconds given, then 3 more one second later,
        // last 5 seconds from the second call.
        start = LocalNow();
    }
    bool IsRunning() {
        if (seconds > 0 && start + TimeSpan::FromSeconds(double(seconds)) > LocalNow()) return true;
        *this = {};
        return false;
    }
};

struct Locks {
    bool isForced = false;
    Spell held, released;
    int ignoredTouches = 0;
};

}  // namespace

bool IsOverUI() {
    Locks& locks = Single<Locks>();
    if (locks.isForced) return true;
    // Off the interface only a hold matters, and no ignored touch is used up.
    if (!Input::IsOverUi()) return locks.held.IsRunning();
    const bool isIgnored = locks.ignoredTouches > 0;
    // Counted down even while a released spell already decides the answer.
    if (isIgnored) --locks.ignoredTouches;
    return !locks.released.IsRunning() && !isIgnored;
}

void SetForceOverUI(bool isForced) {
    Single<Locks>().isForced = isForced;
}

void HoldOverUIForSeconds(float seconds) {
    Single<Locks>().held.Add(seconds);
}

float GetOverUIHoldSeconds() {
    return Single<Locks>().held.seconds;
}

void IgnoreOverUIForTouches(int count) {
    Single<Locks>().ignoredTouches += count;
}

void ReleaseOverUIForSeconds(float seconds) {
    Single<Locks>().released.Add(seconds);
}

}  // namespace rovane::InputLock

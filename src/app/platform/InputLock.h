#pragma once

/// Whether a touch belongs to the interface, for whoever handles touches himself. Code can decide otherwise
/// for a while.
namespace rovane::InputLock {

/// A question while the pointer is over the interface uses up one of the ignored touches.
bool IsOverUI();

void SetForceOverUI(bool isForced);
void HoldOverUIForSeconds(float seconds);  // it counts as over the interface
float GetOverUIHoldSeconds();
void IgnoreOverUIForTouches(int count);  // it does not ...
void ReleaseOverUIForSeconds(float seconds);

}  // namespace rovane::InputLock

#pragma once

#include "core/Ref.h"

namespace rovane::DestroyedObjectCheck {

/// It pointed to something that has ended since; false for a reference that never held anything.
template <class T>
bool IsDestroyed(const Ref<T>& reference) {
    return reference.IsGone();
}

}  // namespace rovane::DestroyedObjectCheck

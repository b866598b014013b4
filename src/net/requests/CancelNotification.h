#pragma once

#include "app/BaseManager.h"
#include "app/platform/NotificationScheduler.h"
#include "core/Log.h"

namespace rovane {

/// What it would have told has happened already, or will not.
inline void CancelNotification(NotificationId id) {
    BaseManager::Instance()->CancelLocalNotification(id);
    Log::Info("Cancel notify NotifyKey_" + NameOf(id));
}

}  // namespace rovane

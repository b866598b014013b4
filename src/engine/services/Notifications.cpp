/*
 * Keeps the platform's list of notifications with at most one per scheduled id, by removing the
 * old entry before adding the new one, and has the Platform write the list after a change.
 */
#include "engine/services/Notifications.h"

#include "core/Host.h"
#include "engine/services/Platform.h"

namespace rovane::Notifications {

void Schedule(int id, DateTime time, const std::string& title, const std::string& text) {
    Platform& platform = Single<Platform>();
    std::erase_if(platform.notifications.Items(), [id](const Notification& old) { return old.id == id; });
    platform.notifications.Add({id, time, title, text});
    platform.WriteNotifications();
}

void Cancel(int id) {
    Platform& platform = Single<Platform>();
    // Nothing is written when no entry had this id.
    if (std::erase_if(platform.notifications.Items(), [id](const Notification& old) { return old.id == id; }))
        platform.WriteNotifications();
}

}  // namespace rovane::Notifications

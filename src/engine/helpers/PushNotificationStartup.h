#pragma once

#include "core/Dict.h"
#include "engine/scene/Object.h"

namespace rovane {

/// Holds the names under which the push-notification service knows the game.
class PushNotificationStartup final : public Component {
public:
    std::string androidAppId, iosAppId, mobileServicesAppId;

    void OnNotificationReceived(const std::string& text, const Dict<std::string>& values, bool isActive);
    static void Describe(Class<PushNotificationStartup>& c);
};

}  // namespace rovane

#include "engine/helpers/PushNotificationStartup.h"

#include "core/Log.h"

namespace rovane {

void PushNotificationStartup::OnNotificationReceived(const std::string&, const Dict<std::string>&, bool) {
    // Its text and values are the player's own.
    Log::Info("A push notification has arrived");
}

void PushNotificationStartup::Describe(Class<PushNotificationStartup>& c) {
    FIELD(androidAppId);
    FIELD(iosAppId);
    FIELD(mobileServicesAppId);
    METHOD(OnNotificationReceived);
}
COMPONENT(PushNotificationStartup);

}  // namespace rovane

/*
 * Joins the hooks of ServiceLink to the web client, the login manager and the analytics tracker,
 * through one small function for each hook.
 */
#include "app/ServiceLink.h"

#include "net/AnalyticsTracker.h"
#include "net/LoginManager.h"
#include "net/ServerApiClient.h"
#include "profile/messages/AccountMessages.h"

namespace rovane {

static void ReportLife(Object& app) {
    app.Add<AnalyticsTracker>();
}

static std::string GetServiceAddress() {
    return ServerApiClient::Instance()->BaseUrl;
}

static void SetServiceAddress(const std::string& address) {
    ServerApiClient::Instance()->BaseUrl = address;
}

static void StartGame() {
    ServerApiClient::Instance()->StartGame();
}

// Does nothing while there is no login manager.
static void BeginSignIn() {
    if (const Ref<LoginManager> manager = LoginManager::Instance()) manager->DoLogin(LoginType::NONE);
}

// Exists for its initialiser alone, which makes the Is calls in turn; && would stop at the first
// that returned false.
[[maybe_unused]] static const bool isLinked =
    ServiceLink::ReportLife.Is<&ReportLife>() && ServiceLink::GetAddress.Is<&GetServiceAddress>() &&
    ServiceLink::SetAddress.Is<&SetServiceAddress>() && ServiceLink::StartGame.Is<&StartGame>() &&
    ServiceLink::SignIn.Is<&BeginSignIn>();

}  // namespace rovane

/*
 * Brings the player to a login at the game's own service, with the device's id alone or with an
 * identity from the platform's games service. DoLogin checks that service's version, then the
 * network, and goes on to LoginWithDevice or to the routine AskGamesService, which waits for the
 * answer. A refusal leads to ProcessLoginSocialFail, which falls back on the identity saved at an
 * earlier sign-in. OnFrame drives two timers, for which -1 means off. LinkAccount asks the same
 * games service and ends in the same login request.
 */
#include "net/LoginManager.h"

#include <cstdlib>

#include "core/CodeName.h"
#include "core/Format.h"
#include "core/Log.h"
#include "core/Saved.h"
#include "core/Texts.h"
#include "core/Time.h"
#include "engine/scene/Scenes.h"
#include "engine/services/Device.h"
#include "engine/services/SignIn.h"
#include "net/ServerApiClient.h"
#include "net/SocialNetwork.h"
#include "profile/messages/AccountMessages.h"
#include "ui/popups/LoginSocialFailPopup.h"
#include "ui/popups/MessagePopup.h"
#include "ui/popups/NetworkLoadingPopup.h"
#include "ui/popups/OKPopup.h"

namespace rovane {

// Only looks: unlike ServerApiClient::Instance it makes no component when it finds none.
Ref<LoginManager> LoginManager::Instance() {
    return Scenes::Find<LoginManager>();
}

void LoginManager::OnCreate() {
    Scenes::Keep(&GetObject());
    // Read once; both kinds of login request send it.
    deviceId = SignIn::DeviceId();
    SocialNetwork::Event("app_activated", 1);
}

void LoginManager::OnPause(bool isPaused) {
    if (!isPaused) SocialNetwork::Event("app_activated", 1);
}

void LoginManager::OnFrame() {
    constexpr float silence = 20, wayToStore = 3;
    if (SocialLoginTimer >= 0) SocialLoginTimer += Time::Delta();
    if (SocialLoginTimer >= silence && !hasAnswered) {
        SocialLoginTimer = -1;
        ProcessLoginSocialFail();
    }
    if (LoginAgain >= 0) LoginAgain += Time::Delta();
    // More than three seconds after the player chose the store, the sign-in starts over. DoLogin
    // treats NONE as it does any type but DEVICE_ID: the games service is asked.
    if (LoginAgain > wayToStore) {
        LoginAgain = -1;
        DoLogin(LoginType::NONE);
    }
}

static void OfferRetry(LoginManager& manager, std::function<void()> retry) {
    // The overlay lies above all: the player could not reach the button.
    NetworkLoadingPopup::DestroyPopup();
    manager.SocialLoginTimer = -1;  // nobody has been asked who could be silent
    OKPopup::Create(L("Mes_NetworkDisconnected"_text), {&manager, std::move(retry)}, "GUI_TryAgain"_text);
}

// --- sign-in

void LoginManager::DoLogin(LoginType loginType) {
    SocialLoginTimer = 0;
    LinkedAccountName.clear();
    // The overlay is up before the checks, so each check that stops the login has to take it down:
    // the next line does so itself, OfferRetry does it for a dead network.
    NetworkLoadingPopup::Create();
    if (!CheckGoogleServiceInstalled(true)) return NetworkLoadingPopup::DestroyPopup();
    // The retry runs the whole of DoLogin with the same type, so a network still dead brings the
    // offer again.
    if (!Device::IsOnline()) return OfferRetry(*this, [this, loginType] { DoLogin(loginType); });
    if (loginType == LoginType::DEVICE_ID) {
        Log::Info("DoLogin: loginType = DEVICE_ID");
        LoginWithDevice();
    } else {
        Run(AskGamesService());
    }
}

Routine LoginManager::AskGamesService() {
    const Shared<SignIn::LoginAnswer> answer = SignIn::GamesLogin();
    // What follows runs only when the answer is there; DoLogin has returned by then.
    co_await answer;
    NetworkLoadingPopup::DestroyPopup();
    // Keeps OnFrame from taking the silence for a failure. An answer may also come after those 20
    // seconds: the popup offered meanwhile is then taken down before the answer is dealt with.
    hasAnswered = true;
    LoginSocialFailPopup::DestroyPopup();
    if (!answer->error.empty()) {
        Log::Info("The games service has refused: " + answer->error);
        ProcessLoginSocialFail();
    } else if (SignIn::IsSignedIn()) {
        LoginAsSignedIn();
        Log::Info("Try to get userName: " + SignIn::GetName());
    } else {
        ProcessLoginSocialFail();  // nobody is signed in there: the start screen would wait for ever
    }
}

void LoginManager::LoginWithDevice() {
    HTTPLoginRequest request;
    request.LoginType = LoginType::DEVICE_ID;
    request.DeviceID = deviceId;
    ServerApiClient::Instance()->Login(request);
}

void LoginManager::LoginWithGames(const std::string& id, const std::string& email) {
    HTTPLoginRequest request;
    request.LoginType = LoginType::GOOGLE;
    request.DeviceID = deviceId;
    request.GoogleID = id;
    request.Email = email;
    ServerApiClient::Instance()->Login(request);
    // Set when the request goes out, not when it is granted. Without an email the id stands in.
    LinkedAccountName = email.empty() ? id : email;
}

void LoginManager::LoginAsSignedIn() {
    // Remembered for the day on which that service is silent.
    Saved::SetText("DisplayName", SignIn::GetName());
    Saved::SetText("SocialID", SignIn::GetId());
    Saved::SetText("Email", SignIn::GetEmail());
    LoginWithGames(SignIn::GetId(), SignIn::GetEmail());
}

void LoginManager::ProcessLoginSocialFail() {
    // The timeout in OnFrame arrives here with the overlay still up.
    NetworkLoadingPopup::DestroyPopup();
    SocialLoginTimer = -1;
    // An id of nine characters, 123456789, is logged as ...6789; of one with eight or fewer
    // nothing is logged.
    const std::string id = Saved::GetText("SocialID");
    // Whoever knows it can sign in with it: only its end is logged.
    Log::Info("ProcessLoginSocialFail: " + (id.size() > 8 ? "..." + id.substr(id.size() - 4) : ""));
    // A saved identity spares the player the popup; without one he chooses between the store and a
    // login by device.
    if (!id.empty()) return LoginWithGames(id, Saved::GetText("Email"));
    const auto update = [this] {
        // Starts the timer in OnFrame that signs in anew after the visit to the store.
        LoginAgain = 0;
        Device::OpenStorePage(Device::GamesServicePackage);
    };
    LoginSocialFailPopup::Create(L("Mes_LoginGoogleFailTryAgain"_text), {this, update},
                                 {this, [this] { LoginWithDevice(); }}, L("Mes_UpdateGooglePlay"_text));
}

bool LoginManager::CheckGoogleServiceInstalled(bool offerDeviceLogin) {
    constexpr int oldest = 5;
    Log::Info(Format("CheckGoogleServiceInstalled: {0}", offerDeviceLogin));
    const std::string version = Device::GetVersionName(Device::GamesServicePackage);
    // Only the number before the first dot counts: "4.9" gives 4 and fails, "23.1" gives 23 and
    // passes. An empty version gives 0 and is treated below as not installed.
    if (std::atoi(version.c_str()) >= oldest) return true;
    Log::Info("CheckGoogleServiceInstalled: service_version=" + version);
    const auto openStore = [] { Device::OpenStorePage(Device::GamesServicePackage); };
    const std::string way = L(version.empty() ? "Mes_InstallGooglePlay"_text : "Mes_UpdateGooglePlay"_text);
    Action device;
    // When linking, the action and its button text stay empty, for a device login would add
    // nothing there.
    if (offerDeviceLogin) device = {this, [this] { LoginWithDevice(); }};
    SocialLoginTimer = -1;
    LoginSocialFailPopup::Create(L("Mes_LoginGoogleFailTryAgain"_text), openStore, device, way,
                                 offerDeviceLogin ? L("GUI_LoginDevice"_text) : "");
    return false;
}

// --- a device's account gets a second way in

void LoginManager::LinkAccount() {
    if (!CheckGoogleServiceInstalled(false)) return;
    if (!Device::IsOnline()) return OfferRetry(*this, [this] { LinkAccount(); });
    NetworkLoadingPopup::Create();
    Run(AskForLink());
}

Routine LoginManager::AskForLink() {
    const Shared<SignIn::LoginAnswer> answer = SignIn::GamesLogin();
    co_await answer;
    if (!answer->error.empty()) {
        MessagePopup::Create(L("Mes_LoginGoogleFail"_text));
        NetworkLoadingPopup::DestroyPopup();
    } else if (SignIn::IsSignedIn()) {
        LoginAsSignedIn();
        Log::Info("LinkAccount - Success");
    } else {
        Log::Info("LinkAccount - IsAuthenticated() false");
        // The second try ends here; without this flag LinkAccount and AskForLink would call each
        // other for as long as nobody is signed in.
        if (hasRetriedLink) co_return NetworkLoadingPopup::DestroyPopup();
        hasRetriedLink = true;
        LinkAccount();
    }
}

void LoginManager::Describe(Class<LoginManager>& c) {
    FIELD(LinkedAccountName);
    FIELD(SocialLoginTimer);
}
COMPONENT(LoginManager);

}  // namespace rovane

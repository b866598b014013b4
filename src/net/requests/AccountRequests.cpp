/*
 * Sends the requests of the game's start, of login and of the account's small records, and acts on
 * their replies. A start reply either holds the player at the update popup or goes on to
 * BaseManager. A login reply fills the one UserInfo object, which later requests here read, and
 * then hands over to BaseManager. The two logs go out whole, so an entry must be in GamerData
 * before its request is built.
 */
#include "app/BaseManager.h"
#include "core/Clock.h"
#include "core/CodeName.h"
#include "core/Saved.h"
#include "core/Texts.h"
#include "data/player/GamerData.h"
#include "data/player/MailData.h"
#include "engine/services/Device.h"
#include "engine/services/Http.h"
#include "net/AnalyticsTracker.h"
#include "net/LoginManager.h"
#include "net/Send.h"
#include "ui/popups/ComeBackLoadingPopup.h"
#include "ui/popups/OKPopup.h"
#include "ui/views/BaseMapView.h"
#include "ui/views/Popups.h"

// Start, login and account.
namespace rovane {

// --- the first call of a run: is this game still the newest, and where is its content?

void ServerApiClient::StartGame() {
    HTTPStartGameRequest request;
    request.GameVer = Device::GetVersionName();
    request.Platform = "Android";
    Send(Requests::StartGame, request, Replies::StartGame);
}

// The button opens the page and puts the popup up again, so the player meets it on coming back.
// The lambda holds its own copy of the address, since it outlives this call.
static void OfferUpdate(const std::string& address) {
    const auto update = [address] {
        if (address.empty())
            Device::OpenStorePage();
        else
            Device::OpenPage(address);
        OfferUpdate(address);  // there is no way past it: an old game would misread what the service sends
    };
    OKPopup::Create(L("NEW_GAME_VERSION"_text), update, "UpdateBtn"_text, false);
}

// Tests for a different version, not a newer one: a game at 1.3 is stopped, too, when the service
// names 1.2. An empty LastestVer lets any version go on.
void Replies::StartGame(Client&, const HTTPStartGameResponse& reply) {
    if (!reply.LastestVer.empty() && reply.LastestVer != Device::GetVersionName())
        return OfferUpdate(reply.UpdateURL);
    Log::Info("StartGame");
    BaseManager::Instance()->ApplyStartGameResponse(reply);
}

// --- login

void ServerApiClient::Login(const HTTPLoginRequest& request) {
    Send(Requests::Login, request, Replies::Login, Way::Covered);
}

/// Marks the days on which the player is still there, each once in the account's life.
static void LogRetention(ServerApiClient& client) {
    const Shared<GamerData>& gamer = client.UserInfo->Gamer;
    const int days = (ServerNow() - client.UserInfo->RegisterTime).Days();
    // Gives the highest mark reached and does not catch up on lower ones: 45 days give PLAY_D30,
    // and a player first back on day 10 gets PLAY_D7 but no PLAY_D3. Before the first full day it
    // is 0, and nothing is logged.
    const int mark = days >= 90 ? 90 : days >= 30 ? 30 : days >= 7 ? 7 : days >= 3 ? 3 : days >= 1 ? 1 : 0;
    const std::string entry = "PLAY_D" + std::to_string(mark);
    if (!mark || !gamer || gamer->HasAccLogEntry(entry)) return;
    gamer->AddAccLogEntry(entry);
    AnalyticsTracker::LogEvent(entry);
    client.UpdateAccLog();
}

void Replies::Login(Client& client, const HTTPLoginResponse& reply) {
    if (const Ref<LoginManager> manager = LoginManager::Instance()) manager->SocialLoginTimer = -1;
    // This event hangs on a saved flag, the next one on the service's word, so a login may log
    // either, both or neither.
    if (!Saved::GetInt("FirstLogin")) {
        AnalyticsTracker::LogEvent("FIRST_LOGIN");
        Saved::SetInt("FirstLogin", 1);
    }
    if (reply.IsNewUser) AnalyticsTracker::LogEvent("NEW_USER");

    UserInfo& user = *client.UserInfo;
    user.GID = reply.GID;
    user.AccessToken = reply.AccessToken;
    // Must come before LogRetention, which counts the days from RegisterTime. Without uInfo the
    // times already held stay.
    if (reply.uInfo) {
        user.RegisterTime = reply.uInfo->RegisterTime;
        user.LastLoginTime = reply.uInfo->LastLoginTime;
    }
    client.messages = reply.BulletinMessages;
    AnalyticsTracker::SetUserId(user.GID);
    AnalyticsTracker::LogLogin();
    LogRetention(client);
    Popups::RefreshSettings();  // the account has been linked there
    BaseManager::Instance()->OnUserInfoLoaded();
}

// --- the account's small records

void ServerApiClient::GetUserInfo(const List<std::string>& sections, bool showLoading) {
    HTTPRequestGetUserInfo request;
    request.ListProps = sections;
    // Covering gives 1 or 2 and Own adds 4, so the ways are 5 with the loading popup and 6
    // without.
    const Shared<HttpRequest> sent =
        Send(Requests::GetUserInfo, request, {}, Way::Covering(showLoading) | Way::Own);
    // Whoever has come back after a long pause waits for an end of this, whatever it says.
    sent->onDone = [receive = sent->onDone](const Shared<HttpRequest>& done) {
        // The popup, if one is up, hears first; then the handler that Send had set runs. The
        // capture copied that handler before this one replaced it, and without calling it the
        // reply would never be received.
        if (ComeBackLoadingPopup::instance) ComeBackLoadingPopup::instance->OnGetUserInfo();
        receive(done);
    };
}

void ServerApiClient::UpdateTut(const std::string& step) {
    HTTPUpdateTutRequest request;
    request.TutStep = step;
    Send(Requests::UpdateTut, request);
}

void ServerApiClient::AssignName(const std::string& name) {
    UserInfo->Gamer->DisplayName = name;
    HTTPAssignNameRequest request;
    request.DisplayName = name;
    Send(Requests::AssignName, request, Replies::AssignName, Way::Covered);
}

// Does not hear of refusals, as AssignName sends without HearsRefusals, so a refused name leaves
// the question open.
void Replies::AssignName(Client&, const HTTPResponseBase&) {
    Popups::CloseNameQuestion();
    if (const Ref<BaseMapView> base = BaseMapView::Find()) base->CheckOnActiveScreen();
}

void ServerApiClient::UpdateAccLog() {
    HTTPUpdateTutRequest request;
    // The record is the tutorial's, but TutStep carries the whole log here.
    request.TutStep = UserInfo->Gamer->AccLog;
    Send(Requests::UpdateAccLog, request);
}

void ServerApiClient::UpdateLogInDay() {
    HTTPUpdateTutRequest request;
    request.TutStep = UserInfo->Gamer->LogInDay;
    Send(Requests::UpdateLogInDay, request);
}

}  // namespace rovane

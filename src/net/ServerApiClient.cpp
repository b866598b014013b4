#include "net/ServerApiClient.h"

#include <algorithm>
#include <cstdlib>
#include <utility>

#include "core/Clock.h"
#include "core/CodeName.h"
#include "core/Format.h"
#include "core/Host.h"
#include "core/TextTools.h"
#include "core/Texts.h"
#include "core/bytes/Secret.h"
#include "data/GameConfig.h"
#include "data/config/OtherConfig.h"
#include "data/player/GamerData.h"
#include "data/player/MailData.h"
#include "engine/scene/Scenes.h"
#include "engine/services/Device.h"
#include "engine/services/Http.h"
#include "net/GameEffects.h"
#include "net/Send.h"
#include "profile/Session.h"
#include "profile/UserInfo.h"
#include "profile/messages/AccountMessages.h"
#include "ui/ScreenManager.h"
#include "ui/popups/MessagePopup.h"
#include "ui/popups/NetworkLoadingPopup.h"
#include "ui/popups/OKPopup.h"
#include "ui/views/Popups.h"

// The way to the service and back. What is asked there stands in requests/.
namespace rovane {

/// A request, with what has become of it.
struct Sent : HttpRequest {
    ServiceCall call;
    Shared<HTTPResponseBase> reply;  // none: it could not be read
    int unreadable = 0;              // replies
    std::string refusal;             // with which the game cannot go on
};

/// The number of all logins: none ends what another one of the same run has begun.
struct LoginNumber {
    const std::string text = MakeSecret();
};

Ref<ServerApiClient> ServerApiClient::Instance() {
    if (const Ref<ServerApiClient> found = Scenes::Find<ServerApiClient>()) return found;
    const Ref<Object> object = NewObject("__EG_HTTP");
    Scenes::Keep(object);
    return object->Add<ServerApiClient>();
}

void ServerApiClient::OnCreate() {
    Session& session = Single<Session>();
    UserInfo = session.user;
    session.SetEffects(&Single<GameEffects>());
}

Shared<HttpRequest> ServerApiClient::Post(const ServiceCall& call, const std::string& json) {
    if (call.ways & Way::Covered) NetworkLoadingPopup::Create();

    const Shared<Sent> request = New<Sent>();
    request->call = call;
    const bool isLogin = call.name == Requests::Login.name;
    if (isLogin) login = request;
    request->method = "POST";
    request->address = BaseUrl + std::string(call.name);
    request->form.Set("data", UrlEscape(cipher.Encrypt(json)));
    request->headers.Set(HttpHeader::Number, isLogin ? Single<LoginNumber>().text : MakeSecret());
    const GameConfig& config = Single<GameConfig>();
    if (config.IsLoaded && config.OtherCfg->NetworkTimeout > 0)
        request->timeout = float(config.OtherCfg->NetworkTimeout);
    if (call.read) {
        const Ref<ServerApiClient> own = this;
        request->onDone = [own](const Shared<HttpRequest>& done) {
            if (own) own->Receive(done);
        };
        unanswered.Add(request);
    }
    Dispatch(request);
    return request;
}

void ServerApiClient::Dispatch(const Shared<HttpRequest>& request) {
    constexpr std::size_t longest = 8000;  // a web server takes no headers without end
    std::string awaited;
    for (const Shared<HttpRequest>& each : unanswered)
        if (awaited.size() < longest) awaited += each->headers.Find(HttpHeader::Number) + " ";
    request->headers.Set(HttpHeader::Awaited, awaited);
    request->Send();
}

static Shared<HTTPResponseBase> Read(const ServiceCall& call, const std::string& text) {
    try {
        return call.read(text);
    } catch (const Json::Error&) {
        return nullptr;
    }
}

void ServerApiClient::Receive(const Shared<HttpRequest>& request) {
    Sent& sent = static_cast<Sent&>(*request);
    const ServiceCall& call = sent.call;
    const bool hasArrived = CheckTransportResult(sent);
    const bool isService = !sent.GetHeader(HttpHeader::State).empty();
    sent.reply = hasArrived ? Read(call, cipher.Decrypt(sent.text)) : nullptr;
    if (!sent.reply && (call.ways & Way::Unasked)) {
        unanswered.Remove(request);
        lostQuestion = request;
        return;
    }
    if (hasArrived && !sent.reply) {
        // It was damaged on its way, or is a hotel's page: the same request is sent again at once, and once
        // more when the player says so. Then it counts as a refusal, or a broken service would hold him for
        // ever; but who has not signed in at the hotel yet may go on trying.
        ShowUnreadableReply(sent);
        const bool isFirstLogin = call.isFirst && UserInfo->GID.empty();
        if (!isFirstLogin && ++sent.unreadable == 1) return Dispatch(request);
    }
    if (call.ways & (Way::Covered | Way::Uncovers)) NetworkLoadingPopup::DestroyPopup();
    Shared<HTTPResponseBase> reply;
    if (sent.reply || (hasArrived && (call.isFirst || (sent.unreadable > 2 && isService)))) {
        unanswered.Remove(request);
        reply = ParseResponse(sent);
        if (call.isFirst && !(reply && reply->ErrorCode == HTTP_ERROR_CODE::OK) && !CanSignInAnew()) {
            sent.refusal = reply ? reply->ErrorMsg : "";
            unanswered.Add(request);
        }
    }
    if (unanswered.Contains(request)) return;  // it goes out once more
    if (!reply || reply->ErrorCode == HTTP_ERROR_CODE::OK || (call.ways & Way::HearsRefusals))
        Run(Act(call, reply));
}

/// Once the screens show what it has brought: the guide may point there.
Routine ServerApiClient::Act(ServiceCall call, Shared<HTTPResponseBase> reply) {
    if (!(call.ways & Way::Compares)) co_await NextFrame();
    call.act(*this, reply);
}

/// Else only the question whether to send it again leads on.
bool ServerApiClient::CanSignInAnew() const {
    const Ref<GameScreen> screen = ScreenManager::Find<GameScreen>(GAME_SCREEN::LoginScreen);
    return !UserInfo->GID.empty() || (screen && screen->IsActiveAndEnabled());
}

bool ServerApiClient::CheckTransportResult(const HttpRequest& request) {
    if ((request.status >= 200 && request.status < 300) || request.status == 304) return true;
    if (request.status)
        Log::Warning(Format("NETWORK_ERROR: status_code {0} Response: {1}", request.status, request.error));
    return false;
}

// --- without an answer

/// One question for all of them.
void ServerApiClient::OnFrame() {
    FollowDay();
    if (OKPopup::instance) return;
    for (const Shared<HttpRequest>& request : unanswered) {
        if (!request->IsDone()) continue;
        const std::string& refusal = static_cast<const Sent&>(*request).refusal;
        const char* const fault = request->status == HttpNotKept ? "Mes_NotKept"_text : "NETWORK_ERROR"_text;
        return OKPopup::Create(L(refusal.empty() ? fault : refusal), {this, [this] { Resend(); }});
    }
}

void ServerApiClient::Resend() {
    for (const Shared<HttpRequest>& request : unanswered)
        if (request->IsDone()) Dispatch(request);
}

bool ServerApiClient::IsWaitingFor(std::string_view request) const {
    return std::ranges::any_of(unanswered, [request](const Shared<HttpRequest>& each) {
        return static_cast<const Sent&>(*each).call.name == request;
    });
}

// --- a new day

/// At midnight the service ends and begins much by itself, and tells it with its next answer, whatever was
/// asked. So there is a question then, and another one later if the line is dead. A battle is not disturbed:
/// the way home asks.
void ServerApiClient::FollowDay() {
    const DateTime now = ServerNow();
    if ((now.Date() <= day && !lostQuestion) || now < nextQuestion || IsWaiting() ||
        ScreenManager::instance().CurrentScreen() == GAME_SCREEN::PlayScreen)
        return;
    nextQuestion = now + TimeSpan::FromMinutes(5);
    if (!lostQuestion) {
        Send(Requests::GetUserInfo, {}, {}, Way::Unasked | Way::Own);
        return;
    }
    // What a lost answer has told is told again only to the same request.
    unanswered.Add(lostQuestion);
    Dispatch(std::exchange(lostQuestion, nullptr));
}

// --- what the reply says

/// For screens that wait for an end of what they have begun.
static Shared<HTTPResponseBase> MakeRefusal(const ServiceCall& call) {
    const Shared<HTTPResponseBase> refusal = call.read("{}");
    refusal->ErrorCode = HTTP_ERROR_CODE::FAIL;
    return refusal;
}

Shared<HTTPResponseBase> ServerApiClient::ParseResponse(const HttpRequest& request) {
    const Sent& sent = static_cast<const Sent&>(request);
    const ServiceCall& call = sent.call;
    const HTTPRequestBase& sender = call.sender;
    const Shared<HTTPResponseBase>& reply = sent.reply;
    if (!reply) {
        if (call.isFirst) return nullptr;
        if (call.name != Requests::GetUserInfo.name) AskForPlayer();
        return (call.ways & Way::HearsRefusals) ? MakeRefusal(call) : nullptr;
    }
    // Somebody else has signed in since, or the same player anew, or is just doing so: the old token means
    // nothing any more.
    const bool isLogin = call.name == Requests::Login.name, isSigningIn = unanswered.Contains(login);
    if (isLogin && login.Get() != &request && !isSigningIn) return nullptr;
    const bool isOutdated = isSigningIn || sender.AccessToken != UserInfo->AccessToken;
    const bool isOther = sender.GID != UserInfo->GID;  // the accounts of one device have the same token
    if (!sender.GID.empty() &&
        (isOther || (isOutdated && reply->ErrorCode == HTTP_ERROR_CODE::INVALID_TOKEN)))
        return nullptr;

    const bool isSuccess = reply->ErrorCode == HTTP_ERROR_CODE::OK;
    const bool isStandard = !(call.ways & (Way::Own | Way::OwnSuccess));
    if (isStandard && reply->ErrorCode == HTTP_ERROR_CODE::FAIL_SYNC_USER_INFO) return reply;
    if (isSuccess && isLogin) ForgetOtherAccount(static_cast<const HTTPLoginResponse&>(*reply).GID);
    reply->state = std::strtoll(request.GetHeader(HttpHeader::State).c_str(), nullptr, 10);
    states.Sift(*reply);
    // Which lessons he has done or skipped is still on its way there.
    if (reply->uInfo && reply->uInfo->Gamer && UserInfo->Gamer && IsWaitingFor(Requests::UpdateTut.name))
        reply->uInfo->Gamer->CurTut = UserInfo->Gamer->CurTut;
    if (isSuccess ? !(call.ways & Way::Compares) : !(call.ways & Way::Own))
        UserInfo->MergeFromServer(reply->uInfo, false);
    if (!IsWaiting()) UserInfo->LevelTold = 0;
    if (isSuccess && isLogin && !UserInfo->Gamer) {  // nobody could play with that
        ShowUnreadableReply(request);
        return nullptr;
    }
    if (isSuccess && reply->uInfo && reply->uInfo->ServerTimeTick) {
        day = DateTime{reply->uInfo->ServerTimeTick}.Date();
        nextQuestion = DateTime();
    }
    if (!isSuccess) ShowServerError(*reply);
    // What was refused may be long over: he must not be offered it again.
    if (reply->ErrorCode == HTTP_ERROR_CODE::FAIL && (call.ways & Way::Own) &&
        call.name != Requests::GetUserInfo.name)
        AskForNews();
    return reply;
}

void ServerApiClient::ForgetOtherAccount(const std::string& newGID) {
    if (!UserInfo->GID.empty() && UserInfo->GID != newGID) UserInfo->ForgetAccount();
    states = {};  // the service may have come back with older accounts
}

/// Each answer brings what has changed since the last one that was taken over.
void ServerApiClient::AskForNews() {
    GetUserInfo(List<std::string>::Empty(), false);
}

/// Whatever the service has done, the player sees it.
void ServerApiClient::AskForPlayer() {
    if (question && !question->IsDone()) return;
    HTTPRequestGetUserInfo request;
    request.ListProps = UserInfo::AllProps();
    question = Send(Requests::GetUserInfo, request, {}, Way::Uncovers | Way::Own);
}

void ServerApiClient::ShowUnreadableReply(const HttpRequest& request) {
    constexpr std::size_t longest = 160;
    // What follows that word would sign anybody in.
    std::size_t end = std::min({request.text.size(), request.text.find("AccessToken"), longest});
    while (end < request.text.size() && end > 0 && (request.text[end] & 0xC0) == 0x80)
        --end;  // whole letters
    MessagePopup::Create("Không đọc dược dữ liệu trả về:" + request.text.substr(0, end));
}

void ServerApiClient::ShowServerError(const HTTPResponseBase& reply) {
    if (reply.ErrorCode == HTTP_ERROR_CODE::INVALID_TOKEN)
        OKPopup::Create(L("Mes_Invalid_AccessToken"_text), [] { Device::Quit(); });
    else if (!reply.ErrorMsg.empty())
        MessagePopup::Create(L(reply.ErrorMsg));
}

float ServerApiClient::GetClockOffset() const {
    return float(TimeSpan{GetServerOffset()}.TotalSeconds());
}

void ServerApiClient::Describe(Class<ServerApiClient>& c) {
    FIELD(BaseUrl);
    FIELD(UserInfo).ReadOnly();
    FIELD(messages).ReadOnly();
    METHOD(GetClockOffset);
    METHOD(IsWaiting);
    METHOD(UpdateTut);
    METHOD(BuyVPTT);
}
COMPONENT(ServerApiClient);

}  // namespace rovane

#include "net/ServerApiClient.h"

#include "app/BaseManager.h"
#include "core/Format.h"
#include "core/Host.h"
#include "core/Log.h"
#include "core/TextTools.h"
#include "core/Texts.h"
#include "data/GameConfig.h"
#include "data/config/OtherConfig.h"
#include "engine/scene/Scenes.h"
#include "engine/services/Device.h"
#include "profile/Session.h"
#include "profile/UserInfo.h"
#include "profile/messages/AccountMessages.h"
#include "ui/popups/MessagePopup.h"
#include "ui/popups/OKPopup.h"

namespace rovane {

Ref<ServerApiClient> ServerApiClient::Instance() {
    if (const Ref<ServerApiClient> found = Scenes::Find<ServerApiClient>()) return found;
    const Ref<Object> object = NewObject("__EG_HTTP");
    Scenes::Keep(object);
    return object->Add<ServerApiClient>();
}

// --- requests and replies

void ServerApiClient::Send(const std::string& endpoint, const std::string& json, const Handler& handler) {
    const Shared<HttpRequest> request = New<HttpRequest>();
    request->method = "POST";
    request->address = BaseUrl + endpoint;
    request->form.Set("data", UrlEscape(cipher.Encrypt(json)));
    const GameConfig& config = Single<GameConfig>();
    if (config.IsLoaded && config.OtherCfg->NetworkTimeout > 0)
        request->timeout = float(config.OtherCfg->NetworkTimeout);
    request->onDone = handler;
    request->Send();
}

bool ServerApiClient::CheckTransportResult(const Shared<HttpRequest>& request) {
    if ((request->status >= 200 && request->status < 300) || request->status == 304) return true;
    if (request->status) Log::Warning(Format("NETWORK_ERROR: status_code {0}", request->status));
    OKPopup::Create(L("NETWORK_ERROR"), {this, [request] { request->Send(); }}, "", false);
    return false;
}

bool ServerApiClient::CheckReply(const Shared<HTTPResponseBase>& reply, const std::string& body) {
    if (!reply) {
        MessagePopup::Create("Không đọc dược dữ liệu trả về:" + body);
        return false;
    }
    if (reply->ErrorCode == HTTP_ERROR_CODE::FAIL_SYNC_USER_INFO) return true;
    if (reply->uInfo) Single<Session>().user->MergeFromServer(reply->uInfo, false);
    if (reply->ErrorCode == HTTP_ERROR_CODE::INVALID_TOKEN)
        OKPopup::Create(L("Mes_Invalid_AccessToken"), [] { Device::Quit(); });
    else if (reply->ErrorCode != HTTP_ERROR_CODE::OK && !reply->ErrorMsg.empty())
        MessagePopup::Create(L(reply->ErrorMsg));
    return true;
}

// --- the game's start

static void OfferUpdate(const std::string& address) {
    // There is no way past it: an old game would misread what the service sends.
    const auto update = [address] {
        Device::OpenPage(address);
        OfferUpdate(address);
    };
    OKPopup::Create(L("NEW_GAME_VERSION"), update, "UpdateBtn", false);
}

void ServerApiClient::StartGame() {
    HTTPStartGameRequest request;
    request.GameVer = Device::GetVersionName();
    request.Platform = "Android";
    Send("/StartGame", Json::Write(request), [this](const Shared<HttpRequest>& answer) {
        const auto reply = ParseResponse<HTTPStartGameResponse>(answer);
        if (!reply || reply->ErrorCode != HTTP_ERROR_CODE::OK) return;
        if (!reply->LastestVer.empty() && reply->LastestVer != Device::GetVersionName())
            return OfferUpdate(reply->UpdateURL);
        Log::Info("StartGame");
        BaseManager::Instance()->ApplyStartGameResponse(*reply);
    });
}

void ServerApiClient::Describe(Class<ServerApiClient>& c) {
    FIELD(BaseUrl);
}
COMPONENT(ServerApiClient);

}  // namespace rovane

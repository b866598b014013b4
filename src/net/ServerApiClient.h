#pragma once

#include <functional>

#include "core/Json.h"
#include "core/bytes/AesCipher.h"
#include "engine/scene/Object.h"
#include "engine/services/Http.h"

namespace rovane {

struct HTTPResponseBase;

/// The one client of the game's web service. Lives from its first use to the end of the run.
class ServerApiClient final : public Component {
public:
    static Ref<ServerApiClient> Instance();

    std::string BaseUrl = "http://127.0.0.1:8420/Data.asmx";

    /// The first call of a run: is this game still the newest, and where is its content?
    void StartGame();

    static void Describe(Class<ServerApiClient>& c);

private:
    using Handler = std::function<void(const Shared<HttpRequest>&)>;
    void Send(const std::string& endpoint, const std::string& json, const Handler& handler);
    /// False: no answer came. The player can send the same request again.
    bool CheckTransportResult(const Shared<HttpRequest>& request);
    /// None when the service did not answer with such a record; the player has been told.
    template <class T>
    Shared<T> ParseResponse(const Shared<HttpRequest>& request) {
        if (!CheckTransportResult(request)) return nullptr;
        Shared<T> reply;
        try {
            reply = Json::Read<Shared<T>>(cipher.Decrypt(request->text));
        } catch (const Json::Error&) {
        }
        return CheckReply(reply, request->text) ? reply : nullptr;
    }
    bool CheckReply(const Shared<HTTPResponseBase>& reply, const std::string& body);

    AesCipher cipher;
};

}  // namespace rovane

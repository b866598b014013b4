/*
 * Takes a request through decoding, the endpoint of that name and encoding of the reply. Answer
 * turns the text into JSON, AnswerPlain finds the endpoint and runs it in a Conversation, and the
 * reply goes back plain or encrypted as the request came. Refusals are ordinary replies, while
 * database errors leave as exceptions. Work on accounts, chance and clock runs inside a HostScope
 * on this service's own Host.
 */
#include "service/Service.h"

#include "core/Clock.h"
#include "core/CodeName.h"
#include "core/FileTools.h"
#include "core/Format.h"
#include "core/Host.h"
#include "core/Json.h"
#include "core/Random.h"
#include "core/Texts.h"
#include "core/bytes/AesCipher.h"
#include "core/bytes/SharedSecrets.h"
#include "data/GameConfig.h"
#include "service/Accounts.h"
#include "service/Endpoint.h"

namespace rovane {

constexpr std::size_t longestMessage = 1 << 20;

Service::Service(const Settings& settings, Log::Listener* listener)
    : settings(settings), host(std::make_unique<Host>(listener)) {
    const HostScope scope(*host);
    SharedSecrets::Get();  // a file of them that cannot be read ends the program here
    if (settings.seed) Random::Seed(*settings.seed);
    Single<GameConfig>().LoadAll(GameConfig::ReadTables(settings.content + "/tables"));
    // For the names of those who are made up.
    Texts::Merge(ReadFile(settings.content + "/texts/Localization/Localization_GUI.json").value());
    accounts = std::make_unique<Accounts>(settings.database);
}

Service::~Service() {
    const HostScope scope(*host);
    // Left to the members' own destruction, the accounts would go only after `scope` has ended.
    accounts.reset();
}

Service::Reply Service::Answer(std::string_view endpoint, std::string_view request, std::string_view number,
                               std::string_view awaited) {
    const HostScope scope(*host);
    // An overlong request goes on as an empty one. That does not start with a brace, so its reply
    // is encrypted.
    if (request.size() > longestMessage) request = {};
    const AesCipher cipher;
    const bool isPlain = request.starts_with('{');
    std::string text = isPlain ? std::string(request) : cipher.Decrypt(request);
    if (!text.starts_with('{')) text.clear();  // the game sends no compact text, which could grow 255 times
    Reply reply = AnswerPlain(endpoint, text, number, awaited);
    if (!isPlain) reply.text = cipher.Encrypt(reply.text);
    return reply;
}

Service::Reply Service::AnswerPlain(std::string_view name, const std::string& request,
                                    std::string_view number, std::string_view awaited) {
    const Endpoint* const endpoint = FindEndpoint(name);
    if (!endpoint) return Conversation::Refuse(HTTP_ERROR_CODE::FAIL, "Mes_InvalidRequest"_text);
    Conversation conversation(*this, *endpoint, {number, awaited}, request);
    try {
        return endpoint->answer(conversation, request);
    } catch (const Json::Error&) {  // its words may be the request's
        Log::Warning(Format("{0}: a request that cannot be read", name));
        return Conversation::Refuse(HTTP_ERROR_CODE::FAIL, "Mes_InvalidRequest"_text);
    } catch (const Database::Error& error) {
        Log::Error(Format("{0}: {1}", name, error.what()));
        // Website::AskEndpoint catches this and answers with the status HttpNotKept.
        throw;  // nothing has happened: the game may ask again
    } catch (const std::exception& error) {
        Log::Error(Format("{0}: {1}", name, error.what()));
        return Conversation::Refuse(HTTP_ERROR_CODE::FAIL_UPDATE_DB, "Mes_DamagedAccount"_text);
    }
}

void Service::SetNow(DateTime utc) {
    const HostScope scope(*host);
    // The offset is kept: with `ahead` at one hour, 12:00 sets the clock to 13:00.
    SetClock(utc + ahead);
}

void Service::SetAhead(TimeSpan span) {
    const HostScope scope(*host);
    // Only the difference moves the clock: from 60 to 90 seconds ahead it moves by 30, and the
    // same span again moves nothing.
    MoveClock(span - ahead);
    ahead = span;
}

}  // namespace rovane

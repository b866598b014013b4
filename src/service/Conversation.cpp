/*
 * Takes a parsed request through to its written reply, inside one database transaction. For a
 * player with an account, Carry checks the token and hands over to Run, which either lets CarryOut
 * call the handler or, when the digest stands among the account's remembered answers, plays the
 * old reply again. Both ways then meet: the sections to show are gathered, the account is saved
 * and the reply gets its view of it. Carry commits only after Run, so whatever is thrown on the
 * way undoes everything.
 */
#include "service/Conversation.h"

#include <algorithm>
#include <charconv>

#include "core/CodeName.h"
#include "core/Format.h"
#include "core/Host.h"
#include "core/Json.h"
#include "core/Log.h"
#include "core/bytes/Digests.h"
#include "data/GameConfig.h"
#include "data/PhanThuong.h"
#include "data/player/GamerData.h"
#include "service/Accounts.h"
#include "service/Endpoint.h"
#include "service/PassTime.h"

namespace rovane {

// The first limit gives way for answers the game still waits for, the second does not.
constexpr int mostAnswered = 32, mostAwaited = 256;
constexpr std::size_t longestNumber = 64;

// The digest reads number, so number must stay declared before it. As the body is part of it, the
// same number with another body is a new request.
Conversation::Conversation(Service& service, const Endpoint& endpoint, Numbers numbers,
                           std::string_view request)
    : service(service),
      number(numbers.own),
      endpoint(endpoint),
      awaited(numbers.awaited),
      digest(number.empty() ? "" : ToHex(Sha1(std::string(endpoint.name).append(number).append(request)))) {}

static Service::Reply Write(const Conversation::Reply& reply) {
    return {Json::WriteValue(reply.type, reply.record), reply.base.state};
}

Service::Reply Conversation::Refuse(HTTP_ERROR_CODE code, const std::string& key) {
    HTTPResponseBase reply;
    reply.ErrorCode = code;
    reply.ErrorMsg = key;
    return {Json::Write(reply)};
}

Service::Reply Conversation::Carry(const HTTPRequestBase&, Reply reply,
                                   const std::function<std::string(Conversation&)>& handler) {
    Database::Transaction transaction(service.GetAccounts().database);
    const std::string refusal = handler(*this);
    // Leaving without Commit lets the transaction's destructor roll back what the handler wrote.
    if (!refusal.empty()) return Refuse(HTTP_ERROR_CODE::FAIL, refusal);
    transaction.Commit();
    reply.base.ErrorCode = HTTP_ERROR_CODE::OK;
    return Write(reply);
}

Service::Reply Conversation::Carry(const HTTPRequestBase& sender, Reply reply,
                                   const std::function<std::string(Account&)>& handler) {
    Accounts& accounts = service.GetAccounts();
    std::int64_t number = 0;
    const char* const end = sender.GID.data() + sender.GID.size();
    // The whole GID must be digits: with "12a" the reading stops at the "a" and the request is
    // refused.
    if (std::from_chars(sender.GID.data(), end, number).ptr != end ||
        !accounts.IsToken(number, sender.AccessToken))
        return Refuse(HTTP_ERROR_CODE::INVALID_TOKEN, "Mes_Invalid_AccessToken"_text);

    Database::Transaction transaction(accounts.database);
    Account account(accounts.database, number);
    Run(account, reply, handler);
    // A handler's refusal is committed too, for Run has put the remembered answer and the unseen
    // sections into the account.
    transaction.Commit();
    return Write(reply);
}

void Conversation::Run(Account& account, Reply reply,
                       const std::function<std::string(Account&)>& handler) const {
    PassTime(account);
    Ledger& ledger = account.ledger;
    Section::Set sections = endpoint.sections | Section::Set(ledger.unseen);
    const Ledger::Answered* const before =
        std::find_if(ledger.answered.begin(), ledger.answered.end(),
                     [&](const auto& each) { return !digest.empty() && each.request == digest; });
    const bool isNew = before == ledger.answered.end();
    if (isNew) {
        CarryOut(account, reply, handler);
    } else {
        // Only the handler's part is old: uInfo and state are filled in below from the account as
        // it is now.
        Json::ReadInto(reply.type, reply.record, before->reply);
        sections |= Section::Set(before->sections);
    }

    const Section::Set changes = account.FindChanges();
    // The game lays out its column and tells the service, never the other way round.
    const Section::Set shown = changes & ~Section::DoiHinh;
    sections |= shown | account.asked;
    if (reply.base.ErrorCode != HTTP_ERROR_CODE::OK || endpoint.isUnread) {
        // The game has mostly done already what is refused, and does not take over every refusal's sections:
        // the next reply puts it right.
        ledger.unseen |= int(shown | endpoint.sections);
    } else {
        // This reply carries them, as they went into sections at the start.
        ledger.unseen = 0;
    }
    const bool isQuestion = account.asked && !changes;  // which may be asked again
    // Must come before Save, which keeps the answer together with what it did.
    if (isNew && !digest.empty() && !isQuestion)
        Remember(ledger.answered, Json::WriteValue(reply.type, reply.record), sections);
    account.Save();
    reply.base.uInfo = account.Show(sections);
    reply.base.state = ledger.state;
}

/// In place of the oldest whose answer the game has.
void Conversation::Remember(List<Ledger::Answered>& answered, const std::string& reply,
                            Section::Set sections) const {
    const auto isAwaited = [this](const Ledger::Answered& each) {
        return !each.number.empty() && awaited.find(each.number) != awaited.npos;
    };
    // With 32 kept and the first two awaited, the third goes. If all are awaited the list grows,
    // up to 256, and then the very first goes. Later calls shrink it again, hence a loop.
    while (answered.Count() >= mostAnswered) {
        int oldest = 0;
        while (oldest < answered.Count() && isAwaited(answered[oldest])) ++oldest;
        if (oldest == answered.Count()) {
            if (oldest < mostAwaited) break;
            oldest = 0;
        }
        answered.RemoveAt(oldest);
    }
    answered.Add({digest, number.substr(0, longestNumber), reply, int(sections)});
}

/// Fills the reply, a refusal too. That leaves the account as it was.
void Conversation::CarryOut(Account& account, Reply reply,
                            const std::function<std::string(Account&)>& handler) const {
    const int level = account.user->Gamer->Level;
    const std::string refusal = Try(account, handler);
    if (refusal.empty()) {
        reply.base.ErrorCode = HTTP_ERROR_CODE::OK;
        // A rise from level 4 to 6 brings the rewards of 5 and 6.
        for (int each = level + 1; each <= account.user->Gamer->Level; ++each)
            account.user->ApplyRewardList(Single<GameConfig>().GetLevelUpReward(each));
        return;
    }
    // Reloading also drops the time that Run let pass, so it has to pass again.
    account.Reload();
    PassTime(account);
    // The handler may have half filled the reply. Emptying it must come before the error is set,
    // or it would wipe that as well.
    reply.type.assign(reply.record, Value(reply.type).Data());
    reply.base.ErrorCode = HTTP_ERROR_CODE::FAIL;
    reply.base.ErrorMsg = refusal;
}

std::string Conversation::Try(Account& account, const std::function<std::string(Account&)>& handler) const {
    try {
        return handler(account);
    } catch (const Database::Error&) {
        // Not a refusal: it goes on up through Carry, whose transaction then rolls back.
        throw;
    } catch (const std::exception& error) {
        Log::Error(Format("{0} of account {1}: {2}", endpoint.name, account.gid, error.what()));
        return "Mes_InvalidRequest"_text;
    }
}

}  // namespace rovane

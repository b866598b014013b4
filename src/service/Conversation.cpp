#include "service/Conversation.h"

#include <algorithm>
#include <charconv>
#include <set>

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
#include "service/Service.h"

namespace rovane {

constexpr int mostAnswered = 32;  // more replies than that are never on their way

Conversation::Conversation(Service& service, const Endpoint& endpoint, std::string_view request)
    : digest(ToHex(Sha1(std::string(endpoint.name).append(request)))), service(service), endpoint(endpoint) {}

std::string Conversation::Refuse(HTTP_ERROR_CODE code, const std::string& key) {
    HTTPResponseBase reply;
    reply.ErrorCode = code;
    reply.ErrorMsg = key;
    return Json::Write(reply);
}

std::string Conversation::Carry(const HTTPRequestBase&, Reply reply,
                                const std::function<std::string(Service&)>& handler) {
    Database::Transaction transaction(service.GetAccounts().database);
    const std::string refusal = handler(service);
    if (!refusal.empty()) return Refuse(HTTP_ERROR_CODE::FAIL, refusal);
    transaction.Commit();
    reply.base.ErrorCode = HTTP_ERROR_CODE::OK;
    return Json::WriteValue(reply.type, reply.record);
}

std::string Conversation::Carry(const HTTPRequestBase& sender, Reply reply,
                                const std::function<std::string(Account&)>& handler) {
    Accounts& accounts = service.GetAccounts();
    std::int64_t number = 0;
    const char* const end = sender.GID.data() + sender.GID.size();
    if (std::from_chars(sender.GID.data(), end, number).ptr != end ||
        !accounts.IsToken(number, sender.AccessToken))
        return Refuse(HTTP_ERROR_CODE::INVALID_TOKEN, "Mes_Invalid_AccessToken");

    Database::Transaction transaction(accounts.database);
    Account account(accounts.database, number);
    std::string text = Run(account, reply, handler);
    transaction.Commit();
    return text;
}

std::string Conversation::Run(Account& account, Reply reply,
                              const std::function<std::string(Account&)>& handler) {
    Ledger& ledger = account.ledger;
    const std::set<std::string> arrived = service.TakeConfirmations(account.number);
    const auto begin = [&] {
        std::erase_if(ledger.answered.Items(),
                      [&](const Ledger::Answered& each) { return arrived.contains(each.request); });
        PassTime(account);
    };
    begin();

    Section::Set sections = endpoint.sections | Section::Set(ledger.unseen);
    std::string refusal;
    const int level = account.user->Gamer->Level;
    const Ledger::Answered* const before = std::find_if(ledger.answered.begin(), ledger.answered.end(),
                                                        [&](auto& each) { return each.request == digest; });
    const bool isNew = before == ledger.answered.end();
    if (isNew) {
        refusal = Try(account, handler);
    } else {
        Json::ReadInto(reply.type, reply.record, before->reply);
        sections |= Section::Set(before->sections);
    }
    if (refusal.empty()) {
        reply.base.ErrorCode = HTTP_ERROR_CODE::OK;
        for (int each = level + 1; each <= account.user->Gamer->Level; ++each)
            account.user->ApplyRewardList(Single<GameConfig>().GetLevelUpReward(each));
    } else {
        account.Reload();
        begin();
        reply.type.assign(reply.record, Value(reply.type).Data());
        reply.base.ErrorCode = HTTP_ERROR_CODE::FAIL;
        reply.base.ErrorMsg = refusal;
    }

    // The game lays out its column and tells the service, never the other way round.
    const Section::Set changes = account.FindChanges() & ~Section::DoiHinh;
    sections |= changes | account.asked;
    if (!refusal.empty() || endpoint.isUnread) {
        // The game has mostly done already what is refused, and does not take over every refusal's sections:
        // the next reply puts it right.
        ledger.unseen |= int(changes | endpoint.sections);
    } else {
        ledger.unseen = 0;
        if (isNew && changes) {
            if (ledger.answered.Count() == mostAnswered) ledger.answered.RemoveAt(0);
            ledger.answered.Add({digest, Json::WriteValue(reply.type, reply.record), int(sections)});
        }
        if (!isNew || changes) this->account = account.number;
    }
    account.Save();
    reply.base.uInfo = account.Show(sections);
    return Json::WriteValue(reply.type, reply.record);
}

std::string Conversation::Try(Account& account, const std::function<std::string(Account&)>& handler) const {
    try {
        return handler(account);
    } catch (const Database::Error&) {
        throw;
    } catch (const std::exception& error) {
        Log::Error(Format("{0} of account {1}: {2}", endpoint.name, account.gid, error.what()));
        return "Mes_InvalidRequest";
    }
}

}  // namespace rovane

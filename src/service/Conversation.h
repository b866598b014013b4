#pragma once

#include <functional>
#include <string>
#include <string_view>

#include "profile/messages/HTTPMessage.h"
#include "service/Account.h"
#include "service/Service.h"

namespace rovane {

struct Endpoint;

/// One request on its way through the steps that all endpoints share.
class Conversation {
public:
    struct Numbers {
        std::string_view own, awaited;  // see HttpHeader
    };
    Conversation(Service& service, const Endpoint& endpoint, Numbers numbers, std::string_view request);

    struct Reply {
        const Type& type;
        void* record;
        HTTPResponseBase& base;
    };
    /// Checks who asks, lets the handler work on his account, keeps what it did or drops it when it refuses,
    /// and writes the reply.
    Service::Reply Carry(const HTTPRequestBase& sender, Reply reply,
                         const std::function<std::string(Account&)>& handler);
    /// For the requests that come before there is an account.
    Service::Reply Carry(const HTTPRequestBase& sender, Reply reply,
                         const std::function<std::string(Conversation&)>& handler);
    /// Lets the handler work on that account, unless this request has come before. Fills the reply.
    void Run(Account& account, Reply reply, const std::function<std::string(Account&)>& handler) const;

    /// A reply without anything special to its endpoint.
    static Service::Reply Refuse(HTTP_ERROR_CODE code, const std::string& key);

    Service& service;
    const std::string number;  // of the request; empty: it has none

private:
    void CarryOut(Account& account, Reply reply, const std::function<std::string(Account&)>& handler) const;
    void Remember(List<Ledger::Answered>& answered, const std::string& reply, Section::Set sections) const;
    std::string Try(Account& account, const std::function<std::string(Account&)>& handler) const;

    const Endpoint& endpoint;
    const std::string awaited;
    const std::string digest;  // of all that makes it the same request; empty: it has no number
};

}  // namespace rovane

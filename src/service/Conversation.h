#pragma once

#include <functional>
#include <string>
#include <string_view>

#include "profile/messages/HTTPMessage.h"
#include "service/Account.h"

namespace rovane {

class Service;
struct Endpoint;

/// One request on its way through the steps that all endpoints share.
class Conversation {
public:
    Conversation(Service& service, const Endpoint& endpoint, std::string_view request);

    struct Reply {
        const Type& type;
        void* record;
        HTTPResponseBase& base;
    };
    /// Checks who asks, lets the handler work on his account, keeps what it did or drops it when it refuses,
    /// and writes the reply.
    std::string Carry(const HTTPRequestBase& sender, Reply reply,
                      const std::function<std::string(Account&)>& handler);
    /// For the requests that come before there is an account.
    std::string Carry(const HTTPRequestBase& sender, Reply reply,
                      const std::function<std::string(Service&)>& handler);

    /// A reply without anything special to its endpoint.
    static std::string Refuse(HTTP_ERROR_CODE code, const std::string& key);

    const std::string digest;  // of endpoint and request
    std::int64_t account = 0;  // that waits to hear that its reply has arrived

private:
    std::string Run(Account& account, Reply reply, const std::function<std::string(Account&)>& handler);
    std::string Try(Account& account, const std::function<std::string(Account&)>& handler) const;

    Service& service;
    const Endpoint& endpoint;
};

}  // namespace rovane

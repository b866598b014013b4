#pragma once

#include <string>

#include "core/Host.h"
#include "core/Json.h"
#include "profile/UserInfo.h"
#include "profile/messages/HTTPMessage.h"
#include "service/Service.h"

/// A player's device without a game on it: what he does goes straight to a service of his own, and his clock
/// stands still but for `Wait`.
class Link {
public:
    explicit Link(unsigned seed);

    template <class Reply = rovane::HTTPResponseBase, class Request>
    Reply Ask(std::string_view endpoint, Request request) {
        request.GID = user->GID;
        request.AccessToken = user->AccessToken;
        const Reply reply =
            rovane::Json::Read<Reply>(service.Answer(endpoint, rovane::Json::Write(request)).text);
        if (reply.uInfo) user->MergeFromServer(reply.uInfo, false);
        return reply;
    }
    /// False: refused.
    template <class Request>
    bool Send(std::string_view endpoint, const Request& request) {
        return Ask(endpoint, request).ErrorCode == rovane::HTTP_ERROR_CODE::OK;
    }
    void Refresh();
    void Wait(double seconds);

private:
    struct Errors final : rovane::Log::Listener {
        void OnLog(rovane::Log::Level level, std::string_view message) override;
    };
    Errors errors;
    rovane::Host host{&errors};
    rovane::HostScope scope{host};
    rovane::Service service;

public:
    rovane::Shared<rovane::UserInfo> user;
};

/*
 * Turns a typed request into the untyped call that ServerApiClient::Post sends. Send fills in who
 * asks, writes the JSON and packs a reader and a reaction for the same Reply type, which is why
 * Reaction may cast without a check.
 */
#pragma once

#include "core/IntoRange.h"
#include "core/Json.h"
#include "net/Replies.h"
#include "net/ServerApiClient.h"
#include "profile/UserInfo.h"

namespace rovane {

template <class Reply>
Shared<HTTPResponseBase> ReadReply(std::string_view text) {
    Shared<Reply> reply = Json::Read<Shared<Reply>>(text);
    BringIntoRange(TypeFor<Shared<Reply>>::Get(), &reply);  // a broken service must not break the game
    return reply;
}

/// What a reply sets off. A function that takes a pointer is called without a reply, too.
template <class Reply>
class Reaction {
public:
    Reaction() = default;
    Reaction(void (*function)(ServerApiClient&, const Reply&))
        : act([function](ServerApiClient& client, const Shared<HTTPResponseBase>& reply) {
              if (reply) function(client, static_cast<const Reply&>(*reply));
          }) {}
    Reaction(void (*function)(ServerApiClient&, const Reply*))
        : act([function](ServerApiClient& client, const Shared<HTTPResponseBase>& reply) {
              function(client, static_cast<const Reply*>(reply.Get()));
          }) {}

    // Does nothing by default, so that the client can call it without a test.
    decltype(ServiceCall::act) act = [](ServerApiClient&, const Shared<HTTPResponseBase>&) {};
};

template <class Request, class Reply>
Shared<HttpRequest> ServerApiClient::Send(const RequestKind<Request, Reply>& kind,
                                          std::type_identity_t<Request> request,
                                          std::type_identity_t<Reaction<Reply>> reaction, Way::Set ways) {
    // A first request goes out without these, as they come only with a login; in others the
    // caller's values are overwritten.
    if (!kind.isFirst) {
        request.GID = UserInfo->GID;
        request.AccessToken = UserInfo->AccessToken;
    }
    // Without a reader Post neither awaits an answer nor repeats the request.
    return Post(
        {kind.name, request, ways, kind.isFirst, kind.isUnread ? nullptr : &ReadReply<Reply>, reaction.act},
        Json::Write(request));
}

}  // namespace rovane

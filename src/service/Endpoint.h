#pragma once

#include <span>
#include <string>
#include <string_view>

#include "core/Json.h"
#include "service/Conversation.h"

namespace rovane {

/// A row of the table of endpoints.
struct Endpoint {
    std::string_view name;
    Section::Set sections;  // in every reply, that of a refusal too: so the game corrects itself
    bool isUnread;          // the game does not look at the reply
    Service::Reply (*answer)(Conversation&, std::string_view request);
};

std::span<const Endpoint> AllEndpoints();
/// None for a name that is no endpoint.
const Endpoint* FindEndpoint(std::string_view name);

template <class Owner, class Request, class Reply, std::string (*handler)(Owner&, const Request&, Reply&)>
Service::Reply AnswerWith(Conversation& conversation, std::string_view text) {
    const Request request = Json::Read<Request>(text);
    Reply reply;
    return conversation.Carry(request, {TypeFor<Reply>::Get(), &reply, reply},
                              [&](Owner& owner) { return handler(owner, request, reply); });
}

template <auto handler>
struct Answerer;
template <class Owner, class Request, class Reply, std::string (*handler)(Owner&, const Request&, Reply&)>
struct Answerer<handler> {
    static constexpr auto answer = &AnswerWith<Owner, Request, Reply, handler>;
};

/// A handler gets the account (before the login: the conversation), the request and the reply to fill. It
/// answers the key of its refusal, or an empty text.
template <auto handler>
constexpr Endpoint Row(std::string_view name, Section::Set sections = Section::None, bool isUnread = false) {
    return {name, sections, isUnread, Answerer<handler>::answer};
}

}  // namespace rovane

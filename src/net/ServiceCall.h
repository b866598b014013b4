#pragma once

#include <string_view>

#include "core/IntoRange.h"
#include "core/Json.h"
#include "profile/messages/HTTPMessage.h"

namespace rovane {

class ServerApiClient;

/// A row of the table of endpoints: how a reply is judged, and what it does.
struct ServiceCall {
    enum class Loading { None, Shown, AsAsked };  // every reply closes the popup of the last two

    enum class Check {
        /// The client takes over the sections that come with the reply, also with a refusal: they correct
        /// what the player has done here already.
        Standard,
        /// The reply's function takes them over, since it compares first; those of a refusal are left.
        Own,
        OwnWithRefusals,  // the same, but the client takes over those of a refusal
    };

    struct Ways {
        Loading loading = Loading::None;
        Check check = Check::Standard;
        bool actsOnRefusal = false;
        void (*before)(ServerApiClient&, const HTTPResponseBase&) = nullptr;  // a success is taken over
        /// The game's start goes no further without this reply: one that cannot be read counts as none.
        bool isStart = false;
    };

    std::string_view name;
    Ways ways;
    Shared<HTTPResponseBase> (*read)(std::string_view text) = nullptr;  // none: nobody looks at the reply
    void (*act)(ServerApiClient&, const Shared<HTTPResponseBase>&) = nullptr;
};

const ServiceCall& FindServiceCall(std::string_view name);

template <class Reply>
Shared<HTTPResponseBase> ReadReply(std::string_view text) {
    Shared<Reply> reply = Json::Read<Shared<Reply>>(text);
    BringIntoRange(TypeFor<Shared<Reply>>::Get(), &reply);  // a broken service must not break the game
    return reply;
}

template <auto function>
struct ReplyOf;
template <class Reply, void (*function)(ServerApiClient&, const Reply&)>
struct ReplyOf<function> {
    using Type = Reply;
    static void Act(ServerApiClient& client, const Shared<HTTPResponseBase>& reply) {
        if (reply) function(client, static_cast<const Reply&>(*reply));
    }
};
template <class Reply, void (*function)(ServerApiClient&, const Reply*)>
struct ReplyOf<function> {
    using Type = Reply;
    static void Act(ServerApiClient& client, const Shared<HTTPResponseBase>& reply) {
        function(client, static_cast<const Reply*>(reply.Get()));
    }
};

/// `function` gets the reply as the record that it names. One that takes a pointer is called without a
/// reply, too.
template <auto function>
constexpr ServiceCall Row(std::string_view name, ServiceCall::Ways ways = {}) {
    return {name, ways, &ReadReply<typename ReplyOf<function>::Type>, &ReplyOf<function>::Act};
}

}  // namespace rovane

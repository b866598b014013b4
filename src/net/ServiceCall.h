#pragma once

#include <functional>
#include <string_view>

#include "profile/messages/HTTPMessage.h"

namespace rovane {

class ServerApiClient;

/// How a request goes out, and its reply comes in. Sums of these.
namespace Way {
using Set = unsigned;
constexpr Set
    /// The loading popup covers the screen until the reply is there.
    Covered = 1,
    /// The reply closes that popup, whoever has opened it.
    Uncovers = 2,
    /// A refusal leaves the player's sections as they are, and the game asks for them at once. Else they are
    /// taken over with a refusal, too: they correct what the player has done here already.
    Own = 4,
    /// They are taken over, but whoever is out of step hears of it.
    OwnSuccess = 8,
    /// The reply's function hears of refusals, too.
    HearsRefusals = 16,
    /// It takes over the player's sections itself, since it compares first.
    Compares = 32,
    /// Nobody has done anything for it: without an answer it waits for the next occasion, and nobody is told.
    Unasked = 64;

/// For requests that leave it to their callers.
constexpr Set Covering(bool showLoading) {
    return showLoading ? Covered : Uncovers;
}
}  // namespace Way

/// A request that has been sent.
struct ServiceCall {
    std::string_view name;
    HTTPRequestBase sender;
    Way::Set ways = 0;
    bool isFirst = false;  // the game's start goes no further without its reply
    Shared<HTTPResponseBase> (*read)(std::string_view text) = nullptr;  // none: nobody looks at the reply
    std::function<void(ServerApiClient&, const Shared<HTTPResponseBase>&)> act;
};

}  // namespace rovane

#pragma once

#include <string_view>

#include "core/Class.h"

namespace rovane {

struct UserInfo;

ENUM(HTTP_ERROR_CODE, OK = 1, FAIL, INVALID_TOKEN, FAIL_SYNC_USER_INFO, FAIL_UPDATE_DB)

/// Declared for requests, without members.
ENUM(HTTP_REQUEST_CODE)

/// What travels beside the records, in headers of HTTP. A game or a service may lack either.
namespace HttpHeader {
/// Random, and the same each time that a request is sent: whatever happens on the way, it counts once. All
/// logins of a run share one.
constexpr const char* Number = "Request-Number";
/// The numbers of all whose answers the game still waits for: the service must not forget them.
constexpr const char* Awaited = "Requests-Awaited";
/// How many states the account has had. Replies overtake each other; this says which is newer. Where it is
/// missing, somebody else has answered: a hotel's or a train's page to sign in.
constexpr const char* State = "Account-State";
}  // namespace HttpHeader

/// The status when the service could not write down what was asked: nothing has happened, and it can be sent
/// again.
constexpr int HttpNotKept = 507;

/// What every request to the service carries. Those before the login leave it empty.
struct HTTPRequestBase {
    std::string GID;
    std::string AccessToken;

    static void Describe(Class<HTTPRequestBase>& c);
};

/// What every reply carries.
struct HTTPResponseBase {
    HTTP_ERROR_CODE ErrorCode = HTTP_ERROR_CODE(0);
    std::string ErrorMsg;    // the key of what to show; after a scouting, the new map's id
    Shared<UserInfo> uInfo;  // the sections that changed
    std::int64_t state = 0;  // of the account, from the header; 0: unknown

    static void Describe(Class<HTTPResponseBase>& c);
};

/// One of those in Requests.h.
template <class Request, class Reply>
struct RequestKind {
    std::string_view name;
    bool isFirst = false;   // comes before there is an account
    bool isUnread = false;  // the game does not look at the reply
};

}  // namespace rovane

#pragma once

#include "core/Json.h"
#include "net/ServerApiClient.h"
#include "net/ServiceCall.h"
#include "profile/UserInfo.h"

namespace rovane {

template <class Request>
Shared<HttpRequest> ServerApiClient::Send(std::string_view endpoint, Request request, bool showLoading) {
    request.GID = UserInfo->GID;
    request.AccessToken = UserInfo->AccessToken;
    return Post(FindServiceCall(endpoint), request, Json::Write(request), showLoading);
}

}  // namespace rovane

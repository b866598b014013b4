#pragma once

#include "core/Json.h"
#include "net/ServerApiClient.h"
#include "net/ServiceCall.h"
#include "profile/UserInfo.h"

namespace rovane {

template <class Request>
void ServerApiClient::Send(std::string_view endpoint, Request request, bool showLoading) {
    request.GID = UserInfo->GID;
    request.AccessToken = UserInfo->AccessToken;
    Post(FindServiceCall(endpoint), request, Json::Write(request), showLoading);
}

}  // namespace rovane

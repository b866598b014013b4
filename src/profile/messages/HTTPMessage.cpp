/*
 * Lists the fields that all requests and replies share; `state` is left out because it comes from
 * a header.
 */
#include "profile/messages/HTTPMessage.h"

#include "profile/UserInfo.h"

namespace rovane {

void HTTPRequestBase::Describe(Class<HTTPRequestBase>& c) {
    FIELD(GID).NullWhenEmpty();
    FIELD(AccessToken).NullWhenEmpty();
}

void HTTPResponseBase::Describe(Class<HTTPResponseBase>& c) {
    FIELD(ErrorCode);
    FIELD(ErrorMsg).NullWhenEmpty();
    FIELD(uInfo);
}

}  // namespace rovane

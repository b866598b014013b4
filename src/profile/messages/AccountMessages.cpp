/*
 * Registers the fields of the messages for starting the game, signing in, naming the player,
 * reporting progress and asking for sections. Each description takes in its base class first and
 * then adds its own members, whose spelling is the registered name.
 */
#include "profile/messages/AccountMessages.h"

#include "data/player/MailData.h"
#include "profile/UserInfo.h"

namespace rovane {

void HTTPStartGameRequest::Describe(Class<HTTPStartGameRequest>& c) {
    c.Base<HTTPRequestBase>();
    FIELD(Platform).NullWhenEmpty();
    FIELD(GameVer).NullWhenEmpty();
}

void HTTPStartGameResponse::Describe(Class<HTTPStartGameResponse>& c) {
    c.Base<HTTPResponseBase>();
    FIELD(ConfigURL).NullWhenEmpty();
    FIELD(ResourceURL).NullWhenEmpty();
    FIELD(LastestVer).NullWhenEmpty();
    FIELD(UpdateURL).NullWhenEmpty();
    FIELD(ShowLoadingForm);
}

void HTTPLoginRequest::Describe(Class<HTTPLoginRequest>& c) {
    c.Base<HTTPRequestBase>();
    FIELD(LoginType);
    // Unlike most texts here, the ids and the address are not marked NullWhenEmpty, so those that
    // the login type does not use stay empty texts.
    FIELD(DeviceID);
    FIELD(GoogleID);
    FIELD(AppleID);
    FIELD(Email);
}

void HTTPLoginResponse::Describe(Class<HTTPLoginResponse>& c) {
    c.Base<HTTPResponseBase>();
    FIELD(AccessToken).NullWhenEmpty();
    FIELD(GID).NullWhenEmpty();
    FIELD(IsNewUser);
    FIELD(BulletinMessages);
}

void HTTPAssignNameRequest::Describe(Class<HTTPAssignNameRequest>& c) {
    c.Base<HTTPRequestBase>();
    FIELD(DisplayName).NullWhenEmpty();
}

void HTTPUpdateTutRequest::Describe(Class<HTTPUpdateTutRequest>& c) {
    c.Base<HTTPRequestBase>();
    FIELD(TutStep).NullWhenEmpty();
}

void HTTPRequestGetUserInfo::Describe(Class<HTTPRequestGetUserInfo>& c) {
    c.Base<HTTPRequestBase>();
    // Holds keys as in Section::List, such as "mail"; Section::Find gives None for unknown ones.
    FIELD(ListProps);
}

}  // namespace rovane

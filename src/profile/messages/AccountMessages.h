#pragma once

#include "profile/messages/HTTPMessage.h"

namespace rovane {

struct BulletinMessage;

ENUM(LoginType, NONE, DEVICE_ID, GOOGLE, APPLE)

struct HTTPStartGameRequest : HTTPRequestBase {
    std::string Platform;
    std::string GameVer;

    static void Describe(Class<HTTPStartGameRequest>& c);
};

struct HTTPStartGameResponse : HTTPResponseBase {
    std::string ConfigURL;    // where the tables are ...
    std::string ResourceURL;  // ... and all other packs
    std::string LastestVer;
    std::string UpdateURL;
    bool ShowLoadingForm = false;

    static void Describe(Class<HTTPStartGameResponse>& c);
};

struct HTTPLoginRequest : HTTPRequestBase {
    rovane::LoginType LoginType = rovane::LoginType::NONE;
    std::string DeviceID;
    std::string GoogleID;
    std::string AppleID;
    std::string Email;

    static void Describe(Class<HTTPLoginRequest>& c);
};

struct HTTPLoginResponse : HTTPResponseBase {
    std::string AccessToken;
    std::string GID;
    bool IsNewUser = false;
    List<BulletinMessage> BulletinMessages;

    static void Describe(Class<HTTPLoginResponse>& c);
};

struct HTTPAssignNameRequest : HTTPRequestBase {
    std::string DisplayName;

    static void Describe(Class<HTTPAssignNameRequest>& c);
};

/// The tutorial step reached; for two other endpoints the log of the account or of the day.
struct HTTPUpdateTutRequest : HTTPRequestBase {
    std::string TutStep;

    static void Describe(Class<HTTPUpdateTutRequest>& c);
};

struct HTTPRequestGetUserInfo : HTTPRequestBase {
    List<std::string> ListProps;  // names of the sections

    static void Describe(Class<HTTPRequestGetUserInfo>& c);
};

}  // namespace rovane

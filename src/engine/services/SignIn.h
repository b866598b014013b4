#pragma once

#include <string>

#include "core/Shared.h"
#include "engine/services/PlatformAnswer.h"

/// Who plays: the device's own id, and an account of the platform's games service.
namespace rovane::SignIn {

/// Awaitable. Success alone does not mean `IsSignedIn`.
class LoginAnswer : public PlatformAnswer {
public:
    std::string error;  // "": success
};

std::string DeviceId();
Shared<LoginAnswer> GamesLogin();

bool IsSignedIn();
// Of the signed-in account.
std::string GetId();
std::string GetEmail();
std::string GetName();

}  // namespace rovane::SignIn

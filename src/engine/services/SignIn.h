#pragma once

#include <string>

#include "core/Shared.h"

/// Who plays: the device's own id, and an account of the platform's games service.
namespace rovane::SignIn {

/// Awaitable. Success alone does not mean `IsSignedIn`.
class LoginAnswer {
public:
    bool IsDone() const { return isDone; }
    bool IsSuccess() const { return isDone && error.empty(); }
    std::string error;

private:
    friend class SignInService;
    bool isDone = false;
};

std::string DeviceId();
Shared<LoginAnswer> GamesLogin();

bool IsSignedIn();
std::string GetId();
std::string GetEmail();
std::string GetName();

}  // namespace rovane::SignIn

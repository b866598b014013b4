#pragma once

#include <string>
#include <string_view>

#include "core/DateTime.h"
#include "service/Database.h"

namespace rovane {

/// Who has an account, and how he proves it. Neither tokens nor what signs a player in stand in the file,
/// only their digests.
class Accounts {
public:
    explicit Accounts(const std::string& file);

    /// `kind`: what sort of identity it is. 0: nobody has that one.
    std::int64_t Find(std::string_view kind, std::string_view identity);
    bool HasIdentity(std::int64_t account, std::string_view kind);
    void Link(std::int64_t account, std::string_view kind, std::string_view identity);
    std::int64_t Create();
    DateTime GetLastLogin(std::int64_t account);

    /// The same for the same device and number; without a number always another.
    static std::string MakeToken(std::string_view device, std::string_view number);
    /// He has signed in with that one; the one before is no longer valid.
    void SetToken(std::int64_t account, std::string_view token);
    bool IsToken(std::int64_t account, std::string_view token);
    void ForgetTokens();

    Database database;
};

}  // namespace rovane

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

    /// A new one; that before is no longer valid.
    std::string GiveToken(std::int64_t account);
    bool IsToken(std::int64_t account, std::string_view token);
    void ForgetTokens();

    Database database;
};

}  // namespace rovane

#pragma once

#include <string>
#include <string_view>

#include "core/DateTime.h"
#include "core/Dict.h"
#include "core/Enum.h"
#include "core/Shared.h"
#include "engine/services/PlatformAnswer.h"

/// Settings that the makers of the game change from afar.
namespace rovane::RemoteConfig {

ENUM(Outcome, Completed, Canceled, Failed)
ENUM(Status, Success, Throttled, Error, Unexplained, Pending)

/// Awaitable; the values hold once it is done.
class Fetching : public PlatformAnswer {
public:
    Outcome outcome = Outcome::Completed;
    Status status = Status::Success;
    DateTime time;  // of the last fetch that succeeded
    DateTime throttledUntil;
};

void SetDefaults(const Dict<std::string>& values);
/// Values younger than `cacheSeconds` are not fetched again.
Shared<Fetching> Fetch(float cacheSeconds);
/// Makes the fetched values the ones that `GetText` answers with.
void Activate();
std::string GetText(std::string_view key);  // "" for an unknown key

}  // namespace rovane::RemoteConfig

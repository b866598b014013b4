#pragma once

#include <string_view>

#include "core/Enum.h"
#include "core/Shared.h"

/// Videos that the player watches for a reward.
namespace rovane::Adverts {

ENUM(Result, Failed, Skipped, Finished)

/// Awaitable; `result` holds once it is done.
class Showing {
public:
    bool IsDone() const { return isDone; }
    Result result = Result::Failed;

private:
    friend class AdvertService;
    bool isDone = false;
};

bool IsReady(std::string_view placement);
/// One that is not ready fails.
Shared<Showing> Show(std::string_view placement);

}  // namespace rovane::Adverts

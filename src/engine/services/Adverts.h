#pragma once

#include <string_view>

#include "core/Enum.h"
#include "core/Shared.h"
#include "engine/services/PlatformAnswer.h"

/// Videos that the player watches for a reward.
namespace rovane::Adverts {

ENUM(Result, Failed, Skipped, Finished)

/// Awaitable; `result` holds once it is done.
class Showing : public PlatformAnswer {
public:
    Result result = Result::Failed;
};

bool IsReady(std::string_view placement);
/// One that is not ready fails.
Shared<Showing> Show(std::string_view placement);
bool IsShown();

}  // namespace rovane::Adverts

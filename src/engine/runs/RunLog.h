#pragma once

#include <string>
#include <vector>

#include "core/Log.h"

namespace rovane {

/// Passes the log on to stderr and keeps the errors that a run did not allow.
class RunLog final : public Log::Listener {
public:
    void OnLog(Log::Level level, std::string_view message) override;
    void Allow(std::string part) { allowed.push_back(std::move(part)); }
    /// The first error since the last call, or "".
    std::string TakeError();

private:
    std::vector<std::string> allowed;
    std::string error;
};

}  // namespace rovane

/*
 * Prints each log message and holds on to the first error that contains none of the allowed parts,
 * until TakeError hands it out and makes room for another.
 */
#include "engine/runs/RunLog.h"

#include <algorithm>
#include <utility>

namespace rovane {

void RunLog::OnLog(Log::Level level, std::string_view message) {
    Log::Print(level, message);
    const auto isIn = [message](const std::string& part) { return message.find(part) != message.npos; };
    if (level == Log::Level::Error && error.empty() && std::ranges::none_of(allowed, isIn)) error = message;
}

std::string RunLog::TakeError() {
    return std::exchange(error, "");
}

}  // namespace rovane

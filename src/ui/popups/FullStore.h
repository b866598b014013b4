#pragma once

#include <cstdint>
#include <string>

namespace rovane {

/// Before food comes in: how much of it finds room, and what becomes of the rest, which is the key of a text.
/// Empty: there is room for all of it.
std::string TellFullStore(std::int64_t food, const char* rest);

}  // namespace rovane

#pragma once

#include <compare>
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

namespace rovane {

/// Ticks of 100 ns since the start of year 1, always UTC. The minimum means none.
struct DateTime {
    std::int64_t ticks = 0;

    static std::optional<DateTime> Parse(std::string_view text);  // ISO 8601 or month/day/year
    static DateTime At(int year, int month, int day, int hour = 0, int minute = 0, int second = 0);
    std::string ToText() const;  // MM/dd/yyyy HH:mm:ss

    auto operator<=>(const DateTime&) const = default;
};

}  // namespace rovane

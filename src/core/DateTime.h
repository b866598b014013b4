#pragma once

#include <compare>
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

namespace rovane {

/// A length of time in ticks of 100 ns. Sums that would not fit stay at the longest span.
struct TimeSpan {
    std::int64_t ticks = 0;

    static TimeSpan FromDays(double days);
    static TimeSpan FromHours(double hours);
    static TimeSpan FromMinutes(double minutes);
    static TimeSpan FromSeconds(double seconds);

    // Whole parts, as a clock shows them; below zero in negative spans.
    int Days() const;
    int Hours() const;    // -23 to 23
    int Minutes() const;  // -59 to 59
    int Seconds() const;

    // The whole span in one unit.
    double TotalHours() const;
    double TotalMinutes() const;
    double TotalSeconds() const;

    auto operator<=>(const TimeSpan&) const = default;
};

/// Ticks of 100 ns since the start of year 1, always UTC. The minimum means none.
struct DateTime {
    std::int64_t ticks = 0;

    static std::optional<DateTime> Parse(std::string_view text);  // ISO 8601 or month/day/year
    static DateTime At(int year, int month, int day, int hour = 0, int minute = 0, int second = 0);
    static DateTime Latest();    // the last tick of year 9999; later sums stay there
    std::string ToText() const;  // MM/dd/yyyy HH:mm:ss
    DateTime Date() const;       // the day's beginning
    TimeSpan TimeOfDay() const;

    auto operator<=>(const DateTime&) const = default;
};

TimeSpan operator+(TimeSpan a, TimeSpan b);
TimeSpan operator-(TimeSpan a, TimeSpan b);
TimeSpan operator-(TimeSpan span);
TimeSpan operator-(DateTime a, DateTime b);
DateTime operator+(DateTime date, TimeSpan span);
DateTime operator-(DateTime date, TimeSpan span);
inline DateTime& operator+=(DateTime& date, TimeSpan span) {
    return date = date + span;
}
inline DateTime& operator-=(DateTime& date, TimeSpan span) {
    return date = date - span;
}

}  // namespace rovane

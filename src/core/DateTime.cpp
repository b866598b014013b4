/*
 * Turns calendar dates and texts into one count of ticks and back, and does arithmetic on it that
 * stops at limits instead of overflowing. Parse eats its text from the front with the Take
 * helpers, checks the date and builds the result through At and DaysFromDate; ToText goes the
 * other way through DateFromDays. Sums of spans stop at the 64-bit limits, and a date plus or
 * minus a span is held between tick 0 and the last tick of year 9999.
 */
#include "core/DateTime.h"

#include <cstdio>

#include "core/Numbers.h"

namespace rovane {

namespace {

constexpr std::int64_t TicksPerSecond = 10'000'000;
constexpr std::int64_t SecondsPerDay = 86'400;
constexpr std::int64_t TicksPerDay = TicksPerSecond * SecondsPerDay;

// A sum can only overflow when both numbers have the same sign, so the sign of b alone tells which
// limit was passed.
std::int64_t Add(std::int64_t a, std::int64_t b) {
    std::int64_t sum;
    if (!__builtin_add_overflow(a, b, &sum)) return sum;
    return b > 0 ? INT64_MAX : INT64_MIN;
}

// Days since 1 January of year 1 in the Gregorian calendar, and back.
std::int64_t DaysFromDate(std::int64_t year, int month, int day) {
    // Years are counted from March here, so that a leap day is the last day of its year; January
    // and February belong to the year before. 1 January of year 1 thus has year 0 and inYear 306,
    // and taking off 306 at the end gives day 0.
    year -= month <= 2;
    const std::int64_t era = year / 400, inEra = year - era * 400;
    // With March as month 0, (153 * month + 2) / 5 is the number of days before a month: 0, 31,
    // 61, 92 and so on.
    const std::int64_t inYear = (153 * (month + (month > 2 ? -3 : 9)) + 2) / 5 + day - 1;
    return era * 146'097 + inEra * 365 + inEra / 4 - inEra / 100 + inYear - 306;
}

void DateFromDays(std::int64_t days, int& year, int& month, int& day) {
    days += 306;
    const std::int64_t era = days / 146'097, inEra = days - era * 146'097;
    // Takes the leap days out before dividing by 365. The last term matters for one day only, the
    // final one of the 400 years: 146,096 would otherwise give year 400 instead of 399.
    const std::int64_t yearInEra = (inEra - inEra / 1460 + inEra / 36'524 - inEra / 146'096) / 365;
    const std::int64_t inYear = inEra - (365 * yearInEra + yearInEra / 4 - yearInEra / 100);
    const std::int64_t shifted = (5 * inYear + 2) / 153;
    day = int(inYear - (153 * shifted + 2) / 5 + 1);
    month = int(shifted < 10 ? shifted + 3 : shifted - 9);
    year = int(yearInEra + era * 400 + (month <= 2));
}

bool IsDate(int year, int month, int day) {
    if (year < 1 || year > 9999 || month < 1 || month > 12 || day < 1) return false;
    // The length of a month is the distance between its first day and that of the next, 29 for
    // February 2024. December has to look into the next year.
    return DaysFromDate(month == 12 ? year + 1 : year, month == 12 ? 1 : month + 1, 1) -
               DaysFromDate(year, month, 1) >=
           day;
}

/// Eats the digits at the start of `text`.
std::optional<int> TakeNumber(std::string_view& text, std::size_t most) {
    // The limit on digits, 2 or 4 in the calls here, also keeps the number from overflowing.
    // Without a digit the text stays as it was.
    int number = 0;
    std::size_t length = 0;
    for (; length < most && length < text.size() && text[length] >= '0' && text[length] <= '9'; ++length)
        number = number * 10 + (text[length] - '0');
    text.remove_prefix(length);
    return length ? std::optional<int>(number) : std::nullopt;
}

bool Take(std::string_view& text, char wanted) {
    if (text.empty() || text.front() != wanted) return false;
    text.remove_prefix(1);
    return true;
}

/// ":mm[:ss[.fraction]]" after an hour; the ticks within the day.
std::optional<std::int64_t> TakeTime(std::string_view& text) {
    const std::optional<int> hour = TakeNumber(text, 2);
    if (!hour || !Take(text, ':')) return {};
    const std::optional<int> minute = TakeNumber(text, 2);
    if (!minute) return {};
    int second = 0;
    std::int64_t fraction = 0;
    if (Take(text, ':')) {
        const std::optional<int> number = TakeNumber(text, 2);
        if (!number) return {};
        second = *number;
        if (Take(text, '.')) {
            // The first digit is worth a tenth of a second, 1,000,000 ticks, and the next a tenth
            // of that, so ".25" adds 2,500,000. After seven digits the unit is 0: further digits
            // are eaten but add nothing.
            std::int64_t unit = TicksPerSecond / 10;
            for (; !text.empty() && text.front() >= '0' && text.front() <= '9';
                 text.remove_prefix(1), unit /= 10)
                fraction += (text.front() - '0') * unit;
        }
    }
    // Two digits can be as great as 99, so the ranges are checked here; 24:00 and a second of 60
    // are refused.
    if (*hour > 23 || *minute > 59 || second > 59) return {};
    return ((*hour * 60 + *minute) * 60 + second) * TicksPerSecond + fraction;
}

}  // namespace

// Checks nothing, so the caller must bring a real date: Parse asks IsDate first. Latest needs this
// freedom, as it passes year 10,000.
DateTime DateTime::At(int year, int month, int day, int hour, int minute, int second) {
    const std::int64_t seconds =
        DaysFromDate(year, month, day) * SecondsPerDay + (hour * 60 + minute) * 60 + second;
    return {seconds * TicksPerSecond};
}

std::optional<DateTime> DateTime::Parse(std::string_view text) {
    while (!text.empty() && text.front() == ' ') text.remove_prefix(1);
    while (!text.empty() && text.back() == ' ') text.remove_suffix(1);

    const std::optional<int> first = TakeNumber(text, 4);
    if (!first) return {};
    const char separator = text.empty() ? '\0' : text.front();
    if (separator != '-' && separator != '/') return {};
    text.remove_prefix(1);
    const std::optional<int> second = TakeNumber(text, 2);
    if (!second || !Take(text, separator)) return {};
    const std::optional<int> third = TakeNumber(text, 4);
    if (!third) return {};

    // A dash means that the year comes first. With slashes only a first number above 31 is a year:
    // "2024/3/5" and "3/5/2024" are both 5 March, while "13/5/2024" has month 13 and fails in
    // IsDate.
    const bool yearFirst = *first > 31 || separator == '-';
    const int year = yearFirst ? *first : *third;
    const int month = yearFirst ? *second : *first;
    const int day = yearFirst ? *third : *second;
    if (!IsDate(year, month, day)) return {};

    DateTime result = At(year, month, day);
    if (text.empty()) return result;
    if (!Take(text, 'T') && !Take(text, ' ')) return {};
    const std::optional<std::int64_t> time = TakeTime(text);
    if (!time) return {};
    result.ticks += *time;

    // A time without a zone counts as UTC, just like one with Z.
    if (text.empty() || text == "Z") return result;
    const bool isAhead = text.front() == '+';
    if (!isAhead && text.front() != '-') return {};
    text.remove_prefix(1);
    // The shift has the form of a time of day, so "+07:00" is read and "+0700" is refused for want
    // of a colon.
    const std::optional<std::int64_t> shift = TakeTime(text);
    if (!shift || !text.empty()) return {};
    // A clock ahead of UTC shows a later time, so its shift is taken off: 12:00+07:00 is 05:00 in
    // UTC.
    result.ticks += isAhead ? -*shift : *shift;
    return result;
}

std::string DateTime::ToText() const {
    const std::int64_t seconds = ticks / TicksPerSecond;
    int year, month, day;
    DateFromDays(seconds / SecondsPerDay, year, month, day);
    const int inDay = int(seconds % SecondsPerDay);
    char text[80];  // as long as six full ints, or the optimised build warns
    std::snprintf(text, sizeof text, "%02d/%02d/%04d %02d:%02d:%02d", month, day, year, inDay / 3600,
                  inDay / 60 % 60, inDay % 60);
    return text;
}

DateTime DateTime::Latest() {
    return {At(10'000, 1, 1).ticks - 1};
}

DateTime DateTime::Date() const {
    // Tick 0 is a midnight, so the remainder of a whole day is the time since the last one.
    return {ticks - ticks % TicksPerDay};
}

TimeSpan DateTime::TimeOfDay() const {
    return {ticks % TicksPerDay};
}

TimeSpan TimeSpan::FromDays(double days) {
    return FromSeconds(days * double(SecondsPerDay));
}
TimeSpan TimeSpan::FromHours(double hours) {
    return FromSeconds(hours * 3600);
}
TimeSpan TimeSpan::FromMinutes(double minutes) {
    return FromSeconds(minutes * 60);
}
TimeSpan TimeSpan::FromSeconds(double seconds) {
    return {TruncateToLong(seconds * double(TicksPerSecond))};
}

// Division and remainder both round towards zero, so the parts of a negative span share its sign:
// -90 minutes gives -1 hour and -30 minutes.
int TimeSpan::Days() const {
    return int(ticks / TicksPerDay);
}
int TimeSpan::Hours() const {
    return int(ticks / (3600 * TicksPerSecond) % 24);
}
int TimeSpan::Minutes() const {
    return int(ticks / (60 * TicksPerSecond) % 60);
}
int TimeSpan::Seconds() const {
    return int(ticks / TicksPerSecond % 60);
}

double TimeSpan::TotalHours() const {
    return double(ticks) / double(3600 * TicksPerSecond);
}
double TimeSpan::TotalMinutes() const {
    return double(ticks) / double(60 * TicksPerSecond);
}
double TimeSpan::TotalSeconds() const {
    return double(ticks) / double(TicksPerSecond);
}

TimeSpan operator+(TimeSpan a, TimeSpan b) {
    return {Add(a.ticks, b.ticks)};
}
TimeSpan operator-(TimeSpan span) {
    // The least 64-bit number has no positive counterpart, so the greatest one stands in for it.
    return {span.ticks == INT64_MIN ? INT64_MAX : -span.ticks};
}
TimeSpan operator-(TimeSpan a, TimeSpan b) {
    return a + -b;
}
TimeSpan operator-(DateTime a, DateTime b) {
    return TimeSpan{a.ticks} - TimeSpan{b.ticks};
}

DateTime operator+(DateTime date, TimeSpan span) {
    static const std::int64_t latest = DateTime::Latest().ticks;
    const std::int64_t sum = Add(date.ticks, span.ticks);
    return {sum < 0 ? 0 : sum > latest ? latest : sum};
}
DateTime operator-(DateTime date, TimeSpan span) {
    return date + -span;
}

}  // namespace rovane

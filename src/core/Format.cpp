/*
 * Fills the numbered places of a text with values. FormatValues finds the braces and hands the
 * part after the colon to AppendTo, which puts texts in unchanged and splits numbers into decimal
 * digits. Append rounds these digits and sets the point, so integers and fractions share one way
 * of rounding; only fractions without a format go straight through to_chars.
 */
#include "core/Format.h"

#include <charconv>
#include <cmath>

namespace rovane {

namespace {

/// Digits of a number and where the point stands: 0.012 is "12" at -1.
struct Decimal {
    bool isNegative = false;
    char digits[24];
    int count = 0;
    int point = 0;
};

Decimal Split(std::int64_t number) {
    Decimal result;
    result.isNegative = number < 0;
    // Negated as unsigned, because the least 64-bit number would overflow as a signed one.
    const std::uint64_t size = result.isNegative ? 0 - std::uint64_t(number) : std::uint64_t(number);
    result.count = int(std::to_chars(result.digits, std::end(result.digits), size).ptr - result.digits);
    result.point = result.count;
    return result;
}

Decimal Split(double number, int significant) {
    char text[40];  // d.dddde+xx
    // The scientific form gives just the wanted count of digits: 12.5 with seven becomes
    // 1.250000e+01, stored as "1250000" with the point at 2.
    const char* end =
        std::to_chars(text, std::end(text), std::abs(number), std::chars_format::scientific, significant - 1)
            .ptr;
    Decimal result;
    result.isNegative = number < 0;
    const char* from = text;
    for (; *from != 'e'; ++from)
        if (*from != '.') result.digits[result.count++] = *from;
    // from_chars accepts a minus but no plus, so a plus is skipped together with the 'e'.
    from += from[1] == '+' ? 2 : 1;
    std::from_chars(from, end, result.point);
    ++result.point;
    return result;
}

/// Midpoints go away from zero.
void Append(std::string& out, Decimal number, int wholeDigits, int decimals) {
    // The count of digits before the cut. For 0.96 with one decimal it is 1: the 6 rounds up, the
    // 9 turns to 0, and a new 1 in front moves the point, which gives 1.0.
    const int kept = number.point + decimals;
    // Below zero the first digit lies too far behind the cut to round up. At zero it still can:
    // 0.06 with one decimal becomes 0.1.
    if (kept < 0) {
        number.count = 0;
    } else if (kept < number.count) {
        const bool goesUp = number.digits[kept] >= '5';
        number.count = kept;
        int at = kept - 1;
        for (; goesUp && at >= 0; --at) {
            if (number.digits[at] != '9') {
                ++number.digits[at];
                break;
            }
            number.digits[at] = '0';
        }
        if (goesUp && at < 0) {
            for (int i = number.count; i > 0; --i) number.digits[i] = number.digits[i - 1];
            number.digits[0] = '1';
            ++number.count;
            ++number.point;
        }
    }
    // Looked at after rounding, so that -0.04 with one decimal gives "0.0" without a minus.
    bool isZero = true;
    for (int i = 0; i < number.count; ++i) isZero &= number.digits[i] == '0';
    if (number.isNegative && !isZero) out += '-';

    // Places outside the stored digits read as 0, which fills up both the front and the end.
    const auto digit = [&](int at) { return at >= 0 && at < number.count ? number.digits[at] : '0'; };
    const int whole = number.point > wholeDigits ? number.point : wholeDigits;
    for (int i = whole; i > 0; --i) out += digit(number.point - i);
    if (decimals > 0) out += '.';
    for (int i = 0; i < decimals; ++i) out += digit(number.point + i);
}

struct NumberFormat {
    bool isGeneral = true;
    int wholeDigits = 1;
    int decimals = 0;
};

bool ReadFormat(std::string_view text, NumberFormat& format) {
    if (text.empty()) return true;
    format.isGeneral = false;
    // The count of zeros is the least count of whole digits; no decimals are kept, so 2.5 with
    // "00" gives "03".
    if (text.find_first_not_of('0') == text.npos) {
        format.wholeDigits = int(text.size());
        return text.size() <= 20;
    }
    if (text.front() != 'F' || text.size() > 2) return false;
    format.decimals = text.size() == 1 ? 2 : text[1] - '0';
    return format.decimals >= 0 && format.decimals <= 9;
}

}  // namespace

bool FormatValue::AppendTo(std::string& out, std::string_view text) const {
    NumberFormat format;
    if (kind == Kind::Text) return out += this->text, true;
    if (!ReadFormat(text, format)) return false;
    if (kind == Kind::Integer) return Append(out, Split(integer), format.wholeDigits, format.decimals), true;

    // A float is kept as a double, and more than seven digits would show its inexactness: 0.1f
    // would come out as 0.100000001490116.
    const int significant = kind == Kind::Float ? 7 : 15;
    // Must come before Split, which searches for an 'e' that infinity and not-a-number do not
    // have.
    if (!std::isfinite(number)) {
        out += std::isnan(number) ? "NaN" : number > 0 ? "Infinity" : "-Infinity";
    } else if (format.isGeneral) {
        char digits[40];
        const char* end = std::to_chars(digits, std::end(digits), number + 0.0,  // no "-0"
                                        std::chars_format::general, significant)
                              .ptr;
        for (const char* each = digits; each != end; ++each) out += *each == 'e' ? 'E' : *each;
    } else {
        Append(out, Split(number, significant), format.wholeDigits, format.decimals);
    }
    return true;
}

std::string FormatValues(std::string_view format, std::span<const FormatValue* const> values) {
    std::string out;
    out.reserve(format.size() + 16 * values.size());
    while (true) {
        const std::size_t open = format.find('{');
        out += format.substr(0, open);
        if (open == format.npos) return out;
        format.remove_prefix(open);

        std::size_t index = 0;
        const char* end = format.data() + format.size();
        const auto [after, error] = std::from_chars(format.data() + 1, end, index);
        // AppendTo adds nothing when it refuses a format, so a failed place can still be put out
        // as it was.
        if (error == std::errc() && index < values.size() && after != end &&
            (*after == '}' || *after == ':')) {
            const std::size_t close = format.find('}');
            const std::size_t from = std::size_t(after - format.data()) + (*after == ':');
            if (close != format.npos && values[index]->AppendTo(out, format.substr(from, close - from))) {
                format.remove_prefix(close + 1);
                continue;
            }
        }
        // Only the brace itself is passed over, so a good place behind it is still found: "{ {0}"
        // gets its value.
        out += '{';  // a broken one
        format.remove_prefix(1);
    }
}

}  // namespace rovane

/*
 * Holds independent helpers that compare, word time spans, build label rows and ids, and read
 * numbers from text. ParseVector3 and ParseVector4 leave the reading to ParseNumbers and turn its
 * failure into a zero vector, so their callers cannot tell the two apart.
 */
#include "core/GameUtils.h"

#include <cmath>

#include "core/CodeName.h"
#include "core/Texts.h"

namespace rovane::GameUtils {

bool IsNearlyEqual(float a, float b, float tolerance) {
    // The comparison is strict: with a tolerance of 0 not even equal numbers pass.
    return std::abs(a - b) < tolerance;
}

std::string FormatTimeSpan(TimeSpan span) {
    const struct {
        const char* key;
        int count;
    } parts[] = {{"TimeFormat_Ngay"_text, span.Days()},
                 {"TimeFormat_Gio"_text, span.Hours()},
                 {"TimeFormat_Phut"_text, span.Minutes()},
                 {"TimeFormat_Giay"_text, span.Seconds()}};
    std::string text;
    // Parts of zero or less are left out, so an empty or negative span gives an empty text.
    for (const auto& part : parts)
        if (part.count > 0) text += L(part.key, part.count);
    return text;
}

Color ColorFromBytes(int r, int g, int b, int a) {
    return {float(r) / 255, float(g) / 255, float(b) / 255, float(a) / 255};
}

List<Dict<std::string>> MakeLabelRows(const std::string& prefix, int count) {
    auto rows = List<Dict<std::string>>::Empty();
    for (int i = 0; i < count; ++i) {
        Dict<std::string> row;
        row.Set("label", prefix + std::to_string(i));
        rows.Add(row);
    }
    return rows;
}

std::string MakeShortId() {
    std::string id;
    for (int i = 0; i < 8; ++i) id += "0123456789abcdef"[Random::Int(0, 16)];
    return id + std::to_string(Random::Int(10, 100));
}

bool ParseNumbers(std::string_view text, float* numbers, int count) {
    if (text.size() < 2) return false;
    // Drops the first and the last character, whatever they are.
    text = text.substr(1, text.size() - 2);
    for (int i = 0; i < count; ++i) {
        const std::size_t comma = text.find(',');
        const std::optional<float> number = ParseNumber(text.substr(0, comma));
        // Numbers beyond the wanted count are ignored, but a missing one fails. Those read before
        // a failure are already stored, which is why the vector functions then return a new zero
        // instead of v.
        if (!number || (comma == text.npos && i + 1 < count)) return false;
        numbers[i] = *number;
        text.remove_prefix(comma == text.npos ? text.size() : comma + 1);
    }
    return true;
}

Vec3 ParseVector3(std::string_view text) {
    Vec3 v;
    // Counts on x, y and z lying in memory one after another.
    return ParseNumbers(text, &v.x, 3) ? v : Vec3(0);
}

Vec4 ParseVector4(std::string_view text) {
    Vec4 v;
    return ParseNumbers(text, &v.x, 4) ? v : Vec4(0);
}

std::string IncrementLastDigit(const std::string& text) {
    if (text.empty() || text.back() < '0' || text.back() > '9')
        throw std::invalid_argument("no digit at the end of '" + text + "'");
    return text.substr(0, text.size() - 1) + std::to_string(text.back() - '0' + 1);
}

int CompareByDistance(const PositionEntry& a, const PositionEntry& b, Vec3 point) {
    const float distanceA = Distance(point, a.Position), distanceB = Distance(point, b.Position);
    return distanceA > distanceB ? 1 : distanceA < distanceB ? -1 : 0;
}

}  // namespace rovane::GameUtils

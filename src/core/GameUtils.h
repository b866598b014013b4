#pragma once

#include <stdexcept>

#include "core/DateTime.h"
#include "core/Dict.h"
#include "core/Enum.h"
#include "core/List.h"
#include "core/Maths.h"
#include "core/Random.h"
#include "core/TextTools.h"

namespace rovane {

/// A point with a number, to be sorted by distance.
struct PositionEntry {
    int Id = 0;
    Vec3 Position{0};
};

/// Small jobs on texts, vectors and enumerations.
namespace GameUtils {

inline const Quat RotateLeft = Turn(90, Vec3(0, 0, 1));
inline const Quat RotateRight = Turn(-90, Vec3(0, 0, 1));
inline const Quat RotateUpsideDown = Turn(180, Vec3(0, 0, 1));

bool IsNearlyEqual(float a, float b, float tolerance);
std::string FormatTimeSpan(TimeSpan span);  // the parts above zero in the player's language
Color ColorFromBytes(int r, int g, int b, int a);
/// A row {"label": prefix + number} for each number from 0.
List<Dict<std::string>> MakeLabelRows(const std::string& prefix, int count);
std::string MakeShortId();  // 10 characters

/// "(1.5, 2, -3)", as positions stand in records. False when fewer numbers stand there, or something else.
bool ParseNumbers(std::string_view text, float* numbers, int count);
// The same; zero for anything else.
Vec3 ParseVector3(std::string_view text);
Vec4 ParseVector4(std::string_view text);

/// "Level9" gives "Level10". Throws std::invalid_argument when no digit stands at the end.
std::string IncrementLastDigit(const std::string& text);
int CompareByDistance(const PositionEntry& a, const PositionEntry& b, Vec3 point);  // the nearer first

template <class E>
E MaxEnumValue() {
    int greatest = INT32_MIN;
    for (const E value : ValuesOf<E>()) greatest = int(value) > greatest ? int(value) : greatest;
    return E(greatest);
}

/// Whatever the case of its letters. Throws std::invalid_argument for an unknown name.
template <class E>
E ParseEnum(std::string_view name) {
    for (const EnumInfo::Member& member : EnumOf<E>().Members())
        if (ToLower(member.name) == ToLower(name)) return E(member.value);
    throw std::invalid_argument(EnumOf<E>().Name() + " has no member '" + std::string(name) + "'");
}

template <class E>
E RandomEnumValue() {
    const std::vector<E> values = ValuesOf<E>();
    return values.at(std::size_t(Random::Int(0, int(values.size()))));
}

}  // namespace GameUtils

}  // namespace rovane

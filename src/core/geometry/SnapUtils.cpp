/*
 * Reads colours, rounds positions to multiples of a step and picks axes for drags. The drag
 * functions reduce a vector to a mask of its non-zero components and then to axis flags, from
 * which the plane's normal follows. Snapping applies the same rounding to each chosen component.
 */
#include "core/geometry/SnapUtils.h"

#include <cmath>
#include <stdexcept>
#include <string>

#include "core/TextTools.h"

namespace rovane {

Vec3 AxisTools::FlattenAlongAxis(Vec3 v, Axis axis) {
    switch (axis) {
        case Axis::X:
        case Axis::NegX: return {0, v.y, v.z};
        case Axis::Y:
        case Axis::NegY: return {v.x, 0, v.z};
        case Axis::Z:
        case Axis::NegZ: return {v.x, v.y, 0};
        case Axis::None: break;
    }
    return v;
}

float AxisTools::UnitScale(LengthUnit unit) {
    // In the order of LengthUnit, whose number is the index.
    constexpr float scales[] = {1, 0.01f, 0.001f, 0.025399987f, 0.3048f, 1.09361f, 5};
    const int index = int(unit);
    return index >= 0 && index < int(std::size(scales)) ? scales[index] : 1;
}

namespace SnapUtils {

Color ParseColor(std::string_view text) {
    // Only digits, dots and commas survive, so "RGBA(1.0, 0.5, 0, 1)" becomes "1.0,0.5,0,1"; a
    // minus sign is lost as well.
    std::string numbers;
    for (const char letter : text)
        if ((letter >= '0' && letter <= '9') || letter == '.' || letter == ',') numbers += letter;
    std::string_view left = numbers;
    float parts[4];
    for (int i = 0; i < 4; ++i) {
        const std::size_t comma = left.find(',');
        if (comma == left.npos && i < 3) return {1, 0, 1, 1};
        const std::optional<float> part = ParseNumber(left.substr(0, comma));
        if (!part) throw std::invalid_argument("no colour: " + std::string(text));
        parts[i] = *part;
        left.remove_prefix(comma == left.npos ? left.size() : comma + 1);
    }
    return {parts[0], parts[1], parts[2], parts[3]};
}

Vec3 AxisMask(Vec3 v) {
    return {v.x != 0, v.y != 0, v.z != 0};
}

Axis AxisOf(Vec3 v) {
    return Axis((v.x != 0 ? int(Axis::X) : 0) | (v.y != 0 ? int(Axis::Y) : 0) |
                (v.z != 0 ? int(Axis::Z) : 0));
}

Axis DragPlaneNormal(Vec3 v, Vec3 cameraForward) {
    const Vec3 mask = AxisMask(v);
    // Two axes span the plane themselves, so the third is its normal: (1, 1, 0) gives Z.
    if (mask.x + mask.y + mask.z == 2) return AxisOf(Vec3(1) - mask);
    const float alongX = std::abs(cameraForward.x), alongY = std::abs(cameraForward.y),
                alongZ = std::abs(cameraForward.z);
    // Of the two axes across the drag, the one the camera looks along more becomes the normal.
    // Dragging along X with forward (0.2, -0.9, 0.4) gives Y. No axis, or all three, gives None.
    switch (AxisOf(mask)) {
        case Axis::X: return alongY < alongZ ? Axis::Z : Axis::Y;
        case Axis::Y: return alongX < alongZ ? Axis::Z : Axis::X;
        case Axis::Z: return alongX < alongY ? Axis::Y : Axis::X;
        default: return Axis::None;
    }
}

constexpr float LeastPart = 0.0001f;

float ComponentOnAxis(Vec3 v, Vec3 axis) {
    // The first axis with a noticeable part decides and its sign is ignored; z is the fallback.
    return std::abs(axis.x) > LeastPart ? v.x : std::abs(axis.y) > LeastPart ? v.y : v.z;
}

// A step of 0 gives not-a-number.
float RoundToStep(float x, float step) {
    return std::nearbyint(x / step) * step;
}
float CeilToStep(float x, float step) {
    return std::ceil(x / step) * step;
}
float FloorToStep(float x, float step) {
    return std::floor(x / step) * step;
}

Vec3 SnapVector(Vec3 v, float step) {
    return SnapVector(v, Vec3(1), step);
}

Vec3 SnapVector(Vec3 v, Vec3 axes, float step) {
    for (int i = 0; i < 3; ++i)
        if (std::abs(axes[i]) >= LeastPart) v[i] = RoundToStep(v[i], step);
    return v;
}

}  // namespace SnapUtils

}  // namespace rovane

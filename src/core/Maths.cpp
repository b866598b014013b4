/*
 * Blends, turns, damps and measures plain values. No state is kept here: the damping functions
 * write the velocity back into the caller's variable, which must come in again with the next step.
 * Shares of a blend pass through Clamp01, so they do not overshoot. Turn and Facing give rotations
 * of length one, on which Inverse and Slerp rely.
 */
#include "core/Maths.h"

#include <algorithm>
#include <charconv>
#include <cmath>
#include <glm/common.hpp>

#include "core/Class.h"
#include "core/Numbers.h"

namespace rovane {

constexpr float Degree = 0.017453292f;  // in radians

// --- numbers and points

float Clamp01(float value) {
    // Not-a-number fails the comparison and becomes 0.
    return value > 0 ? std::min(value, 1.0f) : 0;
}

float Lerp(float a, float b, float share) {
    return a + (b - a) * Clamp01(share);
}
Vec2 Lerp(Vec2 a, Vec2 b, float share) {
    return a + (b - a) * Clamp01(share);
}
Vec3 Lerp(Vec3 a, Vec3 b, float share) {
    return a + (b - a) * Clamp01(share);
}
Color Lerp(Color a, Color b, float share) {
    return {Lerp(a.r, b.r, share), Lerp(a.g, b.g, share), Lerp(a.b, b.b, share), Lerp(a.a, b.a, share)};
}

Vec3 Slerp(Vec3 a, Vec3 b, float share) {
    const float lengthA = Length(a), lengthB = Length(b);
    const float angle = Angle(a, b);
    // Near 0 degrees the cross product is too short to give an axis.
    if (lengthA == 0 || lengthB == 0 || angle < 0.01f) return Lerp(a, b, share);
    Vec3 axis = Cross(a, b);
    // Opposite vectors span no axis either; one across a will do, made from y unless a lies near
    // y.
    if (angle > 179.99f) axis = Cross(a, std::abs(a.y) < 0.9f * lengthA ? Vec3(0, 1, 0) : Vec3(1, 0, 0));
    const Vec3 direction = Turn(angle * Clamp01(share), axis) * (a / lengthA);
    return direction * Lerp(lengthA, lengthB, share);
}

bool Approximately(float a, float b) {
    // The tolerance grows with the larger value, so nothing but 0 equals 0.
    return std::abs(b - a) <= 1e-6f * std::max(std::abs(a), std::abs(b));
}

Vec2 Normalized(Vec2 v) {
    const float length = Length(v);
    return length > 1e-5f ? v / length : Vec2(0);
}
Vec3 Normalized(Vec3 v) {
    const float length = Length(v);
    return length > 1e-5f ? v / length : Vec3(0);
}

float Angle(Vec3 a, Vec3 b) {
    const float lengths = std::sqrt(Dot(a, a) * Dot(b, b));
    if (lengths < 1e-15f) return 0;
    return std::acos(std::clamp(Dot(a, b) / lengths, -1.0f, 1.0f)) / Degree;
}

// --- rotations

static float Dot(Quat a, Quat b) {
    return a.x * b.x + a.y * b.y + a.z * b.z + a.w * b.w;
}

static Quat Normalized(Quat q) {
    const float length = std::sqrt(Dot(q, q));
    return length > 0 ? Quat{q.x / length, q.y / length, q.z / length, q.w / length} : Quat();
}

Quat Turn(float degrees, Vec3 axis) {
    axis = Normalized(axis);
    if (axis == Vec3(0)) return Quat();
    // A quaternion holds half the angle: 90 degrees about y give y and w of 0.707 each.
    const float half = degrees * Degree * 0.5f, sine = std::sin(half);
    return {axis.x * sine, axis.y * sine, axis.z * sine, std::cos(half)};
}

Quat Euler(float x, float y, float z) {
    return Turn(y, {0, 1, 0}) * Turn(x, {1, 0, 0}) * Turn(z, {0, 0, 1});
}
Quat Euler(Vec3 angles) {
    return Euler(angles.x, angles.y, angles.z);
}

// Reads the angles off the turned axes, undoing the order of Euler. x comes back within 90 degrees
// of level, so the numbers can differ while the rotation is the same: Euler(100, 0, 0) gives 80,
// 180, 180.
Vec3 Angles(Quat rotation) {
    const Quat q = Normalized(rotation);
    const Vec3 right = q * Vec3(1, 0, 0), up = q * Vec3(0, 1, 0), forward = q * Vec3(0, 0, 1);
    Vec3 angles;
    if (std::abs(forward.y) > 0.999999f) {  // straight up or down: y and z turn about the same axis
        // Here right.y and up.y are near zero and tell nothing of z, so y takes the whole turn.
        angles = {forward.y < 0 ? 90 : -90, std::atan2(-right.z, right.x) / Degree, 0};
    } else {
        const float level = std::sqrt(forward.x * forward.x + forward.z * forward.z);
        angles = {std::atan2(-forward.y, level) / Degree, std::atan2(forward.x, forward.z) / Degree,
                  std::atan2(right.y, up.y) / Degree};
    }
    for (int i = 0; i < 3; ++i) {
        if (angles[i] < 0) angles[i] += 360;
        if (angles[i] >= 360) angles[i] = 0;  // what was a hair below zero
    }
    return angles;
}

Quat Facing(Vec3 direction, Vec3 up) {
    const Vec3 forward = Normalized(direction);
    if (forward == Vec3(0)) return Quat();
    if (forward.y == 0 && up == Vec3(0, 1, 0)) {
        // All who walk turn about the height alone. From the larger part, which keeps it exact.
        const float larger = std::sqrt((1 + std::abs(forward.z)) / 2), other = forward.x / (2 * larger);
        // forward.z and forward.x are the cosine and sine of the turn, the parts those of its
        // half. (1, 0, 0) gives 0.707 twice, a quarter turn; (0, 0, -1) gives 1 and 0, a half
        // turn.
        return forward.z > 0 ? Quat{0, other, 0, larger} : Quat{0, larger, 0, other};
    }
    Vec3 right = Normalized(Cross(up, forward));
    // A direction parallel to up has no cross product with it: the world's height comes next, then
    // x for a vertical direction.
    if (right == Vec3(0)) right = Normalized(Cross(Vec3(0, 1, 0), forward));
    if (right == Vec3(0)) right = {1, 0, 0};
    up = Cross(forward, right);

    // The rotation whose columns are right, up, forward; from its largest part, which keeps it exact.
    const float parts[] = {1 + right.x - up.y - forward.z, 1 - right.x + up.y - forward.z,
                           1 - right.x - up.y + forward.z, 1 + right.x + up.y + forward.z};
    // These sums are four times the product of two parts, the differences below four times a part
    // and w. Each case is thus the rotation scaled by four times its largest part, which
    // Normalized takes out again.
    const float xy = right.y + up.x, xz = forward.x + right.z, yz = up.z + forward.y;
    const float x = up.z - forward.y, y = forward.x - right.z, z = right.y - up.x;
    switch (std::max_element(parts, parts + 4) - parts) {
        case 0: return Normalized(Quat{parts[0], xy, xz, x});
        case 1: return Normalized(Quat{xy, parts[1], yz, y});
        case 2: return Normalized(Quat{xz, yz, parts[2], z});
        default: return Normalized(Quat{x, y, z, parts[3]});
    }
}

Quat Inverse(Quat rotation) {
    return {-rotation.x, -rotation.y, -rotation.z, rotation.w};
}

// The shares need not add up to 1, since the result is normalized; Slerp can leave out the
// division by the sine of the angle.
static Quat Mix(Quat a, float shareA, Quat b, float shareB) {
    return Normalized(Quat{a.x * shareA + b.x * shareB, a.y * shareA + b.y * shareB,
                           a.z * shareA + b.z * shareB, a.w * shareA + b.w * shareB});
}

Quat Nlerp(Quat a, Quat b, float share) {
    share = Clamp01(share);
    // The two signs of a rotation are the same one; the nearer is the shorter way.
    return Mix(a, 1 - share, b, Dot(a, b) < 0 ? -share : share);
}

Quat Slerp(Quat a, Quat b, float share) {
    share = Clamp01(share);
    const float cosine = Dot(a, b), sign = cosine < 0 ? -1.0f : 1.0f;
    const float angle = std::acos(std::min(std::abs(cosine), 1.0f));
    // At angle 0 both sines are 0 and would leave Mix nothing to normalize.
    if (angle < 1e-3f) return Nlerp(a, b, share);
    return Mix(a, std::sin((1 - share) * angle), b, sign * std::sin(share * angle));
}

float Angle(Quat a, Quat b) {
    const Quat between = Inverse(a) * b;
    const float sine = Length(Vec3(between.x, between.y, between.z));
    // atan2 keeps small angles that acos would lose near 1; the absolute w makes a rotation and
    // its negative count as the same.
    return 2 * std::atan2(sine, std::abs(between.w)) / Degree;
}

// --- motion

/// A spring that comes to rest as fast as it can without swinging: the exponential is a short polynomial.
template <class V>
static V Damp(V current, V target, V& velocity, float smoothTime, float deltaTime) {
    if (!(deltaTime > 0)) return current;
    const float rate = 2 / std::max(smoothTime, 0.0001f), x = rate * deltaTime;
    const float fade = 1 / (1 + x + 0.48f * x * x + 0.235f * x * x * x);
    const V offset = current - target;
    // Needs the old velocity, so it comes before the update. From 0 to 10 at rest, with smoothTime
    // 1 and deltaTime 0.5: rate 2, fade 0.3683, step -10, result 10 - 20 * 0.3683 = 2.63, velocity
    // 7.37.
    const V step = (velocity + offset * rate) * deltaTime;
    velocity = (velocity - step * rate) * fade;
    return target + (offset + step) * fade;
}

float SmoothDamp(float current, float target, float& velocity, float smoothTime, float deltaTime) {
    const float next = Damp(current, target, velocity, smoothTime, deltaTime);
    // A step past the target ends on it, and the velocity is dropped so that the next call does
    // not carry it on.
    if ((target > current) != (next > target)) return next;
    velocity = 0;
    return target;
}

Vec3 SmoothDamp(Vec3 current, Vec3 target, Vec3& velocity, float smoothTime, float deltaTime) {
    const Vec3 next = Damp(current, target, velocity, smoothTime, deltaTime);
    if (Dot(target - current, next - target) <= 0) return next;
    velocity = Vec3(0);
    return target;
}

// Adds up the fading velocity over whole milliseconds, at most 1000, by the integral of kept to
// the power of time. Strength 10 over 0.02 seconds: kept 0.99, count 20, left 0.818, way start *
// 18.1 * 0.06.
template <class V>
static V Dampen(V& velocity, float strength, float deltaTime) {
    const float kept = 1 - strength * 0.001f;  // of the velocity, after a millisecond
    const float count = float(RoundHalfEven(std::min(deltaTime, 1.0f) * 1000));
    const V start = velocity;
    // The logarithm of 1 would divide 0 by 0 below; without fading the integral is the count.
    if (kept == 1) return start * count * 0.06f;
    // From strength 1000 on nothing outlasts the first millisecond and there is no logarithm to
    // take; a count of 0 keeps the velocity.
    const float left = kept > 0 ? std::pow(kept, count) : count == 0;
    velocity = start * left;
    return kept > 0 ? start * ((left - 1) / std::log(kept)) * 0.06f : start * 0.0f;
}

float SpringDampen(float& velocity, float strength, float deltaTime) {
    return Dampen(velocity, strength, deltaTime);
}
Vec2 SpringDampen(Vec2& velocity, float strength, float deltaTime) {
    return Dampen(velocity, strength, deltaTime);
}
Vec3 SpringDampen(Vec3& velocity, float strength, float deltaTime) {
    return Dampen(velocity, strength, deltaTime);
}

// --- shapes

float Plane::GetDistance(Vec3 point) const {
    return Dot(normal, point) + distance;
}

std::optional<float> Plane::Raycast(const Ray& ray) const {
    const float approach = Dot(normal, ray.direction);
    if (std::abs(approach) < 1e-6f) return {};
    // Counted in lengths of the direction: from height 5 straight down to the ground, -5 / -1 = 5.
    // An origin on the plane gives 0 and so none.
    const float along = -GetDistance(ray.origin) / approach;
    return along > 0 ? std::optional<float>(along) : std::nullopt;
}

Bounds Bounds::Between(Vec3 corner, Vec3 opposite) {
    return {(corner + opposite) * 0.5f, glm::abs(opposite - corner)};
}

bool Bounds::Contains(Vec3 point) const {
    return ClosestPoint(point) == point;
}

Vec3 Bounds::ClosestPoint(Vec3 point) const {
    return glm::clamp(point, Min(), Max());
}

// There is no empty box: a default one is the point 0, which stays inside whatever is included
// later.
void Bounds::Include(Vec3 point) {
    *this = Between(glm::min(Min(), point), glm::max(Max(), point));
}

void Bounds::Include(const Bounds& other) {
    *this = Between(glm::min(Min(), other.Min()), glm::max(Max(), other.Max()));
}

void Bounds::Describe(Class<Bounds>& c) {
    FIELD(center);
    FIELD(size);
}

bool Rect::Contains(Vec2 point) const {
    return point.x >= x && point.x < XMax() && point.y >= y && point.y < YMax();
}

bool Rect::Overlaps(const Rect& other) const {
    return x < other.XMax() && other.x < XMax() && y < other.YMax() && other.y < YMax();
}

void Rect::Describe(Class<Rect>& c) {
    FIELD(x);
    FIELD(y);
    FIELD(width);
    FIELD(height);
}

std::optional<Color> ParseHexColor(std::string_view text) {
    if (text.starts_with('#')) text.remove_prefix(1);
    if (text.size() != 6 && text.size() != 8) return {};
    std::uint32_t bits = 0;
    const char* end = text.data() + text.size();
    // Parsing stops at the first letter that is no hex digit, so stopping early means a bad text.
    if (std::from_chars(text.data(), end, bits, 16).ptr != end) return {};
    // Six digits get full alpha: ff8000 becomes ff8000ff, read as 1, 0.502, 0, 1.
    if (text.size() == 6) bits = bits << 8 | 0xFF;
    const auto part = [&](int shift) { return float(bits >> shift & 0xFF) / 255; };
    return Color{part(24), part(16), part(8), part(0)};
}

}  // namespace rovane

#pragma once

#include <cmath>
#include <optional>
#include <string_view>

#include "core/Vec.h"

namespace rovane {

template <class T>
class Class;

// --- numbers and points

float Clamp01(float value);
/// Between a and b; the share is held between 0 and 1.
float Lerp(float a, float b, float share);
Vec2 Lerp(Vec2 a, Vec2 b, float share);
Vec3 Lerp(Vec3 a, Vec3 b, float share);
Color Lerp(Color a, Color b, float share);
/// Turns from a to b while the length goes from one to the other.
Vec3 Slerp(Vec3 a, Vec3 b, float share);
/// Equal up to the noise of single precision.
bool Approximately(float a, float b);

float Length(Vec2 v);
float Length(Vec3 v);
float Distance(Vec2 a, Vec2 b);
float Distance(Vec3 a, Vec3 b);
float Dot(Vec2 a, Vec2 b);
float Dot(Vec3 a, Vec3 b);
Vec3 Cross(Vec3 a, Vec3 b);
Vec2 Normalized(Vec2 v);  // a vector without length stays zero
Vec3 Normalized(Vec3 v);
float Angle(Vec3 a, Vec3 b);  // 0 to 180 degrees; 0 when one has no length

// --- rotations, in degrees

Quat Euler(float x, float y, float z);  // about z, then x, then y
Quat Euler(Vec3 angles);
Vec3 Angles(Quat rotation);  // back to Euler, each 0 to 360
Quat Turn(float degrees, Vec3 axis);
Quat Facing(Vec3 direction, Vec3 up = Vec3(0, 1, 0));  // forward becomes `direction`; none without length
Quat Inverse(Quat rotation);
Quat operator*(Quat second, Quat first);  // turns by `first`, then by `second`
Vec3 operator*(Quat rotation, Vec3 point);
Quat Nlerp(Quat a, Quat b, float share);  // a straight line, made a rotation again
Quat Slerp(Quat a, Quat b, float share);  // at even speed
float Angle(Quat a, Quat b);              // 0 to 180

// --- motion

/// Moves towards the target without passing it; `velocity` is kept between calls.
float SmoothDamp(float current, float target, float& velocity, float smoothTime, float deltaTime);
Vec3 SmoothDamp(Vec3 current, Vec3 target, Vec3& velocity, float smoothTime, float deltaTime);
/// What a velocity that fades by the given strength travels in this time; the velocity fades along.
float SpringDampen(float& velocity, float strength, float deltaTime);
Vec2 SpringDampen(Vec2& velocity, float strength, float deltaTime);
Vec3 SpringDampen(Vec3& velocity, float strength, float deltaTime);

// --- shapes

struct Ray {
    Vec3 origin{0};
    Vec3 direction{0, 0, 1};
};

/// The points p with Dot(normal, p) + distance = 0.
struct Plane {
    Vec3 normal{0, 1, 0};
    float distance = 0;

    float GetDistance(Vec3 point) const;  // above 0 on the normal's side
    /// How far along the ray the plane is; none when it is parallel or behind.
    std::optional<float> Raycast(const Ray& ray) const;
};

/// A box along the world's axes.
struct Bounds {
    Vec3 center{0};
    Vec3 size{0};

    static Bounds Between(Vec3 corner, Vec3 opposite);
    Vec3 Min() const { return center - size * 0.5f; }
    Vec3 Max() const { return center + size * 0.5f; }
    bool Contains(Vec3 point) const;
    Vec3 ClosestPoint(Vec3 point) const;
    void Include(Vec3 point);
    void Include(const Bounds& other);
    bool operator==(const Bounds&) const = default;
    static void Describe(Class<Bounds>& c);
};

/// `x`, `y` is the corner with the least values.
struct Rect {
    float x = 0, y = 0, width = 0, height = 0;

    float XMax() const { return x + width; }
    float YMax() const { return y + height; }
    Vec2 Center() const { return {x + width * 0.5f, y + height * 0.5f}; }
    bool Contains(Vec2 point) const;  // without the far edges, so that neighbours share no point
    bool Overlaps(const Rect& other) const;
    bool operator==(const Rect&) const = default;
    static void Describe(Class<Rect>& c);
};

/// "#rrggbb" or "#rrggbbaa", with or without "#".
std::optional<Color> ParseHexColor(std::string_view text);

// --- the short ones, written here for the innermost loops

inline float Dot(Vec2 a, Vec2 b) {
    return a.x * b.x + a.y * b.y;
}
inline float Dot(Vec3 a, Vec3 b) {
    return a.x * b.x + a.y * b.y + a.z * b.z;
}
inline Vec3 Cross(Vec3 a, Vec3 b) {
    return {a.y * b.z - a.z * b.y, a.z * b.x - a.x * b.z, a.x * b.y - a.y * b.x};
}
inline float Length(Vec2 v) {
    return std::sqrt(Dot(v, v));
}
inline float Length(Vec3 v) {
    return std::sqrt(Dot(v, v));
}
inline float Distance(Vec2 a, Vec2 b) {
    return Length(b - a);
}
inline float Distance(Vec3 a, Vec3 b) {
    return Length(b - a);
}
inline Quat operator*(Quat a, Quat b) {
    return {a.w * b.x + a.x * b.w + a.y * b.z - a.z * b.y, a.w * b.y + a.y * b.w + a.z * b.x - a.x * b.z,
            a.w * b.z + a.z * b.w + a.x * b.y - a.y * b.x, a.w * b.w - a.x * b.x - a.y * b.y - a.z * b.z};
}

inline Vec3 operator*(Quat rotation, Vec3 point) {
    const Vec3 axis(rotation.x, rotation.y, rotation.z);
    const Vec3 across = Cross(axis, point) * 2.0f;
    return point + across * rotation.w + Cross(axis, across);
}

}  // namespace rovane

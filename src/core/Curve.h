#pragma once

#include "core/List.h"

namespace rovane {

template <class T>
class Class;

struct CurveKey {
    float time = 0;
    float value = 0;
    float inSlope = 0;
    float outSlope = 0;
    static void Describe(Class<CurveKey>& c);
};

/// A value over time through keys in ascending time, each piece a cubic Hermite curve.
struct Curve {
    List<CurveKey> keys;

    float At(float time) const;  // before the first and after the last key: their values
    static void Describe(Class<Curve>& c);
};

}  // namespace rovane

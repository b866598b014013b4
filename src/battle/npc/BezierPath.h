#pragma once

#include "engine/scene/Object.h"

namespace rovane {

class PathPoint;

/// A smooth way through its points. Places on it are shares of its length, from 0 to 1.
class BezierPath final : public Component {
public:
    int LineSegmentsPerCurve = 20;  // chords that measure each curve
    List<Ref<PathPoint>> PathPoints = List<Ref<PathPoint>>::Empty();

    void RebuildCurves();  // after its points have moved
    void Append(const Ref<BezierPath>& other);

    float GetTotalLength() const { return totalLength; }
    Vec3 GetPointAt(float share) const;
    Vec3 GetTangentAt(float share) const;  // the way on, of any length
    // By points: 1.5 is the middle between the second and the third.
    Vec3 GetPointAtIndex(float index) const;    // called by nothing
    Vec3 GetTangentAtIndex(float index) const;  // called by nothing

    void OnStart() override { RebuildCurves(); }
    static void Describe(Class<BezierPath>& c);

private:
    struct Place {
        int curve;
        float share;
    };
    Place Find(float share) const;
    Place FindIndex(float index) const;

    std::vector<float> curveLengths;
    float totalLength = 0;
};

}  // namespace rovane

/*
 * Joins path points into a chain of Bezier curves and finds places on it. RebuildCurves refreshes
 * the points, sets the curve that each one holds towards the next and measures it; the lookups by
 * share rely on these lengths, so it must run again after a change.
 */
#include "battle/npc/BezierPath.h"

#include <algorithm>

#include "battle/npc/PathPoint.h"
#include "core/Log.h"

namespace rovane {

void BezierPath::RebuildCurves() {
    std::erase_if(PathPoints.Items(), [](const Ref<PathPoint>& point) { return !point; });
    if (PathPoints.IsEmpty())
        return Log::Warning(
            "You cannot have an empty BezierPath. Remove the top node if you wanted to destroy it, "
            "or undo your deletion.");
    // All points come first, since each curve reads the point at its far end too.
    for (const Ref<PathPoint>& point : PathPoints) point->UpdatePoints();
    curveLengths.clear();
    totalLength = 0;
    for (int i = 0; i + 1 < PathPoints.Count(); ++i) {
        PathPoint& from = *PathPoints[i];
        const PathPoint& to = *PathPoints[i + 1];
        // The curve arrives from the side opposite to the next point's handle.
        from.BezierCurve.Set(from.Point, from.Tangent, to.Point - to.GetHandle(), to.Point);
        curveLengths.push_back(from.BezierCurve.GetLength(LineSegmentsPerCurve));
        totalLength += curveLengths.back();
    }
    PathPoint& last = *PathPoints[PathPoints.Count() - 1];
    // The last point has no way on; its curve ends where it starts, so that the highest index
    // still finds a place.
    last.BezierCurve.Set(last.Point, last.Tangent, last.Point, last.Point);
}

void BezierPath::Append(const Ref<BezierPath>& other) {
    // A copy, so that a path appended to itself does not grow while it is being read.
    const List<Ref<PathPoint>> added = other->PathPoints.Copy();
    for (const Ref<PathPoint>& point : added) PathPoints.Add(point);
    RebuildCurves();
}

/// The lengths are summed as they were for the total, so 1 is the end of the last curve.
BezierPath::Place BezierPath::Find(float share) const {
    // With lengths 2 and 6, a share of 0.5 is 4 along the way. The first curve ends at 0.25, so it
    // lies on the second, at (4 - 2) / 6 = 0.33.
    float before = 0;
    for (std::size_t i = 0; i < curveLengths.size(); ++i) {
        const float after = before + curveLengths[i];
        // Two points on one place have nothing between them.
        if (after > before && share <= after / totalLength)
            return {int(i), (totalLength * share - before) / (after - before)};
        before = after;
    }
    // Reached, for instance, by a path of a single point, which has no lengths to search.
    return {0, share};
}

BezierPath::Place BezierPath::FindIndex(float index) const {
    // Of three points, 1.5 gives the middle of curve 1, and 7 is held at 2, the start of the last
    // point's curve.
    const float held = std::clamp(index, 0.0f, float(PathPoints.Count() - 1));
    return {int(held), held - float(int(held))};
}

Vec3 BezierPath::GetPointAt(float share) const {
    const Place place = Find(share);
    return PathPoints[place.curve]->BezierCurve.GetPoint(place.share);
}

Vec3 BezierPath::GetTangentAt(float share) const {
    const Place place = Find(share);
    return PathPoints[place.curve]->BezierCurve.GetTangent(place.share);
}

Vec3 BezierPath::GetPointAtIndex(float index) const {
    const Place place = FindIndex(index);
    return PathPoints[place.curve]->BezierCurve.GetPoint(place.share);
}

Vec3 BezierPath::GetTangentAtIndex(float index) const {
    const Place place = FindIndex(index);
    return PathPoints[place.curve]->BezierCurve.GetTangent(place.share);
}

void BezierPath::Describe(Class<BezierPath>& c) {
    FIELD(LineSegmentsPerCurve).Range(1, 1000);
    FIELD(PathPoints).Needed();
}
COMPONENT(BezierPath);

}  // namespace rovane

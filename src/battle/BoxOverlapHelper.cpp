/*
 * Works with boxes at any angle. OverlapBox passes its question on to the physics engine, while
 * IntersectsOrientedBoxes decides by arithmetic alone, from centres, half extents and the axes
 * that RotationToAxes yields. No state is kept between calls.
 */
#include "battle/BoxOverlapHelper.h"

#include <cmath>

#include "core/Maths.h"
#include "engine/physics/BoxCollider.h"
#include "engine/physics/Physics.h"

namespace rovane::BoxOverlapHelper {

int OverlapBox(Vec3 centre, Vec3 halfExtents, std::span<Ref<Collider>> found, Quat rotation, LayerMask mask) {
    return Physics::OverlapBox(centre, halfExtents, rotation, mask, found);
}

Vec3 GetHalfExtents(const BoxCollider& box) {
    return box.GetSize() * box.GetObject().GetLocalScale() * 0.5f;
}

Axes RotationToAxes(Quat rotation) {
    return {rotation * Vec3(1, 0, 0), rotation * Vec3(0, 1, 0), rotation * Vec3(0, 0, 1)};
}

bool IntersectsOrientedBoxes(Vec3 centreA, Vec3 halfExtentsA, Quat rotationA, Vec3 centreB, Vec3 halfExtentsB,
                             Quat rotationB) {
    // Boxes are apart when they are so along an axis of one of them, or across one of each. The margin keeps
    // nearly parallel axes, whose cross product says nothing, from telling them apart.
    constexpr float Margin = 0.001f;
    const Axes a = RotationToAxes(rotationA), b = RotationToAxes(rotationB);
    const Vec3 way = centreB - centreA;
    // The way from A to B in A's own axes, so that A's half extents compare with it directly.
    const Vec3 t(Dot(way, a.x), Dot(way, a.y), Dot(way, a.z));
    float turn[3][3], size[3][3];
    for (int i = 0; i < 3; ++i)
        for (int j = 0; j < 3; ++j) {
            // The cosine between axis i of A and axis j of B. Its absolute value in size tells how
            // far a half extent of one box reaches along an axis of the other.
            turn[i][j] = Dot(a[i], b[j]);
            size[i][j] = std::abs(turn[i][j]) + Margin;
        }
    // A's axes. Two unrotated boxes with half extents of 1 reach 2.003 together, margin included:
    // 3 apart along x they are separate, 2 apart they count as meeting.
    for (int i = 0; i < 3; ++i)
        if (std::abs(t[i]) > halfExtentsA[i] + halfExtentsB[0] * size[i][0] + halfExtentsB[1] * size[i][1] +
                                 halfExtentsB[2] * size[i][2])
            return false;
    // B's axes: column j of turn brings the way between the centres onto axis j of B.
    for (int j = 0; j < 3; ++j)
        if (std::abs(t[0] * turn[0][j] + t[1] * turn[1][j] + t[2] * turn[2][j]) >
            halfExtentsB[j] + halfExtentsA[0] * size[0][j] + halfExtentsA[1] * size[1][j] +
                halfExtentsA[2] * size[2][j])
            return false;
    // The nine cross products. Such an axis is perpendicular to axis i of A and axis j of B, so
    // those two half extents add nothing and only the other two of each box count.
    for (int i = 0; i < 3; ++i)
        for (int j = 0; j < 3; ++j) {
            const int i1 = (i + 1) % 3, i2 = (i + 2) % 3, j1 = (j + 1) % 3, j2 = (j + 2) % 3;
            const float radiusA = halfExtentsA[i1] * size[i2][j] + halfExtentsA[i2] * size[i1][j];
            const float radiusB = halfExtentsB[j1] * size[i][j2] + halfExtentsB[j2] * size[i][j1];
            if (std::abs(t[i2] * turn[i1][j] - t[i1] * turn[i2][j]) > radiusA + radiusB) return false;
        }
    return true;
}

}  // namespace rovane::BoxOverlapHelper

/*
 * Works out how far one revealer lifts the fog at the corners around it. Once the battle is on it
 * joins the manager and takes the first layer; from then on CheckChanges notices a move or a new
 * setting and has Recompute renew the area and, if needed, the values. Changed areas are marked
 * dirty on the layer, and GetValue hands out the results by corner. Sees works apart from the
 * grid, on the true distance.
 */
#include "battle/fog/FogOfWarRevealer.h"

#include <algorithm>
#include <cmath>

#include "battle/fog/FogOfWarManager.h"
#include "core/CommonUtils.h"
#include "core/GameUtils.h"
#include "ui/tools/BattleState.h"

namespace rovane {

void FogOfWarRevealer::OnStart() {
    Run(StartRoutine());
}

Routine FogOfWarRevealer::StartRoutine() {
    co_await Until([] { return BattleState::IsBattleOn(); });
    const Ref<FogOfWarManager> manager = FogOfWarManager::EnsureInstance();
    manager->AddRevealer(this);
    if (manager->FoWList.IsEmpty()) co_return;
    fog = manager->FoWList[0];
    Recompute();
}

void FogOfWarRevealer::OnDestroy() {
    if (const Ref<FogOfWarManager> manager = FogOfWarManager::Instance()) manager->RemoveRevealer(this);
    // The corners it lit must be worked over again without it.
    if (fog) fog->MarkDirty(area);
}

CapsuleArea FogOfWarRevealer::GetCapsule() const {
    return CapsuleArea::FromCenter(GetObject().GetPosition(), GetObject().GetForward(), height, radius);
}

CapsuleArea FogOfWarRevealer::GetLocalCapsule() const {
    const CapsuleArea capsule = GetCapsule();
    const Object& layer = fog->GetObject();
    return {layer.ToLocal(capsule.GetStart()), layer.ToLocal(capsule.GetEnd()), radius};
}

bool FogOfWarRevealer::Sees(Vec3 point) const {
    if (RevealerType != RevealerKind::GRAY) return false;
    return m_Geometry == RevealerGeometry::CAPSULE
               ? GetCapsule().Contains(point)
               : CommonUtils::IsInRange(GetObject().GetPosition(), point, radius, true);
}

// Corners outside the area count as not revealed, which also keeps the index within the values. In
// an area from x 3 to 5 and from y 2 on, corner (4, 3) is entry 1 * 3 + 1 = 4.
float FogOfWarRevealer::GetValue(int x, int y) const {
    if (RevealerType == RevealerKind::NONE || !area.Covers(x, y)) return 1;
    return values[std::size_t((y - area.minY) * area.GetWidth() + x - area.minX)];
}

void FogOfWarRevealer::CheckChanges() {
    constexpr float Tolerance = 0.1f;
    // Size is compared with the shape last computed, not with the last call, so slow growth adds
    // up until it counts.
    const bool hasChanged =
        m_Geometry != shape.geometry || !GameUtils::IsNearlyEqual(radius, shape.radius, Tolerance) ||
        !GameUtils::IsNearlyEqual(height, shape.height, Tolerance) || RevealerType != lastType;
    if (!hasChanged && !GetObject().hasMoved) return;
    GetObject().hasMoved = false;
    Recompute();
}

// The offsets of the area matter because the border of the grid may cut off a different part after
// a move. A sphere looks the same whichever way it faces.
bool FogOfWarRevealer::Shape::IsLike(const Shape& other) const {
    constexpr float SameWay = 0.5f;  // degrees
    return geometry == other.geometry && radius == other.radius && height == other.height &&
           area == other.area &&
           (geometry == RevealerGeometry::SPHERE || Angle(forward, other.forward) < SameWay);
}

/// One that has only moved on keeps its values.
void FogOfWarRevealer::Recompute() {
    if (!fog) return;
    const FogOfWar::Area before = area;
    area = {};
    if (RevealerType != RevealerKind::NONE) {
        Vec3 centre = fog->GetObject().ToLocal(GetObject().GetPosition());
        float reach = radius;
        if (m_Geometry == RevealerGeometry::CAPSULE) {
            const CapsuleArea capsule = GetLocalCapsule();
            centre = capsule.GetCenter();
            // Half the line between the ends plus the radius, so the square holds the capsule
            // whichever way it lies.
            reach += Distance(capsule.GetStart(), centre);
        }
        centreCell = fog->FindCorner(centre);
        // A radius of 5 at a resolution of 1 gives 5 corners to each side, so 11 by 11 before
        // clipping.
        const int cells = int(reach * fog->nodeResolution);
        area = fog->Clip(
            {centreCell.x - cells, centreCell.x + cells, centreCell.y - cells, centreCell.y + cells});
        // Gives all empty areas the same bounds, so that they compare as equal below.
        if (area.IsEmpty()) area = {};
        const Shape now{m_Geometry,
                        radius,
                        height,
                        GetObject().GetForward(),
                        {area.minX - centreCell.x, area.maxX - centreCell.x, area.minY - centreCell.y,
                         area.maxY - centreCell.y}};
        if (!now.IsLike(shape)) {
            shape = now;
            ComputeValues();
            // New values can fill an unchanged area, which the comparison below would miss.
            fog->MarkDirty(area);
        }
    }
    // The area it left has to darken again as well as the new one to clear.
    if (area != before || RevealerType != lastType) {
        fog->MarkDirty(before);
        fog->MarkDirty(area);
    }
    lastType = RevealerType;
}

void FogOfWarRevealer::ComputeValues() {
    constexpr float Clear = 0.7f;  // of the way to the border
    const bool isSphere = m_Geometry == RevealerGeometry::SPHERE;
    const CapsuleArea capsule = GetLocalCapsule();
    // A sphere is measured in corners from its centre corner, a capsule in the layer's own units.
    const float reach = isSphere ? radius * fog->nodeResolution : radius;
    values.clear();
    for (int y = area.minY; y <= area.maxY; ++y)
        for (int x = area.minX; x <= area.maxX; ++x) {
            const float distance = isSphere ? std::hypot(float(x - centreCell.x), float(y - centreCell.y))
                                            : capsule.DistanceTo(fog->GetVertex(x, y));
            // Clear up to 0.7 of the reach, then rising as a square. With a reach of 5, a corner
            // at distance 4 gets (4 - 3.5) / 1.5 = 0.33, squared 0.11. A reach of 0 would divide
            // by zero, but then the next line takes 1.
            const float share = std::max(0.0f, distance - Clear * reach) / ((1 - Clear) * reach);
            values.push_back(distance >= reach ? 1 : share * share);
        }
}

void FogOfWarRevealer::Describe(Class<FogOfWarRevealer>& c) {
    FIELD(RevealerType);
    FIELD(m_Geometry);
    FIELD(radius).Range(0, 100);
    FIELD(height).Range(0, 100);
    METHOD(Active);
    METHOD(Deactive);
    METHOD(SetToBlackRevealer);
    METHOD(SetToGrayRevealer);
    METHOD(SetToNoneRevealer);
}
COMPONENT(FogOfWarRevealer);

}  // namespace rovane

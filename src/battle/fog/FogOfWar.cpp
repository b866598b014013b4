/*
 * Darkens a flat grid of vertices and lightens it around the revealers. OnStart builds the grid,
 * and MarkDirty flags vertices that need new values. OnFrame recomputes the flagged ones in one
 * strip of columns per frame, and OnLateFrame copies the result into the mesh once all strips are
 * done, then lets the revealers look for changes. Two values are kept per vertex: what is shown
 * now, and the lightest that explored ground may stay once nobody sees it.
 */
#include "battle/fog/FogOfWar.h"

#include <algorithm>
#include <cmath>

#include "app/BaseManager.h"
#include "app/settings/SettingsData.h"
#include "battle/fog/FogOfWarManager.h"
#include "battle/fog/FogOfWarRevealer.h"
#include "core/Numbers.h"
#include "engine/render/MeshView.h"

namespace rovane {

constexpr float HalfDark = 0.5f;  // ground that was seen is never clearer than this

void FogOfWar::OnCreate() {
    FogOfWarManager::EnsureInstance()->RegisterFog(this);
}

void FogOfWar::OnStart() {
    constexpr float Coarse = 0.5f;
    // The lowest graphic level caps the resolution at 0.5; a coarser setting stays.
    if (BaseManager::Instance()->GetSettings().GraphicLevel == 0)
        nodeResolution = std::min(nodeResolution, Coarse);
    // One more vertex than cells: a width of 100 at 0.5 gives 50 cells and 51 vertices.
    vertCountWidth = int(float(planeWidth) * nodeResolution) + 1;
    vertCountHeight = int(float(planeHeight) * nodeResolution) + 1;
    const std::size_t count = std::size_t(vertCountWidth * vertCountHeight);
    // The same value goes into the mesh below, so no vertex has to start dirty.
    shownDarkness.assign(count, fogInstantDarkness);
    exploredDarkness.assign(count, fogInstantDarkness);
    isDirty.assign(count, false);

    fogMesh = GetObject().Get<MeshView>();
    if (!fogMesh) fogMesh = GetObject().Add<MeshView>();
    fogMesh->color = FogColor;
    fogMesh->vertices = List<Vec3>::Empty();
    fogMesh->triangles = List<int>::Empty();
    for (int y = 0; y < vertCountHeight; ++y)
        for (int x = 0; x < vertCountWidth; ++x) {
            fogMesh->vertices.Add(GetVertex(x, y));
            // The last column and row only close the cells before them.
            if (x + 1 == vertCountWidth || y + 1 == vertCountHeight) continue;
            const int here = int(IndexOf(x, y)), above = int(IndexOf(x, y + 1));
            // Two triangles per cell with the same winding, sharing the edge from above to here +
            // 1.
            for (const int corner : {here, above, here + 1, above, above + 1, here + 1})
                fogMesh->triangles.Add(corner);
        }
    fogMesh->uv = List<Vec2>::Empty();
    fogMesh->uv.Items().assign(count, Vec2(fogInstantDarkness, 0));
}

Vec3 FogOfWar::GetVertex(int x, int y) const {
    // Centred on the object: with width 100 at 0.5, column 0 lies at -50 and column 50 at 50.
    return {float(x) / nodeResolution - float(planeWidth) / 2, 0,
            float(y) / nodeResolution - float(planeHeight) / 2};
}

FogOfWar::Corner FogOfWar::FindCorner(Vec3 point) const {
    // The reverse of GetVertex, rounded to the nearest vertex: x = 3 gives 26.5 and so column 26.
    // The result can lie outside the grid, so callers have to check or clip it.
    return {RoundHalfEven(nodeResolution * (point.x + float(planeWidth) / 2)),
            RoundHalfEven(nodeResolution * (point.z + float(planeHeight) / 2))};
}

FogOfWar::Area FogOfWar::Clip(Area area) const {
    // An area wholly outside comes back with a minimum above its maximum, which loops treat as
    // empty.
    return {std::max(area.minX, 0), std::min(area.maxX, vertCountWidth - 1), std::max(area.minY, 0),
            std::min(area.maxY, vertCountHeight - 1)};
}

void FogOfWar::MarkDirty(const Area& area) {
    // Both ends are included, and the area must already be clipped, as the index is not tested.
    for (int y = area.minY; y <= area.maxY; ++y)
        for (int x = area.minX; x <= area.maxX; ++x) isDirty[IndexOf(x, y)] = true;
}

bool FogOfWar::IsRevealedAt(Vec3 point) const {
    const Corner corner = FindCorner(GetObject().ToLocal(point));
    const Area all{0, vertCountWidth - 1, 0, vertCountHeight - 1};
    // The bounds come first because they guard the index. Comparing exactly works, since an
    // unrevealed vertex holds a plain copy of fogInstantDarkness.
    return all.Covers(corner.x, corner.y) && shownDarkness[IndexOf(corner.x, corner.y)] != fogInstantDarkness;
}

void FogOfWar::OnFrame() {
    // Rounded up so that no column is left out: 51 columns in 4 frames make strips of 13, and the
    // last one has 12.
    const int columns = (vertCountWidth + updateEveryNFrames - 1) / updateEveryNFrames;
    const int end = std::min(columns * (sliceIndex + 1), vertCountWidth);
    const List<Ref<FogOfWarRevealer>>& revealers = FogOfWarManager::EnsureInstance()->FoWRevealerList;
    for (int y = 0; y < vertCountHeight; ++y)
        for (int x = columns * sliceIndex; x < end; ++x)
            if (isDirty[IndexOf(x, y)]) Renew(x, y, revealers);
    ++sliceIndex;
    // ClearAll shows each strip at once instead of waiting for the whole round.
    UpdateFog = ClearAll || sliceIndex >= updateEveryNFrames;
}

void FogOfWar::Renew(int x, int y, const List<Ref<FogOfWarRevealer>>& revealers) {
    float darkness = fogInstantDarkness;
    for (const Ref<FogOfWarRevealer>& revealer : revealers) {
        const float hidden = revealer ? revealer->GetValue(x, y) : 1;
        // A missing revealer counts as 1, so this also guards the access below.
        if (hidden >= 1) continue;
        // The clearest revealer wins. With fogInstantDarkness at 1, a hidden value of 0.4 gives
        // 0.7 for a BLACK one and 0.4 for others.
        darkness = std::min(darkness, revealer->RevealerType == FogOfWarRevealer::RevealerKind::BLACK
                                          ? std::max(HalfDark, (hidden + 1) / 2 * fogInstantDarkness)
                                          : hidden * fogInstantDarkness);
    }
    const std::size_t index = IndexOf(x, y);
    // With fogInstantDarkness at 1, a darkness of 0.2 stores 0.5 here and shows 0.2. When the
    // revealer has gone, darkness is 1 again and the stored 0.5 is shown.
    if (darkness < exploredDarkness[index]) exploredDarkness[index] = std::max(HalfDark, darkness);
    shownDarkness[index] = std::min(darkness, exploredDarkness[index]);
    isDirty[index] = false;
}

void FogOfWar::OnLateFrame() {
    if (!UpdateFog) return;
    UpdateFog = false;
    for (std::size_t i = 0; i < shownDarkness.size(); ++i) fogMesh->uv.Items()[i].x = shownDarkness[i];
    // In the middle of a round only the mesh is refreshed; the next strip still has its turn.
    if (sliceIndex < updateEveryNFrames) return;
    // Must happen before the next OnFrame, or its strip would begin beyond the last column.
    sliceIndex = 0;
    for (const Ref<FogOfWarRevealer>& revealer : FogOfWarManager::EnsureInstance()->FoWRevealerList)
        if (revealer) revealer->CheckChanges();
}

void FogOfWar::Describe(Class<FogOfWar>& c) {
    FIELD(FogColor);
    FIELD(planeWidth).Range(1, 1000);
    FIELD(planeHeight).Range(1, 1000);
    // GetVertex divides by this, so it must stay above 0.
    FIELD(nodeResolution).Range(0.1, 4);
    FIELD(fogInstantDarkness).Range(0, 1);
    // OnFrame divides by this, so it has to be at least 1.
    FIELD(updateEveryNFrames).Range(1, 100);
    FIELD(ClearAll);
}
COMPONENT(FogOfWar);

}  // namespace rovane

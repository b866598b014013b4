#pragma once

#include "engine/scene/Object.h"

namespace rovane {

class FogOfWarRevealer;
class MeshView;

/// One layer of fog over a battlefield: a grid whose corners are darker the less is seen there. Ground that
/// has been seen stays half dark. Each frame works on a few columns, and there only on what has changed.
class FogOfWar final : public Component {
public:
    Color FogColor{0, 0, 0, 1};
    int planeWidth = 250, planeHeight = 250;  // round its object
    float nodeResolution = 1;                 // corners for each unit of length
    float fogInstantDarkness = 0.75f;         // of ground never seen
    int updateEveryNFrames = 10;              // frames that one pass over the grid takes
    bool ClearAll = false;                    // shows every step of a pass

    /// Corners from one to the other, both included.
    struct Area {
        int minX = 0, maxX = -1, minY = 0, maxY = -1;
        bool IsEmpty() const { return maxX < minX || maxY < minY; }
        bool Covers(int x, int y) const { return x >= minX && x <= maxX && y >= minY && y <= maxY; }
        int GetWidth() const { return maxX - minX + 1; }
        bool operator==(const Area&) const = default;
    };
    struct Corner {
        int x, y;
    };
    Corner FindCorner(Vec3 localPoint) const;  // the nearest; it may lie beyond the grid
    Vec3 GetVertex(int x, int y) const;        // in the layer's space
    Area Clip(Area area) const;
    void MarkDirty(const Area& area);
    bool IsRevealedAt(Vec3 point) const;  // it has been seen at least once

    void OnCreate() override;
    void OnStart() override;
    void OnFrame() override;
    void OnLateFrame() override;
    static void Describe(Class<FogOfWar>& c);

private:
    std::size_t IndexOf(int x, int y) const { return std::size_t(x + y * vertCountWidth); }
    void Renew(int x, int y, const List<Ref<FogOfWarRevealer>>& revealers);

    Ref<MeshView> fogMesh;
    int vertCountWidth = 0, vertCountHeight = 0;
    // By corner.
    std::vector<float> shownDarkness;
    std::vector<float> exploredDarkness;  // where it goes back to when nobody sees it
    std::vector<char> isDirty;
    int sliceIndex = 0;
    bool UpdateFog = false;  // there is something new to show
};

}  // namespace rovane

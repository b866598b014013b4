#pragma once

#include "battle/fog/FogOfWar.h"
#include "core/Enum.h"
#include "core/geometry/CapsuleArea.h"

namespace rovane {

/// Lifts the fog of war around its object: quite clear near by, ever less towards its border.
class FogOfWarRevealer final : public Component {
public:
    NESTED_ENUM(RevealerKind, BLACK, GRAY, NONE)
    NESTED_ENUM(RevealerGeometry, SPHERE, CAPSULE)

    /// BLACK only remembers the ground: what stands there stays hidden.
    RevealerKind RevealerType = RevealerKind::GRAY;
    RevealerGeometry m_Geometry = RevealerGeometry::SPHERE;
    float radius = 5;
    float height = 20;  // of a capsule, which lies along the object's way

    void Active() { RevealerType = RevealerKind::GRAY; }
    void Deactive() { RevealerType = RevealerKind::NONE; }
    void SetToBlackRevealer() { RevealerType = RevealerKind::BLACK; }
    void SetToGrayRevealer() { RevealerType = RevealerKind::GRAY; }
    void SetToNoneRevealer() { RevealerType = RevealerKind::NONE; }

    /// 0 where the ground at this corner is fully revealed, 1 where it is not.
    float GetValue(int x, int y) const;
    bool Sees(Vec3 point) const;  // what stands there is shown
    void CheckChanges();          // since the last pass over the grid

    void OnStart() override;
    void OnDestroy() override;
    static void Describe(Class<FogOfWarRevealer>& c);

private:
    /// What its values depend on, beside the corner they lie round.
    struct Shape {
        RevealerGeometry geometry = RevealerGeometry::SPHERE;
        float radius = 0, height = 0;
        Vec3 forward{0};
        FogOfWar::Area area;  // round that corner, cut off at the border of the grid
        bool IsLike(const Shape& other) const;
    };
    Routine StartRoutine();
    void Recompute();
    void ComputeValues();
    CapsuleArea GetCapsule() const;
    CapsuleArea GetLocalCapsule() const;

    Ref<FogOfWar> fog;  // the layer that it serves
    FogOfWar::Area area;
    FogOfWar::Corner centreCell{0, 0};
    std::vector<float> values;  // of its area, row by row
    Shape shape;
    RevealerKind lastType = RevealerKind::GRAY;
};

}  // namespace rovane

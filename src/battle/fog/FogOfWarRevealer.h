#pragma once

#include "core/Enum.h"
#include "engine/scene/Object.h"

namespace rovane {

/// Lifts the fog of war around its object.
class FogOfWarRevealer final : public Component {
public:
    NESTED_ENUM(RevealerKind, BLACK, GRAY, NONE)
    NESTED_ENUM(RevealerGeometry, SPHERE, CAPSULE)

    RevealerKind RevealerType = RevealerKind::GRAY;
    RevealerGeometry m_Geometry = RevealerGeometry::SPHERE;
    float radius = 5;
    float height = 20;  // of a capsule, which lies along the object's way

    void Active() { RevealerType = RevealerKind::GRAY; }
    void Deactive() { RevealerType = RevealerKind::NONE; }
    void SetToBlackRevealer() { RevealerType = RevealerKind::BLACK; }
    void SetToGrayRevealer() { RevealerType = RevealerKind::GRAY; }
    void SetToNoneRevealer() { RevealerType = RevealerKind::NONE; }

    static void Describe(Class<FogOfWarRevealer>& c);
};

}  // namespace rovane

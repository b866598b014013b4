#pragma once

#include "engine/widgets/Widget.h"

namespace rovane {

/// Dims all of its rectangle but a hole.
class HoleMask final : public Widget {
public:
    void SetCentre(Vec2 centre) { this->centre = centre; }
    void SetHalfSize(Vec2 halfSize) { this->halfSize = halfSize; }
    Vec2 GetCentre() const { return centre; }
    Vec2 GetHalfSize() const { return halfSize; }

    static void Describe(Class<HoleMask>& c);

private:
    Vec2 centre{0, 0};
    Vec2 halfSize{0, 0};
};

}  // namespace rovane

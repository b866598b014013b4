#pragma once

#include "engine/widgets/Widget.h"

namespace rovane {

/// Dims all of its rectangle but a hole. In its object's space.
class HoleMask final : public Widget {
public:
    bool isFramed = true;  // the hole has a golden border

    void SetCentre(Vec2 centre) { this->centre = centre; }
    void SetHalfSize(Vec2 halfSize) { this->halfSize = halfSize; }
    Vec2 GetCentre() const { return centre; }
    Vec2 GetHalfSize() const { return halfSize; }

    Vec2 GetSize() const override;  // the room above it unless set
    void Draw(Canvas& canvas, const WidgetState& state) const override;

    static void Describe(Class<HoleMask>& c);

private:
    Vec2 centre{0, 0};
    Vec2 halfSize{0, 0};
};

}  // namespace rovane

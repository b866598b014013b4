#pragma once

#include "engine/scene/Object.h"

namespace rovane {

class Polyline;

/// Draws a line from each unit to its target, for whoever builds a battle. Stands beside its controller,
/// which says whether they are shown.
class TargetLines final : public Component {
public:
    void OnLateFrame() override;
    static void Describe(Class<TargetLines>& c);

private:
    void DrawLine(int index, Vec3 from, Vec3 to);

    List<Ref<Polyline>> lines = List<Ref<Polyline>>::Empty();
};

}  // namespace rovane

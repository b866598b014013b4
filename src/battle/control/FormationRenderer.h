#pragma once

#include "core/geometry/MinSpanningTree.h"
#include "engine/scene/Object.h"

namespace rovane {

class Polyline;

/// Shows the shape of the column for some seconds, whether or not the game is paused. Switch its object on,
/// then draw.
class FormationRenderer final : public Component {
public:
    float showTime = 3;
    float width = 0.25f;
    Color color;

    /// Edges that meet become one line.
    void DrawLines(const List<Vec3>& points, const List<WeightedEdge>& edges);

    void OnEnable() override { shownTime = 0; }
    void OnFrame() override;
    static void Describe(Class<FormationRenderer>& c);

private:
    void SetLine(int index, const List<Vec3>& points);

    List<Ref<Polyline>> lines = List<Ref<Polyline>>::Empty();
    float shownTime = 0;
};

}  // namespace rovane

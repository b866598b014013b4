/*
 * Strings edges that share an end into chains of point indices and gives each chain to a polyline
 * that is kept for later drawings. `DrawLines` numbers its chains from 0 upwards, and `SetLine`
 * relies on that to grow the list by one at a time. `OnEnable` restarts the clock that `OnFrame`
 * advances, so drawing again does not by itself lengthen the display.
 */
#include "battle/control/FormationRenderer.h"

#include "core/Time.h"
#include "engine/render/Polyline.h"

namespace rovane {

void FormationRenderer::OnFrame() {
    shownTime += Time::UnscaledDelta();
    if (shownTime > showTime) GetObject().SetActive(false);
}

void FormationRenderer::DrawLines(const List<Vec3>& points, const List<WeightedEdge>& edges) {
    std::vector<WeightedEdge> left(edges.begin(), edges.end());
    int lineCount = 0;
    while (!left.empty()) {
        std::vector<int> chain{left.front().x, left.front().y};
        // Removed first, or the edge would meet its own chain below. Edges 0-1, 1-2 and 1-3 give
        // the chain 0, 1, 2; 1-3 touches neither end and becomes a second line.
        left.erase(left.begin());
        // Once through the rest: an edge that would fit a later end begins a line of its own.
        std::erase_if(left, [&chain](const WeightedEdge& edge) {
            if (edge.x == chain.front() || edge.y == chain.front())
                chain.insert(chain.begin(), edge.x == chain.front() ? edge.y : edge.x);
            else if (edge.x == chain.back() || edge.y == chain.back())
                chain.push_back(edge.x == chain.back() ? edge.y : edge.x);
            else
                return false;
            return true;
        });
        List<Vec3> line = List<Vec3>::Empty();
        for (const int index : chain) line.Add({points[index].x, 0, points[index].z});  // below the vehicles
        SetLine(lineCount++, line);
    }
    // Lines left over from a larger drawing are hidden, not destroyed; `SetLine` switches them on
    // again.
    for (int i = lineCount; i < lines.Count(); ++i) lines[i]->GetObject().SetActive(false);
}

void FormationRenderer::SetLine(int index, const List<Vec3>& points) {
    if (index == lines.Count())
        lines.Add(NewObject("Line" + std::to_string(index + 1), &GetObject())->Add<Polyline>());
    const Ref<Polyline>& line = lines[index];
    line->GetObject().SetActive(true);
    line->points = points;
    line->width = width;
    line->color = color;
}

void FormationRenderer::Describe(Class<FormationRenderer>& c) {
    FIELD(showTime).Range(0, 60);
    FIELD(width).Range(0, 10);
    FIELD(color);
}
COMPONENT(FormationRenderer);

}  // namespace rovane

/*
 * Draws edge lists and reads back the visible lines as rows of x values, which are enough here
 * because the points differ in x alone.
 */
#include "battle/control/FormationRenderer.h"

#include "TestScene.h"
#include "engine/render/Polyline.h"

namespace rovane {

TEST(FormationRenderer, joins_edges_to_lines_and_hides_after_three_seconds) {
    TestScene scene;
    const Ref<FormationRenderer> renderer = scene.Add<FormationRenderer>();
    const auto getLines = [&] {
        std::vector<std::vector<float>> lines;
        for (const Ref<Polyline>& line : renderer->GetObject().GetAllInChildren<Polyline>()) {
            lines.emplace_back();
            for (const Vec3& point : line->points) lines.back().push_back(point.x);
        }
        return lines;
    };
    using Lines = std::vector<std::vector<float>>;
    const List<Vec3> points{{0, 0, 0}, {1, 0, 0}, {2, 0, 0}, {3, 0, 0}};
    const auto edge = [](int x, int y) { return WeightedEdge{1, x, y}; };
    // Edges are joined in the order given: 1-2 comes last and extends the line that ends at 1, but
    // the two lines are not merged. Given in sequence, as below, the same edges make one line.
    renderer->DrawLines(points, {edge(0, 1), edge(2, 3), edge(1, 2)});
    EXPECT_EQ(getLines(), (Lines{{0, 1, 2}, {2, 3}}));
    renderer->DrawLines(points, {edge(0, 1), edge(1, 2), edge(2, 3)});
    EXPECT_EQ(getLines(), (Lines{{0, 1, 2, 3}})) << "the second line of before is hidden";

    Time::SetScale(0);
    // 2.9 and then 3.1 seconds after the last drawing, just before and just after the limit.
    scene.Advance(2.9f);
    EXPECT_TRUE(renderer->GetObject().IsActive());
    scene.Advance(0.2f);
    EXPECT_FALSE(renderer->GetObject().IsActive()) << "also while the game is paused";
}

}  // namespace rovane

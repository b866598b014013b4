#pragma once

#include "core/List.h"
#include "core/Vec.h"

namespace rovane {

struct WeightedEdge {
    int w = 0;         // the squared distance, without its fraction
    int x = 0, y = 0;  // indices of the points, x < y
    bool operator==(const WeightedEdge&) const = default;
};

/// Joins few points by the shortest edges and says whether they hold together as one chain-like shape.
class MinSpanningTree {
public:
    static constexpr int MAX_NODE = 8;

    /// False for too many points, for groups that lie apart, and for shapes with more than two loose ends.
    /// `edges` receives the tree.
    static bool Build(const List<Vec3>& points, int maxWeight, List<WeightedEdge>& edges);
    static int CompareEdges(const WeightedEdge& a, const WeightedEdge& b) { return a.w - b.w; }

private:
    explicit MinSpanningTree(const List<Vec3>& points) : treePoints(points) { BuildEdges(); }
    void BuildEdges();
    bool BuildTree(int maxWeight, List<WeightedEdge>& edges);
    int Find(int v);
    void Union(int a, int b);

    int parents[MAX_NODE];
    List<WeightedEdge> candidateEdges;
    List<Vec3> treePoints;
};

}  // namespace rovane

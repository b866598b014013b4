/*
 * Builds the tree by Kruskal's method: all pairs become candidate edges, sorted by squared length,
 * and each is taken if it joins two groups still apart. `parents` holds the groups, and the
 * constructor must fill it before BuildTree runs.
 */
#include "core/geometry/MinSpanningTree.h"

#include "core/Maths.h"
#include "core/Numbers.h"

namespace rovane {

bool MinSpanningTree::Build(const List<Vec3>& points, int maxWeight, List<WeightedEdge>& edges) {
    // The count is tested first because the constructor writes into arrays of MAX_NODE entries;
    // too many points leave `edges` untouched.
    return points.Count() <= MAX_NODE && MinSpanningTree(points).BuildTree(maxWeight, edges);
}

void MinSpanningTree::BuildEdges() {
    const int count = treePoints.Count();
    for (int i = 0; i < count; ++i) parents[i] = i;
    for (int i = 0; i < count; ++i) {
        for (int j = i + 1; j < count; ++j) {
            const Vec3 way = treePoints[j] - treePoints[i];
            candidateEdges.Add({Truncate(Dot(way, way)), i, j});
        }
    }
    Sort(candidateEdges, CompareEdges);
}

int MinSpanningTree::Find(int v) {
    while (parents[v] != v) v = parents[v] = parents[parents[v]];
    return v;
}

void MinSpanningTree::Union(int a, int b) {
    parents[Find(a)] = Find(b);
}

bool MinSpanningTree::BuildTree(int maxWeight, List<WeightedEdge>& edges) {
    edges.Clear();
    for (const WeightedEdge& edge : candidateEdges) {
        if (edge.w > maxWeight || Find(edge.x) == Find(edge.y)) continue;
        Union(edge.x, edge.y);
        edges.Add(edge);
    }

    bool isTouched[MAX_NODE] = {};
    int touched = 0, ends = 0;
    for (const WeightedEdge& edge : edges) {
        for (const int point : {edge.x, edge.y}) {
            touched += !isTouched[point];
            isTouched[point] = true;
        }
        int neighbours = 0;
        for (const WeightedEdge& other : edges)
            neighbours += !(other == edge) &&
                          (other.x == edge.x || other.x == edge.y || other.y == edge.x || other.y == edge.y);
        if (neighbours == 0) return false;
        // An edge with one neighbour ends a chain: A-B-C has two such edges. A lone edge has
        // already failed above, so two points never pass.
        ends += neighbours == 1;
    }
    return touched >= treePoints.Count() && ends <= 2;
}

}  // namespace rovane

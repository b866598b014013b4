#pragma once

#include <compare>
#include <vector>

#include "core/geometry/GroundCells.h"
#include "engine/navigation/NavWalker.h"

namespace rovane {

/// Moves all walkers, of every agent type, so that they see each other. Its answers depend on nothing
/// but the order in which the walkers came and on what was asked of them.
class NavCrowd {
public:
    void Add(NavWalker& walker);
    void Remove(NavWalker& walker);  // forgets its orders

    /// Puts those of this type who wait for it on their mesh.
    void Join(int agentType, const NavMesh* mesh);
    /// After a rebuild: whoever stood or walked there finds its way anew.
    void Repair(const NavMesh& mesh);
    /// After a rebuild: those of this type who found no mesh nearby may try again.
    void Invite(int agentType);
    /// Before the mesh ends.
    void Leave(const NavMesh& mesh);

    /// Plans paths and walks them; at 0 seconds nobody moves.
    void Step(float seconds);

private:
    /// What the others need to know of a walker.
    struct Body {
        Vec2 place, velocity;
        float radius;
        int priority, train;
        bool avoids, stands, isMarker;
    };
    struct Pair {
        int a, b;
    };
    /// For a path; who comes first in order, plans first.
    struct Waiting {
        bool isLate;
        long askedAt;
        NavWalker* walker;
        auto operator<=>(const Waiting&) const = default;
    };
    void Plan();
    void Advance(float seconds);
    void Sort();
    static bool HasRightOfWay(const Body& other, const Body& who);
    void ChooseCourse(NavWalker& walker, int self);
    Vec2 Steer(NavWalker& walker, int self) const;
    void PushApart();
    static Vec2 GetPush(const Body& who, const Body& other, Vec2 away, float overlap);

    std::vector<NavWalker*> walkers;
    std::vector<Body> bodies;  // of the walkers on a mesh, in their order
    std::vector<NavWalker*> movers;
    GroundCells cells{3};  // with the places of the bodies
    std::vector<Pair> pairs;
    std::vector<Waiting> waiting;
    long tickets = 0;
};

}  // namespace rovane

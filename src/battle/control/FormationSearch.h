#pragma once

#include <cstdint>
#include <vector>

#include "core/Vec.h"

namespace rovane {

class FormationLayout;

/// Moves the slots of a column by a few cells so that all stand on free ground and none on another. Tries the
/// short moves first, and moves the later slots rather than the earlier ones. Whether a slot fits, and which
/// moves of two slots collide, is asked once for each move: the number of arrangements is huge.
class FormationSearch {
public:
    static constexpr int MaxRadius = 5;  // as many moves as a word has bits

    FormationSearch(const FormationLayout& layout, int maxRadius);

    /// A move in cells for each slot; empty when there is no way.
    std::vector<Vec3> FindFirst();

private:
    using Moves = std::uint64_t;  // a bit for each of `offsets`

    void FindCollisions(const FormationLayout& layout);
    bool Place(int slot);
    Moves& Free(int slot, int move, int other);
    Moves* Open(int depth) { return &open[std::size_t(depth * slotCount)]; }

    int slotCount;
    std::vector<Vec3> offsets;  // the short ones first
    std::vector<Moves> free;    // for each slot and move: the moves of each other slot that do not collide
    std::vector<Moves> open;    // for each number of slots placed: what is still open to each slot
    std::vector<int> chosen;
};

}  // namespace rovane

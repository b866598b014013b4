/*
 * Looks for the first set of moves that puts each slot on free ground without overlap, by
 * depth-first search over bit masks. The constructor asks the layout about each slot and move and
 * compares the footprints of all pairs of slots; after that `FindFirst` and `Place` work on the
 * masks alone. Bit n stands for `offsets[n]` throughout, so the order of the offsets is also the
 * order of preference.
 */
#include "battle/control/FormationSearch.h"

#include <bit>
#include <cstdlib>

#include "battle/control/FormationLayout.h"

namespace rovane {

FormationSearch::FormationSearch(const FormationLayout& layout, int maxRadius)
    : slotCount(layout.Layout.Count()) {
    // Distance counts steps along x plus steps along z. Up to 5 that makes 1 + 4 + 8 + 12 + 16 +
    // 20 = 61 moves, which fit the 64 bits; a sixth ring would bring 85.
    for (int distance = 0; distance <= std::min(maxRadius, MaxRadius); ++distance)
        for (int x = -distance; x <= distance; ++x)
            for (int z = -distance; z <= distance; ++z)
                if (std::abs(x) + std::abs(z) == distance) offsets.emplace_back(x, 0, z);

    open.assign(std::size_t((slotCount + 1) * slotCount), 0);
    chosen.assign(std::size_t(slotCount), 0);
    for (int slot = 0; slot < slotCount; ++slot)
        for (std::size_t move = 0; move < offsets.size(); ++move) {
            FormationSlot moved = layout.Layout[slot];
            moved.Position += offsets[move];
            if (layout.SlotFitsNavMesh(moved)) Open(0)[slot] |= Moves(1) << move;
        }
    FindCollisions(layout);
}

void FormationSearch::FindCollisions(const FormationLayout& layout) {
    const int moveCount = int(offsets.size());
    std::vector<Rect> footprints;
    for (const FormationSlot& slot : layout.Layout)
        for (const Vec3 offset : offsets) {
            Rect& moved = footprints.emplace_back(slot.GetFootprint());
            // The rectangle lies on the ground, so its y takes the move's z.
            moved.x += offset.x;
            moved.y += offset.z;
        }
    free.assign(footprints.size() * std::size_t(slotCount), 0);
    for (int slot = 0; slot < slotCount; ++slot)
        for (int move = 0; move < moveCount; ++move)
            for (int other = slot + 1; other < slotCount; ++other)
                for (int otherMove = 0; otherMove < moveCount; ++otherMove) {
                    // Only later slots are entered, since `Place` never asks about earlier ones.
                    const Rect& footprint = footprints[std::size_t(slot * moveCount + move)];
                    if (!footprint.Overlaps(footprints[std::size_t(other * moveCount + otherMove)]))
                        Free(slot, move, other) |= Moves(1) << otherMove;
                }
}

FormationSearch::Moves& FormationSearch::Free(int slot, int move, int other) {
    return free[std::size_t((slot * int(offsets.size()) + move) * slotCount + other)];
}

std::vector<Vec3> FormationSearch::FindFirst() {
    std::vector<Vec3> moves;
    // Standing still is a move too: a layout that already fits yields zero vectors, not an empty
    // list.
    if (slotCount == 0 || !Place(0)) return moves;
    for (const int move : chosen) moves.push_back(offsets[std::size_t(move)]);
    return moves;
}

/// The slots before this one stand; `Open` knows what they leave to the others.
bool FormationSearch::Place(int slot) {
    if (slot == slotCount) return true;
    // Takes the lowest bit, the shortest move left, then clears it: 10100 gives move 2, then 10000
    // gives move 4.
    for (Moves left = Open(slot)[slot]; left; left &= left - 1) {
        const int move = std::countr_zero(left);
        bool isDeadEnd = false;
        for (int other = slot + 1; other < slotCount && !isDeadEnd; ++other) {
            // Written one row deeper, so this slot's own row stays whole and going back needs no
            // undoing. A row left half filled by a dead end is written anew for the next move.
            Open(slot + 1)[other] = Open(slot)[other] & Free(slot, move, other);
            isDeadEnd = !Open(slot + 1)[other];
        }
        if (isDeadEnd) continue;
        chosen[std::size_t(slot)] = move;
        if (Place(slot + 1)) return true;
    }
    return false;
}

}  // namespace rovane

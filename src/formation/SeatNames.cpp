/*
 * Seats are numbered from the front: of 5, 0-1 are front, 2 middle, 3-4 back.
 */
#include "formation/SeatNames.h"

#include "core/CodeName.h"
namespace rovane {

const char* GetSeatKey(int seat, int seats) {
    const int front = seats <= 2 ? 1 : 2;
    if (seat < front) return "GUI_Front"_text;
    return seats >= 5 && seat <= seats - 3 ? "GUI_Mid"_text : "GUI_Back"_text;
}

}  // namespace rovane

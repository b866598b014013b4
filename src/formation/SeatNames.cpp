#include "formation/SeatNames.h"

namespace rovane {

const char* GetSeatKey(int seat, int seats) {
    const int front = seats <= 2 ? 1 : 2;
    if (seat < front) return "GUI_Front";
    return seats >= 5 && seat <= seats - 3 ? "GUI_Mid" : "GUI_Back";
}

}  // namespace rovane

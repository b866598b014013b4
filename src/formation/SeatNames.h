#pragma once

namespace rovane {

/// The text key for where in its vehicle a seat lies: front, middle or back.
const char* GetSeatKey(int seat, int seats);

}  // namespace rovane

#pragma once

namespace rovane {

/// The player left the game in the middle of a mission: he can go back to it or call the column home, and
/// must do one of both.
void ShowRemainBattle();

}  // namespace rovane

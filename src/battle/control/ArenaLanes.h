#pragma once

namespace rovane {

/// How three columns do on their lanes of the arena. The first lane is the player's.
struct ArenaLanes {
    enum class Outcome { Open, Won, Lost };

    int kills[3]{};
    int zones[3]{};  // reached

    bool IsPlayerAhead() const {  // a tie is enough
        return zones[0] >= zones[1] && zones[0] >= zones[2] && kills[0] >= kills[1] && kills[0] >= kills[2];
    }
    /// By who still has a vehicle.
    Outcome GetOutcome(bool hasPlayer, bool hasOpponent) const {
        if (IsPlayerAhead()) return hasOpponent ? Outcome::Open : Outcome::Won;
        return hasPlayer ? Outcome::Open : Outcome::Lost;
    }
};

}  // namespace rovane

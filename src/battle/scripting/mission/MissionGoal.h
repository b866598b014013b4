#pragma once

#include <memory>
#include <optional>

#include "battle/BattleScreen.h"

namespace rovane {

/// One goal under way: a small class for each kind counts, keeps the time and knows how it ends. The screen
/// draws what it tells; MissionMessageHelper keeps it.
class MissionGoal {
public:
    static std::shared_ptr<MissionGoal> Begin(const MissionMessageHelper& mission);

    virtual ~MissionGoal() = default;
    virtual void Leave() {}  // whatever its end

    // What happens in the battle.
    virtual void Step(float time);
    virtual void OnNewZombie() {}
    virtual void OnZombieDie(int /*zombiesLeft*/, const Ref<ZombieBase>& /*zombie*/) {}
    virtual void OnVehicleDie(int /*vehiclesLost*/) {}
    virtual void OnSoldierDie() {}

    std::optional<EMissionEndType> GetEnd() const { return end; }

    // For the screen.
    bool HasTime() const { return seconds > 0; }
    float GetSecondsLeft() const { return secondsLeft; }
    std::string GetTimeText() const;
    float GetTimeShare() const { return secondsLeft > 0 ? secondsLeft / seconds : 0; }
    virtual std::string GetCount() const { return ""; }

protected:
    explicit MissionGoal(float seconds, EMissionEndType whenTimeIsUp = EMissionEndType::Complete)
        : seconds(seconds), secondsLeft(seconds), whenTimeIsUp(whenTimeIsUp) {}
    void End(EMissionEndType how) {
        if (!end) end = how;
    }

private:
    float seconds;  // 0: as long as it takes
    float secondsLeft;
    EMissionEndType whenTimeIsUp;
    std::optional<EMissionEndType> end;
};

}  // namespace rovane

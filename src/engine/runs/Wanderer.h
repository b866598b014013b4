#pragma once

#include <deque>
#include <map>
#include <string>
#include <vector>

#include "core/Vec.h"
#include "engine/scene/Object.h"

namespace rovane {

/// Somebody who does not know the game and taps whatever a finger can reach, rather what he has not tried
/// yet. He finds the faults that nobody looks for.
class Wanderer {
public:
    /// The line of a script that he plays now, by the dice of the current Host. Throws RunError when nothing
    /// has led on for long.
    std::string GetNext();
    std::string GetTrail() const;  // his last lines

private:
    struct Target {
        Ref<Object> object;
        Vec2 point;
        std::string name;
    };
    static std::vector<Target> FindTargets();
    std::string TapSomething();
    void CheckWay();

    std::map<std::string, int> tapped;
    std::deque<std::string> trail;
    std::vector<std::string> texts;  // on screen
    int idleSteps = 0;               // since they changed
};

}  // namespace rovane

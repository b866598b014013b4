#pragma once

#include <stdexcept>
#include <string>
#include <vector>

namespace rovane {

/// A script or one of its steps is wrong, or did not come true. Says where and why.
class RunError : public std::runtime_error {
public:
    using std::runtime_error::runtime_error;
};

/// What a step waits for or expects.
struct Condition {
    enum class Kind { Object, Text, Property };
    Kind kind = Kind::Object;
    bool isNot = false;
    std::string name;        // of an object, a text on screen, or the way to a property
    std::string comparison;  // of a property: "=", "!=", "<" or ">"
    std::string value;
};

/// One line of a script.
struct Step {
    enum class Kind {
        Tap,
        DoubleTap,
        Hold,
        Drag,
        Pinch,
        Back,
        Type,
        Follow,
        Wait,
        WaitFor,
        Expect,
        ExpectLegible,
        Print,
        Call,
        Clock,
        Away,
        Answer,
        Allow,
        Picture,
        Film,
        Scene,
        Show,
        Wander,
        LoseGraphics
    };
    Kind kind = Kind::Tap;
    std::string line;                // "tests/runs/first.run:12: tap B_Tent", for messages
    std::vector<std::string> texts;  // in the order of the line
    std::vector<float> numbers;
    Condition condition;
};

/// Reads a script with all that it includes. Throws RunError for the first line that is wrong, so a long run
/// does not fail at its end for a typing error.
std::vector<Step> ReadScript(const std::string& file);
/// One line by itself.
Step ReadStep(const std::string& line);

}  // namespace rovane

#pragma once

#include <string>
#include <string_view>

namespace rovane {

/// Finds the name that looks most like a mistyped one, so that a message can help to repair it:
/// "Horde has no method 'Spwan'; nearest is 'Spawn'".
class Nearest {
public:
    explicit Nearest(std::string_view wanted) : wanted(wanted) {}
    void Consider(std::string_view candidate);
    /// Empty when nothing looks alike.
    const std::string& Get() const { return nearest; }
    /// "; nearest is 'Spawn'", or nothing.
    std::string Hint() const { return nearest.empty() ? "" : "; nearest is '" + nearest + "'"; }

private:
    std::string wanted;
    std::string nearest;
    int least = -1;
};

}  // namespace rovane

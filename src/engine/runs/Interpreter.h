#pragma once

#include <string>
#include <vector>

namespace rovane {

/// Scripts are written in the built-in language; their player may speak another one.
class Interpreter {
public:
    /// Whether a text on the screen says what the script does.
    bool Says(const std::string& shown, const std::string& text);

private:
    using Parts = std::vector<std::string>;  // follow each other in a text, with anything in between
    void Translate(const std::string& text);

    std::string translated, language;  // what `meanings` belongs to
    std::vector<Parts> meanings;
};

}  // namespace rovane

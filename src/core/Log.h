#pragma once

#include <string_view>

/// Goes to the listener of the current Host. Never log tokens, passwords or request bodies.
namespace rovane::Log {

enum class Level { Info, Warning, Error };

void Info(std::string_view message);
void Warning(std::string_view message);
void Error(std::string_view message);

/// Hears what one Host logs, in place of stderr.
class Listener {
public:
    virtual ~Listener() = default;
    virtual void OnLog(Level level, std::string_view message) = 0;
};

/// Writes one line to stderr; for listeners that want it there as well.
void Print(Level level, std::string_view message);

}  // namespace rovane::Log

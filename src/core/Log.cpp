/*
 * Takes each logged message to the current Host's listener, or to stderr when no Host is current
 * or the current one has no listener.
 */
#include "core/Log.h"

#include <cstdio>

#include "core/Host.h"

namespace rovane::Log {

static void Write(Level level, std::string_view message) {
    Listener* listener = Host::HasCurrent() ? Host::Current().GetLogListener() : nullptr;
    if (listener)
        listener->OnLog(level, message);
    else
        Print(level, message);
}

void Info(std::string_view message) {
    Write(Level::Info, message);
}
void Warning(std::string_view message) {
    Write(Level::Warning, message);
}
void Error(std::string_view message) {
    Write(Level::Error, message);
}

void Print(Level level, std::string_view message) {
    const char* kind = level == Level::Error ? "error: " : level == Level::Warning ? "warning: " : "";
    // The length goes along because a string_view need not end in a zero byte.
    std::fprintf(stderr, "%s%.*s\n", kind, int(message.size()), message.data());
}

}  // namespace rovane::Log

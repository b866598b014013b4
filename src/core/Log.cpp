#include "core/Log.h"

#include <cstdio>

namespace rovane::Log {

static void Write(const char* kind, std::string_view message) {
    std::fprintf(stderr, "%s%.*s\n", kind, int(message.size()), message.data());
}

void Info(std::string_view message) {
    Write("", message);
}
void Warning(std::string_view message) {
    Write("warning: ", message);
}
void Error(std::string_view message) {
    Write("error: ", message);
}

}  // namespace rovane::Log

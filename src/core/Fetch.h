#pragma once

namespace rovane {

/// Has memory brought that is needed soon, without waiting for it: for loops over thousands that lie far
/// apart. A line is what the processor brings at once, 64 bytes.
inline void Fetch(const void* memory, int lines = 1) {
    for (int i = 0; i < lines; ++i) __builtin_prefetch(static_cast<const char*>(memory) + 64 * i);
}

}  // namespace rovane

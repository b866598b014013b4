#pragma once

#include <cstddef>

namespace rovane {

/// Base of what a battle has by the thousand. All of one size lie side by side, in the order in which they
/// were made, so whoever goes through them in that order waits less for memory. For the main thread alone.
struct SideBySide {
    static void* operator new(std::size_t size);
    static void operator delete(void* memory, std::size_t size);
};

}  // namespace rovane

#pragma once

#include <cstdint>
#include <string_view>

namespace rovane {

/// The name of an animator's parameter, hashed once: `static constexpr AnimId Attack("attack");`
class AnimId {
public:
    constexpr AnimId() = default;  // no name at all
    constexpr explicit AnimId(std::string_view name) {
        hash = 2166136261u;
        for (const char letter : name)
            hash = (hash ^ std::uint32_t(static_cast<unsigned char>(letter))) * 16777619u;
    }

    constexpr explicit operator bool() const { return hash; }
    constexpr bool operator==(const AnimId&) const = default;

private:
    std::uint32_t hash = 0;
};

}  // namespace rovane

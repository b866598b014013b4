#pragma once

#include <initializer_list>

#include "core/Enum.h"

namespace rovane {

/// What a unit is to others. A level can change it while the battle runs: test it, not the class.
ENUM(UnitType, NONE, ZOMBIE, SOLIDER, WALL, VEHICLE, TARGET, ALLIED, OBSTACLE, TRU)

ENUM(UnitState, IDLE, PATROLING, CHASING, FIGHTING, STUCKING, BACKINCAR, GETIN, GETOUT, STUN, HOLDING,
     GETHOLD)

/// A choice of kinds: `constexpr UnitKinds Friends{UnitType::SOLIDER, UnitType::ALLIED};`
class UnitKinds {
public:
    constexpr UnitKinds() = default;
    constexpr UnitKinds(std::initializer_list<UnitType> kinds) {
        for (const UnitType kind : kinds) bits |= 1u << unsigned(kind);
    }
    constexpr bool Has(UnitType kind) const { return bits >> unsigned(kind) & 1; }
    constexpr bool operator==(const UnitKinds&) const = default;

private:
    unsigned bits = 0;
};

}  // namespace rovane

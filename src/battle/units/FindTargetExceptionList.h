#pragma once

#include "battle/units/UnitKinds.h"
#include "engine/scene/Object.h"

namespace rovane {

/// Two kinds that never target each other.
struct FindTargetExceptionData {
    UnitType Type1 = UnitType::NONE;
    UnitType Type2 = UnitType::NONE;

    bool Matches(UnitType a, UnitType b) const {
        return (Type1 == a && Type2 == b) || (Type1 == b && Type2 == a);
    }
    static void Describe(Class<FindTargetExceptionData>& c);
};

/// Who leaves whom alone in this battle; stands beside its controller.
class FindTargetExceptionList final : public Component {
public:
    List<FindTargetExceptionData> ExceptionList = List<FindTargetExceptionData>::Empty();

    bool CanTarget(UnitType a, UnitType b) const;
    void AddException(UnitType a, UnitType b);

    static void Describe(Class<FindTargetExceptionList>& c);
};

}  // namespace rovane

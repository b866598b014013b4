/*
 * Decides whether two unit kinds may target each other: they may unless a listed pair matches, so
 * an empty list forbids nothing.
 */
#include "battle/units/FindTargetExceptionList.h"

#include <algorithm>

namespace rovane {

bool FindTargetExceptionList::CanTarget(UnitType a, UnitType b) const {
    return std::none_of(ExceptionList.begin(), ExceptionList.end(),
                        [=](const FindTargetExceptionData& pair) { return pair.Matches(a, b); });
}

void FindTargetExceptionList::AddException(UnitType a, UnitType b) {
    // A pair already listed isn't added again, even with its kinds swapped.
    if (CanTarget(a, b)) ExceptionList.Add({a, b});
}

void FindTargetExceptionData::Describe(Class<FindTargetExceptionData>& c) {
    FIELD(Type1);
    FIELD(Type2);
}

void FindTargetExceptionList::Describe(Class<FindTargetExceptionList>& c) {
    FIELD(ExceptionList);
}
COMPONENT(FindTargetExceptionList);

}  // namespace rovane

/*
 * Describes the float, int, bool and string by name for the component system, and adds no
 * behaviour.
 */
#include "ui/tools/ValueHelper.h"

namespace rovane {

void ValueHelper::Describe(Class<ValueHelper>& c) {
    FIELD(floatValue);
    FIELD(intValue);
    FIELD(boolValue);
    FIELD(stringValue);
}
COMPONENT(ValueHelper);

}  // namespace rovane

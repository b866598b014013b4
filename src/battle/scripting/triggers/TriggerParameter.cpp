/*
 * Registers the component and describes its five public fields under their own names.
 */
#include "battle/scripting/triggers/TriggerParameter.h"

namespace rovane {

void TriggerParameter::Describe(Class<TriggerParameter>& c) {
    FIELD(floatValue);
    FIELD(intValue);
    FIELD(stringValue);
    FIELD(boolValue);
    FIELD(obj);
}
COMPONENT(TriggerParameter);

}  // namespace rovane

#pragma once

#include "engine/scene/Object.h"

namespace rovane {

/// Values that the events of a scene read.
class TriggerParameter final : public Component {
public:
    float floatValue = 0;
    int intValue = 0;
    std::string stringValue;
    bool boolValue = false;
    Ref<Object> obj;

    static void Describe(Class<TriggerParameter>& c);
};

}  // namespace rovane

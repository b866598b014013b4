#pragma once

#include "engine/scene/Object.h"

namespace rovane {

/// Values that a scene or template leaves on an object for code to read.
class ValueHelper final : public Component {
public:
    float floatValue = 0;
    int intValue = 0;
    bool boolValue = false;
    std::string stringValue;

    static void Describe(Class<ValueHelper>& c);
};

}  // namespace rovane

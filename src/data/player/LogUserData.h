#pragma once

#include "core/Class.h"

namespace rovane {

/// An entry of the service's log of actions.
struct LogUserData {
    std::string ID;
    std::string GID;
    std::string Action;
    std::string Time;
    std::string Content;
    std::string Exception;
    int Gem = 0;

    static void Describe(Class<LogUserData>& c);
};

}  // namespace rovane

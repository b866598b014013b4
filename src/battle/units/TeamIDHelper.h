#pragma once

#include "engine/scene/Event.h"
#include "engine/scene/Object.h"

namespace rovane {

class UnitBase;

/// Lets a scene react to units of one team alone.
class TeamIDHelper final : public Component {
public:
    int TeamID = 0;
    EventList onVerified;

    void VerifyTeamID(Ref<UnitBase> unit);

    static void Describe(Class<TeamIDHelper>& c);
};

}  // namespace rovane

#pragma once

#include "engine/scene/Event.h"
#include "engine/scene/Object.h"

namespace rovane {

class HoldingVehicleTrigger;

/// Work that needs several places at once goes on while each of them is held. Whoever has too few crews left
/// for them holds as many as he can.
class HoldAllTrigger final : public Component {
public:
    List<Ref<HoldingVehicleTrigger>> Places = List<Ref<HoldingVehicleTrigger>>::Empty();
    Ref<Object> Work;         // active meanwhile
    EventList OnTooFewCrews;  // it goes on without the other places

    void OnFrame() override;
    static void Describe(Class<HoldAllTrigger>& c);

private:
    bool isShort = false;
};

}  // namespace rovane

#pragma once

#include "battle/scripting/Pausable.h"
#include "engine/scene/Object.h"

namespace rovane {

class ZombieBase;

/// When a zombie of the scene sets out, and where to.
struct MoveData {
    std::string Name;  // for whoever writes the scene
    float TimeFromStart = 5;
    Ref<Object> TargetPosition;
    Ref<ZombieBase> ZombieAi;
    bool IsExecued = false;  // each goes once

    static void Describe(Class<MoveData>& c);
};

/// Sends zombies of the scene about by a timetable.
class MoveZombieTrigger final : public Component, public Pausable {
public:
    List<Shared<MoveData>> MoveTriggersData = List<Shared<MoveData>>::Empty();

    void OnStart() override;
    void OnFrame() override;
    static void Describe(Class<MoveZombieTrigger>& c);

private:
    float elapsed = 0;
};

}  // namespace rovane

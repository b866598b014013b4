#pragma once

#include "battle/scripting/Pausable.h"
#include "engine/scene/Event.h"
#include "engine/scene/Scenes.h"

namespace rovane {

class SpawnerBase;
class ZombieBase;

/// Which deaths count: of zombies that a spawner made, that stood in the scene, or of certain spawners.
ENUM(ZombieDieCountType, FromSpawner, Setup, All, FromSpecificSpawner)

struct CountZombieDieData {
    std::string Name;  // for those who read the scene
    ZombieDieCountType Type = ZombieDieCountType::All;
    int ZombieDieCount = 5;  // below 1: never
    EventList Events;
    List<Ref<SpawnerBase>> SpecificSpawner = List<Ref<SpawnerBase>>::Empty();
    int CountSpecificSpawner = 0;

    bool HasSpawner(const Ref<SpawnerBase>& spawner) const;
    static void Describe(Class<CountZombieDieData>& c);
};

/// Calls what a scene wants at the death that makes a count full. Deaths while it is paused never count.
class CountZombieDieTrigger final : public Component, public Pausable {
public:
    static Ref<CountZombieDieTrigger> Instance() { return Scenes::Find<CountZombieDieTrigger>(); }

    List<Shared<CountZombieDieData>> CountZombieData = List<Shared<CountZombieDieData>>::Empty();
    int CountAll = 0;
    int CountSpawner = 0;
    int CountSetup = 0;

    void OnZombieDie(const Ref<ZombieBase>& zombie);

    void OnStart() override;
    static void Describe(Class<CountZombieDieTrigger>& c);

private:
    int Count(CountZombieDieData& data, const ZombieBase& zombie) const;
};

}  // namespace rovane

#pragma once

#include "battle/scripting/triggers/CountZombieDieTrigger.h"

namespace rovane {

/// Counts the deaths that the scene itself reports, whoever died.
class CountZombieDieManualTrigger final : public Component, public Pausable {
public:
    List<Shared<CountZombieDieData>> CountZombieData = List<Shared<CountZombieDieData>>::Empty();

    void OnZombieDieTrigger();

    void OnStart() override;
    static void Describe(Class<CountZombieDieManualTrigger>& c);

private:
    int dieCount = 0;
};

}  // namespace rovane

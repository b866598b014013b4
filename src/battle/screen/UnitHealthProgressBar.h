#pragma once

#include "engine/scene/Object.h"

namespace rovane {

class FollowTarget;
class Slider;
class UnitHealth;

/// The bar over a damaged unit. Its health shows and hides it, and keeps it for its next life.
class UnitHealthProgressBar final : public Component {
public:
    /// A copy of `original` below `panel`.
    static Ref<UnitHealthProgressBar> CreatProgressBar(const Ref<UnitHealth>& unitHealth,
                                                       const Ref<Object>& original, const Ref<Object>& panel);

    void SyncHP();

    void OnEnable() override;
    void OnDisable() override;
    void OnFrame() override;
    static void Describe(Class<UnitHealthProgressBar>& c);

private:
    void Follow(const Ref<UnitHealth>& unitHealth);
    void Listen();

    Ref<UnitHealth> curUnitHealth;
    Ref<FollowTarget> followTarget;
    Ref<Slider> hpBar;
    float vehicleMetre = 38;  // a bar is as wide as the vehicle below it
    float width = 0;          // for all others, the template's
};

}  // namespace rovane

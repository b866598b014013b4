#pragma once

#include "engine/scene/Object.h"

namespace rovane {

class Particles;

/// A noise that zombies hear while it is enabled and they are within its range.
class UnitNoise final : public Component {
public:
    Ref<Particles> NoiseParticle;
    bool isOn = false;
    float Range = 0;

    void SetOn(bool);
    void EnableFor(float seconds);  // of one shot; a later one begins anew
    /// Switches off after so many seconds, `isOn` or not.
    Routine SwitchOffAfter(float seconds);
    bool CanBeHeardAt(Vec3 point) const;

    /// All that have begun, also those that are silent now.
    static const List<Ref<UnitNoise>>& GetActiveNoises();
    static void Register(const Ref<UnitNoise>& noise);

    void OnStart() override;
    static void Describe(Class<UnitNoise>& c);

private:
    bool isOfShot = false;  // somebody switches it on for a moment at a time
};

}  // namespace rovane

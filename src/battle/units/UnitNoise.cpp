/*
 * Keeps the list of noises that have started and switches a noise on or off, lastingly through
 * SetOn or for a moment through EnableFor.
 */
#include "battle/units/UnitNoise.h"

#include "engine/render/Particles.h"

namespace rovane {

static List<Ref<UnitNoise>> activeNoises = List<Ref<UnitNoise>>::Empty();

void UnitNoise::OnStart() {
    Register(this);
    // EnableFor may have come first, and following isOn would then cut its noise short.
    if (!isOfShot) SetEnabled(isOn);  // the first shot of a gun is what starts it
}

void UnitNoise::Register(const Ref<UnitNoise>& noise) {
    activeNoises.Add(noise);
}

const List<Ref<UnitNoise>>& UnitNoise::GetActiveNoises() {
    // Noises that no longer exist are dropped here, when somebody asks.
    std::erase_if(activeNoises.Items(), [](const Ref<UnitNoise>& noise) { return !noise; });
    return activeNoises;
}

bool UnitNoise::CanBeHeardAt(Vec3 point) const {
    if (!IsActiveAndEnabled()) return false;
    const Vec3 way = GetObject().GetPosition() - point;
    // Strictly less, so a Range of 0 is heard nowhere.
    return Dot(way, way) < Range * Range;
}

void UnitNoise::SetOn(bool value) {
    isOn = value;
    SetEnabled(value);
}

void UnitNoise::EnableFor(float seconds) {
    isOfShot = true;
    SetEnabled(true);
    // Otherwise the timer of an earlier shot would end this noise too soon.
    StopRoutines();
    Run(SwitchOffAfter(seconds));
}

Routine UnitNoise::SwitchOffAfter(float seconds) {
    co_await Seconds(seconds);
    SetEnabled(false);
}

void UnitNoise::Describe(Class<UnitNoise>& c) {
    FIELD(NoiseParticle);
    FIELD(isOn);
    FIELD(Range).Range(0, 1000);
    METHOD(SetOn);
}
COMPONENT(UnitNoise);

}  // namespace rovane

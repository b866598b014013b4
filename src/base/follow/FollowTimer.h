#pragma once

#include "core/DateTime.h"
#include "core/Maths.h"
#include "engine/scene/Object.h"
#include "ui/tools/Ticker.h"

namespace rovane {

class GUIFollow3D;
class Label;
class Slider;
class Sprite;

/// The clock over a building where something is being made: how long it takes, what it costs to have it now,
/// and the button for that. Small until the building is selected.
class FollowTimer : public Component {
public:
    /// Of the camera over the base, at which these widgets have their own size.
    static constexpr float OwnSizeHeight = 50;

    void SetShort();
    void SetLong(bool onSelect = false);  // of a selected workshop: below its buttons
    void BaseOnActive() { SetShort(); }
    void OnFastFinishClick();

    void OnFrame() override;
    static void Describe(Class<FollowTimer>& c);

protected:
    /// Begins to count, over a building of this kind. Seconds below 0: as before.
    void Begin(const Ref<Object>& building, const std::string& kind, Vec3 usualOffset, int seconds);
    void UpdateTime();
    virtual DateTime GetEnd() const = 0;
    virtual void Finish() = 0;
    virtual void OnTimeUp() {}

    Ref<Sprite> IconLong, IconShort;  // what is being made

private:
    Ref<Sprite> GemSprite;
    Ref<Label> GemLabel, TimeLabel, Time2Label;
    Ref<Slider> TimeSlider, Time2Slider;
    Ref<GUIFollow3D> Follow;
    Ref<Object> ShortGroup, LongGroup;
    int duration = 0;
    bool isCounting = false;
    bool isBound = false;
    Ticker beat{.period = 0.5f, .carries = true};
};

}  // namespace rovane

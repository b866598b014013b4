#pragma once

#include "engine/scene/Object.h"
#include "engine/services/Adverts.h"

namespace rovane {

class Label;
class Slider;

/// Stands in for a video: covers the screen for some seconds, can be left early, and tells how it ended.
class AdvertCard final : public Component {
public:
    void Play(Shared<Adverts::Showing> newShowing) { showing = std::move(newShowing); }
    void OnSkipClick();

    void OnFrame() override;
    void OnDisable() override;
    static void Describe(Class<AdvertCard>& c);

private:
    void End(Adverts::Result result);

    float duration = 5;  // seconds, also while the game is paused
    Ref<Label> countdown;
    Ref<Slider> road;
    float elapsed = 0;
    Shared<Adverts::Showing> showing;
};

}  // namespace rovane

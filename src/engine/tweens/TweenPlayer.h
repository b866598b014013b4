#pragma once

#include "engine/scene/Event.h"
#include "engine/scene/Object.h"

namespace rovane {

class Tween;

/// Plays all tweens of its object and below, each time from the start, and says once when the last has ended.
class TweenPlayer final : public Component {
public:
    bool playsOnEnable = false;
    Event<> onFinished;

    void PlayForward();
    bool IsPlaying() const;

    void OnEnable() override;
    void OnFrame() override;

    static void Describe(Class<TweenPlayer>& c);

private:
    List<Ref<Tween>> playing;
};

}  // namespace rovane

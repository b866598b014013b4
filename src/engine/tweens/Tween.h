#pragma once

#include "engine/scene/Event.h"
#include "engine/scene/Object.h"

namespace rovane {

/// Changes something over time. Runs while it is enabled and switches itself off at its end.
class Tween : public Component {
public:
    NESTED_ENUM(Style, Once, Loop, PingPong)
    NESTED_ENUM(Ease, Linear, In, Out, InOut, OutBack)
    float duration = 1;  // 0: the end at once
    float delay = 0;
    Style style = Style::Once;
    Ease ease = Ease::Linear;
    bool ignoresTimeScale = false;
    Event<> onFinished;  // of Style::Once, either way

    void PlayForward() { Play(false); }  // from where it is now
    void PlayReverse() { Play(true); }
    void ResetToBeginning();                  // shows the first moment; a running one begins anew
    float GetShare() const { return share; }  // of the time, 0 at `from` and 1 at `to`

    /// Rewinds all active tweens of an object and of all below it.
    static void ResetBelow(Ref<Object> object);
    static float Eased(Ease ease, float share);

    virtual void Apply(float share) = 0;  // eased, so it may pass 0 and 1

    void OnFrame() override;

    static void Describe(Class<Tween>& c);

protected:
    /// The T on an object, made if there is none, as new; once `from` and `to` are set, Launch it.
    template <class T>
    static Ref<T> Renew(const Ref<Object>& object, float duration) {
        Ref<T> tween = object->Get<T>();
        if (!tween) tween = object->Add<T>();
        tween->BeginAnew(duration);
        return tween;
    }
    void Launch();

private:
    void BeginAnew(float duration);
    void Play(bool backwards);
    void ShowNow();

    float share = 0;
    float waited = 0;
    bool isReversed = false;
};

}  // namespace rovane

#pragma once

#include "ui/Gadget.h"

namespace rovane {

class Label;
class Slider;

/// The player's name, level and experience.
class GadgetUserLevel final : public Gadget {
public:
    static inline Ref<GadgetUserLevel> Instance;

    void UpdateInfo(const Shared<UserInfo>& gInfo, bool isTween) override;
    void SetExp(std::int64_t exp, std::int64_t maxexp, bool isTween);

    void OnCreate() override { Instance = this; }
    void OnEnable() override;
    static void Describe(Class<GadgetUserLevel>& c);

private:
    Routine CoTweenSlider(float tweenTime, float sliderValue);

    Ref<Label> lblLevel, lblName, lblExp, lblMaxExp;
    Ref<Slider> slExp;
    Ref<Object> figures, highest;  // on the bar: of this level, or the words that there is none above
    std::int64_t lastExp = 0, lastMaxExp = 0;  // shown last
    RoutineRef moving;
};

}  // namespace rovane

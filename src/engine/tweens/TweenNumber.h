#pragma once

#include "engine/tweens/Tween.h"

namespace rovane {

/// Counts the number that its object's Label shows.
class TweenNumber final : public Tween {
public:
    std::int64_t from = 0;
    std::int64_t to = 0;
    std::string format = "{0}";

    /// From the number that the label shows, 0 if it shows none.
    static Ref<TweenNumber> Begin(Ref<Object> label, float duration, std::int64_t to);
    static Ref<TweenNumber> Begin(Ref<Object> label, float duration, std::int64_t from, std::int64_t to);
    void Apply(float share) override;

    static void Describe(Class<TweenNumber>& c);
};

}  // namespace rovane

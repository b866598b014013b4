#pragma once

#include "engine/scene/Event.h"
#include "engine/scene/Object.h"

namespace rovane {

/// Pulls its object to a local position, fast at first, and switches itself off there.
class Spring : public Component {
public:
    Vec3 target{0, 0, 0};
    float strength = 10;
    bool ignoresTimeScale = true;
    Event<> onFinished;

    static Ref<Spring> Begin(Ref<Object> object, Vec3 target, float strength);

    void OnFrame() override;

    static void Describe(Class<Spring>& c);

protected:
    virtual void MoveTo(Vec3 position);
};

}  // namespace rovane

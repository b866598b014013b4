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

    /// Reuses the spring on the object, all else as new.
    static Ref<Spring> Begin(Ref<Object> object, Vec3 target, float strength);

    void OnFrame() override;

    static void Describe(Class<Spring>& c);

protected:
    void Renew(Vec3 target, float strength);
    virtual void MoveBy(Vec3 offset);
};

}  // namespace rovane

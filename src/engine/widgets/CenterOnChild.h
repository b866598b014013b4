#pragma once

#include "engine/scene/Event.h"
#include "engine/scene/Object.h"

namespace rovane {

class ScrollView;

/// Brings the nearest child to the middle of the ScrollView above it when a drag ends. On the object whose
/// children are the cells.
class CenterOnChild final : public Component {
public:
    float springStrength = 8;
    Event<Ref<Object>> onCenter;
    Event<> onFinished;

    void Recenter();
    void CenterOn(Ref<Object> child);
    Ref<Object> GetCenteredObject() const { return centered; }

    void OnEnable() override;
    void OnStart() override;
    void OnFrame() override;
    void OnDisable() override;

    static void Describe(Class<CenterOnChild>& c);

private:
    bool FindView();

    Ref<ScrollView> scrollView;
    Ref<Object> centered;
    bool isRecenterDue = false;
    int frames = 0;
};

}  // namespace rovane

#pragma once

#include "core/Maths.h"
#include "engine/scene/Object.h"

namespace rovane {

class Label;
class Panel;

/// Scrolls a line to and fro that is too long for its frame. The panel that clips it stands at the origin of
/// its parent.
class ExtraNamePanel final : public Component {
public:
    void Reset();  // to the line's beginning: another one is shown

    void OnStart() override;
    void OnLateFrame() override;
    static void Describe(Class<ExtraNamePanel>& c);

private:
    void Scroll(float length, float room);

    Ref<Label> NameLabel;
    Ref<Panel> ClipingPanel;
    float MaxSpeed = 20;     // units a second
    float Accel = 20;        // the same each second
    float PausingTime = 1;   // at both ends
    Vec2 mClipOffset{0, 0};  // the panel follows it smoothly
    int mDir = 1;
    float mSpeed = 0;
    float mTimeCount = 0;  // left to wait
    float mLeftPos = 0, mRightPos = 0;
};

}  // namespace rovane

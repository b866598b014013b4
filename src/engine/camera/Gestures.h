#pragma once

#include "engine/scene/Event.h"
#include "engine/scene/Object.h"

namespace rovane {

/// Two fingers since the last frame. Lengths and movements are shares of the screen's width and height.
struct PinchUpdate {
    Vec2 center{0};      // pixels
    float distance = 0;  // between the fingers
    float startDistance = 0;
    float angleDelta = 0;            // degrees, counter-clockwise
    float angleDeltaNormalized = 0;  // what a frame of a sixtieth of a second would have had
    float tiltDelta = 0;             // both fingers up or down together
    float totalMovement = 0;         // of both, since the start
};

/// Turns fingers into taps, drags and pinches for the world. Positions are pixels from the bottom left.
/// What begins on a widget is none of it; on one that passes drags, a tap is the widget's, a drag the
/// world's. A second tap out of habit is the widget's, too, though the first may have closed it.
class Gestures final : public Component {
public:
    bool isDragEnabled = true;  // a drag under way ends when it goes off

    Event<Vec2> onFingerDown;              // position
    Event<> onFingerUp;                    // after the end of its drag or pinch
    Event<Vec2, bool, bool> onClick;       // position, second of two quick taps, long tap
    Event<Vec2, bool> onDragStart;         // where the finger was put down, held still for long before
    Event<Vec2, Vec2, Vec2> onDragUpdate;  // start, position now, what to add to it so that nothing jumps
    Event<Vec2, Vec2> onDragStop;          // position, speed in pixels a second
    Event<Vec2, float> onPinchStart;       // centre, distance
    Event<PinchUpdate> onPinchUpdate;
    Event<> onPinchStop;

    bool IsDragging() const { return isDragging; }
    bool IsPinching() const { return isPinching; }

    /// Step 1 of a frame, after the widgets had their touches.
    static void UpdateAll();

    void OnDisable() override;  // what is under way ends
    static void Describe(Class<Gestures>& c);

private:
    /// A finger that did not begin on a widget.
    struct Touch {
        int id;
        Vec2 start, position;
        Vec2 delta{0};  // in this frame
        float time;     // when it was put down
        bool canTap;
        bool hasEnded = false, isCanceled = false;
    };
    void Update();
    void TakeFingers();
    void UpdateDrag();
    void UpdatePinch();
    void Release(const Touch& touch);
    void StopDrag(Vec2 speed);
    void StopPinch();

    std::vector<Touch> touches;
    bool isDragging = false, isPinching = false;
    Vec2 correction{0}, speed{0};
    int first = 0, second = 0;  // the fingers of the pinch
    float startDistance = 0, totalMovement = 0;
    float pinchEnd = -1;
    float lastTapTime = -1;
    Vec2 lastTap{0};
};

}  // namespace rovane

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
    float angleDeltaNormalized = 0;  // the same for a frame of a sixtieth of a second
    float tiltDelta = 0;             // both fingers up or down together
    float totalMovement = 0;         // of both, since the start
};

/// Turns fingers into taps, drags and pinches for the world. Positions are pixels from the bottom left.
/// What begins on a widget is none of it; on one that passes drags, a tap is the widget's, a drag the
/// world's.
class Gestures final : public Component {
public:
    bool isDragEnabled = true;  // a drag under way ends when it goes off

    Event<Vec2> onFingerDown;              // position of the first finger
    Event<> onFingerUp;                    // none is down any more
    Event<Vec2, bool, bool> onClick;       // position, second of two quick taps, long tap
    Event<Vec2, bool> onDragStart;         // where the finger was put down, after a long tap
    Event<Vec2, Vec2, Vec2> onDragUpdate;  // start, position now, what to add to it so that nothing jumps
    Event<Vec2, Vec2> onDragStop;          // position, pixels per second
    Event<Vec2, float> onPinchStart;       // centre, distance
    Event<PinchUpdate> onPinchUpdate;
    Event<> onPinchStop;

    bool IsDragging() const;
    bool IsPinching() const;

    void OnDisable() override;  // what is under way ends
    static void Describe(Class<Gestures>& c);
};

}  // namespace rovane

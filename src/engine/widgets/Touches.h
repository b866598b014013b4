#pragma once

#include <vector>

#include "core/Shared.h"
#include "core/Vec.h"
#include "engine/widgets/Touch.h"

namespace rovane {

class HitArea;
class ScrollView;

/// Turns fingers into the messages that objects with a HitArea get; one for each Host.
class Touches {
public:
    /// So far a finger may slip that only taps, in canvas units: 1.3 mm on a phone, as phones have it.
    static constexpr float Slip = 20;
    static float GetSlip();  // in pixels

    /// Once a frame, after the input.
    void Update();
    Ref<Object> Find(Vec2 point) const;
    /// The last tap was so near and so short ago that another may be a habit, or what lies here now has come
    /// so short ago that whoever taps the same place again means what was there before.
    bool IsDoubleTap(Vec2 point) const;

    void Add(HitArea& area);
    void Remove(HitArea& area);
    void SpendTap() { tapped = nullptr; }
    /// What this finger does from now on belongs to the map.
    void GiveAway(int finger);

    Shared<Touch> running;

private:
    struct Finger {
        Shared<Touch> touch;
        Ref<Object> began;     // what it pressed, whoever has the touch by now
        Ref<ScrollView> view;  // scrolls with it
        float held = 0;        // seconds without moving
        bool isDragging = false;
        bool isGivenAway = false;   // the drag belongs to the map
        bool isExplaining = false;  // a tooltip is shown
        bool isStopping = false;    // the content that rushed along under it: no tap
        bool isRepeating = false;   // the tap before, which was enough
    };
    void Begin(Finger& finger);
    void Move(Finger& finger, Vec2 delta);
    void Hold(Finger& finger);
    void End(Finger& finger, bool isCanceled);
    void EndTooltip(Finger& finger);

    Ref<Object> tapped;  // last
    Vec2 tappedAt = Vec2(0);
    double now = 1, tappedTime = 0;  // seconds that the player has had to see something
    std::vector<HitArea*> areas;
    std::vector<Shared<Finger>> fingers;
};

}  // namespace rovane

/*
 * Plays finger gestures against a scene by feeding touch points to InputFeed and running scene
 * frames between them. Tap and Drag leave different states: Tap lifts its finger, while after Drag
 * or Pinch the caller has to lift.
 */
#pragma once

#include "TestScene.h"
#include "engine/input/InputFeed.h"
#include "engine/render/Screen.h"

namespace rovane {

/// A screen of 1280 x 720 and somebody who touches it.
struct TestFingers {
    TestScene& scene;

    explicit TestFingers(TestScene& scene) : scene(scene) { Screen::SetSize(1280, 720); }

    void Tap(Vec2 point, float seconds = 0.1f) {
        InputFeed::Touch(0, point);
        scene.Advance(seconds);
        Lift(0);
    }
    /// Down, there in so many seconds, and still down.
    void Drag(Vec2 from, Vec2 to, float seconds) { Pinch({from, from}, {to, to}, seconds, 1); }
    struct Pair {
        Vec2 first, second;
    };
    void Pinch(Pair from, Pair to, float seconds, int fingers = 2) {
        // Rounds to frames of 1/30 s and sends both ends: 0.1 s gives 3 steps, so 4 frames with
        // shares 0, 1/3, 2/3 and 1. The time must round to at least one step, because the share
        // divides by it.
        const int frames = int(seconds * 30 + 0.5f);
        for (int frame = 0; frame <= frames; ++frame) {
            const float share = float(frame) / float(frames);
            InputFeed::Touch(0, from.first + (to.first - from.first) * share);
            if (fingers > 1) InputFeed::Touch(1, from.second + (to.second - from.second) * share);
            scene.Frame();
        }
    }
    void Lift(int finger) {
        InputFeed::Lift(finger);
        scene.Frame();
    }
    void LiftBoth() {
        // Both lifts are fed before the one frame that Lift runs.
        InputFeed::Lift(0);
        Lift(1);
    }
};

}  // namespace rovane

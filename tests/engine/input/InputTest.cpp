/*
 * Checks how queued touches, keys and buttons become the state that one frame sees. The tests feed
 * events, run Frame, and read Input; several events fed before one Frame show what is merged and
 * what waits for a later frame. One test sends real SDL events through WindowInput instead.
 */
#include <SDL.h>

#include "core/TestHost.h"
#include "core/Time.h"
#include "engine/input/InputFeed.h"
#include "engine/input/WindowInput.h"

namespace rovane {

class InputTest : public testing::Test {
protected:
    void Frame() {
        // The clock moves on before the input is updated, so the input belongs to the new frame.
        Time::BeginFrame(1.0f / 30);
        InputFeed::Update();
    }
    TestHost host;
};

TEST_F(InputTest, a_tap_between_two_frames_is_down_in_one_and_up_in_the_next) {
    InputFeed::Touch(7, {10, 20});
    InputFeed::Lift(7);
    InputFeed::Touch(7, {50, 60});  // and the next tap waits for the first
    Frame();
    EXPECT_TRUE(Input::IsDown() && Input::IsHeld() && !Input::IsUp());
    // Only the lift is handled here. The second tap stays queued, so the pointer is still at (10,
    // 20) and the new press appears one frame later.
    Frame();
    EXPECT_TRUE(!Input::IsDown() && !Input::IsHeld() && Input::IsUp());
    EXPECT_EQ(Input::Pointer(), Vec2(10, 20));
    Frame();
    EXPECT_TRUE(Input::IsDown());
    EXPECT_EQ(Input::Fingers().at(0).start, Vec2(50, 60));
}

TEST_F(InputTest, moves_of_one_frame_add_up_and_do_not_stay) {
    InputFeed::Touch(0, {0, 0});
    Frame();
    InputFeed::Touch(0, {5, 0});
    InputFeed::Touch(0, {5, 8});
    Frame();
    // From (0, 0) over (5, 0) to (5, 8): the delta covers the whole frame, not only the last move.
    EXPECT_EQ(Input::Fingers().at(0).delta, Vec2(5, 8));
    Frame();
    EXPECT_EQ(Input::Fingers().at(0).delta, Vec2(0, 0));
}

TEST_F(InputTest, a_quick_finger_is_first_seen_where_it_came_down) {
    InputFeed::Touch(0, {10, 10});
    InputFeed::Touch(0, {300, 10});
    InputFeed::Lift(0);
    // A press ends the frame's share of events; the move and the lift follow together in the next
    // one.
    Frame();
    EXPECT_EQ(Input::Pointer(), Vec2(10, 10));
    Frame();
    EXPECT_EQ(Input::Pointer(), Vec2(300, 10));
    EXPECT_TRUE(Input::IsUp());
}

TEST_F(InputTest, the_second_finger_becomes_the_first_without_a_new_press) {
    InputFeed::Touch(1, {1, 1});
    InputFeed::Touch(2, {2, 2});
    Frame();
    EXPECT_EQ(Input::Fingers().size(), 2u);
    InputFeed::Lift(1);
    // One frame tells of the lift of finger 1, and after the next finger 2 is the pointer, held
    // but without a press of its own.
    Frame();
    Frame();
    EXPECT_TRUE(Input::IsHeld() && !Input::IsDown());
    EXPECT_EQ(Input::Pointer(), Vec2(2, 2));
}

TEST_F(InputTest, nothing_is_held_that_has_not_come_down) {
    // The event queue has to be running before SDL_PushEvent can deliver anything to the window.
    SDL_InitSubSystem(SDL_INIT_EVENTS);
    WindowInput window;
    const auto tell = [&](Uint32 type) {
        SDL_Event event{};
        event.type = type;
        // Motion with the left button held, as a touch also reports itself as a mouse; it must not
        // add a second finger.
        if (type == SDL_MOUSEMOTION) event.motion.state = SDL_BUTTON_LMASK;
        if (type == SDL_WINDOWEVENT) event.window.event = SDL_WINDOWEVENT_FOCUS_LOST;
        SDL_PushEvent(&event);
        window.Pump();
        Frame();
    };
    tell(SDL_FINGERDOWN);
    tell(SDL_MOUSEMOTION);  // the finger counts as its button
    EXPECT_EQ(Input::Fingers().size(), 1u);
    // Losing the focus lifts whatever is down. The motion after it has no press before it and so
    // must not bring the finger back.
    tell(SDL_WINDOWEVENT);
    EXPECT_TRUE(Input::IsUp());
    tell(SDL_FINGERMOTION);  // it still lies there
    EXPECT_TRUE(Input::Fingers().empty());
    SDL_QuitSubSystem(SDL_INIT_EVENTS);
}

TEST_F(InputTest, a_short_press_of_the_back_key_is_not_lost) {
    InputFeed::SetBack(true);
    // Both changes come before the frame, yet the press is kept for one frame and the release is
    // seen in the next.
    InputFeed::SetBack(false);
    Frame();
    EXPECT_TRUE(Input::IsBackDown() && Input::IsBackHeld());
    Frame();
    EXPECT_FALSE(Input::IsBackHeld());
}

TEST_F(InputTest, a_named_button_tells_of_its_press_once_to_everybody) {
    Frame();
    Input::Press("Fire1");
    // WasPressed and WasReleased change only with a frame, while IsPressed follows a release at
    // once. That is why both can differ three lines below.
    EXPECT_FALSE(Input::WasPressed("Fire1"));
    Frame();
    Input::Release("Fire1");
    EXPECT_TRUE(Input::WasPressed("Fire1") && !Input::IsPressed("Fire1"));
    Frame();
    EXPECT_TRUE(Input::WasReleased("Fire1") && !Input::WasPressed("Fire1"));
    Input::SetAxis("Mouse X", 3.5f);
    // Mouse Y was not set and counts as 0, so the sum is that of Mouse X alone.
    EXPECT_EQ(Input::GetAxis("Mouse X") + Input::GetAxis("Mouse Y"), 3.5f);
}

}  // namespace rovane

/*
 * Checks that tweens change position, scale, rotation, alpha and numbers over time, and that a
 * player runs several together. The tests advance the clock and compare the value halfway with
 * some tolerance, since frames seldom hit the exact moment, and the end value exactly. Starting a
 * tween through Begin takes the present state of the object as its start and uses a tween of that
 * kind again if the object has one.
 */
#include <cstdlib>

#include "core/Time.h"
#include "engine/tweens/TweenAlpha.h"
#include "engine/tweens/TweenNumber.h"
#include "engine/tweens/TweenPlayer.h"
#include "engine/tweens/TweenPosition.h"
#include "engine/tweens/TweenRotation.h"
#include "engine/tweens/TweenScale.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/TestUi.h"

using namespace rovane;

TEST(Tween, moves_from_where_the_object_is_and_switches_itself_off) {
    TestScene scene;
    const Ref<Object> object = NewObject("box");
    object->SetLocalPosition({10, 0, 0});
    int finished = 0;
    // Runs from the 10 where the object stands to 110, so it passes 60 halfway. Past its duration
    // it must rest on 110 exactly, not beyond it.
    const Ref<TweenPosition> tween = TweenPosition::Begin(object, 1, {110, 0, 0});
    tween->onFinished.Set(tween, [&] {
        // The tween is already off when it reports its end, so switching off cannot undo what a
        // callback starts.
        EXPECT_FALSE(tween->IsEnabled());
        ++finished;
    });
    scene.Advance(0.5f);
    EXPECT_NEAR(object->GetLocalPosition().x, 60, 0.1f);
    EXPECT_TRUE(tween->IsEnabled());
    scene.Advance(0.6f);
    EXPECT_EQ(object->GetLocalPosition().x, 110);
    EXPECT_EQ(finished, 1);

    tween->PlayReverse();
    scene.Advance(1.1f);
    EXPECT_EQ(object->GetLocalPosition().x, 10);
    EXPECT_EQ(finished, 2);
}

TEST(Tween, on_an_object_is_reused_as_new) {
    TestScene scene;
    const Ref<Object> object = NewObject("box");
    int finished = 0;
    const Ref<TweenScale> first = TweenScale::Begin(object, 1, Vec3(3));
    // These settings must not survive the next Begin. With the delay of 5 still in force, the
    // scale would be 1 after a quarter of a second and not 1.5, and a kept callback would raise
    // the count.
    first->delay = 5;
    first->style = Tween::Style::PingPong;
    first->ease = Tween::Ease::In;
    first->onFinished.Set(first, [&] { ++finished; });
    scene.Frame();

    const Ref<TweenScale> second = TweenScale::Begin(object, 0.5f, Vec3(2));
    EXPECT_EQ(second, first);
    scene.Advance(0.25f);
    EXPECT_NEAR(object->GetLocalScale().x, 1.5f, 0.04f);
    scene.Advance(0.5f);
    EXPECT_EQ(object->GetLocalScale(), Vec3(2));
    EXPECT_EQ(finished, 0);

    // A duration of 0 sets the end value within the call, without waiting for a frame.
    TweenScale::Begin(object, 0, Vec3(5));
    EXPECT_EQ(object->GetLocalScale(), Vec3(5));
    EXPECT_FALSE(second->IsEnabled());
}

TEST(Tween, waits_repeats_and_runs_on_the_time_it_is_told) {
    TestScene scene;
    const Ref<Object> object = NewObject("box");
    const auto x = [&] { return object->GetLocalPosition().x; };
    const Ref<TweenPosition> tween = TweenPosition::Begin(object, 1, {100, 0, 0});
    tween->delay = 0.5f;
    scene.Advance(0.4f);
    EXPECT_EQ(x(), 0);
    // One second has passed, half of it spent on the delay, so the tween is halfway.
    scene.Advance(0.6f);
    EXPECT_NEAR(x(), 50, 0.1f);

    // Changed in mid-course, at a progress of 0.5. Another 0.8 makes 1.3, which is 0.3 into the
    // way back, so x is 70; one second later it is 0.3 into the next way out, at 30.
    tween->style = Tween::Style::PingPong;
    scene.Advance(0.8f);
    EXPECT_NEAR(x(), 70, 0.2f);
    scene.Advance(1);
    EXPECT_NEAR(x(), 30, 0.2f);
    EXPECT_TRUE(tween->IsEnabled());

    Time::SetScale(0);
    // Lets the new time scale come into force before the value to compare with is read.
    scene.Frame();
    const float held = x();
    scene.Advance(0.3f);
    EXPECT_EQ(x(), held);
    tween->ignoresTimeScale = true;
    scene.Advance(0.3f);
    EXPECT_NE(x(), held);
}

TEST(Tween, turns_the_short_way) {
    TestScene scene;
    const Ref<Object> object = NewObject("card");
    object->SetLocalRotation(Euler(0, 0, 350));
    TweenRotation::Begin(object, 1, {0, 0, 10});
    scene.Advance(0.5f);
    // From 350 to 10 the short way is 20 degrees through 0, so halfway the angle lies close to 0
    // on either side. The long way would pass 180.
    const float angle = Angles(object->GetLocalRotation()).z;
    EXPECT_TRUE(angle < 1 || angle > 359) << angle;
}

TEST(Tween, of_an_alpha_fades_the_object_with_all_below) {
    TestUi ui;
    const Ref<Widget> group = ui.MakeWidget<Widget>("group", {0, 0}, {10, 10});
    const Ref<Widget> child = ui.MakeWidget<Widget>("child", {0, 0}, {10, 10}, &group->GetObject());
    TweenAlpha::Begin(&group->GetObject(), 0.2f, 0);
    ui.Advance(0.1f);
    // The child's own alpha stays 1; the fading comes in from the parent when the final alpha is
    // worked out.
    EXPECT_NEAR(child->GetFinalAlpha(), 0.5f, 0.01f);
    ui.Advance(0.2f);
    EXPECT_EQ(child->GetFinalAlpha(), 0);
    EXPECT_EQ(child->alpha, 1);
}

TEST(Tween, counts_the_number_of_a_label) {
    TestUi ui;
    const Ref<Label> label = ui.Make<Label>("number");
    label->text = "100";
    // Starts from the 100 read from the label and goes beyond what 32 bits can hold.
    TweenNumber::Begin(&label->GetObject(), 0.2f, 9'000'000'000);
    ui.Advance(0.1f);
    EXPECT_NEAR(double(std::atoll(label->text.c_str())), 4.5e9, 1e8);
    ui.Advance(0.2f);
    EXPECT_EQ(label->text, "9000000000");
}

TEST(TweenPlayer, plays_all_below_from_the_start_each_time) {
    TestScene scene;
    const Ref<TweenPlayer> player = scene.Add<TweenPlayer>();
    const Ref<Object> child = NewObject("text", &player->GetObject());
    const Ref<TweenPosition> rise = child->Add<TweenPosition>();
    rise->to = {0, 80, 0};
    rise->duration = 0.5f;
    const Ref<TweenScale> grow = child->Add<TweenScale>();
    grow->to = Vec3(2);
    grow->duration = 1;
    int finished = 0;
    player->onFinished.Add(player, [&] { ++finished; });
    // The second life begins with the child at its end values, so PlayForward has to put both
    // tweens back to their start at once. After 0.8 seconds the shorter one is done and the longer
    // is not; the player reports only when both are, at 1.1.
    for (int life = 1; life <= 2; ++life) {
        player->PlayForward();
        EXPECT_EQ(child->GetLocalPosition().y, 0);
        EXPECT_EQ(child->GetLocalScale().x, 1);
        scene.Advance(0.8f);
        EXPECT_EQ(child->GetLocalPosition().y, 80);
        EXPECT_EQ(finished, life - 1);
        scene.Advance(0.3f);
        EXPECT_EQ(finished, life);
    }
}

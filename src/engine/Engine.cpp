#include "engine/Engine.h"

#include <algorithm>
#include <cmath>

#include "core/Saved.h"
#include "core/Time.h"
#include "engine/animation/ClipPlayer.h"
#include "engine/audio/AudioMixer.h"
#include "engine/camera/CameraControl.h"
#include "engine/camera/Gestures.h"
#include "engine/input/InputFeed.h"
#include "engine/navigation/Navigation.h"
#include "engine/physics/PhysicsWorld.h"
#include "engine/render/Screen.h"
#include "engine/scene/World.h"
#include "engine/services/HttpClient.h"
#include "engine/widgets/Layout.h"
#include "engine/widgets/Touches.h"

namespace rovane {

Engine::Engine() = default;

Engine::~Engine() {
    Single<World>().EndAll();
}

void Engine::Frame(float seconds, bool isDrawn) {
    World& world = Single<World>();
    Time::BeginFrame(seconds);
    world.BeginFrame();

    // 1. What has come from outside since the last frame.
    InputFeed::Update();
    Single<Touches>().Update();
    Gestures::UpdateAll();
    Single<HttpClient>().Update();
    world.GetScenes().FinishRequests();
    Single<Navigation>().Carve();

    // 2. Physics, in steps of its own.
    physicsTime += double(Time::Delta());
    for (const double step = double(Time::Step()); physicsTime >= step; physicsTime -= step) {
        world.StepPhysics();
        Single<PhysicsWorld>().ReportTouches();
    }

    // 3. Newcomers start before their first frame.
    Single<Navigation>().MoveAgents(Time::Delta());
    world.StartNewcomers();

    // 4. and 5. The game.
    world.StepFrame();
    world.StepRoutines();

    // 6. What follows the movements of this frame.
    ClipPlayer::StepAll(Time::Delta());
    CameraControl::StepAll();
    world.StepLateFrame();
    Single<AudioMixer>().Update();

    // 7.
    Single<Layout>().Run();
    if (isDrawn && Screen::GetWindow()) Screen::Draw();

    // 8.
    world.EndDestroyed();
    Saved::Flush();
}

void Engine::Show(float seconds) {
    // Guns, loading battles and others do one thing a frame: in long frames they would fall behind. What a
    // hitch takes beyond that is one frame, or the game would leap.
    constexpr float Usual = 1.0f / 30, Slow = 0.1f;
    const float played = std::min(seconds, Slow);
    const int frames = std::max(1, int(std::ceil(played / Usual - 0.2f)));
    const float each = played / float(frames);
    Frame(seconds - played + each, frames == 1);
    for (int i = 2; i <= frames; ++i) Frame(each, i == frames);
}

void Engine::Pause(bool isPaused) {
    Single<World>().Pause(isPaused);
    Single<AudioMixer>().Pause(isPaused);
}

void Engine::Quit() {
    Single<World>().Quit();
    Saved::Flush();
}

}  // namespace rovane

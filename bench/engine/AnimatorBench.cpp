/*
 * Times a step of 340 animators through ClipPlayer::StepAll, together with the parameters that are
 * set on them before it. Objects, looks and machines are made ahead of the loop, so loading isn't
 * counted.
 */
#include <benchmark/benchmark.h>

#include "core/Host.h"
#include "core/Random.h"
#include "engine/Engine.h"
#include "engine/animation/Animator.h"
#include "engine/render/Model.h"
#include "engine/resources/Resources.h"

using namespace rovane;

/// The animators of a large battle: 300 zombies and 40 soldiers that walk, fight and die.
static void AnimateBattle(benchmark::State& state) {
    constexpr AnimId speed("speed"), attack("attack"), offset("cycle_offset");
    Host host;
    HostScope scope(host);
    Engine engine;
    Resources::SetFolder("content");
    std::vector<Ref<Animator>> animators;
    for (int i = 0; i < 340; ++i) {
        const Ref<Object> object = NewObject("unit");
        object->Add<Model>()->look = Resources::Load<ModelLook>(i < 300 ? "Zombie" : "soldier");
        animators.push_back(object->Add<Animator>());
        animators.back()->machine = Resources::Load<AnimatorAsset>(i < 300 ? "Zombie" : "Soldier_Gun");
        animators.back()->SetFloat(offset, Random::Float(0, 0.5f));
    }
    int frame = 0;
    for (auto _ : state) {
        ++frame;
        for (std::size_t i = 0; i < animators.size(); ++i) {
            animators[i]->SetFloat(speed, float(i % 3));
            // Spreads the attacks evenly: each animator is triggered once in 45 frames, and 7 or 8
            // of them in one frame. In frame 1 these are 44, 89 and so on up to 314.
            if ((int(i) + frame) % 45 == 0) animators[i]->SetTrigger(attack);
        }
        ClipPlayer::StepAll(1.0f / 30);
    }
}
BENCHMARK(AnimateBattle)->Unit(benchmark::kMicrosecond);

/*
 * Plays a state machine: parameters are set from outside, and each Step advances the clip of the
 * current state, follows the moves whose conditions hold and then changes the pose. The assigned
 * machine may differ from the running one, to which the values, the state and the behaviours
 * belong, until TakeMachine brings the two together. Behaviours are called in the middle of this
 * and may disable the animator or exchange its machine, so hasEntered is looked at again after
 * such calls.
 */
#include "engine/animation/Animator.h"

#include <algorithm>
#include <cmath>

#include "engine/scene/World.h"

namespace rovane {

namespace {

using Parameter = AnimatorAsset::Parameter;
using Test = AnimatorAsset::Condition::Test;

constexpr int MostMoves = 8;         // in one frame: moves that lead in a circle end here
constexpr float HighestSpeed = 100;  // a rate of fire of 0 asks for an endless one

}  // namespace

// --- parameters

void Animator::Set(AnimId id, Parameter::Kind kind, float value) {
    TakeMachine();
    const int index = running ? running->FindParameter(id) : -1;
    if (index < 0 || running->parameters[std::size_t(index)].kind != kind) return;
    if (std::exchange(values[std::size_t(index)], value) == value) return;
    // Only a parameter that the current state tests can make one of its moves hold, so a change to
    // another leaves it settled.
    if (isSettled && running->states[std::size_t(state)].tested & AnimatorAsset::GetBit(index))
        isSettled = false;
}

float Animator::Get(AnimId id) const {
    const int index = machine ? machine->FindParameter(id) : -1;
    if (index < 0) return 0;
    // A const method cannot take the machine, so until that is done the new one answers with its
    // initial values.
    return machine == running ? values[std::size_t(index)] : machine->parameters[std::size_t(index)].initial;
}

void Animator::SetTrigger(AnimId id) {
    // Dropped while inactive, or the trigger would wait and fire after the next enabling; the
    // other kinds are kept.
    if (IsActiveAndEnabled()) Set(id, Parameter::Kind::Trigger, 1);
}
void Animator::SetBool(AnimId id, bool on) {
    Set(id, Parameter::Kind::Bool, on);
}
void Animator::SetFloat(AnimId id, float number) {
    Set(id, Parameter::Kind::Float, number);
}
void Animator::SetInt(AnimId id, int number) {
    Set(id, Parameter::Kind::Int, float(number));
}

bool Animator::GetBool(AnimId id) const {
    return Get(id) != 0;
}
float Animator::GetFloat(AnimId id) const {
    return Get(id);
}
int Animator::GetInt(AnimId id) const {
    return int(Get(id));
}

// --- states

std::string Animator::GetState() const {
    if (!machine || machine->states.empty()) return "";
    return machine->states[machine == running ? std::size_t(state) : 0].name;
}

float Animator::GetStateTime() const {
    return GetShare();
}

/// The machine may be exchanged at any time.
void Animator::TakeMachine() {
    if (machine == running) return;
    // The clip being played lies inside the running machine, so it has to end before that is
    // replaced.
    EndClip();
    running = machine;
    behaviours.clear();
    if (running)
        for (const AnimatorAsset::State& each : running->states) {
            behaviours.emplace_back();
            for (const AnimatorAsset::Behaviour& behaviour : each.behaviours)
                behaviours.back().push_back(behaviour.Copy());
        }
    Reset();
    // When inactive this is left to OnEnable, whose two branches keep the behaviours from being
    // told twice.
    if (IsActiveAndEnabled()) EnableBehaviours();
}

void Animator::Reset() {
    values.clear();
    if (running)
        for (const Parameter& parameter : running->parameters) values.push_back(parameter.initial);
    state = 0;
    hasEntered = isSettled = false;
}

void Animator::OnEnable() {
    ClipPlayer::OnEnable();
    if (machine == running)
        EnableBehaviours();
    else
        TakeMachine();
}

void Animator::OnDisable() {
    ClipPlayer::OnDisable();
    // The next enabling thus starts over in the first state.
    Reset();
}

void Animator::EnableBehaviours() {
    for (const auto& each : behaviours)
        for (const Shared<StateBehaviour>& behaviour : each)
            Guarded(*this, "OnEnable", [&] { behaviour->OnEnable(*this); });
}

void Animator::Step(float seconds) {
    TakeMachine();
    if (!running || running->states.empty()) return;
    if (!hasEntered) {
        hasEntered = true;
        Enter(0, 0);
    } else if (Advance(seconds * speed * GetSpeed())) {
        Tell("OnStateUpdate", &StateBehaviour::OnStateUpdate);
    }
    // Several moves may follow in one frame, so a state that can be left at once does not cost a
    // frame. What remains after the eighth waits for the next Step.
    for (int moves = 0; moves < MostMoves && hasEntered && Leave(); ++moves) {
    }
    if (hasEntered) ChangePose(seconds);
}

/// Takes the first move that holds; false: none does.
bool Animator::Leave() {
    if (isSettled) return false;
    const AnimatorAsset::State& now = running->states[std::size_t(state)];
    for (const int index : now.moves) {
        const AnimatorAsset::Move& move = running->moves[std::size_t(index)];
        if (!Holds(move)) continue;
        // A trigger is used up by the move. It is cleared before the hooks run, so one set again
        // by OnStateExit survives.
        for (const AnimatorAsset::Condition& condition : move.conditions)
            if (running->parameters[std::size_t(condition.parameter)].kind == Parameter::Kind::Trigger)
                values[std::size_t(condition.parameter)] = 0;
        Tell("OnStateExit", &StateBehaviour::OnStateExit);
        // OnStateExit may have reset the animator; the move may then belong to a machine that is
        // gone and must not be read.
        if (hasEntered) Enter(move.to, move.blend);
        return true;
    }
    // Without timed moves nothing can change until a tested parameter does, so Leave need not look
    // again. Time alone can make a timed move hold.
    isSettled = !now.hasTimedMoves;
    return false;
}

bool Animator::Holds(const AnimatorAsset::Move& move) const {
    // A negative time means that none is set. A move without conditions holds as soon as its time
    // is reached, or at once.
    if (move.at >= 0 && GetShare() < move.at) return false;
    return std::ranges::all_of(move.conditions, [&](const AnimatorAsset::Condition& condition) {
        const float value = values[std::size_t(condition.parameter)];
        switch (condition.test) {
            case Test::IsSet: return value != 0;
            case Test::IsNotSet: return value == 0;
            case Test::Above: return value > condition.value;
            case Test::Below: return value < condition.value;
            case Test::Equal: return value == condition.value;
            case Test::NotEqual: return value != condition.value;
        }
        return false;
    });
}

void Animator::Enter(int next, float blend) {
    state = next;
    isSettled = false;
    const AnimatorAsset::State& now = running->states[std::size_t(state)];
    const float offset = now.offsetParameter < 0 ? 0 : values[std::size_t(now.offsetParameter)];
    StartClip(now.clip < 0 ? nullptr : &running->clips[std::size_t(now.clip)], now.loops, offset, blend);
    Tell("OnStateEnter", &StateBehaviour::OnStateEnter);
}

float Animator::GetSpeed() const {
    const AnimatorAsset::State& now = running->states[std::size_t(state)];
    const float factor = now.speedParameter < 0 ? 1 : values[std::size_t(now.speedParameter)];
    // A speed of 2 with a factor of 80 gives 100, not 160; a negative factor gives 0.
    return factor >= 0 ? std::min(now.speed * factor, HighestSpeed) : 0;
}

void Animator::Tell(std::string_view hook, void (StateBehaviour::*call)(Animator&, const StateInfo&)) {
    // What a behaviour does may exchange the machine.
    const std::vector<Shared<StateBehaviour>> told = behaviours[std::size_t(state)];
    if (told.empty()) return;
    const int clip = running->states[std::size_t(state)].clip;
    StateInfo info;
    info.speed = GetSpeed();
    // A clip of 1.5 seconds at speed 2 lasts 0.75. At speed 0 the length keeps its default, as
    // there is nothing to divide by.
    if (clip >= 0 && info.speed > 0) info.length = running->clips[std::size_t(clip)].length / info.speed;
    for (const Shared<StateBehaviour>& behaviour : told)
        Guarded(*this, hook, [&] { ((*behaviour).*call)(*this, info); });
}

void Animator::Describe(Class<Animator>& c) {
    c.Base<ClipPlayer>();
    FIELD(machine).Needed();
    METHOD(GetState);
    METHOD(GetStateTime);
}
COMPONENT(Animator);

}  // namespace rovane

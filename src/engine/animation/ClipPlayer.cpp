/*
 * Plays one clip at a time on a model. StepAll goes through the players that are switched on and
 * calls their Step; Advance moves the time and sends events, and ChangePose marks the pose as out
 * of date. The pose itself is worked out only in PoseModel, from the clip's keys and, during a
 * fade, from the pose kept at the start of the clip.
 */
#include "engine/animation/ClipPlayer.h"

#include <algorithm>

#include "core/Maths.h"
#include "engine/render/Model.h"
#include "engine/scene/World.h"

namespace rovane {

namespace {

struct ClipPlayers {
    // The count only rises, so a turn is never given twice, and a player switched on again gets a
    // new one.
    Turns turns;
    std::int64_t count = 0;
};

}  // namespace

AnimationClip::Key AnimationClip::Track::At(float now) const {
    const auto next = std::ranges::upper_bound(keys, now, {}, [](const Key& key) { return key.time; });
    if (next == keys.begin()) return keys.front();
    if (next == keys.end()) return keys.back();
    const Key &a = next[-1], &b = *next;
    // A cubic curve through both keys with their slopes, which are per second and so are
    // multiplied by the span. From 0 to 10 with flat slopes, t = 0.25 gives 0.0625 * 2.5 * 10 =
    // 1.5625.
    const float span = b.time - a.time, t = (now - a.time) / span, rest = 1 - t;
    const auto between = [&](Vec3 from, Vec3 to, Vec3 slopeFrom, Vec3 slopeTo) {
        return rest * rest * ((1 + 2 * t) * from + t * span * slopeFrom) +
               t * t * ((1 + 2 * rest) * to - rest * span * slopeTo);
    };
    Key key;
    key.angles = between(a.angles, b.angles, a.angleSlope, b.angleSlope);
    key.offset = between(a.offset, b.offset, a.offsetSlope, b.offsetSlope);
    return key;
}

void ClipPlayer::StepAll(float seconds) {
    Single<ClipPlayers>().turns.Walk(false, [&](Component& component) {
        auto& player = static_cast<ClipPlayer&>(component);
        if (!player.isFrozen) Guarded(player, "Step", [&] { player.Step(seconds); });
    });
}

void ClipPlayer::OnEnable() {
    if (!model) model = GetObject().GetInChildren<Model>(true);
    ClipPlayers& players = Single<ClipPlayers>();
    turn = ++players.count;
    players.turns.Add(*this, turn);
}

void ClipPlayer::OnDisable() {
    Single<ClipPlayers>().turns.Remove(turn);
    EndClip();
}

void ClipPlayer::StartClip(const AnimationClip* next, bool isLoop, float offset, float blendTime) {
    ++starts;
    // Must come before the fields below change: FindPose still reads the old clip, and an old fade
    // if one is running.
    before = blendTime > 0 ? FindPose() : std::vector<Turn>();
    clip = next;
    loops = isLoop;
    time = clip ? Clamp01(offset) * clip->length : 0;
    passes = 0;
    nextEvent = 0;
    // A start at 0.5 of 0.6 seconds skips an event at 0.2 but sends one at 0.3.
    while (clip && offset > 0 && nextEvent < clip->events.size() && clip->events[nextEvent].time < time)
        ++nextEvent;
    blend = blendTime;
    blended = 0;
}

void ClipPlayer::EndClip() {
    StartClip(nullptr, false, 0, 0);
    if (!model) return;
    model->ClearPoses();
    // Another player may have taken the model over in the meantime.
    if (model->player.Get() == this) model->player = nullptr;
}

bool ClipPlayer::Advance(float seconds) {
    if (!clip) return true;
    const int start = starts;
    time += seconds;
    while (true) {
        while (nextEvent < clip->events.size() && clip->events[nextEvent].time <= time) {
            // Counted on before sending, because a receiver may start another clip, which sets
            // nextEvent anew; `starts` then differs and nothing here is touched again.
            const AnimationClip::Event& event = clip->events[nextEvent++];
            GetObject().SendValues(event.message, event.arguments, false);
            if (starts != start) return false;
        }
        if (!loops || time < clip->length) break;
        time -= clip->length;
        ++passes;
        nextEvent = 0;
    }
    if (!loops) time = std::min(time, clip->length);
    return true;
}

void ClipPlayer::ChangePose(float seconds) {
    blended += seconds;
    // Also keeps FindPose from dividing by a blend of 0.
    if (blended >= blend) before.clear();
    isPosed = false;
    if (model && model->player.Get() != this) model->player = this;
}

std::vector<ClipPlayer::Turn> ClipPlayer::FindPose() const {
    std::vector<Turn> pose;
    if (clip)
        for (const AnimationClip::Track& track : clip->tracks) {
            const AnimationClip::Key key = track.At(time);
            pose.push_back({track.joint, key.angles, key.offset});
        }
    if (before.empty()) return pose;
    const float share = blended / blend;
    // Joints found in only one of the poses fade to or from rest: -80 degrees at a share of 0.25
    // become -60.
    for (const Turn& old : before)
        if (std::ranges::find(pose, old.joint, &Turn::joint) == pose.end()) pose.push_back({old.joint});
    for (Turn& now : pose) {
        const auto old = std::ranges::find(before, now.joint, &Turn::joint);
        const Turn from = old == before.end() ? Turn{now.joint} : *old;
        now.angles = Lerp(from.angles, now.angles, share);
        now.offset = Lerp(from.offset, now.offset, share);
    }
    return pose;
}

void ClipPlayer::PoseModel() {
    if (isPosed || !model) return;
    isPosed = true;
    model->ClearPoses();
    for (const Turn& now : FindPose()) model->SetPose(now.joint, now.angles, now.offset);
}

float ClipPlayer::GetShare() const {
    return clip ? float(passes) + time / clip->length : 0;
}

bool ClipPlayer::IsAtEnd() const {
    return !clip || (!loops && time >= clip->length);
}

void ClipPlayer::Describe(Class<ClipPlayer>& c) {
    FIELD(model);
    FIELD(speed).Range(0, 100);
}

}  // namespace rovane

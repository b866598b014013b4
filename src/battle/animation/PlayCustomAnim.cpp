/*
 * Holds two small components for scenes: one sets off an animator, particles or a clip on request,
 * the other switches children on or off by chance when it is created. PlayCustomAnim finds its
 * animator and clip in OnStart; whatever the object lacks is skipped.
 */
#include "battle/animation/PlayCustomAnim.h"

#include "core/Random.h"
#include "engine/animation/Animator.h"
#include "engine/animation/SimpleAnimation.h"
#include "engine/render/Particles.h"

namespace rovane {

void PlayCustomAnim::OnStart() {
    animator = GetObject().Get<Animator>();
    animation = GetObject().Get<SimpleAnimation>();
}

void PlayCustomAnim::PlayAnim() {
    static constexpr AnimId Play("Play");
    if (animator) animator->SetTrigger(Play);
    if (par) par->Play();
}

void PlayCustomAnim::PlayAnimation() {
    if (animation) animation->Play();
}

void PlayCustomAnim::Describe(Class<PlayCustomAnim>& c) {
    FIELD(par);
    METHOD(PlayAnim);
    METHOD(PlayAnimation);
}
COMPONENT(PlayCustomAnim);

void RandomDisableChildOnAwake::OnCreate() {
    // Each child gets its own draw: at 80 it stays for a draw of 80 or more. The result is set
    // either way, so a child that was off can come on.
    for (const Ref<Object>& child : GetObject().Children())
        child->SetActive(Random::Int(0, 100) >= DisableRandFac);
}

void RandomDisableChildOnAwake::Describe(Class<RandomDisableChildOnAwake>& c) {
    FIELD(DisableRandFac).Range(0, 100);
}
COMPONENT(RandomDisableChildOnAwake);

}  // namespace rovane

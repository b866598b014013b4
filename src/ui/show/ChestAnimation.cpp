/*
 * Plays the drop and the opening of a chest through animator triggers and adds a particle effect
 * to the opening. OnStart finds or creates the effect and keeps it inactive until PlayOpen.
 */
#include "ui/show/ChestAnimation.h"

#include "engine/animation/Animator.h"
#include "engine/render/Particles.h"
#include "ui/tools/SceneLoader.h"

namespace rovane {

void ChestAnimation::OnStart() {
    if (!par) {
        const std::string& name = GetObject().name;
        // An instance named "ChestA(Clone)" asks for "FX_GUI_ChestA". Without that suffix find
        // gives npos, and substr takes the whole name.
        const Ref<Object> effect = SceneLoader::Instance()->LoadTemplate(
            "FX1/Prefabs/FX_GUI_" + name.substr(0, name.find("(Clone)")));
        if (!effect) return;  // not every chest has one
        const Ref<Object> object = Instantiate(effect, particleParent ? particleParent : &GetObject());
        object->SetLocalPosition(Vec3(0));
        object->SetLocalScale(Vec3(1));
        object->SetLocalRotation(Quat());
        par = object->GetInChildren<Particles>(true);
    }
    if (par) par->GetObject().SetActive(false);
}

Ref<Animator> ChestAnimation::GetAnimator() {
    // Looked up on first use, so the Play methods do not depend on OnStart. A failed search is
    // repeated at the next call.
    if (!animator) animator = GetObject().GetInChildren<Animator>();
    return animator;
}

void ChestAnimation::PlayDrop() {
    if (const Ref<Animator> found = GetAnimator()) found->SetTrigger(AnimId("Drop"));
}

void ChestAnimation::PlayOpen() {
    // Switched on before Play() because OnStart left it inactive.
    if (par) par->GetObject().SetActive(true);
    if (const Ref<Animator> found = GetAnimator()) found->SetTrigger(AnimId("Play"));
    if (par) par->Play();
}

void ChestAnimation::DaMo() {
    // Nothing in this class sets it back to false.
    isMo = true;
}

void ChestAnimation::Describe(Class<ChestAnimation>& c) {
    FIELD(isMo).ReadOnly();
    FIELD(par);
    FIELD(particleParent);
    METHOD(PlayDrop);
    METHOD(PlayOpen);
    METHOD(DaMo);
}
COMPONENT(ChestAnimation);

}  // namespace rovane

/*
 * Compares the object's place in the main camera's viewport with two nested squares and freezes or
 * frees its clip players accordingly. The players are collected once, in OnCreate, and isBaked
 * keeps them from being set again while nothing changes.
 */
#include "ui/show/ZabriBakePose.h"

#include "engine/animation/ClipPlayer.h"
#include "engine/render/Camera.h"
#include "ui/ScreenManager.h"

namespace rovane {

void ZabriBakePose::OnCreate() {
    players = GetObject().GetAllInChildren<ClipPlayer>(true);
}

void ZabriBakePose::Bake() {
    isBaked = true;
    for (const Ref<ClipPlayer>& player : players)
        if (player) player->isFrozen = true;
}

void ZabriBakePose::Unbake() {
    isBaked = false;
    for (const Ref<ClipPlayer>& player : players)
        if (player) player->isFrozen = false;
}

void ZabriBakePose::OnFrame() {
    const Ref<Camera> camera = Camera::Main();
    if (!camera || !ScreenManager::instance().GetScreen(GAME_SCREEN::BaseMapScreen, false)) return;
    const Vec3 seen = camera->ToViewport(GetObject().GetPosition());
    if (seen.z <= 0) return;
    const auto isWithin = [&](float low, float high) {
        return seen.x > low && seen.x < high && seen.y > low && seen.y < high;
    };
    // At (0.5, 0.5) the figure moves, at (0.9, 0.5) it freezes. Beyond the picture, as behind the
    // camera, it keeps the state it had.
    if (isWithin(0.2f, 0.8f)) {
        if (isBaked) Unbake();
    } else if (isWithin(0, 1)) {
        if (!isBaked) Bake();
    }
}

void ZabriBakePose::OnDisable() {
    // Players must not stay frozen once OnFrame no longer runs to free them.
    Unbake();
}

void ZabriBakePose::Describe(Class<ZabriBakePose>& c) {
    METHOD(IsBaked);
}
COMPONENT(ZabriBakePose);

}  // namespace rovane

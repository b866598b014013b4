/*
 * Looks the battle's screen up anew at each call; a refusal is dropped silently where none is
 * found.
 */
#include "battle/BattleScreen.h"

#include "engine/scene/Scenes.h"

namespace rovane {

Ref<BattleScreen> BattleScreen::Find() {
    return Scenes::Find<BattleScreen>();
}

void BattleScreen::Refuse(const std::string& reason, Vec3 place) {
    if (const Ref<BattleScreen> screen = Find()) screen->ShowRefusal(reason, place);
}

}  // namespace rovane

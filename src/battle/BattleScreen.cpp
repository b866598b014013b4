#include "battle/BattleScreen.h"

#include "engine/scene/Scenes.h"

namespace rovane {

Ref<BattleScreen> BattleScreen::Find() {
    return Scenes::Find<BattleScreen>();
}

}  // namespace rovane

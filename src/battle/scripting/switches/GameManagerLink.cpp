/*
 * The first one to be created claims the shared instance; one that finds it taken removes its
 * whole object, not just this component.
 */
#include "battle/scripting/switches/GameManagerLink.h"

#include "battle/control/GameManager.h"
#include "core/Log.h"

namespace rovane {

void GameManagerLink::OnCreate() {
    if (!GameManager::Instance()) Log::Info("No GameManager instance");
    if (!instance) {
        instance = this;
        Scenes::Keep(&GetObject());
        return;
    }
    GetObject().SetActive(false);
    Destroy(&GetObject());
}

void GameManagerLink::Describe(Class<GameManagerLink>&) {}
COMPONENT(GameManagerLink);

}  // namespace rovane

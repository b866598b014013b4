/*
 * Hands the named scene and its message to a popup when asked.
 */
#include "battle/scripting/mission/LoadNextSceneHelper.h"

#include "battle/popups/LoadNextCutScenePopup.h"

namespace rovane {

// With an empty name no popup is created and the battle goes on.
void LoadNextSceneHelper::LoadScene() {
    if (!SceneName.empty()) LoadNextCutScenePopup::Create(SceneName, Message);
}

void LoadNextSceneHelper::Describe(Class<LoadNextSceneHelper>& c) {
    FIELD(SceneName).Needed().Naming(Names::Scene);
    FIELD(Message).Naming(Names::Text);
    METHOD(LoadScene);
}
COMPONENT(LoadNextSceneHelper);

}  // namespace rovane

/*
 * Runs one scene load when its component starts, and reports the outcome to loadEventHandler if
 * one is set. OnStart picks the name, and Load waits for the BaseManager's request, makes the new
 * scene active and then destroys its own object.
 */
#include "app/bundles/BundleSceneLoader.h"

#include "app/BaseManager.h"
#include "core/Format.h"
#include "core/Log.h"
#include "core/Saved.h"
#include "core/Time.h"
#include "engine/scene/Scenes.h"

namespace rovane {

static constexpr const char* NextScene = "NextScene";

std::string BundleSceneLoader::GetNextScene() {
    return Saved::GetText(NextScene);
}

void BundleSceneLoader::SetNextScene(const std::string& name) {
    Saved::SetText(NextScene, name);
}

void BundleSceneLoader::OnStart() {
    Scenes::Keep(&GetObject());  // its scene may end with the load
    const std::string next = GetNextScene();
    Run(Load(next.empty() ? sceneName : next));
}

Routine BundleSceneLoader::Load(std::string scene) {
    const float start = Time::Real();
    const Shared<SceneLoadRequest> load = BaseManager::Instance()->LoadScene(scene, isAdditive);
    co_await load;
    if (load->HasError()) {
        if (loadEventHandler) loadEventHandler->Send("OnSceneLoadError");
        // After a failure the object stays, and nothing here tries again.
        co_return;
    }
    // Comes before the event, so that a handler of "OnSceneLoaded" already finds the new scene
    // active.
    Scenes::SetActive(scene);
    Log::Info(Format("Finished loading scene {0} in {1} seconds", scene, Time::Real() - start));
    if (loadEventHandler) loadEventHandler->Send("OnSceneLoaded");
    Destroy(Ref<Object>(&GetObject()));
}

void BundleSceneLoader::Describe(Class<BundleSceneLoader>& c) {
    FIELD(sceneName).Naming(Names::Scene);
    FIELD(isAdditive);
    FIELD(loadEventHandler);
}
COMPONENT(BundleSceneLoader);

}  // namespace rovane

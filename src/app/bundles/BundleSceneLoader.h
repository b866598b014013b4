#pragma once

#include "engine/scene/Object.h"

namespace rovane {

/// Loads another scene as soon as its own has begun, and says how that went: "OnSceneLoaded" or
/// "OnSceneLoadError". The saved "NextScene" goes before its own choice.
class BundleSceneLoader final : public Component {
public:
    static std::string GetNextScene();
    static void SetNextScene(const std::string& name);  // called by nothing

    void OnStart() override;
    static void Describe(Class<BundleSceneLoader>& c);

private:
    Routine Load(std::string scene);

    std::string sceneName;
    bool isAdditive = false;
    Ref<Object> loadEventHandler;
};

}  // namespace rovane

#pragma once

#include "TestScene.h"
#include "app/BaseManager.h"
#include "engine/resources/Resources.h"
#include "engine/resources/TestContent.h"

namespace rovane {

/// A scene as it is once the game has started: the application object stands, and all packs are open, read
/// from the sources. `BaseManager::Instance()` without this would start the whole game.
class StartedApp : public TestScene {
public:
    StartedApp() { Resources::OpenSources("content"); }
    /// With these files as the common pack: {"templates/FX/Flash.json", text}.
    explicit StartedApp(const std::map<std::string, std::string>& files) {
        const Shared<ContentFiles> all = New<TestFiles>(files);
        OpenContent& content = Single<OpenContent>();
        content.packs.push_back(New<Pack>(all, all->GetNames()));
        content.sources.Set("bundle_resources", content.packs.back());
    }
    const Ref<BaseManager> app = Add<BaseManager>(R"({"skipStartup": true, "startupComplete": true})");
};

}  // namespace rovane

#pragma once

#include "app/bundles/BundleOperation.h"
#include "ui/tools/SceneLoader.h"

namespace rovane {

/// A scene on its way out of a pack, or a built-in one.
class BundleSceneRequest final : public SceneLoadRequest {
public:
    explicit BundleSceneRequest(std::string name) : sceneName(std::move(name)) {}
    bool IsDone() const override {
        return hasFailed || (op && op->IsDone()) || (builtIn && builtIn->IsDone());
    }
    bool HasError() const override {
        return hasFailed || (op && op->HasError()) || (builtIn && builtIn->HasError());
    }
    float GetProgress() const { return IsDone() ? 1 : op ? op->Progress() : 0; }

    const std::string sceneName;
    Shared<BundleSceneOperation> op;
    Shared<SceneLoad> builtIn;
    bool hasFailed = false;  // before an operation could begin
};

}  // namespace rovane

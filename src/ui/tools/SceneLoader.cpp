/*
 * Serves scenes and templates from the engine's own Scenes and Resources. Instance returns a
 * loader that is already there, or else makes one on an object that is kept across scenes.
 * LoadScene wraps the engine's load as a request, which goes to the caller and is remembered for
 * the progress query.
 */
#include "ui/tools/SceneLoader.h"

#include "engine/resources/Resources.h"
#include "engine/scene/Scenes.h"

namespace rovane {

namespace {

class BuiltInScene final : public SceneLoadRequest {
public:
    explicit BuiltInScene(Shared<SceneLoad> load) : load(std::move(load)) {}
    bool IsDone() const override { return load->IsDone(); }
    bool HasError() const override { return load->HasError(); }

private:
    Shared<SceneLoad> load;
};

}  // namespace

Ref<SceneLoader> SceneLoader::Instance() {
    if (const Ref<SceneLoader> found = Scenes::Find<SceneLoader>()) return found;
    const Ref<Object> object = NewObject("SceneLoader");
    Scenes::Keep(object);
    return object->Add<SceneLoader>();
}

Shared<SceneLoadRequest> SceneLoader::LoadScene(const std::string& sceneName, bool additive) {
    return last = New<BuiltInScene>(Scenes::Load(sceneName, additive));
}

int SceneLoader::GetSceneLoadPercent() const {
    // Knows no steps in between: it is 0 until the last request is done, and also before the
    // first.
    return last && last->IsDone() ? 100 : 0;
}

Ref<Object> SceneLoader::LoadTemplate(const std::string& path) const {
    return Resources::Load<Object>(path);
}

void SceneLoader::Describe(Class<SceneLoader>&) {}
COMPONENT(SceneLoader);

}  // namespace rovane

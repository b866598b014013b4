#pragma once

#include <string>

#include "engine/scene/Object.h"

namespace rovane {

/// A scene on its way in; a routine can await it.
class SceneLoadRequest {
public:
    virtual ~SceneLoadRequest() = default;
    virtual bool IsDone() const = 0;
    virtual bool HasError() const = 0;
};

/// Where screens get scenes and templates from: the application object derives from this and has them from
/// its packs. This one, which serves where there is no application object, knows the built-in content.
class SceneLoader : public Component {
public:
    static Ref<SceneLoader> Instance();  // always there

    virtual Shared<SceneLoadRequest> LoadScene(const std::string& sceneName, bool additive);
    virtual int GetSceneLoadPercent() const;  // of the scene that was last asked for
    virtual void UnloadSceneBundle(const std::string& /*sceneName*/) {}
    virtual Ref<Object> LoadTemplate(const std::string& path) const;  // none when it is not here

    static void Describe(Class<SceneLoader>& c);

private:
    Shared<SceneLoadRequest> last;
};

}  // namespace rovane

#pragma once

#include "engine/scene/Scenes.h"

namespace rovane {

/// The object at the end of a path of names that begins with `first` itself.
Object* FindAlong(Object& first, std::string_view path, bool alsoInactive);

/// The scenes that are loaded, each with the objects at its root.
class SceneList {
public:
    struct Scene {
        int id;
        std::string name;
        std::vector<Object*> roots;
    };
    static constexpr int Kept = 0;  // the place of what crosses over from scene to scene

    SceneList();

    void AddRoot(Object& root, int scene);  // to the active one when that has ended
    void RemoveRoot(Object& root);
    const std::vector<Scene>& GetAll() const { return scenes; }
    const Scene& GetActive() const;
    void SetActive(const std::string& name);

    Shared<SceneLoad> Load(const std::string& name, bool isAdditive);
    Shared<SceneLoad> Unload(const std::string& name);
    void FinishRequests();  // those of earlier frames
    void SetReader(SceneReader newReader) { reader = newReader; }
    void EndAll();

private:
    struct Request {
        Shared<SceneLoad> load;
        std::string name;
        bool isUnload;
        bool isAdditive;
    };
    Scene* Find(int id);
    Scene* Find(std::string_view name);
    bool FinishLoad(const Request& request);
    bool FinishUnload(const Request& request);
    bool Read(const std::string& name, std::vector<Ref<Object>>& roots);
    void End(const std::vector<int>& ending, int successor);

    std::vector<Scene> scenes;
    int active;
    int lastId;
    std::vector<Request> requests;
    SceneReader reader;
};

}  // namespace rovane

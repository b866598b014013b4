#pragma once

#include "engine/scene/Object.h"

namespace rovane {

/// A scene on its way in or out. Done in the next frame at the earliest; a routine can await it.
class SceneLoad {
public:
    bool IsDone() const { return isDone; }
    bool HasError() const { return hasError; }
    float Progress() const { return isDone ? 1 : 0; }

private:
    friend class SceneList;
    bool isDone = false;
    bool hasError = false;
};

namespace Scenes {

/// Reads the new scene, ends all others, then builds it. One that fails leaves everything standing.
Shared<SceneLoad> Load(const std::string& name, bool additive = false);
Shared<SceneLoad> Unload(const std::string& name);
List<std::string> GetLoaded();
std::string GetActive();  // where new objects go; an additive scene leaves it as it is
void SetActive(const std::string& name);
void Keep(Ref<Object> root);  // lives on when scenes change

// Over all scenes.
Ref<Object> Find(std::string_view name, bool alsoInactive = false);
Ref<Object> FindTagged(std::string_view tag);
Ref<Object> FindPath(std::string_view path);  // "Root/Panel/FinishBtn", active objects only

Component* FindFirst(ClassQuery& query);
void FindEvery(ClassQuery& query, bool alsoInactive, std::vector<Component*>& found);

/// Indexed by class: may be asked every frame. The oldest active one.
template <class T>
Ref<T> Find() {
    return static_cast<T*>(FindFirst(QueryFor<T>));
}
/// In the order of their creation.
template <class T>
List<Ref<T>> FindAll(bool alsoInactive = false) {
    std::vector<Component*> all;
    FindEvery(QueryFor<T>, alsoInactive, all);
    List<Ref<T>> found = List<Ref<T>>::Empty();
    for (Component* component : all) found.Add(static_cast<T*>(component));
    return found;
}

}  // namespace Scenes

// --- For whoever builds objects from files.

/// A dormant root: it and all that is put below it stand outside every scene and get no hooks. `NewObject`
/// with it as the parent, `Object::Add` and the setters fill it; `Instantiate` makes living copies of it;
/// `Destroy` ends it at once.
Ref<Object> NewTemplate(const std::string& name);

/// A copy that stays dormant and keeps the name; below a dormant parent, or a root of its own.
Ref<Object> CopyTemplate(Ref<Object> original, Ref<Object> parent = nullptr);

/// Brings dormant roots to life in the active scene: the OnCreate of all in order, parents first, then the
/// OnEnable of what is active.
void Awaken(const std::vector<Ref<Object>>& roots);

/// How a scene's name becomes dormant roots, in the order of its file; false, and the reason logged, when it
/// cannot. `ReadScene`, unless a test has scenes of its own.
using SceneReader = bool (*)(const std::string& name, std::vector<Ref<Object>>& roots);
void SetSceneReader(SceneReader reader);

}  // namespace rovane

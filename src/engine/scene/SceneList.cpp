/*
 * Keeps the list of loaded scenes, each with an id, a name and its root objects, and carries out
 * loading and unloading. `Load` and `Unload` only queue a request and return its `SceneLoad`;
 * `FinishRequests` later does the work and marks that same object as done. A load reads the roots
 * first, ends the former scenes unless it is additive, and then hands the roots to the `World`.
 * The functions in `Scenes` reach the one list through `Single<World>()`, and the object searches
 * among them walk its roots.
 */
#include "engine/scene/SceneList.h"

#include <algorithm>

#include "core/Log.h"
#include "core/Time.h"
#include "engine/resources/SceneFile.h"
#include "engine/scene/World.h"

namespace rovane {

// What is made before any scene is loaded stands in a scene without a name.
SceneList::SceneList() : scenes{{Kept, "", {}}, {1, "", {}}}, active(1), lastId(1), reader(&ReadScene) {}

SceneList::Scene* SceneList::Find(int id) {
    const auto found = std::ranges::find(scenes, id, &Scene::id);
    return found == scenes.end() ? nullptr : &*found;
}

// An empty name finds nothing, so a nameless scene can be neither activated nor unloaded by name.
// Of two scenes with the same name, the one earlier in the list is found.
SceneList::Scene* SceneList::Find(std::string_view name) {
    const auto found = std::ranges::find(scenes, name, &Scene::name);
    return name.empty() || found == scenes.end() ? nullptr : &*found;
}

// An id that is no longer in the list falls back to the active scene. The root records the id of
// the scene it really got, because `RemoveRoot` looks it up by that.
void SceneList::AddRoot(Object& root, int scene) {
    Scene* place = Find(scene);
    if (!place) place = Find(active);
    root.scene = place->id;
    place->roots.push_back(&root);
}

void SceneList::RemoveRoot(Object& root) {
    if (Scene* const scene = Find(root.scene)) std::erase(scene->roots, &root);
}

// Dereferences without a check: `active` must name a listed scene at all times, which is why `End`
// switches it before erasing.
const SceneList::Scene& SceneList::GetActive() const {
    return *std::ranges::find(scenes, active, &Scene::id);
}

void SceneList::SetActive(const std::string& name) {
    if (const Scene* const scene = Find(name))
        active = scene->id;
    else
        Log::Error("Scene '" + name + "' is not loaded and cannot be the active one");
}

Shared<SceneLoad> SceneList::Load(const std::string& name, bool isAdditive) {
    requests.push_back({New<SceneLoad>(), name, false, isAdditive});
    return requests.back().load;
}

Shared<SceneLoad> SceneList::Unload(const std::string& name) {
    requests.push_back({New<SceneLoad>(), name, true, false});
    return requests.back().load;
}

void SceneList::FinishRequests() {
    // Hooks of the first may ask for more, which then waits for the next frame.
    for (const Request& request : std::exchange(requests, {})) {
        // A failed request becomes done too, so whoever waits goes on and can then look at
        // `hasError`.
        request.load->hasError = !(request.isUnload ? FinishUnload(request) : FinishLoad(request));
        request.load->isDone = true;
    }
}

bool SceneList::FinishLoad(const Request& request) {
    std::vector<Ref<Object>> roots;
    // Reading comes before any change to `scenes`: if it fails, the scenes already loaded stay,
    // and only the roots read so far are destroyed.
    if (!Read(request.name, roots)) {
        for (const Ref<Object>& root : roots) Destroy(root);
        return false;
    }
    // Ids only count up, so an old one never comes to mean a newer scene.
    const int id = ++lastId;
    scenes.push_back({id, request.name, {}});
    if (!request.isAdditive) {
        std::vector<int> former;
        for (const Scene& scene : scenes)
            if (scene.id != Kept && scene.id != id) former.push_back(scene.id);
        // With scenes Kept, 1 and 2 and the new id 3, `former` holds 1 and 2, and 3 becomes
        // active.
        End(former, id);
        Time::BeginScene();
    }
    Single<World>().BringIn(roots, id);
    return true;
}

bool SceneList::Read(const std::string& name, std::vector<Ref<Object>>& roots) {
    try {
        return reader(name, roots);
    } catch (const std::exception& error) {
        Log::Error("Scene '" + name + "': " + error.what());
        return false;
    }
}

bool SceneList::FinishUnload(const Request& request) {
    const Scene* const scene = Find(request.name);
    if (!scene) {
        Log::Error("Scene '" + request.name + "' is not loaded and cannot be unloaded");
        return false;
    }
    // Copied out because `scenes` may grow below and shrinks in `End`.
    const int id = scene->id;
    int successor = active;
    if (active == id) {
        const auto other = std::ranges::find_if(
            scenes, [id](const Scene& each) { return each.id != Kept && each.id != id; });
        // Unloading scene 2 when only it and Kept are listed and `lastId` is 2 adds a nameless
        // scene 3, so there is still one to be active.
        successor = other == scenes.end() ? scenes.emplace_back(Scene{++lastId, "", {}}).id : other->id;
    }
    End({id}, successor);
    return true;
}

/// Ends all objects of these scenes, with their hooks, and then the scenes.
void SceneList::End(const std::vector<int>& ending, int successor) {
    World& world = Single<World>();
    const auto isEnding = [&](const Scene& scene) { return std::ranges::count(ending, scene.id) > 0; };
    // What their last hooks make would be left over, so it ends as well, unless that makes more and more.
    for (int round = 0; round < 8; ++round) {
        // Gathered first, as destroying a root may change the lists being walked.
        std::vector<Object*> roots;
        for (const Scene& scene : scenes)
            if (isEnding(scene)) roots.insert(roots.end(), scene.roots.begin(), scene.roots.end());
        if (roots.empty()) break;
        for (Object* root : roots) world.Destroy(*root);
        world.EndDestroyed();
    }
    // Not earlier: while the active scene is among those ending, new roots land in it and the next
    // round catches them.
    active = successor;
    std::vector<Object*> left;
    for (const Scene& scene : scenes)
        if (isEnding(scene)) left.insert(left.end(), scene.roots.begin(), scene.roots.end());
    std::erase_if(scenes, isEnding);
    for (Object* root : left) {
        Log::Error("'" + root->name + "' outlives its scene: the last hooks there keep making objects");
        AddRoot(*root, successor);
    }
}

void SceneList::EndAll() {
    requests.clear();
    std::vector<int> all;
    // Collected before the nameless successor is added, so that one survives; Kept ends with the
    // rest.
    for (const Scene& scene : scenes) all.push_back(scene.id);
    scenes.push_back({++lastId, "", {}});
    End(all, lastId);
}

// --- for game code

namespace Scenes {

Shared<SceneLoad> Load(const std::string& name, bool additive) {
    return Single<World>().GetScenes().Load(name, additive);
}

Shared<SceneLoad> Unload(const std::string& name) {
    return Single<World>().GetScenes().Unload(name);
}

List<std::string> GetLoaded() {
    List<std::string> names = List<std::string>::Empty();
    for (const SceneList::Scene& scene : Single<World>().GetScenes().GetAll())
        if (!scene.name.empty()) names.Add(scene.name);
    return names;
}

std::string GetActive() {
    return Single<World>().GetScenes().GetActive().name;
}

void SetActive(const std::string& name) {
    Single<World>().GetScenes().SetActive(name);
}

void Keep(Ref<Object> root) {
    SceneList& scenes = Single<World>().GetScenes();
    if (root->IsDormant() || root->GetParent()) {
        Log::Error("'" + root->name + "' cannot be kept: only the root of a scene can");
        return;
    }
    // Must precede `AddRoot`, which overwrites the id by which the old list is found.
    scenes.RemoveRoot(*root);
    scenes.AddRoot(*root, SceneList::Kept);
}

// Depth first, the object before its children. An inactive object cuts off its whole subtree,
// since nothing below it can be active.
static Object* FindBelow(Object& object, bool alsoInactive, auto&& matches) {
    if (!alsoInactive && !object.IsActive()) return nullptr;
    if (matches(object)) return &object;
    for (const Ref<Object>& child : object.Children())
        if (Object* const found = FindBelow(*child, alsoInactive, matches)) return found;
    return nullptr;
}

static Object* FindAnywhere(bool alsoInactive, auto&& matches) {
    for (const SceneList::Scene& scene : Single<World>().GetScenes().GetAll())
        for (Object* const root : scene.roots)
            if (Object* const found = FindBelow(*root, alsoInactive, matches)) return found;
    return nullptr;
}

Ref<Object> Find(std::string_view name, bool alsoInactive) {
    return FindAnywhere(alsoInactive, [name](const Object& object) { return object.name == name; });
}

Ref<Object> FindTagged(std::string_view tag) {
    return FindAnywhere(false, [tag](const Object& object) { return object.tag == tag; });
}

Ref<Object> FindPath(std::string_view path) {
    // "/root/txtPanel" and "root/txtPanel" mean the same.
    if (path.starts_with('/')) path.remove_prefix(1);
    for (const SceneList::Scene& scene : Single<World>().GetScenes().GetAll())
        for (Object* const root : scene.roots)
            if (Object* const found = FindAlong(*root, path, false)) return found;
    return nullptr;
}

Component* FindFirst(ClassQuery& query) {
    return Single<World>().GetClasses().FindFirst(query);
}

void FindEvery(ClassQuery& query, bool alsoInactive, std::vector<Component*>& found) {
    Single<World>().GetClasses().FindAll(query, alsoInactive, found);
}

}  // namespace Scenes

void SetSceneReader(SceneReader reader) {
    Single<World>().GetScenes().SetReader(reader);
}

}  // namespace rovane

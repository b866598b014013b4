#pragma once

#include "core/Fetch.h"
#include "core/Host.h"
#include "engine/scene/ClassIndex.h"
#include "engine/scene/RoutineRun.h"
#include "engine/scene/SceneList.h"

namespace rovane {

/// Logs the exception that is being handled, with the class and object that it escaped from. The game goes
/// on.
void LogEscaped(const Referable& from, std::string_view where);

/// Calls into a component so that a failure in it harms nothing else.
template <class F>
void Guarded(const Component& component, std::string_view where, F call) {
    try {
        call();
    } catch (...) {
        LogEscaped(component, where);
    }
}

/// Who gets one kind of hook, in the order in which they became active. Bears changes while it is walked.
class Turns {
public:
    void Add(Component& component, std::int64_t turn) { entries.push_back({turn, &component}); }
    void Remove(std::int64_t turn);
    void Clear() { entries.clear(); }
    /// Calls everyone who is listed now; `alsoNew`: and who comes meanwhile.
    template <class F>
    void Walk(bool alsoNew, F call) {
        constexpr std::size_t Ahead = 6;
        std::erase_if(entries, [](const Entry& entry) { return !entry.component; });
        const std::size_t count = entries.size();
        for (std::size_t i = 0; i < (alsoNew ? entries.size() : count); ++i) {
            if (i + Ahead < entries.size()) Fetch(entries[i + Ahead].component);
            if (Component* const component = entries[i].component) call(*component);
        }
    }

private:
    struct Entry {
        std::int64_t turn;
        Component* component;  // none: has left
    };
    std::vector<Entry> entries;
};

/// The life of all objects of the current Host: who is switched on, whose hooks are due, who ends. Game code
/// uses the functions of Object.h and Scenes.h.
class World {
public:
    World() = default;
    World(const World&) = delete;
    World& operator=(const World&) = delete;
    ~World() { EndAll(); }

    // The steps of a frame that concern objects, in the order in which Engine::Frame takes them.
    void BeginFrame();
    void StepPhysics();
    void StartNewcomers();
    void StepFrame();
    void StepRoutines() { routines.Step(); }
    void StepLateFrame();
    void EndDestroyed();

    void Pause(bool isPaused);
    void Quit();
    void EndAll();  // with their last hooks; templates, too

    double GetGameTime() const { return gameTime; }
    double GetRealTime() const { return realTime; }
    SceneList& GetScenes() { return scenes; }
    ClassIndex& GetClasses() { return classes; }
    Routines& GetRoutines() { return routines; }

    // --- What objects and components ask for.

    Object& MakeObject(const std::string& name, Object* parent);
    Object& MakeTemplate(const std::string& name);
    /// Puts a dormant tree that stands nowhere below a parent or into a scene, where it comes to life.
    void BringIn(Object& tree, Object* parent);
    void BringIn(const std::vector<Ref<Object>>& roots, int scene);
    void Create(Component& component);  // added to an object that lives

    void Switch(Component& component);  // on or off, as it should be
    void UpdateActivity(Object& top);
    /// Where it stands and how it is turned, as one change: for whoever moves thousands.
    static void Place(Object& object, Vec3 position, Quat rotation);
    static void FetchForPlace(const Object& object);  // see Fetch.h
    void AddRoot(Object& root, int scene);
    void RemoveRoot(Object& root);
    void KeepForFrame(std::vector<Ref<Object>> former) { formerChildren.push_back(std::move(former)); }

    void Destroy(Object& object);
    void Destroy(Component& component);
    void DestroyLater(const Ref<Referable>& target, float seconds);
    void CancelDestroy(const Ref<Referable>& target);
    static void DeleteDormant(Object& tree);

private:
    struct Doomed {
        Object* object;
        Component* component;  // none: the whole object
    };
    struct Due {
        Ref<Referable> target;
        double time;
    };
    void Awaken(const std::vector<Object*>& trees);
    void Gather(Object& tree, std::vector<Component*>& components);
    void Spread(Object& object, std::vector<Component*>& changed);
    void DestroyDue();
    void End(Object& object);
    void End(Component& component);
    bool EndContents(Object& object);
    void DeleteEnded();
    static void Delete(const std::vector<Component*>& components, const std::vector<Object*>& objects);

    SceneList scenes;
    ClassIndex classes;
    Routines routines;
    Turns newcomers, physicsSteps, frames, lateFrames;
    std::int64_t turn = 0;
    double gameTime = 0, realTime = 0;

    std::vector<Doomed> doomed;
    std::vector<Due> due;
    std::vector<Object*> endedObjects;
    std::vector<Component*> endedComponents;
    std::vector<Object*> templates;  // dormant roots
    std::vector<std::vector<Ref<Object>>> formerChildren;
};

}  // namespace rovane

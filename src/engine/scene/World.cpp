/*
 * Carries objects and components from creation through their frame hooks to deletion. BringIn and
 * Create lead into Switch, which enters a component in the turn lists that the Step methods walk,
 * and takes it out again. Destroy switches something living off at once and queues it in doomed;
 * EndDestroyed later runs the OnDestroy hooks and frees the memory. Dormant trees get no hooks and
 * are deleted on the spot. The free functions at the end pass on to the World of the current Host.
 */
#include "engine/scene/World.h"

#include <algorithm>

#include "core/Log.h"
#include "core/Maths.h"
#include "core/Time.h"
#include "engine/scene/Copier.h"

namespace rovane {

// Must be called while an exception is being handled: the bare throw raises it again to read its
// text, and with none at hand it would terminate the program. Something not derived from
// std::exception is logged as an unknown failure.
void LogEscaped(const Referable& from, std::string_view where) {
    std::string reason = "an unknown failure";
    try {
        throw;
    } catch (const std::exception& error) {
        reason = error.what();
    } catch (...) {
    }
    std::string place = "an object";
    if (const auto* const component = dynamic_cast<const Component*>(&from))
        place = "'" + component->GetObject().name + "': " + std::string(component->GetClass().Name());
    else if (const auto* const object = dynamic_cast<const Object*>(&from))
        place = "'" + object->name + "': Object";
    Log::Error(place + "." + std::string(where) + ": " + reason);
}

// Switch hands out rising turns and Add appends, so the entries are sorted and a binary search
// finds the turn. The entry is blanked, not erased, because a hook may get here in the middle of a
// Walk, whose indices must stay valid; the next Walk sweeps it out.
void Turns::Remove(std::int64_t turn) {
    const auto found = std::ranges::lower_bound(entries, turn, {}, &Entry::turn);
    if (found != entries.end() && found->turn == turn) found->component = nullptr;
}

// --- the steps of a frame

void World::BeginFrame() {
    gameTime += double(Time::Delta());
    realTime += double(Time::UnscaledDelta());
}

void World::StepPhysics() {
    physicsSteps.Walk(false, [](Component& component) {
        if (component.isStarted) Guarded(component, "OnPhysicsStep", [&] { component.OnPhysicsStep(); });
    });
}

void World::StartNewcomers() {
    // With alsoNew, whoever an OnStart switches on is started in the same pass. The mark comes
    // before the hook, so a component that goes off and on again inside its OnStart is not listed
    // a second time.
    newcomers.Walk(true, [](Component& component) {
        component.isStarted = true;
        if (component.GetClass().Has(Hook::Start))
            Guarded(component, "OnStart", [&] { component.OnStart(); });
    });
    newcomers.Clear();
}

void World::StepFrame() {
    frames.Walk(false, [](Component& component) {
        if (component.isStarted) Guarded(component, "OnFrame", [&] { component.OnFrame(); });
    });
}

void World::StepLateFrame() {
    lateFrames.Walk(false, [](Component& component) {
        if (component.isStarted) Guarded(component, "OnLateFrame", [&] { component.OnLateFrame(); });
    });
}

void World::Pause(bool isPaused) {
    std::vector<Component*> all;
    classes.FindAll(QueryFor<Component>, false, all);
    for (Component* const component : all)
        if (component->GetClass().Has(Hook::Pause))
            Guarded(*component, "OnPause", [&] { component->OnPause(isPaused); });
}

void World::Quit() {
    std::vector<Component*> all;
    classes.FindAll(QueryFor<Component>, false, all);
    for (Component* const component : all)
        if (component->GetClass().Has(Hook::Quit))
            Guarded(*component, "OnQuit", [&] { component->OnQuit(); });
}

// --- coming to life

Object& World::MakeObject(const std::string& name, Object* parent) {
    Object& object = *new Object;
    object.name = name;
    object.state = parent ? parent->state : Object::State::Living;
    object.isActive = !parent || parent->isActive;
    object.hasMoved = true;
    object.Attach(parent, scenes.GetActive().id);
    return object;
}

Object& World::MakeTemplate(const std::string& name) {
    Object& object = *new Object;
    object.name = name;
    object.Attach(nullptr, 0);
    return object;
}

void World::BringIn(Object& tree, Object* parent) {
    tree.TakeState(parent ? parent->state : Object::State::Living);
    tree.Attach(parent, scenes.GetActive().id);
    if (tree.IsDormant())
        UpdateActivity(tree);
    else
        Awaken({&tree});
}

void World::BringIn(const std::vector<Ref<Object>>& roots, int scene) {
    std::vector<Object*> trees;
    for (const Ref<Object>& root : roots) {
        // RemoveRoot and AddRoot pick their list by the root's state, so it has to leave the
        // templates while still dormant and enter the scene after the change.
        RemoveRoot(*root);
        root->TakeState(Object::State::Living);
        AddRoot(*root, scene);
        trees.push_back(root.Get());
    }
    Awaken(trees);
}

// Runs in three passes over all trees together: Gather, then the OnCreate hooks, then the
// switching on. isCreated is set one by one, so a Switch set off by an OnCreate leaves components
// alone whose own OnCreate is still to come.
void World::Awaken(const std::vector<Object*>& trees) {
    // Everybody can be found before the first hook runs.
    std::vector<Component*> components;
    for (Object* const tree : trees) Gather(*tree, components);
    for (Component* const component : components) {
        component->isCreated = true;
        if (component->GetClass().Has(Hook::Create))
            Guarded(*component, "OnCreate", [&] { component->OnCreate(); });
    }
    for (Component* const component : components) Switch(*component);
}

void World::Gather(Object& tree, std::vector<Component*>& components) {
    tree.isActive =
        tree.isActiveSelf && tree.state == Object::State::Living && (!tree.parent || tree.parent->isActive);
    tree.hasMoved = true;
    for (Component* const component : tree.components) {
        classes.Add(*component);
        components.push_back(component);
    }
    for (const Ref<Object>& child : tree.children) Gather(*child, components);
}

void World::Create(Component& component) {
    classes.Add(component);
    component.isCreated = true;
    if (component.GetClass().Has(Hook::Create)) Guarded(component, "OnCreate", [&] { component.OnCreate(); });
    Switch(component);
}

// --- on and off

void World::Switch(Component& component) {
    // isOn records what the lists and hooks were last told, so a call that changes nothing ends
    // here. It is written before the hooks run, which lets a hook lead back into Switch.
    const bool isOn = component.isCreated && component.IsActiveAndEnabled();
    if (component.isOn == isOn) return;
    component.isOn = isOn;

    const ComponentClass& its = component.GetClass();
    const bool hasSteps = its.Has(Hook::PhysicsStep) || its.Has(Hook::Frame) || its.Has(Hook::LateFrame);
    if (isOn) {
        // Each switching on earns a new, higher turn: a component with turn 7 that goes off and
        // returns after turn 9 was given out gets 10 and runs behind 8 and 9.
        component.turn = ++turn;
        if (!component.isStarted && (hasSteps || its.Has(Hook::Start))) newcomers.Add(component, turn);
        if (its.Has(Hook::PhysicsStep)) physicsSteps.Add(component, turn);
        if (its.Has(Hook::Frame)) frames.Add(component, turn);
        if (its.Has(Hook::LateFrame)) lateFrames.Add(component, turn);
        // Comes after the lists are filled, so an OnEnable that switches its component off again
        // finds entries to remove.
        if (its.Has(Hook::Enable)) Guarded(component, "OnEnable", [&] { component.OnEnable(); });
    } else {
        if (!component.isStarted) newcomers.Remove(component.turn);
        if (its.Has(Hook::PhysicsStep)) physicsSteps.Remove(component.turn);
        if (its.Has(Hook::Frame)) frames.Remove(component.turn);
        if (its.Has(Hook::LateFrame)) lateFrames.Remove(component.turn);
        if (its.Has(Hook::Disable)) Guarded(component, "OnDisable", [&] { component.OnDisable(); });
    }
}

// Spread sets the flags of the whole tree before the first hook runs. Switch then judges each
// component afresh, as an earlier hook may have changed things. Routines are stopped here when the
// owner is inactive, which Switch alone does not do.
void World::UpdateActivity(Object& top) {
    std::vector<Component*> changed;
    Spread(top, changed);
    for (Component* const component : changed) {
        Switch(*component);
        if (!component->owner->isActive) Routines::StopOwned(*component);
    }
}

void World::Spread(Object& object, std::vector<Component*>& changed) {
    const bool isActive = object.isActiveSelf && object.state != Object::State::Dying &&
                          (!object.parent || object.parent->isActive);
    // Nothing below can change through a flag that stays the same: under a child that is inactive
    // by itself, the descent ends when the root goes off.
    if (object.isActive == isActive) return;
    object.isActive = isActive;
    if (!object.IsDormant())
        changed.insert(changed.end(), object.components.begin(), object.components.end());
    for (const Ref<Object>& child : object.children) Spread(*child, changed);
}

void World::Place(Object& object, Vec3 position, Quat rotation) {
    if (const Object* const parent = object.parent) {
        position = parent->ToLocal(position);
        // Takes the parent's rotation out of the wanted one: with the parent at 90 degrees and 120
        // wanted about the same axis, the local rotation is 30.
        rotation = Inverse(parent->GetRotation()) * rotation;
    }
    if (position == object.localPosition && rotation == object.localRotation) return;
    object.localPosition = position;
    object.localRotation = rotation;
    object.PlaceChanged();
}

void World::FetchForPlace(const Object& object) {
    for (const Component* const component : object.moveListeners) Fetch(component, 2);
}

void World::AddRoot(Object& root, int scene) {
    if (root.IsDormant())
        templates.push_back(&root);
    else
        scenes.AddRoot(root, scene);
}

void World::RemoveRoot(Object& root) {
    if (root.IsDormant())
        std::erase(templates, &root);
    else
        scenes.RemoveRoot(root);
}

// --- ending

void World::Destroy(Object& object) {
    if (object.isDestroyed) return;
    object.UpdatePlace();
    object.Detach();
    if (object.IsDormant()) return DeleteDormant(object);
    object.isDestroyed = true;
    // Dying counts as inactive in Spread, so UpdateActivity below switches the tree off and runs
    // OnDisable now, while OnDestroy and the deletion wait for EndDestroyed.
    object.TakeState(Object::State::Dying);
    doomed.push_back({&object, nullptr});
    UpdateActivity(object);
}

void World::Destroy(Component& component) {
    if (component.isDying) return;
    component.isDying = true;
    component.owner->Forget(component);
    if (component.owner->IsDormant()) return Delete({&component}, {});
    doomed.push_back({component.owner, &component});
    Switch(component);
    // The owner may well stay active, so UpdateActivity would not stop these.
    Routines::StopOwned(component);
}

void World::DestroyLater(const Ref<Referable>& target, float seconds) {
    // Counted in game time: asked at 10 with 2.5 seconds, it falls due at 12.5 and goes in the
    // first EndDestroyed that finds gameTime there or past it.
    due.push_back({target, gameTime + double(seconds)});
}

void World::CancelDestroy(const Ref<Referable>& target) {
    std::erase_if(due, [&](const Due& entry) { return entry.target == target; });
}

void World::DestroyDue() {
    std::vector<Ref<Referable>> targets;
    std::erase_if(due, [&](const Due& entry) {
        if (entry.time > gameTime) return !entry.target;
        targets.push_back(entry.target);
        return true;
    });
    // Destroyed after the sweep, since an OnDisable may add to due or cancel from it. A target
    // that is gone by now comes out of both casts as null.
    for (const Ref<Referable>& target : targets) {
        if (auto* const object = dynamic_cast<Object*>(target.Get())) Destroy(*object);
        if (auto* const component = dynamic_cast<Component*>(target.Get())) Destroy(*component);
    }
}

void World::EndDestroyed() {
    DestroyDue();
    // Last hooks may destroy more, or add something to what has ended already.
    for (bool isMore = !doomed.empty(); isMore;) {
        isMore = false;
        // By index and with a copy of the entry, because hooks may append to doomed and move its
        // storage.
        for (std::size_t i = 0; i < doomed.size(); ++i) {
            const Doomed next = doomed[i];
            if (next.component)
                End(*next.component);
            else
                End(*next.object);
        }
        doomed.clear();
        // A component that an OnDestroy adds to its own object is missing from the copied list in
        // EndContents. This pass finds and ends it, which asks for another round; when a round
        // finds nothing new, the loop is over.
        for (std::size_t i = 0; i < endedObjects.size(); ++i) isMore |= EndContents(*endedObjects[i]);
    }
    DeleteEnded();
    formerChildren.clear();
}

void World::End(Object& object) {
    if (object.isEnded) return;
    object.isEnded = object.isDestroyed = true;
    endedObjects.push_back(&object);
    EndContents(object);
}

bool World::EndContents(Object& object) {
    bool hasAny = false;
    // Works on copies, as hooks may change both lists. The result tells whether anything was still
    // left to end.
    for (Component* const component : std::vector<Component*>(object.components)) {
        hasAny |= !component->isEnded;
        End(*component);
    }
    for (const Ref<Object>& child : std::vector<Ref<Object>>(object.children)) {
        if (child->parent != &object) continue;  // a hook has moved it out: it lives on
        hasAny |= !child->isEnded;
        End(*child);
    }
    return hasAny;
}

void World::End(Component& component) {
    if (component.isEnded) return;
    component.isEnded = component.isDying = true;
    endedComponents.push_back(&component);
    if (component.isCreated && component.GetClass().Has(Hook::Destroy))
        Guarded(component, "OnDestroy", [&] { component.OnDestroy(); });
}

void World::DeleteEnded() {
    if (endedComponents.empty() && endedObjects.empty()) return;
    const std::vector<Component*> components = std::exchange(endedComponents, {});
    const std::vector<Object*> objects = std::exchange(endedObjects, {});
    classes.RemoveEnded(components);
    Delete(components, objects);
}

void World::DeleteDormant(Object& tree) {
    std::vector<Component*> components;
    std::vector<Object*> objects{&tree};
    for (std::size_t i = 0; i < objects.size(); ++i) {
        components.insert(components.end(), objects[i]->components.begin(), objects[i]->components.end());
        for (const Ref<Object>& child : objects[i]->children) objects.push_back(child.Get());
    }
    Delete(components, objects);
}

void World::Delete(const std::vector<Component*>& components, const std::vector<Object*>& objects) {
    // The locals of their routines still see everything as it was.
    for (Component* const component : components) {
        Routines::StopOwned(*component);
        Routines::EndMethods(*component);
    }
    // Forget needs the owner, so objects are deleted last. A component that came through Destroy
    // has left its owner already, so Forget must bear one that it no longer lists.
    for (Component* const component : components) {
        component->EndReferences();
        component->owner->Forget(*component);
    }
    for (Object* const object : objects) object->EndReferences();
    for (Component* const component : components) delete component;
    for (Object* const object : objects) delete object;
}

void World::EndAll() {
    scenes.EndAll();
    EndDestroyed();
    // Templates go without hooks, and after the last hooks of the living, which may still copy
    // from them.
    for (Object* const object : std::exchange(templates, {})) DeleteDormant(*object);
}

// --- for game code

Ref<Object> NewObject(const std::string& name, Ref<Object> parent) {
    return &Single<World>().MakeObject(name, parent.Get());
}

Ref<Object> NewTemplate(const std::string& name) {
    return &Single<World>().MakeTemplate(name);
}

Ref<Object> CopyTemplate(Ref<Object> original, Ref<Object> parent) {
    Object& copy = Copier::Copy(*original);
    copy.Attach(parent.Get(), 0);
    Single<World>().UpdateActivity(copy);
    return &copy;
}

void Awaken(const std::vector<Ref<Object>>& roots) {
    World& world = Single<World>();
    world.BringIn(roots, world.GetScenes().GetActive().id);
}

Ref<Object> Instantiate(Ref<Object> original) {
    return Instantiate(original, original->GetPosition(), original->GetRotation());
}

Ref<Object> Instantiate(Ref<Object> original, Vec3 position, Quat rotation) {
    Object& copy = Copier::Copy(*original);
    copy.name += "(Clone)";
    // The copy has no parent, now or after BringIn, so local values are world values here.
    copy.SetLocalPosition(position);
    copy.SetLocalRotation(rotation);
    copy.SetLocalScale(original->GetScale());
    Single<World>().BringIn(copy, nullptr);
    return &copy;
}

Ref<Object> Instantiate(Ref<Object> original, Ref<Object> parent) {
    Object& copy = Copier::Copy(*original);
    copy.name += "(Clone)";
    Single<World>().BringIn(copy, parent.Get());
    return &copy;
}

void Destroy(Ref<Object> object) {
    if (object) Single<World>().Destroy(*object);
}
void Destroy(Ref<Component> component) {
    if (component) Single<World>().Destroy(*component);
}
void Destroy(Ref<Object> object, float seconds) {
    Single<World>().DestroyLater(object, seconds);
}
void Destroy(Ref<Component> component, float seconds) {
    Single<World>().DestroyLater(component, seconds);
}
void CancelDestroy(Ref<Object> object) {
    Single<World>().CancelDestroy(object);
}
void CancelDestroy(Ref<Component> component) {
    Single<World>().CancelDestroy(component);
}

}  // namespace rovane

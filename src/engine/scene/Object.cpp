/*
 * Keeps the object tree: parents, layers, activity, places and components. A change of place marks
 * the object and all below it as stale, and RenewPlace later works out the world place from the
 * parents. Layers and states are instead handed down at once. A new parent means leaving the old
 * list, entering the new one, then settling place, state and activity, in this order. The object
 * owns its components and deletes them; the World hears of roots, new components and changes of
 * activity.
 */
#include "engine/scene/Object.h"

#include "core/Log.h"
#include "core/Maths.h"
#include "engine/scene/Event.h"
#include "engine/scene/World.h"

namespace rovane {

void Object::Describe(Class<Object>& c) {
    FIELD(name);
    FIELD(tag);
    METHOD(IsActive);
    METHOD(SetActive);
    METHOD(GetPosition);
}

Object::~Object() {
    for (Component* const component : components) delete component;
}

// --- layer and activity

void Object::SetLayer(int newLayer, bool withChildren) {
    // Lowered for the call, because TakeLayer stops at an object with a layer of its own.
    hasOwnLayer = false;
    TakeLayer(newLayer, withChildren);
    hasOwnLayer = true;
}

// With a parent set to layer 3, a child with its own layer 5 keeps it, and so does all below that
// inherits from it. With `always`, the child gives up its own and takes 3.
void Object::TakeLayer(int inherited, bool always) {
    if (always) hasOwnLayer = false;
    if (hasOwnLayer) return;
    const bool isOther = layer != inherited;
    layer = static_cast<signed char>(inherited);
    if (isOther) TellMoved();  // indexes go by layers, too
    // Goes on even if the layer was the same, as `always` must still clear the marks further down.
    for (const Ref<Object>& child : children) child->TakeLayer(inherited, always);
}

void Object::SetActive(bool active) {
    if (isActiveSelf == active) return;
    isActiveSelf = active;
    Single<World>().UpdateActivity(*this);
}

/// Number by number; in a flat parent there is no room.
static Vec3 Divide(Vec3 whole, Vec3 part) {
    // (6, 5, 8) by (2, 0, 4) gives (3, 0, 2).
    return {part.x == 0 ? 0 : whole.x / part.x, part.y == 0 ? 0 : whole.y / part.y,
            part.z == 0 ? 0 : whole.z / part.z};
}

// --- parent and children

void Object::SetParent(Ref<Object> newParent, bool keepsWorldPlace) {
    Object* const to = newParent.Get();
    if (to == parent) return;
    // Climbs from the new parent to its root. Meeting this object on the way would close the tree
    // into a ring, and walks through it would not end.
    for (const Object* above = to; above; above = above->parent) {
        if (above != this) continue;
        Log::Error("'" + name + "' cannot stand below itself");
        return;
    }
    if (to && to->IsDormant() != IsDormant()) {
        Log::Error("'" + name + "' and '" + to->name + "': only one of them is part of a template");
        return;
    }
    // Read before Detach: place and scene both come from the former parents.
    const Vec3 position = GetPosition(), scale = GetScale();
    const Quat rotation = GetRotation();
    const int scene = GetScene();
    Detach();
    Attach(to, scene);
    if (keepsWorldPlace) {
        localPosition = to ? to->ToLocal(position) : position;
        localRotation = to ? Inverse(to->GetRotation()) * rotation : rotation;
        // A world scale of 2 below a parent of scale 4 becomes a local 0.5.
        localScale = to ? Divide(scale, to->GetScale()) : scale;
    }
    // The local numbers were set without their setters, and even unchanged ones mean another place
    // below another parent.
    PlaceChanged();
    // A child taken out of a dying parent lives again, unless it was destroyed itself.
    TakeState(to ? to->state : IsDormant() ? State::Dormant : State::Living);
    Single<World>().UpdateActivity(*this);
}

/// Into the lists of its new place. What is being destroyed is in none.
void Object::Attach(Object* to, int scene) {
    parent = to;
    if (!hasOwnLayer) TakeLayer(to ? to->layer : 0, false);
    if (isDestroyed) return;
    if (!to) return Single<World>().AddRoot(*this, scene);
    // A full list would move its items under whoever walks it; RenewChildren makes a larger one
    // and keeps the former.
    if (to->children.size() == to->children.capacity()) to->RenewChildren(nullptr);
    to->children.push_back(this);
}

void Object::Detach() {
    if (isDestroyed) return;
    if (parent)
        parent->RenewChildren(this);
    else
        Single<World>().RemoveRoot(*this);
}

/// Whoever walks the children meanwhile, to destroy them all for example, goes on with the former list.
void Object::RenewChildren(const Object* without) {
    std::vector<Ref<Object>> renewed;
    // The room grows from 0 to 1, 3, 7 and so on, so most additions need no new list.
    renewed.reserve(without ? children.size() : 2 * children.size() + 1);
    for (const Ref<Object>& child : children)
        if (child.Get() != without) renewed.push_back(child);
    Single<World>().KeepForFrame(std::exchange(children, std::move(renewed)));
}

void Object::TakeState(State inherited) {
    // What was destroyed itself stays dying, whatever its new parent is.
    if (isDestroyed) inherited = State::Dying;
    if (state == inherited) return;
    state = inherited;
    for (const Ref<Object>& child : children) child->TakeState(inherited);
}

// The root's number counts; the one stored in a child may be out of date.
int Object::GetScene() const {
    return parent ? parent->GetScene() : scene;
}

// For "Door/Handle" this object must be named "Door", and its children are asked for "Handle". If
// several children share a name, the next is tried when the rest of the path fails in one.
Object* FindAlong(Object& first, std::string_view path, bool alsoInactive) {
    const std::size_t slash = path.find('/');
    if (first.name != path.substr(0, slash) || !(alsoInactive || first.IsActive())) return nullptr;
    if (slash == path.npos) return &first;
    for (const Ref<Object>& child : first.Children())
        if (Object* const found = FindAlong(*child, path.substr(slash + 1), alsoInactive)) return found;
    return nullptr;
}

// The path starts with a child's name, not with this object's own.
Ref<Object> Object::FindChild(std::string_view path) const {
    for (const Ref<Object>& child : children)
        if (Object* const found = FindAlong(*child, path, true)) return found;
    return nullptr;
}

// --- place

void Object::RenewPlace() const {
    isPlaceStale = false;
    worldPosition = localPosition;
    worldRotation = localRotation;
    worldScale = localScale;
    if (!parent) return;
    // The parent must be fresh first, which may climb up to the root.
    parent->UpdatePlace();
    // A local (1, 0, 0) below an unturned parent at (10, 0, 0) with scale 2 stands at (12, 0, 0).
    worldPosition = parent->worldPosition + parent->worldRotation * (parent->worldScale * localPosition);
    worldRotation = parent->worldRotation * localRotation;
    worldScale = parent->worldScale * localScale;
}

void Object::TellMoved() {
    if (IsDormant()) return;
    for (Component* const component : moveListeners) component->OnMoved();
}

// Does not stop at objects that are already stale, since the listeners below must hear of each
// change. The cost grows with the whole subtree.
void Object::PlaceChanged() {
    isPlaceStale = hasMoved = true;
    TellMoved();
    for (const Ref<Object>& child : children) child->PlaceChanged();
}

void Object::SetPosition(Vec3 position) {
    SetLocalPosition(parent ? parent->ToLocal(position) : position);
}
void Object::SetRotation(Quat rotation) {
    SetLocalRotation(parent ? Inverse(parent->GetRotation()) * rotation : rotation);
}

void Object::SetLocalPosition(Vec3 position) {
    // An equal value leaves hasMoved and the listeners alone.
    if (position == localPosition) return;
    localPosition = position;
    PlaceChanged();
}
void Object::SetLocalRotation(Quat rotation) {
    if (rotation == localRotation) return;
    localRotation = rotation;
    PlaceChanged();
}
void Object::SetLocalScale(Vec3 scale) {
    if (scale == localScale) return;
    localScale = scale;
    PlaceChanged();
}

Vec3 Object::GetForward() const {
    return GetRotation() * Vec3(0, 0, 1);
}
Vec3 Object::GetUp() const {
    return GetRotation() * Vec3(0, 1, 0);
}
Vec3 Object::GetRight() const {
    return GetRotation() * Vec3(1, 0, 0);
}
void Object::LookAlong(Vec3 direction) {
    // A zero vector points nowhere, so the rotation stays.
    if (direction != Vec3(0)) SetRotation(Facing(direction));
}

Vec3 Object::ToWorld(Vec3 point) const {
    UpdatePlace();
    return worldPosition + worldRotation * (worldScale * point);
}
// Undoes ToWorld in reverse order: place, rotation, then scale. Where the world scale is 0, the
// result is 0.
Vec3 Object::ToLocal(Vec3 point) const {
    UpdatePlace();
    return Divide(Inverse(worldRotation) * (point - worldPosition), worldScale);
}

// --- components

Component& Object::Append(const ComponentClass& componentClass) {
    Component* const component = componentClass.Make();
    // Set after the constructor has run, which is why GetObject throws inside it.
    component->owner = this;
    component->componentClass = &componentClass;
    components.push_back(component);
    if (componentClass.Has(Hook::Moved)) moveListeners.push_back(component);
    // Bits are gathered from all components; Forget does not take them back.
    hooks |= componentClass.Hooks();
    return *component;
}

// Leaves the component itself undeleted; that is up to the caller.
void Object::Forget(Component& component) {
    std::erase(components, &component);
    std::erase(moveListeners, &component);
}

Ref<Component> Object::Add(const ComponentClass& componentClass) {
    Component& component = Append(componentClass);
    if (!IsDormant()) Single<World>().Create(component);
    return &component;
}

// `index` ends up behind the hit, so calling again with it finds the next one.
Component* Object::FindNext(ClassQuery& query, int& index) const {
    while (index < int(components.size())) {
        Component* const component = components[std::size_t(index++)];
        if (IsOf(*component, query)) return component;
    }
    return nullptr;
}

Component* Object::Find(ClassQuery& query) const {
    int index = 0;
    return FindNext(query, index);
}

Component* Object::FindInParents(ClassQuery& query) const {
    for (const Object* object = this; object; object = object->parent)
        if (Component* const found = object->Find(query)) return found;
    return nullptr;
}

Component* Object::FindInChildren(ClassQuery& query, bool alsoInactive) const {
    // An inactive object closes off all below it as well.
    if (!alsoInactive && !isActive) return nullptr;
    if (Component* const found = Find(query)) return found;
    for (const Ref<Object>& child : children)
        if (Component* const found = child->FindInChildren(query, alsoInactive)) return found;
    return nullptr;
}

void Object::FindAllInChildren(ClassQuery& query, bool alsoInactive, std::vector<Component*>& found) const {
    if (!alsoInactive && !isActive) return;
    for (int i = 0; Component* const component = FindNext(query, i);) found.push_back(component);
    for (const Ref<Object>& child : children) child->FindAllInChildren(query, alsoInactive, found);
}

}  // namespace rovane

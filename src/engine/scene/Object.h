#pragma once

#include <span>

#include "core/List.h"
#include "engine/scene/Component.h"
#include "engine/scene/Routine.h"

namespace rovane {

/// A named place in the scene that carries components and children.
class Object final : public Referable {
public:
    std::string name;  // data for some: tested, sorted by, set exactly
    std::string tag;

    int GetLayer() const { return layer; }  // the parent's, until one is set
    void SetLayer(int layer, bool withChildren = false);

    bool IsActive() const { return isActive; }  // and all its parents
    bool IsActiveSelf() const { return isActiveSelf; }
    void SetActive(bool);

    Ref<Object> GetParent() const { return parent; }
    void SetParent(Ref<Object> parent, bool keepsWorldPlace = true);  // none: the scene's root
    /// A loop over them may destroy or move them.
    const std::vector<Ref<Object>>& Children() const { return children; }
    Ref<Object> FindChild(std::string_view path) const;  // "root/txtPanel", inactive ones too

    Vec3 GetPosition() const { return UpdatePlace(), worldPosition; }
    Quat GetRotation() const { return UpdatePlace(), worldRotation; }
    Vec3 GetScale() const { return UpdatePlace(), worldScale; }
    void SetPosition(Vec3 position);
    void SetRotation(Quat rotation);
    Vec3 GetLocalPosition() const { return localPosition; }
    Quat GetLocalRotation() const { return localRotation; }
    Vec3 GetLocalScale() const { return localScale; }
    void SetLocalPosition(Vec3 position);
    void SetLocalRotation(Quat rotation);
    void SetLocalScale(Vec3 scale);
    Vec3 GetForward() const;
    Vec3 GetUp() const;
    Vec3 GetRight() const;
    void LookAlong(Vec3 direction);
    Vec3 ToWorld(Vec3 point) const;
    Vec3 ToLocal(Vec3 point) const;
    bool hasMoved = false;  // set by every change of its world place, a parent's too; cleared by its reader

    /// Of class T or one derived from it.
    template <class T>
    Ref<T> Get() const {
        return static_cast<T*>(Find(QueryFor<T>));
    }
    template <class T>
    List<Ref<T>> GetAll() const {
        List<Ref<T>> found = List<Ref<T>>::Empty();
        for (int i = 0; Component* next = FindNext(QueryFor<T>, i);) found.Add(static_cast<T*>(next));
        return found;
    }
    /// Runs its OnCreate and, on an active object, its OnEnable.
    template <class T>
    Ref<T> Add() {
        return static_cast<T*>(Add(ComponentClassOf<T>()).Get());
    }
    /// Itself first.
    template <class T>
    Ref<T> GetInParents() const {
        return static_cast<T*>(FindInParents(QueryFor<T>));
    }
    template <class T>
    Ref<T> GetInChildren(bool alsoInactive = false) const {
        return static_cast<T*>(FindInChildren(QueryFor<T>, alsoInactive));
    }
    /// Itself first, then depth first.
    template <class T>
    List<Ref<T>> GetAllInChildren(bool alsoInactive = false) const {
        std::vector<Component*> all;
        FindAllInChildren(QueryFor<T>, alsoInactive, all);
        List<Ref<T>> found = List<Ref<T>>::Empty();
        for (Component* component : all) found.Add(static_cast<T*>(component));
        return found;
    }

    /// Calls the described method of this name on every component that has one; none is no error. A method
    /// may take fewer values.
    template <class... A>
    void Send(std::string_view message, const A&... values) {
        const Value all[] = {Value(values)..., Value()};
        SendValues(message, {all, sizeof...(A)}, false);
    }
    /// The whole subtree, hidden objects too.
    template <class... A>
    void SendDown(std::string_view message, const A&... values) {
        const Value all[] = {Value(values)..., Value()};
        SendValues(message, {all, sizeof...(A)}, true);
    }
    void SendValues(std::string_view message, std::span<const Value> values, bool alsoBelow);

    // For plain code that works on any class.
    Ref<Component> Add(const ComponentClass& componentClass);
    const std::vector<Component*>& Components() const { return components; }
    /// A part of a template: outside every scene, without hooks. Copies of it live.
    bool IsDormant() const { return state == State::Dormant; }
    bool IsDying() const { return state == State::Dying; }
    /// Whether any of its components, also a former one, overrides this hook.
    bool Hears(Hook hook) const { return hooks & unsigned(hook); }

    static void Describe(Class<Object>& c);

private:
    friend class ClassIndex;
    friend class Component;
    friend class Copier;
    friend class Routines;
    friend class SceneList;
    friend class World;
    friend Ref<Object> CopyTemplate(Ref<Object> original, Ref<Object> parent);
    enum class State : unsigned char { Dormant, Living, Dying };

    Object() = default;
    ~Object() override;

    Component* Find(ClassQuery& query) const;
    Component* FindNext(ClassQuery& query, int& index) const;
    Component* FindInParents(ClassQuery& query) const;
    Component* FindInChildren(ClassQuery& query, bool alsoInactive) const;
    void FindAllInChildren(ClassQuery& query, bool alsoInactive, std::vector<Component*>& found) const;
    Component& Append(const ComponentClass& componentClass);  // without any hook
    void UpdatePlace() const {
        if (isPlaceStale) RenewPlace();
    }
    void RenewPlace() const;
    void TellMoved();
    void PlaceChanged();
    void Forget(Component& component);
    void TakeLayer(int inherited, bool always);
    void Attach(Object* to, int scene);
    void Detach();
    void RenewChildren(const Object* without);
    void TakeState(State inherited);
    int GetScene() const;

    State state = State::Dormant;
    bool isDestroyed = false;  // itself, not only what it stands below
    bool isEnded = false;      // its components have had OnDestroy
    bool isActiveSelf = true;
    bool isActive = true;
    bool hasOwnLayer = false;
    signed char layer = 0;
    Object* parent = nullptr;
    std::vector<Ref<Object>> children;
    std::vector<Component*> components;
    std::vector<Component*> moveListeners;  // those of them with `OnMoved`
    unsigned hooks = 0;

    // Here all of a world place lies on one line of memory.
    Vec3 localPosition{0};
    Quat localRotation;
    Vec3 localScale{1};
    mutable bool isPlaceStale = true;
    mutable Vec3 worldPosition{0};
    mutable Quat worldRotation;
    mutable Vec3 worldScale{1};

    Object* twin = nullptr;  // its copy, while it is being copied
    int scene = 0;           // of a root
};

/// In the active scene, or below its parent. A child of a template is part of that template.
Ref<Object> NewObject(const std::string& name, Ref<Object> parent = nullptr);

/// A copy of a template or living object, called name + "(Clone)". It takes the described fields, lists and
/// records copied, references inside the tree pointing into the copy; all else starts as constructed.
Ref<Object> Instantiate(Ref<Object> original);  // at its own place, in the active scene
Ref<Object> Instantiate(Ref<Object> original, Vec3 position, Quat rotation);  // placed before any hook
Ref<Object> Instantiate(Ref<Object> original, Ref<Object> parent);            // set local values afterwards

/// Hidden and out of all searches at once; place, fields and references work until the end of the frame.
void Destroy(Ref<Object> object);
void Destroy(Ref<Component> component);
/// After so much game time, unless cancelled.
void Destroy(Ref<Object> object, float seconds);
void Destroy(Ref<Component> component, float seconds);
void CancelDestroy(Ref<Object> object);
void CancelDestroy(Ref<Component> component);

}  // namespace rovane

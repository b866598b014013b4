#pragma once

#include "core/Class.h"

namespace rovane {

class Collider;
class ComponentClass;
class Object;
class Routine;
class RoutineRef;
class RoutineRun;
struct RoutinePromise;

/// A piece of behaviour on an object. Siblings exist from `OnCreate` on, not yet in the constructor.
class Component : public Referable {
public:
    // The hooks. They stay public in every class: the engine calls only those that a class overrides.
    virtual void OnCreate() {}  // inside the call that builds the object, even a hidden one
    virtual void OnEnable() {}  // inside the call that makes it active and enabled
    virtual void OnStart() {}   // once in its life, before its first step
    virtual void OnPhysicsStep() {}
    virtual void OnFrame() {}
    virtual void OnLateFrame() {}
    virtual void OnDisable() {}
    virtual void OnDestroy() {}
    virtual void OnTriggerEnter(Collider&) {}
    virtual void OnTriggerStay(Collider&) {}  // in every physics step
    virtual void OnTriggerExit(Collider&) {}  // not when a collider is disabled or destroyed inside
    virtual void OnContact(Collider&) {}
    virtual void OnPause(bool) {}  // the application, not the game time
    virtual void OnQuit() {}
    /// Inside every call that changes the object's world place, hidden or not. For the engine's own indexes:
    /// note the change, do nothing else. Game code reads `Object::hasMoved`.
    virtual void OnMoved() {}

    Object& GetObject() const {
        if (!owner) ThrowNone("the object, in the constructor of one of its components");
        return *owner;
    }
    bool IsActiveAndEnabled() const;
    bool IsEnabled() const { return isEnabled; }
    void SetEnabled(bool);

    /// Runs up to the first wait inside this call. On an inactive object it does nothing.
    RoutineRef Run(Routine routine);
    void StopRoutines();

    const ComponentClass& GetClass() const { return *componentClass; }
    /// What described fields and methods are counted from.
    void* Whole() { return dynamic_cast<void*>(this); }

    Component();
    ~Component() override;

private:
    bool IsLiving() const;  // in a scene, and neither it nor its object is being destroyed

    friend class ClassIndex;
    friend class Copier;
    friend class Object;
    friend class RoutineRun;
    friend class Routines;
    friend class World;
    friend struct RoutinePromise;

    // What every frame asks for comes first: so it lies on one line of memory.
    Object* owner = nullptr;
    const ComponentClass* componentClass = nullptr;
    bool isEnabled = true;
    bool isCreated = false;  // OnCreate has been called
    bool isOn = false;       // between OnEnable and OnDisable
    bool isStarted = false;
    bool isDying = false;
    bool isEnded = false;  // OnDestroy has been called

    Component* twin = nullptr;          // its copy, while an object is being copied
    RoutineRun* runs = nullptr;         // those that end with it
    RoutinePromise* methods = nullptr;  // its routines, whoever runs them
    std::int64_t serial = 0;            // in the order of creation
    std::int64_t turn = 0;              // in the order of becoming active
};

/// The hooks as bits: which of them a class overrides.
enum class Hook : unsigned {
    Create = 1u << 0,
    Enable = 1u << 1,
    Start = 1u << 2,
    PhysicsStep = 1u << 3,
    Frame = 1u << 4,
    LateFrame = 1u << 5,
    Disable = 1u << 6,
    Destroy = 1u << 7,
    TriggerEnter = 1u << 8,
    TriggerStay = 1u << 9,
    TriggerExit = 1u << 10,
    Contact = 1u << 11,
    Pause = 1u << 12,
    Quit = 1u << 13,
    Moved = 1u << 14,
};

template <class T>
constexpr unsigned HooksOf() {
    using Plain = void (Component::*)();
    using Report = void (Component::*)(Collider&);
    // A hook that T or a base of it overrides is a member of that class, and no longer of Component.
    const auto bit = [](Hook hook, bool isInherited) { return isInherited ? 0 : unsigned(hook); };
    return bit(Hook::Create, std::is_same_v<decltype(&T::OnCreate), Plain>) |
           bit(Hook::Enable, std::is_same_v<decltype(&T::OnEnable), Plain>) |
           bit(Hook::Start, std::is_same_v<decltype(&T::OnStart), Plain>) |
           bit(Hook::PhysicsStep, std::is_same_v<decltype(&T::OnPhysicsStep), Plain>) |
           bit(Hook::Frame, std::is_same_v<decltype(&T::OnFrame), Plain>) |
           bit(Hook::LateFrame, std::is_same_v<decltype(&T::OnLateFrame), Plain>) |
           bit(Hook::Disable, std::is_same_v<decltype(&T::OnDisable), Plain>) |
           bit(Hook::Destroy, std::is_same_v<decltype(&T::OnDestroy), Plain>) |
           bit(Hook::TriggerEnter, std::is_same_v<decltype(&T::OnTriggerEnter), Report>) |
           bit(Hook::TriggerStay, std::is_same_v<decltype(&T::OnTriggerStay), Report>) |
           bit(Hook::TriggerExit, std::is_same_v<decltype(&T::OnTriggerExit), Report>) |
           bit(Hook::Contact, std::is_same_v<decltype(&T::OnContact), Report>) |
           bit(Hook::Pause, std::is_same_v<decltype(&T::OnPause), void (Component::*)(bool)>) |
           bit(Hook::Quit, std::is_same_v<decltype(&T::OnQuit), Plain>) |
           bit(Hook::Moved, std::is_same_v<decltype(&T::OnMoved), Plain>);
}

/// Asks whether a component is of class T or one derived from it; each concrete class is asked once.
struct ClassQuery {
    bool (*matches)(const Component& component);
    int id = -1;
};
template <class T>
bool IsInstanceOf(const Component& component) {
    if constexpr (std::is_base_of_v<T, Component>)
        return true;
    else
        return dynamic_cast<const T*>(&component);
}
template <class T>
inline constinit ClassQuery QueryFor{&IsInstanceOf<T>};

/// What the engine knows of one class of components.
class ComponentClass {
public:
    ComponentClass(std::string_view name, const ClassInfo& (*info)(), Component* (*make)(), unsigned hooks);

    /// By the name that files use; only classes with COMPONENT. None when unknown.
    static const ComponentClass* Find(std::string_view name);
    static const std::vector<const ComponentClass*>& GetAll();  // by name, for the content checker
    static bool Register(const ComponentClass& known);

    std::string_view Name() const { return name; }
    const ClassInfo& Info() const { return info(); }
    int Id() const { return id; }  // 0, 1, 2 ...
    bool Has(Hook hook) const { return hooks & unsigned(hook); }
    unsigned Hooks() const { return hooks; }
    Component* Make() const;

private:
    bool Ask(const Component& component, ClassQuery& query) const;

    std::string_view name;
    const ClassInfo& (*info)();
    Component* (*make)();
    unsigned hooks;
    int id;

    friend bool IsOf(const Component& component, ClassQuery& query);
    mutable std::vector<signed char> answers;  // by ClassQuery::id: 1 yes, -1 no
};

int NewQueryId();

inline bool IsOf(const Component& component, ClassQuery& query) {
    const std::vector<signed char>& answers = component.GetClass().answers;
    if (unsigned(query.id) < answers.size() && answers[unsigned(query.id)])
        return answers[unsigned(query.id)] > 0;
    return component.GetClass().Ask(component, query);
}

/// What a class without `Describe` offers.
const ClassInfo& NothingDescribed();

template <class T>
const ComponentClass& ComponentClassOf() {
    static const ComponentClass made(
        NameOfType<T>(),
        [] {
            if constexpr (Described<T>)
                return &ClassOf<T>;
            else
                return &NothingDescribed;
        }(),
        []() -> Component* { return new T; }, HooksOf<T>());
    return made;
}

/// Below the class's `Describe`: files can name the class from then on.
#define COMPONENT(Class)                                                                                   \
    static_assert(::rovane::Described<Class>, #Class " needs `static void Describe(Class<" #Class ">&)`"); \
    [[maybe_unused]] static const bool is##Class##Known =                                                  \
        ::rovane::ComponentClass::Register(::rovane::ComponentClassOf<Class>())

}  // namespace rovane

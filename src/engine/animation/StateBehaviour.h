#pragma once

#include "core/Class.h"

namespace rovane {

class Animator;

/// What a StateBehaviour hears of the state that it belongs to.
struct StateInfo {
    float length = 0;  // seconds that the clip takes at its present speed
    float speed = 1;
};

/// Behaviour that a file hangs on one state of an animator. Every animator has its own, with the fields that
/// the file sets.
class StateBehaviour : public Referable {
public:
    virtual void OnEnable(Animator&) {}  // each time the animator is switched on, before it enters a state
    virtual void OnStateEnter(Animator&, const StateInfo&) {}
    virtual void OnStateUpdate(Animator&, const StateInfo&) {}  // in every frame after that of its entry
    virtual void OnStateExit(Animator&, const StateInfo&) {}    // not when the animator is switched off
};

/// What the engine knows of one class of behaviours.
struct BehaviourClass {
    std::string_view name;
    const ClassInfo& (*info)();
    Shared<StateBehaviour> (*make)();

    static const BehaviourClass* Find(std::string_view name);
    static const std::vector<BehaviourClass>& GetAll();
    static bool Register(const BehaviourClass& known);
};

/// Below the class's `Describe`: animator files can name the class from then on.
#define STATE_BEHAVIOUR(Class)                                                                \
    [[maybe_unused]] static const bool is##Class##Known = ::rovane::BehaviourClass::Register( \
        {::rovane::NameOfType<Class>(), &::rovane::ClassOf<Class>,                            \
         []() -> ::rovane::Shared<::rovane::StateBehaviour> { return ::rovane::New<Class>(); }})

}  // namespace rovane

#pragma once

#include "engine/scene/Routine.h"

namespace rovane {

/// A routine that a component runs, with the routines that it awaits: a stack, of which only the top goes on.
class RoutineRun {
public:
    RoutineRun(Component& owner, RoutinePromise& first);
    RoutineRun(const RoutineRun&) = delete;
    ~RoutineRun();

    bool IsDone() const { return isDone; }
    void Advance();  // up to the next wait
    void Look();     // whether the wait is over, and then on
    void Stop();
    /// Ends this routine of the stack and what it awaits; who awaits it goes on.
    void Cut(RoutinePromise& routine);

    // For the waits.
    void WaitFor(Wait& newWait) { wait = &newWait; }
    void Push(RoutinePromise& child);
    void RethrowFailure();

private:
    friend class Routines;
    void Pop();
    void Rest();
    void Finish();

    Component* owner;
    RoutineRun* next;  // of the same owner
    RoutinePromise* top;
    Wait* wait = nullptr;
    int waitingSince = 0;
    std::exception_ptr failure;  // for whoever waits
    bool isBusy = false;         // its code is on the call stack
    bool mustStop = false;
    bool isDone = false;
};

/// All routines under way, in the order in which they were started.
class Routines {
public:
    RoutineRef Start(Component& owner, Routine routine);
    void Step();

    static void StopOwned(Component& owner);
    /// Before `self` is deleted: its methods end, whoever runs them.
    static void EndMethods(Component& self);

private:
    std::vector<Shared<RoutineRun>> runs;
};

}  // namespace rovane

#include "engine/scene/Routine.h"

#include "core/Time.h"
#include "engine/scene/Object.h"
#include "engine/scene/RoutineRun.h"
#include "engine/scene/World.h"

namespace rovane {

// --- what a coroutine knows of itself

Routine::~Routine() {
    if (promise) promise->GetHandle().destroy();
}

bool Routine::IsOrphan() const {
    return promise->isOrphan;
}

void RoutinePromise::BelongTo(Component* component) {
    self = component;
    nextMethod = component->methods;
    if (nextMethod) nextMethod->previousMethod = this;
    component->methods = this;
}

void RoutinePromise::Orphan() {
    if (!self) return;
    (previousMethod ? previousMethod->nextMethod : self->methods) = nextMethod;
    if (nextMethod) nextMethod->previousMethod = previousMethod;
    self = nullptr;
    isOrphan = true;
}

RoutinePromise::~RoutinePromise() {
    Orphan();
}

// --- waits

void WaitAwaiter::await_suspend(std::coroutine_handle<RoutinePromise> waiting) {
    waiter = &waiting.promise();
    waiter->run->WaitFor(*this);
}

void WaitAwaiter::await_resume() {
    if (waiter) waiter->run->RethrowFailure();
}

static double GetClock(bool isReal) {
    const World& world = Single<World>();
    return isReal ? world.GetRealTime() : world.GetGameTime();
}

TimeAwaiter::TimeAwaiter(float seconds, bool isReal)
    : end(GetClock(isReal) + double(seconds)), isReal(isReal) {}

bool TimeAwaiter::IsOver() {
    // Thirty frames of 1/30 s make a second, whatever their rounding.
    return GetClock(isReal) >= end - 1e-4;
}

void ChildAwaiter::await_suspend(std::coroutine_handle<RoutinePromise> waiting) {
    waiter = &waiting.promise();
    waiter->run->Push(*child.Release());
}

void ChildAwaiter::await_resume() {
    if (waiter) waiter->run->RethrowFailure();
}

bool RoutineRef::IsDone() const {
    return !run || run->IsDone();
}

void RoutineRef::Stop() {
    if (run) run->Stop();
}

// --- a run

RoutineRun::RoutineRun(Component& owner, RoutinePromise& first)
    : owner(&owner), next(owner.runs), top(&first) {
    owner.runs = this;
    first.run = this;
}

RoutineRun::~RoutineRun() {
    Stop();
}

void RoutineRun::Push(RoutinePromise& child) {
    child.run = this;
    child.caller = top;
    top = &child;
}

void RoutineRun::RethrowFailure() {
    if (!failure) return;
    std::rethrow_exception(std::exchange(failure, nullptr));
}

void RoutineRun::Advance() {
    isBusy = true;
    wait = nullptr;
    while (top && !wait && !mustStop) {
        RoutinePromise& current = *top;
        current.GetHandle().resume();
        if (!current.GetHandle().done()) continue;
        failure = std::move(current.failure);
        Pop();
    }
    waitingSince = Time::Frame();
    Rest();
}

/// Nothing of the routine is on the call stack any more: what was asked meanwhile can be done.
void RoutineRun::Rest() {
    isBusy = false;
    if (!top || mustStop) Finish();
}

void RoutineRun::Look() {
    if (isDone || waitingSince >= Time::Frame()) return;
    // A method does not go on after its object's end, though whoever awaits it does.
    RoutinePromise* gone = nullptr;
    for (RoutinePromise* routine = top; routine; routine = routine->caller)
        if (routine->self && !routine->self->IsLiving()) gone = routine;
    if (gone) Cut(*gone);
    if (isDone) return;

    bool isOver = true;
    isBusy = true;
    try {
        isOver = !wait || wait->IsOver();
    } catch (...) {
        failure = std::current_exception();
    }
    Rest();
    if (isOver && !isDone) Advance();
}

void RoutineRun::Pop() {
    RoutinePromise* const ended = top;
    top = ended->caller;
    ended->GetHandle().destroy();
}

void RoutineRun::Cut(RoutinePromise& routine) {
    if (isBusy) return Stop();
    RoutinePromise* const caller = routine.caller;
    isBusy = true;
    while (top != caller) Pop();
    wait = nullptr;  // whoever awaited it goes on in the next step
    Rest();
}

void RoutineRun::Stop() {
    mustStop = true;
    if (!isBusy && !isDone) Finish();
}

void RoutineRun::Finish() {
    isDone = true;
    wait = nullptr;
    while (top) Pop();

    RoutineRun** place = &owner->runs;
    while (*place != this) place = &(*place)->next;
    *place = next;
    if (!failure) return;
    try {
        RethrowFailure();
    } catch (...) {
        LogEscaped(*owner, "a routine");
    }
}

// --- all of them

RoutineRef Routines::Start(Component& owner, Routine routine) {
    if (!owner.IsLiving() || !owner.GetObject().IsActive() || routine.IsOrphan()) return {};
    const Shared<RoutineRun> run = New<RoutineRun>(owner, *routine.Release());
    runs.push_back(run);
    run->Advance();
    return RoutineRef(run);
}

void Routines::Step() {
    for (std::size_t i = 0, count = runs.size(); i < count; ++i) {
        const Shared<RoutineRun> run = runs[i];  // it may start others
        run->Look();
    }
    std::erase_if(runs, [](const Shared<RoutineRun>& run) { return run->IsDone(); });
}

void Routines::StopOwned(Component& owner) {
    if (!owner.runs) return;
    std::vector<RoutineRun*> owned;  // they live on in `runs` until the next step, whatever ends here
    for (RoutineRun* run = owner.runs; run; run = run->next) owned.push_back(run);
    for (RoutineRun* run : owned) run->Stop();
}

void Routines::EndMethods(Component& self) {
    while (RoutinePromise* const method = self.methods) {
        if (method->run) method->run->Cut(*method);
        // Still there: nobody has run it yet, or it is on the call stack and ends at its next wait.
        if (self.methods == method) method->Orphan();
    }
}

}  // namespace rovane

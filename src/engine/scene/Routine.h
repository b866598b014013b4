#pragma once

#include <coroutine>
#include <exception>

#include "engine/scene/Component.h"

namespace rovane {

/// What a routine waits for; asked once a frame.
class Wait {
public:
    virtual bool IsOver() = 0;  // may throw: the routine gets it

protected:
    ~Wait() = default;
};

/// Work that takes time. A component runs it: `Run(Fire(target))`; another routine awaits it.
class [[nodiscard]] Routine {
public:
    explicit Routine(RoutinePromise* promise) : promise(promise) {}
    Routine(Routine&& other) noexcept : promise(other.Release()) {}
    Routine& operator=(Routine&&) = delete;
    ~Routine();
    RoutinePromise* Release() {
        RoutinePromise* const released = promise;
        promise = nullptr;
        return released;
    }
    bool IsOrphan() const;  // the object whose method it is has ended

private:
    RoutinePromise* promise;  // until somebody runs it
};

/// A routine under way, or one that has ended.
class RoutineRef {
public:
    RoutineRef() = default;
    explicit RoutineRef(Shared<RoutineRun> run) : run(std::move(run)) {}
    bool IsDone() const;
    /// Its locals are destroyed; one that stops itself runs on to its next wait.
    void Stop();

private:
    Shared<RoutineRun> run;
};

struct NextFrame {};
/// Game time; one frame at least.
struct Seconds {
    float seconds;
    explicit Seconds(float seconds) : seconds(seconds) {}
};
/// Whatever the time scale.
struct RealSeconds {
    float seconds;
    explicit RealSeconds(float seconds) : seconds(seconds) {}
};
template <class Test>
struct TestWait {
    Test test;
    explicit TestWait(const Test& test) : test(test) {}
};
/// Tested at once, then once a frame.
template <class Test>
auto Until(Test&& test) {
    static_assert(
        std::is_lvalue_reference_v<Test> || std::is_trivially_destructible_v<Test>,
        "g++ 12 destroys what a lambda captures twice when it is written inside a co_await expression: "
        "name the lambda on the line before, `const auto isGone = [target] { return !target; };`");
    return TestWait<std::decay_t<Test>>(test);
}

/// Common to all waits: suspends the whole run and hands on what failed meanwhile.
class WaitAwaiter : public Wait {
public:
    void await_suspend(std::coroutine_handle<RoutinePromise> waiting);
    void await_resume();

private:
    RoutinePromise* waiter = nullptr;
};

class FrameAwaiter final : public WaitAwaiter {
public:
    bool await_ready() { return false; }
    bool IsOver() override { return true; }  // nobody asks before the next frame
};

class TimeAwaiter final : public WaitAwaiter {
public:
    TimeAwaiter(float seconds, bool isReal);
    bool await_ready() { return false; }
    bool IsOver() override;

private:
    double end;
    bool isReal;
};

template <class Test>
class TestAwaiter final : public WaitAwaiter {
public:
    explicit TestAwaiter(Test test) : test(std::move(test)) {}
    bool await_ready() { return test(); }
    bool IsOver() override { return test(); }

private:
    Test test;
};

class ChildAwaiter {
public:
    explicit ChildAwaiter(Routine child) : child(std::move(child)) {}
    bool await_ready() { return child.IsOrphan(); }
    void await_suspend(std::coroutine_handle<RoutinePromise> waiting);
    void await_resume();

private:
    Routine child;
    RoutinePromise* waiter = nullptr;
};

template <class T>
concept Awaitable = requires(const T& load) {
    { load.IsDone() } -> std::convertible_to<bool>;
};

/// What would be gone when a routine goes on after a wait must not be among its parameters.
namespace RoutineRules {

template <class T>
constexpr bool IsLambda = NameOfType<std::remove_cvref_t<T>>().find("lambda") != std::string_view::npos;
template <class T>
constexpr bool IsComponent = std::is_base_of_v<Component, std::remove_cvref_t<T>>;
template <class T>
    requires IsLambda<T>  // incomplete at the moment of asking
constexpr bool IsComponent<T> = false;
template <class T>
constexpr bool IsValue = !std::is_reference_v<T> && !std::is_same_v<std::remove_cv_t<T>, std::string_view> &&
                         !(std::is_pointer_v<T> && !std::is_function_v<std::remove_pointer_t<T>>);

template <class... A>
struct Check {
    static constexpr bool HasLambda = false, HasOnlyValues = true;
};
template <class First, class... Rest>
struct Check<First, Rest...> {
    static constexpr bool HasLambda = std::is_reference_v<First> && IsLambda<First>;
    // A method's own object comes first, as a reference: the routine ends with it.
    static constexpr bool HasOnlyValues =
        (IsValue<First> || (std::is_lvalue_reference_v<First> && IsComponent<First>)) &&
        (IsValue<Rest> && ...);
};

}  // namespace RoutineRules

struct RoutinePromise {
    template <class... A>
    explicit RoutinePromise(A&... arguments) {
        if constexpr (sizeof...(A) > 0) FindSelf(arguments...);
    }
    RoutinePromise(const RoutinePromise&) = delete;
    ~RoutinePromise();

    Routine get_return_object() { return Routine(this); }
    std::suspend_always initial_suspend() noexcept { return {}; }
    std::suspend_always final_suspend() noexcept { return {}; }
    void return_void() {}
    void unhandled_exception() { failure = std::current_exception(); }

    FrameAwaiter await_transform(NextFrame) { return {}; }
    TimeAwaiter await_transform(Seconds wait) { return {wait.seconds, false}; }
    TimeAwaiter await_transform(RealSeconds wait) { return {wait.seconds, true}; }
    template <class Test>
    TestAwaiter<Test> await_transform(TestWait<Test> wait) {
        return TestAwaiter<Test>(std::move(wait.test));
    }
    ChildAwaiter await_transform(Routine child) { return ChildAwaiter(std::move(child)); }
    auto await_transform(RoutineRef running) {
        return TestAwaiter([running] { return running.IsDone(); });
    }
    template <Awaitable T>
    auto await_transform(Shared<T> load) {
        return TestAwaiter([load] { return load->IsDone(); });
    }

    std::coroutine_handle<RoutinePromise> GetHandle() {
        return std::coroutine_handle<RoutinePromise>::from_promise(*this);
    }

    void Orphan();  // its object ends

    RoutineRun* run = nullptr;
    RoutinePromise* caller = nullptr;  // the routine that awaits this one
    Component* self = nullptr;         // whose method it is
    RoutinePromise* previousMethod = nullptr;
    RoutinePromise* nextMethod = nullptr;
    std::exception_ptr failure;
    bool isOrphan = false;

private:
    template <class First, class... Rest>
    void FindSelf(First& first, Rest&...) {
        if constexpr (RoutineRules::IsComponent<First>)
            BelongTo(const_cast<Component*>(static_cast<const Component*>(&first)));
    }
    void BelongTo(Component* component);
};

}  // namespace rovane

template <class... A>
struct std::coroutine_traits<rovane::Routine, A...> {
    using Rules = rovane::RoutineRules::Check<A...>;
    static_assert(!Rules::HasLambda,
                  "a lambda cannot be a routine: its captures die at the first wait. Write a method of the "
                  "component");
    static_assert(
        Rules::HasLambda || Rules::HasOnlyValues,
        "a routine is a method of a component or a plain function, and takes its parameters by value: "
        "what a reference, string_view or plain pointer points to may be gone after a wait. "
        "Take a Ref, a Shared or a std::string");
    using promise_type = rovane::RoutinePromise;
};

#pragma once

#include <functional>

#include "core/Ref.h"

namespace rovane {

/// What happens when the player answers. `{this, [this] { Recycle(); }}` is skipped when its owner has ended
/// by then; a bare function is for what needs no object.
class Action {
public:
    Action() = default;
    Action(std::nullptr_t) {}
    template <class F>
        requires std::is_invocable_v<F&>
    Action(F function) : function(std::move(function)) {}
    Action(Ref<Referable> owner, std::function<void()> function)
        : function(std::move(function)), owner(std::move(owner)) {}

    bool IsAwaited() const { return function && !owner.IsGone(); }  // somebody still wants it run
    bool IsLost() const { return function && owner.IsGone(); }      // whoever wanted it has ended
    void Run() const {
        if (!IsAwaited()) return;
        const std::function<void()> running = function;  // it may replace or destroy this one
        running();
    }

private:
    std::function<void()> function;
    Ref<Referable> owner;
};

}  // namespace rovane

#pragma once

namespace rovane {

template <class Signature>
class CallAbove;

/// What a room asks of one above it, without knowing the class there. That class's own file says what is to
/// be done, before the program begins; see ANSWERS in Popups.h.
template <class Result, class... A>
class CallAbove<Result(A...)> {
public:
    template <auto answer>
    bool Is() {
        function = [](A... values) { return Result(answer(values...)); };
        return true;
    }
    Result operator()(A... values) const { return function(values...); }

private:
    Result (*function)(A...) = nullptr;
};

}  // namespace rovane

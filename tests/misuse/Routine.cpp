#include "engine/scene/Object.h"

// Not part of any program: none of this may compile, each with a sentence that says why.
using namespace rovane;

#if defined(LAMBDA)
void Start(Component& component) {
    component.Run([&component]() -> Routine { co_await NextFrame(); }());
}
#elif defined(CAPTURE)
Routine Watch(Ref<Object> target) {
    co_await Until([target] { return !target; });
}
#else
Routine Greet(const std::string&) {
    co_await NextFrame();
}
#endif

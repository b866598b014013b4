#include "engine/scene/Object.h"

// Not part of any program: this must not compile, with a sentence that says why.
using namespace rovane;

#ifdef LAMBDA
void Start(Component& component) {
    component.Run([&component]() -> Routine { co_await NextFrame(); }());
}
#else
Routine Greet(const std::string&) {
    co_await NextFrame();
}
#endif

/*
 * Registers the pause state and its switches by name, for types that take this as a base.
 */
#include "battle/scripting/Pausable.h"

namespace rovane {

void Pausable::Describe(Class<Pausable>& c) {
    FIELD(IsPauseAtStart);
    FIELD(isPaused);
    METHOD(Pause);
    METHOD(UnPause);
    METHOD(SetPaused);
    METHOD(IsPaused);
}

}  // namespace rovane

#include "ui/BackKey.h"

#include "engine/input/Input.h"

namespace rovane {

bool BackKey::IsTouched() {
    if (!startEscape) {
        startEscape = Input::IsBackDown();
        return false;
    }
    if (!Input::IsBackHeld()) return false;
    startEscape = false;
    return true;
}

}  // namespace rovane

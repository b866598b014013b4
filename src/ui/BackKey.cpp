#include "ui/BackKey.h"

#include <utility>

#include "core/Time.h"
#include "engine/input/Input.h"
#include "engine/services/Adverts.h"

namespace rovane {

bool BackKey::IsTouched() {
    if (std::exchange(startEscape, false) && pressedIn == Time::Frame() - 1)
        return !Adverts::IsShown();  // which lies over everything, and stays
    startEscape = Input::IsBackDown();
    pressedIn = Time::Frame();
    return false;
}

}  // namespace rovane

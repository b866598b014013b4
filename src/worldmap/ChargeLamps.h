#pragma once

#include "engine/widgets/Sprite.h"

namespace rovane {

/// Three lamps tell how many runs can still be led.
inline void ShowCharges(std::initializer_list<Ref<Sprite>> lamps, int charges) {
    constexpr Color ThereIsOne{0.36f, 0.77f, 0.42f, 1}, ThereIsNone{0.42f, 0.45f, 0.48f, 1};
    for (const Ref<Sprite>& lamp : lamps) lamp->color = charges-- > 0 ? ThereIsOne : ThereIsNone;
}

}  // namespace rovane

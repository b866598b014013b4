#pragma once

#include "engine/scene/Object.h"

namespace rovane {

/// Its children go along its z axis, and when one is at the end it comes in again at the start.
class Parade final : public Component {
public:
    float speed = 4;    // metres a second
    float length = 60;  // half of it on each side

    void OnFrame() override;
    static void Describe(Class<Parade>& c);
};

}  // namespace rovane

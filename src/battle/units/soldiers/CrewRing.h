#pragma once

#include "engine/scene/Object.h"

namespace rovane {

class GroundMark;
class SoliderBase;

/// The ring under somebody on the player's side. While he reloads it is a thin line of another colour that
/// grows until he shoots again. Whoever rides has none, nor have the dead.
class CrewRing final : public Component {
public:
    void OnCreate() override;
    void OnFrame() override;
    static void Describe(Class<CrewRing>& c);

private:
    Ref<GroundMark> mark;
    Ref<SoliderBase> soldier;
    Color ready;
    float width = 0;
    float loaded = 1;
};

}  // namespace rovane

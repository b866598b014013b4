#pragma once

#include "core/List.h"
#include "engine/scene/Object.h"

namespace rovane {

class ClipPlayer;

/// Lets a figure of the home base stand still while it is near the edge of the picture, where nobody looks,
/// and saves its animation.
class ZabriBakePose final : public Component {
public:
    bool IsBaked() const { return isBaked; }
    void Bake();    // it keeps the pose that it has
    void Unbake();  // and moves on from there

    void OnCreate() override;
    void OnFrame() override;
    void OnDisable() override;
    static void Describe(Class<ZabriBakePose>& c);

private:
    List<Ref<ClipPlayer>> players;
    bool isBaked = false;
};

}  // namespace rovane

#pragma once

#include <vector>

#include "engine/scene/Object.h"

namespace rovane {

class Model;

/// What stands before the player's people is seen through: whoever fights behind a silo must see who falls
/// there. Stands beside the battle's camera.
class ClearSight final : public Component {
public:
    void OnFrame() override;
    static void Describe(Class<ClearSight>&) {}

private:
    void FindCovers();
    void FindCover(Vec3 place, std::vector<Ref<Model>>& found) const;

    std::vector<Ref<Model>> covers;   // now ...
    std::vector<Ref<Model>> changed;  // ... and those that are still on their way back
    float timeToLook = 0;
};

}  // namespace rovane

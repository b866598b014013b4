#pragma once

#include "engine/scene/Object.h"

namespace rovane {

class TouchCamera;
class VehicleUnit;

/// Where the column has stopped, it fights: the view comes after it once when it stands near an edge, or
/// half of the fight would be out of sight, and from wherever a scene has led it. Whoever looks elsewhere
/// himself is left alone. Stands beside the battle's camera.
class ColumnInView final : public Component {
public:
    void OnFrame() override;
    static void Describe(Class<ColumnInView>&) {}

private:
    static Ref<VehicleUnit> FindLeader();
    static void Show(TouchCamera& camera, Vec3 place);

    Vec3 lastPlace{0};
    float stoppedAt = 0;  // in real time, as the camera counts
    bool isSeen = true;   // since it stopped there
};

}  // namespace rovane

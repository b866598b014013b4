#pragma once

#include "engine/scene/Object.h"

namespace rovane {

class TouchCamera;
class VehicleUnit;

/// Where the column has stopped, it fights: the view comes after it once, until its crew and what comes are
/// seen. Only whoever has turned away from it himself is left alone. Stands beside the battle's camera.
class ColumnInView final : public Component {
public:
    void OnFrame() override;
    static void Describe(Class<ColumnInView>&) {}

private:
    static Ref<VehicleUnit> FindLeader();
    void Follow(const Ref<VehicleUnit>& leader);  // notes where he has stopped, and when
    static void Show(TouchCamera& camera, Vec3 place);

    Ref<VehicleUnit> lastLeader;
    Vec3 lastPlace{0};
    float stoppedAt = 0;     // in real time, as the camera counts
    float shownAt = -1;      // likewise
    bool isSeen = true;      // since it stopped there
    bool hasDriven = false;  // there; else he has chosen another one
};

}  // namespace rovane

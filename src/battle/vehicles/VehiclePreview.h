#pragma once

#include "engine/scene/Object.h"

namespace rovane {

class VehicleUnit;

/// The ghost of a vehicle: how it will stand where it is going.
class VehiclePreview final : public Component {
public:
    Ref<Object> PreviewBox;
    Ref<VehicleUnit> selectedVehicle;

    void SetPreviewAlpha(float seconds);  // shown for so long; 0 hides it
    /// Turns a quarter; true when the vehicle has room that way. With `tryTurns` it takes the first turn that
    /// has, and else stays as it is.
    bool FitOnNavMesh(bool tryTurns);
    bool HasRoomBehind() const;

    void OnFrame() override;
    static void Describe(Class<VehiclePreview>& c);

private:
    float timeLeft = 0;
};

}  // namespace rovane

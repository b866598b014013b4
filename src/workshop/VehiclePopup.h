#pragma once

#include "core/List.h"
#include "ui/popups/SinglePopup.h"

namespace rovane {

class VWVehicleContainer;
struct VehicleData;

/// The details of a vehicle: one of the player's, who can upgrade it here, or a kind.
class VehiclePopup final : public SinglePopup<VehiclePopup> {
public:
    static void Create(const Shared<VehicleData>& vehicle);
    static void Create(const std::string& codeName, int level);

    void OnBackBtnClick() override { Close(); }
    void OnNewPopup(const std::string& newPopup) override;
    void OnDestroyFrontPopup() override;

    static void Describe(Class<VehiclePopup>& c);

private:
    void SetGUI(const Shared<VehicleData>& vehicle);

    Ref<VWVehicleContainer> VehicleCont;
    Ref<Object> Cam3D;
    Ref<Object> NormalGroup;    // of an owned vehicle
    Ref<Object> ReadOnlyGroup;  // of a kind
    Shared<VehicleData> VData;
};

}  // namespace rovane

/*
 * Opens a popup on one vehicle, either one of the player's or a kind built on the spot from a code
 * name and a level. Both ways in end in SetGUI, which tells them apart by whether the ID is empty.
 */
#include "workshop/VehiclePopup.h"

#include "data/player/VehicleData.h"
#include "ui/views/Popups.h"
#include "workshop/VWVehicleContainer.h"

namespace rovane {

void VehiclePopup::Create(const Shared<VehicleData>& vehicle) {
    if (const Ref<VehiclePopup> popup = Open({.takesLayer = false})) popup->SetGUI(vehicle);
}

void VehiclePopup::Create(const std::string& codeName, int level) {
    // This vehicle exists only for the popup. IsNew is cleared because the player hasn't just got
    // it, so there is no mark to take off.
    const auto kind = New<VehicleData>(codeName);
    kind->Level = level;
    kind->IsNew = false;
    Create(kind);
}

void VehiclePopup::SetGUI(const Shared<VehicleData>& vehicle) {
    VData = vehicle;
    const bool isOwned = !vehicle->ID.empty();
    NormalGroup->SetActive(isOwned);
    ReadOnlyGroup->SetActive(!isOwned);
    VehicleCont->SetVehicleData(vehicle);  // takes its mark off, and tells the service
}

/// The model would be drawn over it.
void VehiclePopup::OnNewPopup(const std::string& newPopup) {
    // The name is searched for anywhere in newPopup. A drop notification leaves the model in view,
    // and any other popup hides it until OnDestroyFrontPopup.
    if (newPopup.find("DropNotificationPopup") == std::string::npos) Cam3D->SetActive(false);
}

void VehiclePopup::OnDestroyFrontPopup() {
    Cam3D->SetActive(true);
}

void VehiclePopup::Describe(Class<VehiclePopup>& c) {
    c.Base<PopupBase>();
    FIELD(VehicleCont).Needed();
    FIELD(Cam3D).Needed();
    FIELD(NormalGroup).Needed();
    FIELD(ReadOnlyGroup).Needed();
    FIELD(VData).ReadOnly();
}
COMPONENT(VehiclePopup);

static void ShowVehicle(const Shared<VehicleData>& vehicle) {
    VehiclePopup::Create(vehicle);
}
static void ShowVehicleKind(const std::string& code, int level) {
    VehiclePopup::Create(code, level);
}
ANSWERS(ShowVehicle, &ShowVehicle);
ANSWERS(ShowVehicleKind, &ShowVehicleKind);

}  // namespace rovane

#pragma once

#include "ui/tools/Ticker.h"
#include "workshop/vehicles/VWCraftContainer.h"

namespace rovane {

class BluePrintsAvatar;
class CraftRow;
class Label;
class VehicleAvatar;

/// A row of the craft list: a blueprint, the vehicle that comes of it, and the work from the cost to the end.
class VWCraftVehicleItem final : public Component {
public:
    using CraftItemData = VWCraftContainer::CraftItemData;

    void Set(const Shared<CraftItemData>& entry);

    void OnCraftBtnClick();
    void OnYesCraftClick();
    void InstantCraftVehicle();
    void OnFinishBtnClick();
    void OnYesFinishClick();

    void OnCreate() override;
    void OnFrame() override;
    static void Describe(Class<VWCraftVehicleItem>& c);

private:
    void UpdateInfoCraft();
    void UpdateCraftTime();
    bool HasVehicle() const;  // known to the service

    Ref<CraftRow> Row;
    Ref<BluePrintsAvatar> BAvatar;
    Ref<VehicleAvatar> VAvatar;
    Ref<Label> GemInstantLabel;
    Shared<CraftItemData> mData;
    bool mNeedUpdateTime = false;
    Ticker beat{.period = 1, .carries = true};
};

}  // namespace rovane

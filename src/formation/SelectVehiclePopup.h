#pragma once

#include "data/player/VehicleData.h"
#include "formation/PickerPopup.h"

namespace rovane {

class Label;
class VehicleAvatar;

/// A vehicle in the list of SelectVehiclePopup.
class SelectVehicleItem final : public Component {
public:
    void Set(const Shared<VehicleData>& vehicle);

    Shared<VehicleData> Data;

    static void Describe(Class<SelectVehicleItem>& c);

private:
    Ref<Label> NameLabel;
    Ref<Label> LevelLabel;
    Ref<VehicleAvatar> VAvatar;
};

/// The player chooses one of his vehicles, also out of the column.
class SelectVehiclePopup final : public PickerPopup<SelectVehiclePopup, SelectVehicleItem, VehicleData> {
public:
    /// `ignored`: ids; an empty name and a level below 1 ask for nothing.
    static void Create(const OnSelected& onSelected, const List<std::string>& ignored,
                       const std::string& sameName, int minLevel);

    void SetGUI(const OnSelected& onSelected, const List<std::string>& ignored, const std::string& sameName,
                int minLevel);

    static void Describe(Class<SelectVehiclePopup>& c);
};

}  // namespace rovane

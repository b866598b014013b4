#pragma once

#include "core/List.h"
#include "engine/scene/Object.h"

namespace rovane {

class WrapList;
struct BlueprintData;
struct RequirementInfo;
struct VehicleData;

/// The vehicles that are being made, and a row for each copy of a blueprint that could be next.
class VWCraftContainer final : public Component {
public:
    struct CraftItemData {
        Shared<rovane::VehicleData> VehicleData;  // none: nobody works on it yet
        Shared<BlueprintData> BluePrintData;
        Shared<rovane::RequirementInfo> RequirementInfo;
    };
    using Entry = Shared<CraftItemData>;

    void SetGUI();
    void Reorder();  // after a row has changed its entry

    static List<Entry> GetListCraftVehicle();
    static int OnCraftDataSorting(const Entry& a, const Entry& b);

    static void Describe(Class<VWCraftContainer>& c);

private:
    List<Entry> FindShown() const;

    Ref<Object> NotifyCraftLabel;  // there is nothing to make
    Ref<WrapList> WList;
    Ref<Object> NotifyCraftVehicle;
    List<Entry> ListCraftData = List<Entry>::Empty();
};

}  // namespace rovane

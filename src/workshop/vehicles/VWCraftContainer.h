#pragma once

#include "core/List.h"
#include "engine/scene/Object.h"
#include "ui/tools/SectionWatch.h"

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

    static List<Entry> GetListCraftVehicle();
    static int OnCraftDataSorting(const Entry& a, const Entry& b);

    void OnFrame() override;
    static void Describe(Class<VWCraftContainer>& c);

private:
    void CollectEntries();
    bool IsFirstAtWork() const;

    Ref<Object> NotifyCraftLabel;  // there is nothing to make
    Ref<WrapList> WList;
    Ref<Object> NotifyCraftVehicle;
    List<Entry> ListCraftData = List<Entry>::Empty();
    SectionWatch goods{Section::Building | Section::Vehicle | Section::Blueprint | Section::Vptt};
};

}  // namespace rovane

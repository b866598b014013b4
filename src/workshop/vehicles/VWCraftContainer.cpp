/*
 * Builds the list of vehicles that can be crafted and keeps it on screen. GetListCraftVehicle
 * gathers entries from the profile and the config tables, OnCraftDataSorting puts those already in
 * work ahead, and CollectEntries joins both steps and switches the notices. SetGUI hands the
 * entries to WList along with the function that fills a row, so it has to run before OnFrame,
 * which passes new entries alone when the watched sections have news.
 */
#include "workshop/vehicles/VWCraftContainer.h"

#include "core/Host.h"
#include "core/TextTools.h"
#include "data/GameConfig.h"
#include "data/RequirementInfo.h"
#include "data/config/VehicleCfg.h"
#include "data/player/VehicleData.h"
#include "data/player/WeaponData.h"
#include "profile/Session.h"
#include "profile/UserInfo.h"
#include "profile/rules/Tutorial.h"
#include "ui/lists/WrapList.h"
#include "workshop/vehicles/VWCraftVehicleItem.h"

namespace rovane {

List<VWCraftContainer::Entry> VWCraftContainer::GetListCraftVehicle() {
    const UserInfo& user = User();
    const GameConfig& tables = Single<GameConfig>();
    List<Entry> entries = List<Entry>::Empty();
    for (const Shared<rovane::VehicleData>& made : user.GetCraftingVehicles()) {
        // Rows read name and levels from BluePrintData, so work in progress gets a plan of its own
        // here. Both its levels are NextLevel, and it is not part of ListBlueprint.
        const auto plan = New<BlueprintData>();
        plan->Name = made->Name;
        plan->Level = plan->BaseLevel = made->NextLevel;
        plan->Quantity = 0;
        entries.Add(New<CraftItemData>(
            made, plan, tables.GetCraftRequirement(made->Name, made->NextLevel, made->NextLevel)));
    }
    for (const Shared<BlueprintData>& plan : user.ListBlueprint) {
        if (!tables.m_vehicleCfg.Has(plan->Name)) continue;
        // Quantity 3 gives three entries that share one plan, 0 gives none. Plans without a
        // requirement are left out, because the row dereferences it while no work has begun.
        for (int copy = 0; copy < plan->Quantity; ++copy)
            if (const auto cost = tables.GetCraftRequirement(plan->Name, plan->Level, plan->BaseLevel))
                entries.Add(New<CraftItemData>(nullptr, plan, cost));
    }
    return entries;
}

/// What there is comes before what there isn't.
template <class T>
static int CompareExistence(const Shared<T>& a, const Shared<T>& b) {
    // Negative sorts a first: a present and b missing gives 0 - 1 = -1.
    return int(bool(b)) - int(bool(a));
}

int VWCraftContainer::OnCraftDataSorting(const Entry& a, const Entry& b) {
    if (!a || !b) return CompareExistence(a, b);
    if (a->VehicleData && b->VehicleData) {
        // Higher levels lead: 5 against 3 gives 3 - 5 = -2. Equal levels go by name.
        const int byLevel = b->VehicleData->NextLevel - a->VehicleData->NextLevel;
        return byLevel ? byLevel : CompareText(a->VehicleData->Name, b->VehicleData->Name);
    }
    if (a->VehicleData || b->VehicleData) return CompareExistence(a->VehicleData, b->VehicleData);
    if (!a->BluePrintData || !b->BluePrintData) return CompareExistence(a->BluePrintData, b->BluePrintData);
    const int byLevel = b->BluePrintData->Level - a->BluePrintData->Level;
    return byLevel ? byLevel : CompareText(a->BluePrintData->Name, b->BluePrintData->Name);
}

void VWCraftContainer::CollectEntries() {
    goods.Note();
    ListCraftData = GetListCraftVehicle();
    Sort(ListCraftData, OnCraftDataSorting);
    // Has to follow Sort, which would undo its order.
    PutLessonFirst(ListCraftData, User(), [](const Entry& entry, const std::string& code) {
        return entry && entry->BluePrintData && entry->BluePrintData->Name == code;
    });
    NotifyCraftLabel->SetActive(ListCraftData.IsEmpty());
    if (NotifyCraftVehicle) NotifyCraftVehicle->SetActive(User().HasCraftableVehicle());
}

void VWCraftContainer::SetGUI() {
    CollectEntries();
    WList->Init(ListCraftData, [](const Ref<Object>& row, const Entry& entry) {
        row->Get<VWCraftVehicleItem>()->Set(entry);
    });
}

void VWCraftContainer::OnFrame() {
    if (!goods.HasNews()) return;
    // Taken before CollectEntries replaces the list, so that the view jumps when work newly
    // reaches the top and stays put on later news.
    const bool wasAtWork = IsFirstAtWork();
    CollectEntries();
    WList->UpdateData(ListCraftData);
    if (!wasAtWork && IsFirstAtWork())
        WList->ScrollToFirstItem();  // there the player finds what he has begun
}

bool VWCraftContainer::IsFirstAtWork() const {
    return !ListCraftData.IsEmpty() && ListCraftData.First()->VehicleData;
}

void VWCraftContainer::Describe(Class<VWCraftContainer>& c) {
    FIELD(NotifyCraftLabel).Needed();
    FIELD(WList).Needed();
    FIELD(NotifyCraftVehicle);
}
COMPONENT(VWCraftContainer);

}  // namespace rovane

/*
 * Lists weapons in work and blueprint copies for crafting, in an order the player can change.
 * SetGUI builds the entries, sorts them and gives WList the function that fills rows, so it has to
 * precede ReOrder, which just sorts and passes the entries on. OnClickCraftSort steps to the next
 * sort type and reorders the entries at hand, while OnFrame gathers them anew first. SortEntries
 * serves these paths and keeps the sort label and the empty notice in step.
 */
#include "workshop/weapons/WeaponCraftContainer.h"

#include "core/Host.h"
#include "data/GameConfig.h"
#include "data/RequirementInfo.h"
#include "data/config/WeaponCfg.h"
#include "data/player/WeaponData.h"
#include "engine/widgets/Label.h"
#include "profile/Session.h"
#include "profile/UserInfo.h"
#include "profile/rules/Tutorial.h"
#include "ui/lists/WrapList.h"
#include "workshop/weapons/CraftWeaponItem.h"

namespace rovane {

List<WeaponCraftContainer::Entry> WeaponCraftContainer::GetListCraftWeapon() {
    const UserInfo& user = User();
    const GameConfig& tables = Single<GameConfig>();
    List<Entry> entries = List<Entry>::Empty();
    for (const Shared<rovane::WeaponData>& made : user.GetCraftingWeapons()) {
        // The row reads from a plan, so a weapon in work gets one built from its own record, with
        // NextLevel as the level to show.
        const auto plan = New<BlueprintData>();
        plan->Name = made->WeaponName;
        plan->Level = made->NextLevel;
        plan->BaseLevel = made->BaseLevel;
        entries.Add(New<CraftItemData>(
            made, plan, tables.GetCraftRequirement(made->WeaponName, made->NextLevel, made->BaseLevel)));
    }
    for (const Shared<BlueprintData>& plan : user.ListBlueprint) {
        if (!tables.m_weaponCfg.Has(plan->Name)) continue;
        // Quantity 2 gives two entries that share one plan. A plan without a requirement gives
        // none, as CraftWeaponItem dereferences it.
        for (int copy = 0; copy < plan->Quantity; ++copy)
            if (const auto need = tables.GetCraftRequirement(plan->Name, plan->Level, plan->BaseLevel))
                entries.Add(New<CraftItemData>(nullptr, plan, need));
    }
    return entries;
}

// Missing entries go last and weapons in work first; the chosen order decides within each group.
// With a missing and b present, 1 - 0 = 1 puts a behind.
int WeaponCraftContainer::Compare(SortType order, const Entry& a, const Entry& b) {
    if (!a || !b) return int(!a) - int(!b);
    if (a->WeaponData && b->WeaponData) return WeaponOrder{order}(a->WeaponData, b->WeaponData);
    if (a->WeaponData || b->WeaponData) return a->WeaponData ? -1 : 1;
    return BlueprintOrder{order}(a->BluePrintData, b->BluePrintData);
}

void WeaponCraftContainer::SetGUI() {
    goods.Note();
    ListCraftData = GetListCraftWeapon();
    SortEntries();
    // Reads mCraftSortType when a row is filled, not when Init is called, so rows filled after a
    // change of order show power by the new one. SetCraft goes first because ShowPower reads the
    // entry it binds.
    WList->Init(ListCraftData, [this](const Ref<Object>& row, const Entry& entry) {
        const Ref<CraftWeaponItem> item = row->Get<CraftWeaponItem>();
        item->SetCraft(entry);
        item->ShowPower(mCraftSortType);
    });
}

void WeaponCraftContainer::SortEntries() {
    SortCraftLabel->text = GetSortText(mCraftSortType);
    Sort(ListCraftData, [this](const Entry& a, const Entry& b) { return Compare(mCraftSortType, a, b); });
    // Follows Sort, which would otherwise undo it, and so is repeated on each reordering.
    PutLessonFirst(ListCraftData, User(), [](const Entry& entry, const std::string& code) {
        return entry && entry->BluePrintData && entry->BluePrintData->Name == code;
    });
    NotifyCraftLabel->SetActive(ListCraftData.IsEmpty());
}

void WeaponCraftContainer::ReOrder() {
    SortEntries();
    WList->UpdateData(ListCraftData);
}

void WeaponCraftContainer::OnClickCraftSort() {
    mCraftSortType = GetNextSort(mCraftSortType);
    ReOrder();
}

void WeaponCraftContainer::OnFrame() {
    if (!goods.HasNews()) return;
    // Has to be read before the list is replaced. Going from plan, plan to work, plan scrolls to
    // the top; going from work, plan to work, plan doesn't.
    const bool wasAtWork = IsFirstAtWork();
    ListCraftData = GetListCraftWeapon();
    ReOrder();
    if (!wasAtWork && IsFirstAtWork())
        WList->ScrollToFirstItem();  // there the player finds what he has begun
}

bool WeaponCraftContainer::IsFirstAtWork() const {
    return !ListCraftData.IsEmpty() && ListCraftData.First()->WeaponData;
}

void WeaponCraftContainer::Describe(Class<WeaponCraftContainer>& c) {
    FIELD(NotifyCraftLabel).Needed();
    FIELD(SortCraftLabel).Needed();
    FIELD(WList).Needed();
    METHOD(OnClickCraftSort);
}
COMPONENT(WeaponCraftContainer);

}  // namespace rovane

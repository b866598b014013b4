#pragma once

#include "engine/scene/Object.h"
#include "ui/goods/SortType.h"

namespace rovane {

class Label;
class WrapList;
struct RequirementInfo;

/// The weapon that is being made, and a row for each copy of a blueprint that could be next.
class WeaponCraftContainer final : public Component {
public:
    struct CraftItemData {
        Shared<rovane::WeaponData> WeaponData;  // none: nobody works on it yet
        Shared<BlueprintData> BluePrintData;
        Shared<rovane::RequirementInfo> RequirementInfo;
    };
    using Entry = Shared<CraftItemData>;

    void SetGUI();
    void OnClickCraftSort();
    void Remove(const Entry& entry);  // it has been made

    static List<Entry> GetListCraftWeapon();
    static int Compare(SortType order, const Entry& a, const Entry& b);

    static void Describe(Class<WeaponCraftContainer>& c);

private:
    void SortEntries();
    void ReOrder();

    Ref<Object> NotifyCraftLabel;  // there is nothing to make
    Ref<Label> SortCraftLabel;
    Ref<WrapList> WList;
    List<Entry> ListCraftData = List<Entry>::Empty();
    SortType mCraftSortType = SortType::Level;
};

}  // namespace rovane

#pragma once

#include "data/GameRulesHelper.h"
#include "engine/scene/Object.h"
#include "ui/goods/SortType.h"
#include "ui/tools/SectionWatch.h"

namespace rovane {

class Label;
class WrapList;

/// The weapon that is being made, and a row for each copy of a blueprint that could be next.
class WeaponCraftContainer final : public Component {
public:
    using Entry = Shared<CraftItemData>;

    void SetGUI();
    void OnClickCraftSort();

    static List<Entry> GetListCraftWeapon();
    static int Compare(SortType order, const Entry& a, const Entry& b);

    void OnFrame() override;
    static void Describe(Class<WeaponCraftContainer>& c);

private:
    void SortEntries();
    void ReOrder();
    bool IsFirstAtWork() const;

    Ref<Object> NotifyCraftLabel;  // there is nothing to make
    Ref<Label> SortCraftLabel;
    Ref<WrapList> WList;
    List<Entry> ListCraftData = List<Entry>::Empty();
    SortType mCraftSortType = SortType::Level;
    SectionWatch goods{Section::Building | Section::Weapon | Section::Blueprint | Section::Vptt};
};

}  // namespace rovane

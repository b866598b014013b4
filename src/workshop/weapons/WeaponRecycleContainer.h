#pragma once

#include "engine/scene/Object.h"
#include "profile/UserInfo.h"
#include "ui/goods/SortType.h"

namespace rovane {

class Button;
class Label;
class WrapList;

/// The player's weapons and blueprints, a cell for each piece. What he chooses is taken apart, for a box with
/// parts. A choice belongs to the page that is seen.
class WeaponRecycleContainer final : public Component {
public:
    void SetGUI(SortType order);   // what he owns now, from the first page
    void ReOrder(SortType order);  // the page stays
    void OnRecycleClick();
    int CountChosen() const { return mListIdRecycle.Count() + mListBlueprintRecycle.Count(); }  // kinds

    static void Describe(Class<WeaponRecycleContainer>& c);

private:
    struct RecycleData {  // one of the two, or neither
        Shared<WeaponData> WData;
        Shared<BlueprintData> BData;
    };
    List<RecycleData> MakeRows(SortType order);
    void OnUpdateItemRecycleData(const Ref<Object>& cell, const RecycleData& row);
    void OnRecycleClickItem(const Ref<Object>& object);
    void OnRecycleChangePage();
    void ForgetChoice();

    Ref<WrapList> WrapRecycle;
    Ref<Label> lblPagingRecycle, SortRecycleLabel;
    Ref<Button> recycleBtn;
    SortType sort = SortType::Level;
    UserInfo::Column mListDoiHinh;
    List<Shared<WeaponData>> ListSortedWeapon;
    List<Shared<BlueprintData>> ListSortedBlueprints;
    List<Shared<WeaponData>> mListIdRecycle;
    List<Shared<BlueprintData>> mListBlueprintRecycle;  // `Quantity`: so many of them
};

}  // namespace rovane

#pragma once

#include "engine/scene/Object.h"
#include "profile/UserInfo.h"
#include "ui/goods/SortType.h"
#include "ui/tools/SectionWatch.h"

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
    int CountChosen() const { return GetChosenWeapons().Count() + GetChosenBlueprints().Count(); }  // kinds

    void OnFrame() override;
    static void Describe(Class<WeaponRecycleContainer>& c);

private:
    struct RecycleData {  // one of the two
        Shared<WeaponData> WData;
        Shared<BlueprintData> BData;
        bool isChosen = false;
        bool IsSame(const RecycleData& other) const;  // a piece, perhaps in a newer record
    };
    using Row = Shared<RecycleData>;  // none in a blank cell
    List<Row> MakeRows(SortType order);
    List<Shared<WeaponData>> GetChosenWeapons() const;
    List<Shared<BlueprintData>> GetChosenBlueprints() const;  // `Quantity`: so many of them
    void ShowRows();
    bool TakeNewRecords();
    void OnUpdateItemRecycleData(const Ref<Object>& cell, const Row& row);
    void OnRecycleClickItem(const Ref<Object>& object);
    void OnRecycleChangePage();
    void ForgetChoice();

    Ref<WrapList> WrapRecycle;
    Ref<Label> lblPagingRecycle, SortRecycleLabel;
    Ref<Button> recycleBtn, PrevBtn, NextBtn;
    SortType sort = SortType::Level;
    UserInfo::Column mListDoiHinh;
    List<Row> rows = List<Row>::Empty();
    SectionWatch goods{Section::Weapon | Section::Blueprint};
};

}  // namespace rovane

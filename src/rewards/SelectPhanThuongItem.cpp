/*
 * Fills one reward cell. setData keeps the reward, passes it to the inner item and clears the
 * tick; SetOwned runs setData first and then adds the player's stock.
 */
#include "rewards/SelectPhanThuongItem.h"

#include "core/CodeName.h"
#include "core/Format.h"
#include "core/Texts.h"
#include "data/GameConfig.h"
#include "data/PhanThuong.h"
#include "engine/widgets/Label.h"
#include "profile/Session.h"
#include "profile/UserInfo.h"
#include "ui/goods/PhanThuongItem.h"

namespace rovane {

void SelectPhanThuongItem::setData(const Shared<PhanThuong>& pt, bool isBonus) {
    // Null leaves the cell as it was, its tick included.
    if (!pt) return;
    mData = pt;
    ptItem->Set(pt, true, isBonus);
    SetChecked(false);
    if (DisplayLabel) DisplayLabel->text = GameConfig::GetDisplayName(pt->Name);
}

void SelectPhanThuongItem::SetOwned(const Shared<PhanThuong>& pt, bool isBonus) {
    setData(pt, isBonus);
    if (!pt || !OwnedLbl) return;
    const std::int64_t owned = User().GetOwnedAmount(*pt);
    // An amount of 12 is written as " 12"; zero or less becomes a 0 wrapped in the FF0000 tag.
    OwnedLbl->text = L("GUI_Scavenge_Owned"_text, owned > 0 ? Format(" {0}", owned) : "[FF0000] 0[-]");
}

void SelectPhanThuongItem::SetChecked(bool checked) {
    isChecked = checked;
    if (spCheck) spCheck->SetActive(checked);
}

void SelectPhanThuongItem::Describe(Class<SelectPhanThuongItem>& c) {
    FIELD(ptItem).Needed();
    FIELD(spCheck);
    FIELD(DisplayLabel);
    FIELD(OwnedLbl);
}
COMPONENT(SelectPhanThuongItem);

}  // namespace rovane

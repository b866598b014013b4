/*
 * Fills one cell that offers a way to call people. SetData and SetAds each show one group, hide
 * the other and set CodeName, Count and the callback anew, so the same cell can change from one
 * kind to the other. A click hands the cell itself to the callback, which can read CodeName and
 * Count from it.
 */
#include "base/radio/VPLoaItem.h"

#include "core/Format.h"
#include "core/Host.h"
#include "data/GameConfig.h"
#include "data/config/VPTTConfig.h"
#include "engine/widgets/Label.h"
#include "ui/goods/ItemAvatar.h"

namespace rovane {

void VPLoaItem::SetData(const std::string& codename, int count, const Callback& onUseItem) {
    AdsGroup->SetActive(false);
    NormalGroup->SetActive(true);
    CodeName = codename;
    Count = count;
    OnUseItem = onUseItem;
    ItemAvt->SetVPTT(codename, count, true);
    // The two conditions exclude each other, so exactly one of the buttons is switched on.
    GemBtn->SetActive(count < 1);
    UseBtn->SetActive(count > 0);
    SurvivorLabel->text = Format("+{0}", GameConfig::GetLoudspeakerSurvivors(codename));
    const Shared<VPTTConfig> item = Single<GameConfig>().DicVPTTCfg.Find(codename);
    // A codename without an entry in DicVPTTCfg leaves the label's former text.
    if (count == 0 && item) GemLabel->text = Format("{0}", item->HeSoGiaTri);
}

void VPLoaItem::SetAds(int surAdd, const Callback& onUseItem) {
    AdsGroup->SetActive(true);
    NormalGroup->SetActive(false);
    CodeName.clear();
    Count = surAdd;
    OnUseItem = onUseItem;
    SurvivorLabel->text = Format("+{0}", surAdd);
}

void VPLoaItem::OnUseItemClick() {
    if (OnUseItem) OnUseItem(this);
}

void VPLoaItem::Describe(Class<VPLoaItem>& c) {
    FIELD(ItemAvt).Needed();
    FIELD(GemBtn).Needed();
    FIELD(UseBtn).Needed();
    FIELD(GemLabel).Needed();
    FIELD(SurvivorLabel).Needed();
    FIELD(NormalGroup).Needed();
    FIELD(AdsGroup).Needed();
    METHOD(OnUseItemClick);
}
COMPONENT(VPLoaItem);

}  // namespace rovane

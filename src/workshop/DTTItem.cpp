/*
 * Turns one bonus line into two pictures and a sentence. Set has to come before a tap, since
 * OnClick only hands on the text that was made there.
 */
#include "workshop/DTTItem.h"

#include "core/CodeName.h"
#include "core/Texts.h"
#include "data/config/VehicleCfg.h"
#include "engine/widgets/Sprite.h"
#include "ui/goods/Tints.h"
#include "workshop/VehicleSheet.h"

namespace rovane {

void DTTItem::Set(const Shared<DongThuocTinhCfg>& line, bool isEnable) {
    mCfg = line;
    mIsEnable = isEnable;
    const std::string type(NameOf(line->Type)), target(NameOf(line->Target)), rarity(NameOf(line->Rarity));
    // Sprite names and text keys are put together from the code names, so a new type, target or
    // rarity needs pictures and texts that follow the same pattern.
    TypeSprite->spriteName = "DTT_" + type;
    RaritySprite->spriteName = target + "_" + rarity;
    TypeSprite->color = RaritySprite->color = isEnable ? White : Grey;
    ToolTipText = L("GUI_DTTFormat"_text, L(rarity), line->Value, L("GUI_DTT_" + type),
                    L("GUI_DTT_" + target), line->RequireLevel);
}

void DTTItem::OnClick() {
    // Without a VehicleSheet among its parents a tap does nothing.
    if (const Ref<VehicleSheet> sheet = GetObject().GetInParents<VehicleSheet>())
        sheet->ShowTip(ToolTipText, &GetObject());
}

void DTTItem::Describe(Class<DTTItem>& c) {
    FIELD(TypeSprite).Needed();
    FIELD(RaritySprite).Needed();
    FIELD(ToolTipText).ReadOnly();
    METHOD(OnClick);
}
COMPONENT(DTTItem);

}  // namespace rovane

/*
 * Fills one cell of the crop list and reports taps on it to the owner.
 */
#include "base/farm/GUIFarmItem.h"

#include "data/config/CropScavengeConfig.h"
#include "engine/widgets/Toggle.h"
#include "ui/goods/ItemAvatar.h"

namespace rovane {

void GUIFarmItem::Set(const Shared<CropScavengeConfig>& data, const Callback& onItemClick) {
    Data = data;
    mOnItemClick = onItemClick;
    IAvatar->Set(data->IconName, -1, -1);
}

void GUIFarmItem::OnItemClick() {
    if (!mOnItemClick) return;
    // The owner hears of it first, then the toggle follows, so a click made by code also shows as
    // chosen.
    mOnItemClick(this);
    Togg->Set(true);
}

void GUIFarmItem::Describe(Class<GUIFarmItem>& c) {
    FIELD(IAvatar).Needed();
    FIELD(Togg).Needed();
    FIELD(Data).ReadOnly();
    METHOD(OnItemClick);
}
COMPONENT(GUIFarmItem);

}  // namespace rovane

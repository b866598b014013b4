/*
 * Shows one place as a cell with icon, name and mark. A tap only hands the cell's object to the
 * popup, which decides and sets the mark through SetSelected.
 */
#include "worldmap/ScavengeLocationItem.h"

#include "data/GameConfig.h"
#include "data/config/CropScavengeConfig.h"
#include "engine/widgets/Label.h"
#include "ui/goods/ItemAvatar.h"
#include "worldmap/PopupScavengeLocation.h"

namespace rovane {

void ScavengeLocationItem::setData(const Shared<CropScavengeConfig>& cfg) {
    if (!cfg) return;
    SConfig = cfg;
    // Without an icon the place's own name is used, for picture and label alike.
    const std::string& icon = cfg->IconName.empty() ? cfg->Name : cfg->IconName;
    ava->Set(icon, -1, 0);
    lbLocationName->text = GameConfig::GetDisplayName(icon);
    SetSelected(false);
}

void ScavengeLocationItem::SetSelected(bool selected) {
    isSelected = selected;
    grpFocus->SetActive(selected);
}

void ScavengeLocationItem::OnClick() {
    // With no popup open the tap is dropped.
    if (PopupScavengeLocation::instance) PopupScavengeLocation::instance->OnSelectedLocation(&GetObject());
}

void ScavengeLocationItem::Describe(Class<ScavengeLocationItem>& c) {
    FIELD(lbLocationName).Needed();
    FIELD(ava).Needed();
    FIELD(grpFocus).Needed();
    METHOD(OnClick);
}
COMPONENT(ScavengeLocationItem);

}  // namespace rovane

/*
 * Switches a button between its open and its locked look; one text decides both.
 */
#include "worldmap/LockedButton.h"

#include "core/Host.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Sprite.h"

namespace rovane {

void LockedButton::OnCreate() {
    // Has to run before the first Set, which may overwrite the box's style with "off".
    openStyle = box->style;
}

void LockedButton::Set(const std::string& need) {
    box->style = need.empty() ? openStyle : "off";
    for (const Ref<Object>& part : open) part->SetActive(need.empty());
    locked->SetActive(!need.empty());
    needLabel->text = need;
}

void LockedButton::Describe(Class<LockedButton>& c) {
    FIELD(box).Needed();
    FIELD(open).Needed();
    FIELD(locked).Needed();
    FIELD(needLabel).Needed();
}
COMPONENT(LockedButton);

}  // namespace rovane

/*
 * Puts the display name of a key on both labels of a tab and hands the key itself to a callback on
 * a tap.
 */
#include "ui/lists/TabBuildingItem.h"

#include "data/GameConfig.h"
#include "engine/widgets/Label.h"

namespace rovane {

void TabBuildingItem::Set(const std::string& name, std::function<void(const std::string&)> callback) {
    keyName = name;
    onTabClick = std::move(callback);
    NameLabel->text = NameLabel2->text = GameConfig::GetDisplayName(name);
}

void TabBuildingItem::OnTabClick() {
    const auto callback = onTabClick;  // it may set this tab anew
    // The callback gets a string of its own, since Set may overwrite `keyName` while it runs.
    if (callback) callback(std::string(keyName));
}

void TabBuildingItem::Describe(Class<TabBuildingItem>& c) {
    FIELD(NameLabel).Needed();
    FIELD(NameLabel2).Needed();
    METHOD(OnTabClick);
}
COMPONENT(TabBuildingItem);

}  // namespace rovane

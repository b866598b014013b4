/*
 * Runs the build menu: tabs for the groups of buildings, cards for the kinds in the chosen group,
 * and the slide in and out. Show rebuilds tabs and cards, both for a tab click and when the
 * building data changes, and slides only when asked. Hide merely starts the way out; the panel
 * goes off when the slide has ended. The flag isHiding tells the two directions apart and must be
 * right before a slide ends.
 */
#include "base/buildings/ButtonBuildingPanel.h"

#include <algorithm>

#include "base/BaseMapScreen.h"
#include "base/buildings/ButtonBuildingItem.h"
#include "core/Format.h"
#include "core/Host.h"
#include "data/GameConfig.h"
#include "data/config/BuildingCfg.h"
#include "data/config/OtherConfig.h"
#include "engine/tweens/TweenPosition.h"
#include "engine/widgets/Grid.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Toggle.h"
#include "ui/lists/Cells.h"
#include "workshop/BuildingWork.h"

namespace rovane {

constexpr float SlideTime = 0.3f;

void ButtonBuildingPanel::Show(const std::string& activeTab, bool isTween) {
    GetObject().SetActive(true);
    // Calls off a Hide that is still under way, so that its end no longer closes the panel.
    isHiding = false;
    tab = activeTab;
    buildings.Note();
    const Dict<List<std::string>>& groups = Single<GameConfig>().OtherCfg->DicBuildingGroup;
    if (groups.IsEmpty()) return;
    // A tab that is not found has a negative index, so -1 becomes 0 and the first group is shown.
    const int selected = std::max(0, groups.IndexOf(activeTab));
    ShowTabs(selected);
    ShowKinds(groups.At(selected).value);
    if (!isTween) return;
    // The slide starts from the hidden place, wherever the panel was. Refreshes and tab clicks
    // have returned by now, so they neither move it nor change the gadgets.
    TweenTarget->SetLocalPosition(HideObj->GetLocalPosition());
    TweenPosition::Begin(TweenTarget, SlideTime, ShowObj->GetLocalPosition());
    ScreenManager::ShowGadgets(ScreenManager::TopBar | ScreenManager::UserLevel);
}

void ButtonBuildingPanel::OnFrame() {
    // Show clears isHiding, so a refresh on the way out would keep the panel open. The copy keeps
    // the argument apart from the member that Show assigns.
    if (!isHiding && buildings.HasNews()) Show(std::string(tab), false);
    BusyLabel->text = TellBusyBuilders();
    BusyLabel->GetObject().SetActive(!BusyLabel->text.empty());
    // The lower edge moves when the window gets another shape.
    const Ref<TweenPosition> slide = TweenTarget->Get<TweenPosition>();
    // The place is set anew in each frame, except while a slide is running, which it would
    // disturb.
    if (!slide || !slide->IsEnabled()) TweenTarget->SetLocalPosition(ShowObj->GetLocalPosition());
}

void ButtonBuildingPanel::ShowTabs(int selected) {
    const Dict<List<std::string>>& groups = Single<GameConfig>().OtherCfg->DicBuildingGroup;
    const List<Ref<Object>> tabs = ShowCells(TabItemRoot, groups.Count());
    for (int i = 0; i < tabs.Count(); ++i) {
        // The name carries the group's key, and OnTabClick reads it back from there.
        tabs[i]->name = groups.At(i).key;
        tabs[i]->Get<Label>()->text = GameConfig::GetDisplayName(groups.At(i).key);
        tabs[i]->Get<Toggle>()->Set(i == selected, true);
    }
}

/// What can be built comes first.
static int CompareCards(const Ref<Object>& a, const Ref<Object>& b) {
    const Ref<ButtonBuildingItem> first = a->Get<ButtonBuildingItem>(), second = b->Get<ButtonBuildingItem>();
    if (first->IsDisableBuild != second->IsDisableBuild) return first->IsDisableBuild ? 1 : -1;
    // Equal cards are ordered by name, so a refresh does not shuffle them.
    return first->BCfg->Name.compare(second->BCfg->Name);
}

void ButtonBuildingPanel::ShowKinds(const List<std::string>& names) {
    List<Shared<BuildingCfg>> kinds = List<Shared<BuildingCfg>>::Empty();
    // Names without a config are left out first, so cards and kinds have the same count and one
    // index fits both.
    for (const std::string& name : names)
        if (const Shared<BuildingCfg> cfg = Single<GameConfig>().m_buildingCfg.Find(name)) kinds.Add(cfg);
    const List<Ref<ButtonBuildingItem>> items = ShowCells<ButtonBuildingItem>(BuildItemRoot, kinds.Count());
    const Ref<BaseMapScreen> hub = BaseMapScreen::Instance();
    for (int i = 0; i < items.Count(); ++i) {
        items[i]->GetObject().name = "ButtonBuildingItem_" + kinds[i]->Name;
        items[i]->Set(kinds[i], [hub](const BuildingCfg& cfg) {
            if (hub) hub->OnBuildingButtonClick(cfg);
        });
    }
    // What stands already has no card.
    EmptyLabel->GetObject().SetActive(std::ranges::none_of(
        items, [](const Ref<ButtonBuildingItem>& item) { return item->GetObject().IsActiveSelf(); }));
    const Ref<Grid> grid = BuildItemRoot->Get<Grid>();
    // Sorting comes last, since CompareCards reads the config and the flag that Set has filled in.
    grid->compare = CompareCards;
    grid->Reposition();
}

void ButtonBuildingPanel::Hide(float delay) {
    // A panel that is off has nothing to slide, and its gadgets are not touched.
    if (!GetObject().IsActiveSelf()) return;
    isHiding = true;
    const Ref<TweenPosition> slide =
        TweenPosition::Begin(TweenTarget, SlideTime, HideObj->GetLocalPosition());
    slide->delay = delay;
    // Closing waits for the end of the slide, including the delay.
    slide->onFinished.Set(this, [this] { FinishHiding(); });
}

void ButtonBuildingPanel::FinishHiding() {
    if (!isHiding) return;  // it was the way in
    isHiding = false;
    GetObject().SetActive(false);
    // If another screen has taken over meanwhile, its choice of gadgets stays.
    if (BaseMapView::IsCurrent()) ScreenManager::ShowGadgets(ScreenManager::AllGadgets);
}

void ButtonBuildingPanel::OnTabClick(const Ref<Object>& tab) {
    Show(tab->name, false);
}

void ButtonBuildingPanel::Describe(Class<ButtonBuildingPanel>& c) {
    FIELD(ShowObj).Needed();
    FIELD(HideObj).Needed();
    FIELD(TweenTarget).Needed();
    FIELD(TabItemRoot).Needed();
    FIELD(BuildItemRoot).Needed();
    FIELD(EmptyLabel).Needed();
    FIELD(BusyLabel).Needed();
    METHOD(OnTabClick);
    METHOD(OnCloseBtnClick);
}
COMPONENT(ButtonBuildingPanel);

}  // namespace rovane

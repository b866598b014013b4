#pragma once

#include "core/List.h"
#include "engine/scene/Object.h"
#include "ui/tools/SectionWatch.h"

namespace rovane {

class Label;

/// The build menu: slides in from below with the kinds of buildings of one group, those first that can be
/// built.
class ButtonBuildingPanel final : public Component {
public:
    /// An unknown group: the first.
    void Show(const std::string& activeTab, bool isTween);
    void Hide(float delay);
    void OnTabClick(const Ref<Object>& tab);
    void OnCloseBtnClick() { Hide(0); }

    void OnFrame() override;
    static void Describe(Class<ButtonBuildingPanel>& c);

private:
    void ShowTabs(int selected);
    void ShowKinds(const List<std::string>& names);
    void FinishHiding();

    Ref<Object> ShowObj, HideObj;  // mark the two places of TweenTarget
    Ref<Object> TweenTarget;
    Ref<Object> TabItemRoot, BuildItemRoot;
    Ref<Label> EmptyLabel;  // in place of the cards
    Ref<Label> BusyLabel;   // a new building has to wait
    std::string tab;        // the group that is shown
    bool isHiding = false;
    SectionWatch buildings{Section::Building};
};

}  // namespace rovane

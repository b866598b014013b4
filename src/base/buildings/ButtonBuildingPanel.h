#pragma once

#include "core/List.h"
#include "engine/scene/Object.h"

namespace rovane {

/// The build menu: slides in from below with the kinds of buildings of one group, those first that can be
/// built.
class ButtonBuildingPanel final : public Component {
public:
    /// An unknown group: the first.
    void Show(const std::string& activeTab, bool isTween);
    void Hide(float delay);
    void OnTabClick(const Ref<Object>& tab);
    void OnCloseBtnClick() { Hide(0); }

    static void Describe(Class<ButtonBuildingPanel>& c);

private:
    void ShowTabs(int selected);
    void ShowKinds(const List<std::string>& names);
    void FinishHiding();

    Ref<Object> ShowObj, HideObj;  // mark the two places of TweenTarget
    Ref<Object> TweenTarget;
    Ref<Object> TabItemRoot, BuildItemRoot;
    bool isHiding = false;
};

}  // namespace rovane

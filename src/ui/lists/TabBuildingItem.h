#pragma once

#include <functional>

#include "engine/scene/Object.h"

namespace rovane {

class Label;

/// A tab that stands for a building, or for anything else with a name in the texts.
class TabBuildingItem final : public Component {
public:
    void Set(const std::string& name, std::function<void(const std::string&)> onTabClick);
    void OnTabClick();

    static void Describe(Class<TabBuildingItem>& c);

private:
    Ref<Label> NameLabel;   // chosen
    Ref<Label> NameLabel2;  // not chosen
    std::string keyName;
    std::function<void(const std::string&)> onTabClick;
};

}  // namespace rovane

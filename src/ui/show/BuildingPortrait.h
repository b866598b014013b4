#pragma once

#include "core/Shared.h"
#include "engine/scene/Object.h"

namespace rovane {

class Label;
struct BuildingInfo;

/// A building of the player from near: its model on its ground, name, level, and a word about it on demand.
/// GUI/Screens/BuildingPage has one on its root, for the screens that use it.
class BuildingPortrait final : public Component {
public:
    void Show(const Shared<BuildingInfo>& info);  // none: it stays as it was
    void OnInfoBtnClick();

    static void Describe(Class<BuildingPortrait>& c);

private:
    Ref<Label> BuildingName, BuildingLevel, MoTaLabel;
    Ref<Object> ItemRootModel;  // building and ground stand below it, on its layer
    Ref<Object> ModelBuilding, Ground3DBuilding;
};

}  // namespace rovane

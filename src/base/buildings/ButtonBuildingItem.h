#pragma once

#include <functional>

#include "engine/scene/Object.h"

namespace rovane {

class Label;
class Sprite;
struct BuildingCfg;

/// One kind of building in the build menu: what it costs, or why it cannot be built.
class ButtonBuildingItem final : public Component {
public:
    using Choose = std::function<void(const BuildingCfg&)>;
    void Set(const Shared<BuildingCfg>& cfg, const Choose& onClick);
    void OnInfoBtnClick();
    void OnButtonClick();

    Shared<BuildingCfg> BCfg;
    bool IsDisableBuild = false;

    static void Describe(Class<ButtonBuildingItem>& c);

private:
    void Block(const std::string& reason);
    void CheckField();
    void ShowModel();
    void FitModel();

    Ref<Sprite> BGOutSprite;
    Ref<Label> NameLabel, MoTaLabel, FoodLabel, TimeLabel, NumBuildLabel, DisableLabel;
    Ref<Object> FoodItem, NormalGroup, DisableGroup, ItemRootModel;
    Ref<Object> Model3D;
    Choose mOnClick;
};

}  // namespace rovane

#pragma once

#include "engine/scene/Object.h"

namespace rovane {

class Label;
class VehicleBuildWallController;

/// The buttons of a vehicle that builds walls, in its place of the vehicle bar.
class BuildWallContainer final : public Component {
public:
    void SetBuildController(const Ref<VehicleBuildWallController>& controller);
    void OnBuildWallVehicleSelected(bool isSelected);
    void StopBuilding();  // another vehicle is chosen
    void UpdateWallNumber();

    void OnBuildBtnChangeValue();
    void OnConfirmBtn();
    void OnCancelBtn();

    void OnFrame() override;
    static void Describe(Class<BuildWallContainer>& c);

private:
    void ShowAnswers(bool isShown);
    void ResetBuildBtn();

    Ref<VehicleBuildWallController> BuildController;
    Ref<Object> BuildBtn;
    Ref<Object> ConfirmBtn;
    Ref<Object> CancelBtn;
    Ref<Label> lblNumWall;
    bool isBuilding = false;
};

}  // namespace rovane

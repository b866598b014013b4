/*
 * Ties the build toggle and its two answers to the wall drawing of TouchDrawingInput, for one
 * controller at a time. Switching the toggle on begins a drawing, switching it off cancels it; an
 * answer, or a drawing that ends by itself, goes through ResetBuildBtn. isBuilding holds the state
 * that was last acted upon, which is how a change of the toggle is told from a repeated call.
 * SetBuildController has to come first, since without a controller the toggle has no effect.
 */
#include "battle/screen/BuildWallContainer.h"

#include "battle/BattleScreen.h"
#include "battle/touch/TouchDrawingInput.h"
#include "battle/vehicles/VehicleBuildWallController.h"
#include "battle/vehicles/VehicleUnit.h"
#include "core/Format.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Toggle.h"

namespace rovane {

void BuildWallContainer::SetBuildController(const Ref<VehicleBuildWallController>& controller) {
    BuildController = controller;
    GetObject().SetActive(bool(controller));
    if (!controller) return;
    // Without this, choosing the same controller twice would leave two listeners on it.
    controller->WallBuilt.Remove(this);
    controller->WallBuilt.Add(this, [this] { UpdateWallNumber(); });
    OnBuildWallVehicleSelected(true);
    UpdateWallNumber();
}

void BuildWallContainer::OnBuildWallVehicleSelected(bool isSelected) {
    if (BuildBtn->IsActiveSelf() == isSelected) return;
    BuildBtn->SetActive(isSelected);
    if (!isSelected) ShowAnswers(false);
}

void BuildWallContainer::StopBuilding() {
    // Leaves isBuilding alone: OnBuildBtnChangeValue cancels the drawing when it finds the toggle
    // off.
    if (const Ref<Toggle> toggle = BuildBtn->Get<Toggle>()) toggle->Set(false);
}

/// The drawing may end without a tap, and a hammer that nobody holds any more is no button.
void BuildWallContainer::OnFrame() {
    const Ref<TouchDrawingInput> touch = TouchDrawingInput::Instance();
    if (isBuilding && touch && !touch->IsDrawingWalls()) ResetBuildBtn();
    const Ref<VehicleUnit> lorry = BuildController ? BuildController->GetVehicle() : nullptr;
    // Nothing here brings the button back when a crew returns; that takes a new selection.
    if (lorry && !lorry->IsManned()) OnBuildWallVehicleSelected(false);
}

void BuildWallContainer::UpdateWallNumber() {
    if (BuildController)
        lblNumWall->text = Format("{0}/{1}", BuildController->mWallBuildedCount, BuildController->WallNumber);
}

void BuildWallContainer::ShowAnswers(bool isShown) {
    ConfirmBtn->SetActive(isShown);
    CancelBtn->SetActive(isShown);
}

void BuildWallContainer::OnBuildBtnChangeValue() {
    const bool isOn = BuildBtn->Get<Toggle>()->isOn;
    // A toggle that already agrees with isBuilding must neither begin a second drawing nor cancel
    // one that has just been confirmed.
    if (!BuildController || !BuildBtn->IsActiveSelf() || isOn == isBuilding) return;
    // Set before the touch input is looked up, so that the answers follow the toggle even when
    // there is none.
    isBuilding = isOn;
    ShowAnswers(isBuilding);
    const Ref<TouchDrawingInput> touch = TouchDrawingInput::Instance();
    if (!touch) return;
    if (!isBuilding) return touch->CancelBuildWall();
    touch->BeginWallBuilding(BuildController);
    // Words over the yard would hide where the walls go.
    if (const Ref<BattleScreen> screen = BattleScreen::Find()) screen->HideGameMessage();
}

void BuildWallContainer::OnConfirmBtn() {
    if (const Ref<TouchDrawingInput> touch = TouchDrawingInput::Instance()) touch->ConfirmBuildWall();
    ResetBuildBtn();
}

void BuildWallContainer::OnCancelBtn() {
    if (const Ref<TouchDrawingInput> touch = TouchDrawingInput::Instance()) touch->CancelBuildWall();
    ResetBuildBtn();
}

/// The toggle goes off with it, or the next press would only switch that off.
void BuildWallContainer::ResetBuildBtn() {
    if (const Ref<Toggle> toggle = BuildBtn->Get<Toggle>()) toggle->Set(false, true);
    // Cleared here as well, so that OnFrame does not reset again in the next frame.
    isBuilding = false;
    ShowAnswers(false);
    UpdateWallNumber();
}

void BuildWallContainer::Describe(Class<BuildWallContainer>& c) {
    FIELD(BuildBtn).Needed();
    FIELD(ConfirmBtn).Needed();
    FIELD(CancelBtn).Needed();
    FIELD(lblNumWall).Needed();
    METHOD(OnBuildBtnChangeValue);
    METHOD(OnConfirmBtn);
    METHOD(OnCancelBtn);
}
COMPONENT(BuildWallContainer);

}  // namespace rovane

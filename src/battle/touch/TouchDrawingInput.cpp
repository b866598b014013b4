#include "battle/touch/TouchDrawingInput.h"

#include <optional>

#include "battle/BattleScreen.h"
#include "battle/control/Column.h"
#include "battle/control/GameManager.h"
#include "battle/popups/TalkingPopup.h"
#include "battle/vehicles/VehiclePreviewPos.h"
#include "battle/vehicles/VehicleUnit.h"
#include "core/Time.h"
#include "engine/camera/TouchCamera.h"
#include "engine/input/Input.h"
#include "engine/physics/Physics.h"
#include "engine/render/Camera.h"
#include "engine/render/Screen.h"
#include "engine/widgets/TapSound.h"
#include "ui/tools/LayerIds.h"

namespace rovane {

static constexpr float TapReach = 100;
// Whoever taps through a talk, or twice on a horn, taps on for a while. On a slow device the second of two
// quick taps comes some pictures later, however long those took: it plays three frames for each.
static constexpr float EchoSeconds = 0.6f;
static constexpr int EchoFrames = 18;
// Whoever taps through a talk at his ease taps once too often, too, but always at the same place.
static constexpr float SlowEchoSeconds = 1.2f;
// Whoever has tapped at the loading screen still does so until the talk opens. He chooses none of his
// vehicles by that: his next order would send it alone.
static constexpr float OpeningSeconds = 0.8f;

Ref<TouchDrawingInput> TouchDrawingInput::Instance() {
    return Scenes::Find<TouchDrawingInput>();
}

void TouchDrawingInput::OnCreate() {
    if (const Ref<GameManager> battle = GetObject().Get<GameManager>(); battle && !cam3D)
        cam3D = battle->cam3D;
}

// --- Taps

void TouchDrawingInput::OnFrame() {
    if (TalkingPopup::instance) ExpectEcho(true);
    if (!GameManager::IsBattleOn()) openingEnd = Time::Now() + OpeningSeconds;
    if (wallDrawing && !CanBuild(wallBuilder)) CancelBuildWall();  // the drawing ends with its vehicle
    if (const Ref<TouchCamera> view = GameManager::GetView(); view && wallDrawing) view->StandStill();
    if (DetectTap() && GameManager::IsBattleOn()) Tap();  // no finger that lay on the loading screen
}

bool TouchDrawingInput::DetectTap() {
    if (inputLocked) return false;
    if (Input::Fingers().size() > 1) {
        pressOverUI = pressDragged = true;
        return false;
    }
    if (Input::IsDown()) {
        pressOverUI = IsPointerOverUI();
        pressDragged = false;
        pressedAt = Time::Frame();
        return false;
    }
    // Of a quick finger this can be the first frame that sees it move, and the last.
    const Ref<TouchCamera> camera = GameManager::GetView();
    if (camera && camera->GetTimeSinceDrag() <= 0) pressDragged = true;
    if (Input::IsHeld()) return false;
    const bool isTap = Input::IsUp() && !Input::Fingers().front().isCanceled && !pressOverUI &&
                       !pressDragged && usedAt != pressedAt;
    if (!isTap || !IsEcho(Input::Pointer())) return isTap;
    if (IsQuick()) ExpectEcho(isEchoAnywhere);
    return false;
}

void TouchDrawingInput::UsePress() {
    usedAt = Time::Frame();  // whoever is asked first in the frame
    ExpectEcho(false);
}

void TouchDrawingInput::ExpectEcho(bool isAnywhere) {
    echoSince = Time::Real();
    echoFrame = Time::Frame();
    echoPlace = Input::Pointer();
    isEchoAnywhere = isAnywhere;
}

bool TouchDrawingInput::IsQuick() const {
    return Time::Real() < echoSince + EchoSeconds || Time::Frame() <= echoFrame + EchoFrames;
}

bool TouchDrawingInput::IsEcho(Vec2 tap) const {
    const float fingertip = Screen::GetSize().y / 12;
    const bool isThere = Distance(echoPlace, tap) < fingertip;
    if (IsQuick()) return isThere || isEchoAnywhere;
    return isThere && isEchoAnywhere && Time::Real() < echoSince + SlowEchoSeconds;
}

bool TouchDrawingInput::IsPointerOverUI() const {
    return Input::IsOverUi();
}

void TouchDrawingInput::Tap() {
    if (!cam3D) return;
    static const LayerMask tapMask = LayerMask::Of({"Background", "VehiclePreview", "SelectVehicle"});
    const Ray ray = cam3D->ScreenRay(Input::Pointer());
    std::optional<Hit> hit = Physics::Raycast(ray.origin, ray.direction, TapReach, tapMask);
    if (!hit) return;
    const Object& object = hit->collider->GetObject();
    if (object.GetLayer() == LayerIds::VehiclePreview) {
        TapSound::Play();
        const Ref<Column> column = Column::Instance();
        if (column && column->IsAllSelected()) return column->Turn();
        if (const Ref<VehiclePreviewPos> marker = object.GetInParents<VehiclePreviewPos>())
            marker->ApplyPreviewFacing();
        return;
    }
    if (object.GetLayer() == LayerIds::SelectVehicle) {
        const Ref<VehicleUnit> vehicle = object.GetInParents<VehicleUnit>();
        if (vehicle && vehicle->TeamID == 0) {
            if (Time::Now() <= openingEnd) return;
            // The ground is next.
            if (const Ref<TouchCamera> view = GameManager::GetView()) view->StandStill();
            return SelectVehicle(vehicle);
        }
        // Somebody else's: the ground behind it is meant.
        hit = Physics::Raycast(ray.origin, ray.direction, TapReach, LayerMask::OfLayer(LayerIds::Background));
        if (!hit) return;
    }
    TapSound::Play();  // doors and engines are heard only later
    // It may show him where they drive.
    if (const Ref<TouchCamera> view = GameManager::GetView()) view->LetGo();
    // Whoever taps on the sign of a frame means the frame, and not the ground behind the sign.
    const Ref<BattleScreen> screen = BattleScreen::Find();
    const std::optional<Vec3> frame = screen ? screen->FindMarkedPlace(Input::Pointer()) : std::nullopt;
    if (const Ref<Column> column = Column::Instance(); column && frame && !wallDrawing)
        return column->MoveInto(*frame);
    OrderMoveTo(hit->point, true);
}

void TouchDrawingInput::OrderMoveTo(Vec3 point, bool showMarker) {
    if (wallDrawing) return DrawWallAt(point);
    if (const Ref<Column> column = Column::Instance()) column->MoveTo(point, showMarker);
}

void TouchDrawingInput::CreateFormation() {
    if (const Ref<Column> column = Column::Instance()) column->SelectAllVehicles();
}

void TouchDrawingInput::DeselectAll() {
    if (const Ref<Column> column = Column::Instance()) column->DeselectAll();
}

void TouchDrawingInput::SelectVehicle(const Ref<VehicleUnit>& vehicle) {
    if (const Ref<Column> column = Column::Instance()) column->SelectVehicle(vehicle);
}

void TouchDrawingInput::ToggleVehicleSelection(const Ref<VehicleUnit>& vehicle) {
    if (const Ref<Column> column = Column::Instance()) column->ToggleVehicleSelection(vehicle);
}

void TouchDrawingInput::Describe(Class<TouchDrawingInput>& c) {
    FIELD(cam3D);
    FIELD(wallDrawing).ReadOnly();
    METHOD(CreateFormation);
    METHOD(DeselectAll);
    METHOD(SelectVehicle);
    METHOD(ToggleVehicleSelection);
    METHOD(OrderMoveTo);
    METHOD(SetDrawMode);
    METHOD(ConfirmBuildWall);
    METHOD(CancelBuildWall);
}
COMPONENT(TouchDrawingInput);

}  // namespace rovane

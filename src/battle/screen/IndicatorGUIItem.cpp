/*
 * Keeps a sign on the panel for an object in the world. Set and SetSpawnerIndicator fill it and
 * end in Mark, which clears the state of the former use, finds the cameras and places it at once.
 * UpdatePosition puts it above the target, or holds it at a border line on the way from the
 * panel's middle and lets it step aside from units and other signs. The outcome is mIsOutOfGUI,
 * true when the sign needs no arrow, and RotateGUI turns the arrow and picks the words by it. The
 * shift in aside lasts from one frame to the next and has to be taken off before a new place is
 * worked out.
 */
#include "battle/screen/IndicatorGUIItem.h"

#include <algorithm>
#include <cmath>
#include <limits>

#include "app/pools/ObjectPoolManager.h"
#include "battle/control/Column.h"
#include "battle/control/GameManager.h"
#include "battle/control/UnitRegister.h"
#include "battle/units/UnitBase.h"
#include "battle/units/UnitVisual.h"
#include "battle/vehicles/VehicleControl.h"
#include "battle/vehicles/VehicleUnit.h"
#include "core/CodeName.h"
#include "core/Texts.h"
#include "core/Time.h"
#include "core/geometry/MathUtils.h"
#include "engine/camera/TouchCamera.h"
#include "engine/physics/BoxCollider.h"
#include "engine/physics/Physics.h"
#include "engine/render/Camera.h"
#include "engine/widgets/HitArea.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Sprite.h"
#include "ui/tools/DebugLog.h"
#include "ui/tools/ScreenPointHelper.h"

namespace rovane {

static bool IsInside(Vec3 viewport) {
    return viewport.x > 0 && viewport.x < 1 && viewport.y > 0 && viewport.y < 1;
}

/// By a sign, this far from its middle.
static bool IsCovered(Vec2 way) {
    // Half sizes: the area kept clear is 130 wide and 150 high.
    constexpr float Width = 65, Height = 75;
    return std::abs(way.x) < Width && std::abs(way.y) < Height;
}

/// The lines at which signs are held, so that none lies below a button.
static std::optional<Hit> FindBorder(Vec3 from, Vec3 way) {
    static const LayerMask border = LayerMask::Of({"GUIRaycastOnly"});
    // The ray is as long as the way itself, so a line beyond its end does not count.
    return Physics::RaycastWidgets(Vec2(from), Vec2(way), Length(way), border);
}

void IndicatorGUIItem::Set(const IndicatorLook& look, const Ref<Object>& target) {
    IconSprite->alpha = look.spriteName.empty() ? 0 : 1;
    if (look.spriteName.empty()) {
        IconSprite->width = IconSprite->height = 4;
    } else {
        if (look.atlas) IconSprite->atlas = look.atlas;
        IconSprite->spriteName = look.spriteName;
        IconSprite->MakePixelPerfect();
        // A scale that was left at 0 counts as 1, or the icon would vanish.
        const float scale = look.spriteScale > 0 ? look.spriteScale : 1;
        IconSprite->GetObject().SetLocalScale({scale, scale, 1});
    }
    message = look.message.empty() ? "" : L(look.message);
    MessageLabel->text = message;
    // An empty label stays visible when a distance is to be shown, because ShowDistance fills it
    // later.
    MessageLabel->alpha = message.empty() && !look.showsDistance ? 0 : 1;
    MessageLabel->UpdateAnchors();
    isGoal = true;
    Mark(target, look.showsDistance);
}

// With isGoal off, such a sign is not hidden among equal ones, does not fade on arrival and is not
// found by StandsAt. It goes back to the pool by itself: 1.5 seconds become 3, while 5 stay 5.
void IndicatorGUIItem::SetSpawnerIndicator(const Ref<Object>& target, bool showsDistance, float seconds) {
    constexpr float AtLeast = 3;
    isGoal = false;  // each says from where somebody comes
    Mark(target, showsDistance);
    Run(AutoHide(std::max(seconds, AtLeast)));
}

void IndicatorGUIItem::Mark(const Ref<Object>& target, bool showsDistance) {
    showDistance = showsDistance;
    // At zero both timers are due at once, so the first distance and the first search for a free
    // place do not wait. With isPlaced off the sign jumps to its target instead of gliding over
    // from the former one.
    timeUpdateGUI = timeToLook = 0;
    aside = wantedAside = Vec3(0);
    isPlaced = hasArrived = false;
    mTarget = target;
    SetEnabled(true);
    // Has to come before the placing, which does nothing without both cameras.
    CheckTarget();
    UpdatePosition();  // it is drawn before its first late frame
}

void IndicatorGUIItem::CheckTarget() {
    if (!mTarget) {
        DebugLog::Log("Expected to have 'target' set to a valid transform");
        return SetEnabled(false);
    }
    if (!gameCamera) gameCamera = Camera::ForLayer(mTarget->GetLayer());
    if (!uiCamera) uiCamera = Camera::ForLayer(GetObject().GetLayer());
}

Routine IndicatorGUIItem::AutoHide(float delay) {
    co_await Seconds(delay);
    ObjectPoolManager::Despawn(&GetObject());
}

// --- The arrow

void IndicatorGUIItem::RotateGUI() {
    constexpr float Speed = 4;
    const Ref<GameManager> battle = GameManager::Instance();
    if (!mTarget || !battle || !battle->cam3D) return;
    arrowSprite->alpha = mIsOutOfGUI ? 0 : 1;
    // Over the target the arrow is unseen but still turns towards this angle.
    float angle = 180;
    if (mIsOutOfGUI) {
        MessageLabel->text = message;
    } else {
        const Ref<TouchCamera> camera = GameManager::GetView();
        if (!camera) return;
        // Measured in the world from the point that the middle of the view looks at, not from the
        // column; the distance shown is the length of this.
        const Vec3 way = mTarget->GetPosition() - camera->GetIntersectionPoint(camera->GetCenterRay());
        angle = MathUtils::SignedAngleY(way, Vec3(0, 0, 1));
        ShowDistance(Length(way));
    }
    // Unscaled time keeps the arrow turning while the game stands still. A frame of 0.25 seconds
    // or more gives a full share, so it never turns too far.
    const float share = Clamp01(Speed * Time::UnscaledDelta());
    arrow->SetLocalRotation(Nlerp(arrow->GetLocalRotation(), Euler(0, 0, angle), share));
    Object& words = MessageLabel->GetObject();
    const Vec3 place = words.GetLocalPosition();
    const bool pointsDown = !mIsOutOfGUI && std::abs(angle) > 120;  // never over the words
    // Only the sign of y changes, so this can run again and again: at an angle of 150 a y of -40
    // becomes 40, and at 90 it is -40 again.
    words.SetLocalPosition({place.x, pointsDown ? std::abs(place.y) : -std::abs(place.y), place.z});
}

void IndicatorGUIItem::ShowDistance(float distance) {
    constexpr float Interval = 0.5f;
    // Runs while the arrow is shown; over the target RotateGUI puts the plain message back.
    timeUpdateGUI -= Time::Delta();
    if (timeUpdateGUI > 0) return;
    timeUpdateGUI = Interval;
    if (showDistance) MessageLabel->text = L("HUD_Indicator_Distance"_text, distance);
}

// --- Its place

void IndicatorGUIItem::UpdatePosition() {
    constexpr float Near = 2, AtMiddle = 0.04f, Speed = 2;  // squared lengths; per second
    if (!mTarget || !gameCamera || !uiCamera) return;
    const Vec3 seen = gameCamera->ToViewport(mTarget->GetPosition());
    // A target at 1.4 across is held at 1, the edge of the picture.
    const Vec3 wanted(Clamp01(seen.x), Clamp01(seen.y), std::abs(seen.z));  // also for what lies behind it

    Object& own = GetObject();
    // Takes off the step aside of the last frame; otherwise the shifts would add up and the glide
    // would start from the wrong place.
    own.SetLocalPosition(own.GetLocalPosition() - aside);
    const Object& panel = *own.GetParent();
    const Vec3 spot = uiCamera->FromViewport(wanted), place = Lift(spot), left = place - own.GetPosition();
    // The limit is for a squared length, so the sign glides over ways up to about 1.4 and jumps
    // over longer ones.
    const bool glides = isPlaced && Dot(Vec2(left), Vec2(left)) <= Near;
    isPlaced = true;
    own.SetPosition(glides ? Lerp(own.GetPosition(), place, Clamp01(Speed * Time::Delta())) : place);
    const Vec3 local = own.GetLocalPosition();
    // The depth came from the game camera; on the panel the sign has to lie flat.
    own.SetLocalPosition({local.x, local.y, 0});

    // Set ahead of the early return: within 0.2 of the panel's middle there is no way worth
    // casting along, and the sign counts as standing at its target.
    mIsOutOfGUI = true;
    const Vec3 wasAside = aside;
    aside = Vec3(0);
    const Vec3 middle = panel.GetPosition(), way = own.GetPosition() - middle;
    if (Dot(way, way) <= AtMiddle) return;
    // A line met on the way means that the sign would lie beyond it, so it is held at that point.
    if (const std::optional<Hit> border = FindBorder(middle, way)) {
        own.SetPosition({border->point.x, border->point.y, own.GetPosition().z});
        StepAside(wasAside, glides);
        mIsOutOfGUI = false;
    } else {
        // Asks for the place before clamping, so a target outside the picture keeps its arrow even
        // where no line was met.
        mIsOutOfGUI = IsInside(seen) && HasRoomAbove(spot);
    }
    // Comes before the alpha, which reads hasArrived. A sign hidden that way stays active, so it
    // can show itself again.
    FollowColumn();
    if (const Ref<Widget> all = Widget::FrameOf(own))
        all->alpha = IsOneOfMany() || (hasArrived && mIsOutOfGUI) ? 0 : 1;
    const auto isInView = [&](const VehicleUnit& vehicle) {
        return ScreenPointHelper::IsInView(*gameCamera, vehicle.GetObject().GetPosition());
    };
    // Taps are taken only while the arrow is shown and no manned vehicle of the column is in view.
    if (const Ref<HitArea> area = own.Get<HitArea>())
        area->SetEnabled(!mIsOutOfGUI && !HasColumnWhere(isInView));
}

bool IndicatorGUIItem::HasColumnWhere(const std::function<bool(const VehicleUnit&)>& isSo) {
    const Ref<UnitRegister> units = UnitRegister::Instance();
    return units && std::ranges::any_of(units->GetVehicles(), [&](const Ref<VehicleUnit>& vehicle) {
               return vehicle && Column::IsPlayerVehicle(*vehicle) && vehicle->IsManned() && isSo(*vehicle);
           });
}

/// In the frame, where the goal has one: whoever stops beside it holds nothing.
bool IndicatorGUIItem::IsAtGoal(const VehicleUnit& vehicle) const {
    constexpr float Near = 8;
    const Ref<BoxCollider> frame = mTarget->GetInChildren<BoxCollider>(), box = vehicle.GetBoxCollider();
    // With both boxes the distance is not asked: a vehicle 5 away from the middle but outside the
    // frame is not there yet.
    if (frame && box) return frame->GetSolid().Touches(box->GetSolid());
    return Distance(vehicle.GetObject().GetPosition(), mTarget->GetPosition()) < Near;
}

/// Whoever stands there needs no sign, and wants to see what happens below it. Whoever only drives by must
/// see where to stop.
void IndicatorGUIItem::FollowColumn() {
    // The first arrival needs a vehicle that stands still. After that the old value of hasArrived
    // lets it move about inside the goal without bringing the sign back.
    hasArrived = isGoal && mTarget && HasColumnWhere([&](const VehicleUnit& vehicle) {
                     return IsAtGoal(vehicle) && (hasArrived || !vehicle.vehicleControl->IsUnderway());
                 });
}

/// Whoever does not see his column gives no order with a tap on a sign: he asks where that is.
void IndicatorGUIItem::ShowTarget() {
    const Ref<TouchCamera> camera = GameManager::GetView();
    if (camera && mTarget) camera->TurnTo(mTarget->GetPosition());
}

/// Only for a frame: whoever taps on its sign wants to stop inside it. A finger is wider than the icon.
bool IndicatorGUIItem::StandsAt(Vec2 pixel) const {
    constexpr float Reach = 55;
    const Ref<Widget> all = Widget::FrameOf(GetObject());
    if (!isGoal || !mIsOutOfGUI || !mTarget || !uiCamera || (all && all->alpha == 0)) return false;
    // Measured in the sign's own units, not in pixels: 40 across and 50 up is a hit, 60 across is
    // not.
    const Vec3 way = GetObject().ToLocal(uiCamera->FromScreen({pixel.x, pixel.y, 0}));
    return std::max(std::abs(way.x), std::abs(way.y)) < Reach && mTarget->GetInChildren<BoxCollider>();
}

/// From the middle of the picture to what it marks.
float IndicatorGUIItem::GetWay() const {
    // Without a target or camera this gives the way from a corner, about 0.71, so such a sign
    // yields to nearer ones.
    const Vec3 seen = mTarget && gameCamera ? gameCamera->ToViewport(mTarget->GetPosition()) : Vec3(0);
    return Distance(Vec2(seen), Vec2(0.5f, 0.5f));
}

/// Those without words stand for things to fetch, whatever these are.
bool IndicatorGUIItem::IsAlike(const IndicatorGUIItem& other) const {
    return other.message == message && other.showDistance == showDistance &&
           (!showDistance || other.IconSprite->spriteName == IconSprite->spriteName);
}

/// Of a row of equal signs only the one with the shortest way is seen, and those on their places.
bool IndicatorGUIItem::IsOneOfMany() const {
    constexpr float Close = 200;
    if (!isGoal || mIsOutOfGUI) return false;
    const Object& own = GetObject();
    // The way must be truly shorter: of two signs equally far from the middle both stay, whereas
    // they would otherwise hide each other.
    return std::ranges::any_of(own.GetParent()->Children(), [&](const Ref<Object>& sign) {
        const Ref<IndicatorGUIItem> other = sign->IsActive() ? sign->Get<IndicatorGUIItem>() : nullptr;
        return other && other.Get() != this && other->isGoal && IsAlike(*other) &&
               Distance(sign->GetLocalPosition(), own.GetLocalPosition()) < Close &&
               other->GetWay() < GetWay();
    });
}

/// Along the border, when somebody stands where it is held: the fight stays in sight.
void IndicatorGUIItem::StepAside(Vec3 from, bool glides) {
    constexpr float Interval = 0.5f, Speed = 4;
    Object& own = GetObject();
    const Vec3 place = own.GetLocalPosition();
    timeToLook -= Time::Delta();
    if (timeToLook <= 0) {
        timeToLook = Interval;
        // Kept as a shift and not as a place, so that it moves along with the sign until the next
        // search, half a second later.
        wantedAside = FindFreePlace(place) - place;
    }
    // Starts from the shift of the last frame, since aside itself has been cleared by now.
    aside = glides ? Lerp(from, wantedAside, Clamp01(Speed * Time::Delta())) : wantedAside;
    own.SetLocalPosition(place + aside);
}

/// Its own place, or the free one next to where it is.
Vec3 IndicatorGUIItem::FindFreePlace(Vec3 place) const {
    constexpr float Step = 60, NearSide = 0.4f;
    constexpr int Farthest = 4;
    // Left of 0.1 or right of 0.9 across the picture the sign is at a side and moves up or down;
    // elsewhere it moves sideways.
    const bool isBeside = std::abs(uiCamera->ToViewport(GetObject().GetPosition()).x - 0.5f) > NearSide;
    const Vec3 along = isBeside ? Vec3(0, Step, 0) : Vec3(Step, 0, 0);
    const std::vector<Vec2> taken = FindTakenPlaces();
    const Object& panel = *GetObject().GetParent();
    const auto isFree = [&](Vec3 spot) {
        constexpr float Almost = 0.98f;  // the border itself is no hindrance
        // A spot is free when no line lies between it and the panel's middle, and nobody is
        // covered there.
        return !FindBorder(panel.GetPosition(), (panel.ToWorld(spot) - panel.GetPosition()) * Almost) &&
               std::ranges::none_of(taken, [&](Vec2 at) { return IsCovered(at - Vec2(spot)); });
    };
    if (isFree(place)) return place;
    Vec3 found = place;
    float least = std::numeric_limits<float>::max();
    // Tries shifts from -240 to 240 and takes the free one nearest to the shift it has now, so
    // that it does not hop about. Now at 120, with -60 and 180 free, it goes to 180. If none is
    // free, it stays on its own place.
    for (int steps = -Farthest; steps <= Farthest; ++steps) {
        const Vec3 spot = place + along * float(steps);
        const float way = Distance(spot, place + wantedAside);
        // The length is compared first, which saves the ray for spots that could not win.
        if (way >= least || !isFree(spot)) continue;
        least = way;
        found = spot;
    }
    return found;
}

/// In the panel's units: whoever is seen, and the signs before this one.
std::vector<Vec2> IndicatorGUIItem::FindTakenPlaces() const {
    constexpr float Chest = 25;
    const Object& panel = *GetObject().GetParent();
    const Ref<UnitRegister> units = UnitRegister::Instance();
    std::vector<Vec2> places;
    if (!units) return places;
    const auto take = [&](Vec3 place) {
        const Vec3 seen = gameCamera->ToViewport(place);
        if (IsInside(seen))
            places.push_back(Vec2(panel.ToLocal(uiCamera->FromViewport(seen))) + Vec2(0, Chest));
    };
    for (const Ref<UnitBase>& unit : units->GetAllUnits()) {
        if (!unit || unit->IsDead() || !unit->unitVisual || !unit->unitVisual->IsShown()) continue;
        take(unit->GetObject().GetPosition());
        const auto* const vehicle = dynamic_cast<const VehicleUnit*>(unit.Get());
        if (!vehicle || !vehicle->GetBoxCollider()) continue;
        const float half = vehicle->GetBoxCollider()->GetSize().z / 2;
        // The middle is already taken above. A vehicle 8 long adds points at -4, -2, 2 and 4, as
        // it may cover more than one sign's room.
        for (const float part : {-1.0f, -0.5f, 0.5f, 1.0f})  // from end to end
            take(vehicle->GetObject().ToWorld({0, 0, half * part}));
    }
    for (const Ref<Object>& sign : panel.Children()) {
        // Signs after this one are left out, so of two in each other's way the later one yields,
        // and they do not push each other to and fro.
        if (sign.Get() == &GetObject()) break;
        const Ref<Widget> all = Widget::FrameOf(*sign);
        if (sign->IsActive() && (!all || all->alpha > 0)) places.push_back(Vec2(sign->GetLocalPosition()));
    }
    return places;
}

/// Above the spot, yet never over the border.
Vec3 IndicatorGUIItem::Lift(Vec3 spot) const {
    const Object& panel = *GetObject().GetParent();
    const Vec3 up = panel.ToWorld({0, above, 0}) - panel.GetPosition();
    const std::optional<Hit> border = above > 0 ? FindBorder(spot, up) : std::nullopt;
    return border ? spot + up * (0.9f * Distance(Vec2(border->point), Vec2(spot)) / Length(up)) : spot + up;
}

bool IndicatorGUIItem::HasRoomAbove(Vec3 place) const {
    const Object& own = GetObject();
    const Vec3 icon = IconSprite->GetObject().GetPosition();
    // By way of the icon this is at least as long as the straight way to the words, so the room is
    // not judged too small.
    const float reach =
        Length(icon - own.GetPosition()) + Length(MessageLabel->GetObject().GetPosition() - icon);
    const Vec3 up(0, reach, 0);
    return !FindBorder(place, up) && IsUIPositionInView(place + up);
}

bool IndicatorGUIItem::IsUIPositionInView(Vec3 position) const {
    return IsInside(uiCamera->ToViewport(position));
}

void IndicatorGUIItem::Describe(Class<IndicatorGUIItem>& c) {
    FIELD(MessageLabel).Needed();
    FIELD(IconSprite).Needed();
    FIELD(arrow).Needed();
    FIELD(arrowSprite).Needed();
    FIELD(above);
    METHOD(ShowTarget);
}
COMPONENT(IndicatorGUIItem);

}  // namespace rovane

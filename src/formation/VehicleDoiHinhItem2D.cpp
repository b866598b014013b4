/*
 * Shows the flat part of a place in a column: name, level, upgrade progress, lock and weapon
 * cards, while an optional FollowItem3D holds the model. Set shows the vehicle at once and leaves
 * the seats to a routine that waits for the model, then tells the editor. Every change that makes
 * this content stale stops that routine first. The cards fade in steps from OnFrame, and locking
 * overrides both dragging and selection. A dragged copy gets its own copy of the 3D part and
 * destroys it at the end.
 */
#include "formation/VehicleDoiHinhItem2D.h"

#include "core/CodeName.h"
#include "core/Host.h"
#include "core/Texts.h"
#include "core/Time.h"
#include "data/BuildingKey.h"
#include "data/FindById.h"
#include "data/GameConfig.h"
#include "data/config/BuildingCfg.h"
#include "data/config/VehicleCfg.h"
#include "data/player/DoiHinhInfo.h"
#include "data/player/VehicleData.h"
#include "data/player/WeaponData.h"
#include "engine/tweens/TweenPosition.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Slider.h"
#include "engine/widgets/Sprite.h"
#include "engine/widgets/TapSound.h"
#include "formation/CustomizeDoiHinhScreen.h"
#include "formation/DragWeaponDoiHinhItem.h"
#include "formation/VehicleDoiHinhItem3D.h"
#include "profile/Session.h"
#include "profile/UserInfo.h"
#include "ui/show/GUIFollow3D.h"

namespace rovane {

constexpr Vec2 CardInList{120, 135}, EdgeInList{15, 5};
constexpr Vec3 NameBelowSeats{0, -240, 0}, NameBelowVehicle{0, -44, 0};
constexpr float SlideTime = 0.5f, FadeInTime = 0.5f, FadeOutTime = 0.2f;

// --- the vehicle

void VehicleDoiHinhItem2D::Set(const Shared<VehicleDoiHinhInfo>& entry) {
    loading.Stop();  // what an older one would still bring belongs to nobody
    Info = entry;
    // Needs the new Info: a fade still running is finished at once, with the visibility that suits
    // the new entry.
    EndFade();
    const Shared<VehicleData> vehicle =
        entry ? FindById(&VehicleData::ID, entry->VehicleID, User().ListVehicle) : nullptr;
    isInteractable = vehicle && ShowVehicle(vehicle);
    if (!isInteractable) return SetEmpty(true);
    // Last, because the routine reads the Info set above and expects the vehicle to be known.
    loading = Run(LoadSeats());
}

void VehicleDoiHinhItem2D::SetVehicleData(const Shared<VehicleData>& vehicle) {
    // Shows a vehicle without touching its crew or Info. On failure the editor is not told, unlike
    // in Set.
    if (!vehicle || !ShowVehicle(vehicle)) SetEmpty(false);
}

/// False: the tables do not know its kind.
bool VehicleDoiHinhItem2D::ShowVehicle(const Shared<VehicleData>& vehicle) {
    // Stored before the kind is checked, so a caller that gets false has to call SetEmpty to
    // remove it.
    VData = vehicle;
    VCfg = Single<GameConfig>().m_vehicleCfg.Find(vehicle->Name);
    if (!VCfg) return false;
    GUIObj->SetActive(true);
    NameLabel->text = GameConfig::GetDisplayName(vehicle->Name);
    LevelLabel->text = L("ShortLevelLabel"_text) + std::to_string(vehicle->Level);
    upgrade.Begin(vehicle->FinishTime, GameConfig::GetUpgradeRequirement(vehicle->Name, vehicle->Level),
                  progress);
    NewObj->SetActive(vehicle->IsNew);
    UpgradeObj->SetActive(User().CanUpgradeVehicle(vehicle));
    return true;
}

void VehicleDoiHinhItem2D::SetEmpty(bool tellsEditor) {
    // Before Info is cleared, since the routine works with it.
    loading.Stop();
    Info = nullptr;
    VData = nullptr;
    VCfg = nullptr;
    isInteractable = false;
    GroupWeapon->alpha = 0;
    upgrade.Stop();
    GUIObj->SetActive(false);
    SetSelect(0);
    if (FollowItem3D) FollowItem3D->SetEmpty();
    // A filled place reports at the end of LoadSeats. An empty one does not get there, so Set asks
    // for the report here.
    if (tellsEditor) TellEditor();
}

void VehicleDoiHinhItem2D::TellEditor() {
    if (const Ref<CustomizeDoiHinhScreen> editor = GetObject().GetInParents<CustomizeDoiHinhScreen>())
        editor->OnVehicleLoaded();
}

// --- its crew

Routine VehicleDoiHinhItem2D::LoadSeats() {
    // The crew is counted once, before the first wait. The vehicle's model comes before the
    // weapons that are put on it.
    const int count = Info->ListSolider.Count();
    if (FollowItem3D) co_await FollowItem3D->Set(Info);
    for (int seat = 0; seat < CountCards(); ++seat) {
        // With a crew of 4, cards 0 to 3 are given the numbers 3, 2, 1 and 0.
        const Shared<WeaponData> weapon = ShowSeat(seat, count - 1 - seat);  // the one in front comes last
        ListSlot[seat]->ShowPower(powerKind);
        // Laid out as soon as the last of the crew has its card, without waiting for that weapon's
        // model. The background takes its size from the result.
        if (seat == count - 1) {
            const Vec2 size = LayOutSeats(CardInList, EdgeInList);
            BGLockSlotWeapon->width = size.x;
            BGLockSlotWeapon->height = size.y;
        }
        const std::string code = weapon ? weapon->WeaponName : "";
        if (FollowItem3D) co_await FollowItem3D->SetSollider(code, seat);
    }
    co_await Seconds(0.1f);
    TellEditor();
}

void VehicleDoiHinhItem2D::UpdateWeaponData(const Shared<WeaponData>& weapon, int seat) {
    // No weapon is passed on as an empty code, just as LoadSeats does for a bare seat. The cards
    // are left as they are.
    if (FollowItem3D) Run(FollowItem3D->SetSollider(weapon ? weapon->WeaponName : "", seat));
}

void VehicleDoiHinhItem2D::ShowPowerWeapon(SortType kind) {
    // Kept because LoadSeats applies it again to each card it fills later.
    powerKind = kind;
    for (const Ref<DragWeaponDoiHinhItem>& card : ListSlot) card->ShowPower(kind);
}

// --- the place

static int GetLevelThatOpens(int index) {
    const Shared<BuildingCfg> cfg = Single<GameConfig>().m_buildingCfg.Find("B_Headquarters"_building);
    if (cfg)
        for (int level = 0; level < cfg->ValueByLevel.Count(); ++level)
            if (index < cfg->ValueByLevel[level]) return level;
    return 0;
}

void VehicleDoiHinhItem2D::SetLock(bool isLock) {
    LockObj->SetActive(isLock);
    // Anew each time: the player may have changed his language.
    if (isLock) LockLabel->text = L("GUI_UnlockAtHeadquatersLevel"_text, GetLevelThatOpens(Index));
    if (isLock != mIsLock) {
        // Set before SetDraggable, which reads it: a locked place must not show TapObj.
        mIsLock = isLock;
        if (isLock) {
            // A routine still running would go on filling cards behind the lock.
            loading.Stop();
            VData = nullptr;
            VCfg = nullptr;
            GroupWeapon->alpha = 0;
            GUIObj->SetActive(false);
            SetDraggable(false);
        } else {
            SetDraggable(true);
            // Info survives the lock, so it tells whether there is a label to bring back. VData
            // and VCfg stay null until a vehicle is shown again.
            GUIObj->SetActive(bool(Info));
        }
    }
    if (FollowItem3D) FollowItem3D->SetLock(isLock);
}

void VehicleDoiHinhItem2D::SetDraggable(bool isDraggable) {
    SetTouchable(isDraggable);
    // Takes the place of the touch area when dragging is off. A locked place has neither.
    TapObj->SetActive(!isDraggable && !mIsLock);
}

void VehicleDoiHinhItem2D::SetSelect(int select) {
    // Only a negative number shows the background, and not on a locked place. Zero, which SetEmpty
    // passes, hides it.
    BGLockSlotWeapon->GetObject().SetActive(select < 0 && !mIsLock);
    if (FollowItem3D) FollowItem3D->SetSelect(select);
}

void VehicleDoiHinhItem2D::SetIndex(int index) {
    Index = index;
    GetObject().name = "VehicleDoiHinhItem2D" + std::to_string(index);
    if (FollowItem3D) FollowItem3D->SetIndex(index);
}

void VehicleDoiHinhItem2D::SetAction(const OnDrop& onDrop, const OnTap& onSelect, const OnTap& onWeapon) {
    OnDragLayoutToDoiHinh = onDrop;
    OnSelectVehicle = onSelect;
    OnClickWeaponAction = onWeapon;
}

void VehicleDoiHinhItem2D::OnClick() {
    TapSound::Play();
    OnVehicleClick();
}

void VehicleDoiHinhItem2D::OnVehicleClick() {
    if (OnSelectVehicle) OnSelectVehicle(&GetObject());
}

// --- the two views

static void SlideName(const Ref<Object>& name, Vec3 to) {
    TweenPosition::Begin(name, SlideTime, to)->ease = Tween::Ease::In;
}

void VehicleDoiHinhItem2D::ChangeToDragWeapon() {
    SlideName(GUIObj, NameBelowSeats);
    Fade(2, FadeInTime);
    SetDraggable(false);
}

void VehicleDoiHinhItem2D::ChangeToDragVehicle() {
    SlideName(GUIObj, NameBelowVehicle);
    Fade(1, FadeOutTime);
    // A locked place would become touchable again without this check.
    if (!mIsLock) SetDraggable(true);
}

// State 2 fades in, 1 fades out and 0 means no fade. Alpha starts at the opposite end, except that
// an empty place stays at zero.
void VehicleDoiHinhItem2D::Fade(int state, float seconds) {
    mAlphaState = state;
    mTimeAlpha = seconds;
    mTimeDeltaAlpha = 0;
    GroupWeapon->alpha = state == 1 && Info ? 1.f : 0.f;
}

/// Seats that stayed half visible would take fingers that are meant for the vehicle.
void VehicleDoiHinhItem2D::EndFade() {
    // Without a running fade, alpha is left as others have set it.
    if (mAlphaState == 0) return;
    GroupWeapon->alpha = Info && mAlphaState == 2 ? 1.f : 0.f;
    mAlphaState = 0;
}

void VehicleDoiHinhItem2D::StepFade() {
    if (mAlphaState == 0) return;
    // Unscaled time, so the fade keeps its pace when game time is slowed or stopped.
    mTimeDeltaAlpha += Time::UnscaledDelta();
    if (mTimeDeltaAlpha >= mTimeAlpha) return EndFade();
    // Fading in for 0.5 seconds, 0.125 gives alpha 0.25; fading out for 0.2, 0.05 gives 0.75. The
    // check above keeps the share below 1 and a duration of zero out of the division.
    const float share = mTimeDeltaAlpha / mTimeAlpha;
    GroupWeapon->alpha = !Info ? 0 : mAlphaState == 2 ? share : 1 - share;
}

void VehicleDoiHinhItem2D::OnFrame() {
    DragItem::OnFrame();
    StepFade();
    upgrade.Update(progress);
}

// --- dragged: a copy travels, with a copy of the vehicle

void VehicleDoiHinhItem2D::OnClone(Ref<Object> source) {
    const Ref<VehicleDoiHinhItem2D> slot = source->Get<VehicleDoiHinhItem2D>();
    if (!slot) return;
    Info = slot->Info;
    Index = slot->Index;
    SetAction(slot->OnDragLayoutToDoiHinh, slot->OnSelectVehicle, slot->OnClickWeaponAction);
    if (const Ref<GUIFollow3D> follower = GetObject().Get<GUIFollow3D>()) follower->SetEnabled(false);
    // The copy needs a 3D part of its own, because OnDestroy destroys the one it holds. It is made
    // before the slot's model is hidden below.
    FollowItem3D = slot->FollowItem3D ? slot->FollowItem3D->MakeCopyFor(this) : nullptr;

    if (slot->FollowItem3D) slot->FollowItem3D->InviModel();
    slot->VData = nullptr;
    slot->VCfg = nullptr;
    slot->GroupWeapon->alpha = 0;
    slot->GUIObj->SetActive(false);
}

void VehicleDoiHinhItem2D::OnDragDropRelease(Ref<Object> surface) {
    // Told before the base class handles the release, while isDragging is still what it was during
    // the drag. The target is null when no place lies under the finger.
    if (isDragging && OnDragLayoutToDoiHinh)
        OnDragLayoutToDoiHinh(this, surface ? surface->GetInParents<VehicleDoiHinhItem2D>() : nullptr);
    DragItem::OnDragDropRelease(surface);
}

void VehicleDoiHinhItem2D::OnDestroy() {
    // An ordinary place leaves its 3D part alone; only a copy had one made for itself.
    if (IsCopy() && FollowItem3D) Destroy(Ref<Object>(&FollowItem3D->GetObject()));
}

// FollowItem3D is not marked as needed, and the code here checks for it before each use.
void VehicleDoiHinhItem2D::Describe(Class<VehicleDoiHinhItem2D>& c) {
    c.Base<ColumnPlace>();
    FIELD(BGLockSlotWeapon).Needed();
    FIELD(LockLabel).Needed();
    FIELD(LockObj).Needed();
    FIELD(GUIObj).Needed();
    FIELD(TapObj).Needed();
    FIELD(NewObj).Needed();
    FIELD(UpgradeObj).Needed();
    FIELD(LevelLabel).Needed();
    FIELD(progress);
    FIELD(FollowItem3D);
    METHOD(OnClick);
    METHOD(OnVehicleClick);
}
COMPONENT(VehicleDoiHinhItem2D);

}  // namespace rovane

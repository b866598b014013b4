/*
 * Shows one place of a column with the vehicle's model inside it, and switches between a view for
 * moving the vehicle and one for its weapons. Set looks up the player's vehicle and its
 * configuration, then builds the model and the seats; without an entry it clears them. The two
 * ChangeTo methods each start a routine that turns the model and fades the seats, and both share
 * one handle so that a new turn replaces the old. While dragging, a copy takes over the entry and
 * reports where it was dropped.
 */
#include "formation/VehicleDoiHinhItem.h"

#include "app/ScreenSound.h"
#include "core/CodeName.h"
#include "core/Host.h"
#include "data/FindById.h"
#include "data/GameConfig.h"
#include "data/config/VehicleCfg.h"
#include "data/player/DoiHinhInfo.h"
#include "data/player/VehicleData.h"
#include "engine/tweens/TweenAlpha.h"
#include "engine/tweens/TweenPosition.h"
#include "engine/tweens/TweenRotation.h"
#include "engine/tweens/TweenScale.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Toggle.h"
#include "profile/Session.h"
#include "profile/UserInfo.h"
#include "ui/show/ModelHolder.h"

namespace rovane {

constexpr Vec2 Card{115, 115}, PanelEdge{10, 10};
constexpr float TurnTime = 0.5f, FadeTime = 0.2f;

// --- the vehicle

void VehicleDoiHinhItem::Set(const Shared<VehicleDoiHinhInfo>& entry) {
    Info = entry;
    isInteractable = bool(entry);
    if (!entry) return SetEmpty();
    EmptySlotObj->SetActive(false);
    VData = FindById(&VehicleData::ID, entry->VehicleID, User().ListVehicle);
    VCfg = VData ? Single<GameConfig>().m_vehicleCfg.Find(VData->Name) : nullptr;
    // Covers both a vehicle the player no longer has and one without a configuration. The steps
    // below read VData and VCfg unchecked.
    if (!VCfg) return Destroy(Ref<Object>(&GetObject()));
    NameLabel->text = GameConfig::GetDisplayName(VData->Name);
    ShowVehicleModel();
    ShowSeats();
}

void VehicleDoiHinhItem::SetEmpty() {
    turning.Stop();  // it would show the seats again
    VData = nullptr;
    VCfg = nullptr;
    TweenAlpha::Begin(&GroupWeapon->GetObject(), 0, 0);
    GroupWeapon->GetObject().SetActive(false);
    EmptySlotObj->SetActive(true);
    NameLabel->text = "";
    ToggleObj->GetObject().SetActive(false);
    if (Model3D) Destroy(Model3D);
    // Cleared so that the next Set builds a new model instead of comparing names with the
    // destroyed one.
    Model3D = nullptr;
}

void VehicleDoiHinhItem::ShowVehicleModel() {
    // The same vehicle keeps its model and its present pose, so a refresh while the weapons are
    // shown does not turn it back. A new model starts in the vehicle pose.
    if (Model3D && Model3D->name == VCfg->CodeName) return;
    Model3D = ShowModel(ItemRootModel, "Prefabs/Vehicle/Models/", VCfg->CodeName,
                        {.fallback = "ATV_B1", .scale = VCfg->Scale});
    PoseForVehicle(0);
}

void VehicleDoiHinhItem::ShowSeats() {
    for (int seat = 0; seat < CountCards(); ++seat) ShowSeat(seat, seat);
    LayOutSeats(Card, PanelEdge);
}

// --- the place

void VehicleDoiHinhItem::SetSelect(bool isSelected) {
    ToggleObj->Set(isSelected);
}

void VehicleDoiHinhItem::SetSelectVehicle(bool canSelect, bool isSelected) {
    ToggleObj->GetObject().SetActive(canSelect);
    if (canSelect) SetSelect(isSelected);
}

void VehicleDoiHinhItem::SetIndex(int index) {
    Index = index;
    GetObject().name = "VehicleDoiHinhItem" + std::to_string(index);
}

void VehicleDoiHinhItem::SetAction(const OnDrop& onDrop, const OnSelect& onSelect, const OnTap& onWeapon) {
    OnDragLayoutToDoiHinh = onDrop;
    OnSelectVehicle = onSelect;
    OnClickWeaponAction = onWeapon;
}

void VehicleDoiHinhItem::OnClick() {
    ScreenSound::Play("GUI_Tap"_sound);
    if (OnSelectVehicle) OnSelectVehicle(VData, VCfg);
}

// --- the two views

void VehicleDoiHinhItem::ChangeToDragWeapon() {
    // Two routines at once would pull the model and the seats in opposite directions.
    turning.Stop();
    turning = Run(TurnToWeapons());
    // In this view a drag is meant for a weapon, so the place itself stops taking touches.
    SetTouchable(false);
}

void VehicleDoiHinhItem::ChangeToDragVehicle() {
    turning.Stop();
    turning = Run(TurnToVehicle());
    SetTouchable(true);
}

void VehicleDoiHinhItem::PoseForVehicle(float seconds) {
    TweenScale::Begin(ItemRootModel, seconds, ScaleSelectVehicle);
    TweenPosition::Begin(ItemRootModel, seconds, PosSelectVehicle);
    TweenRotation::Begin(ItemRootModel, seconds, RotSelectVehicle);
}

void VehicleDoiHinhItem::PoseForWeapons(float seconds) {
    TweenScale::Begin(ItemRootModel, seconds, ScaleSelectWeapon)->ease = Tween::Ease::In;
    TweenPosition::Begin(ItemRootModel, seconds, PosSelectWeapon)->ease = Tween::Ease::In;
    TweenRotation::Begin(ItemRootModel, seconds, RotSelectWeapon)->ease = Tween::Ease::In;
}

// Jumps to the vehicle pose first, so a turn that was cut short still starts from a known pose.
// The model turns for 0.5 seconds; the seats wait 0.2 and fade in over the next 0.2, so they are
// fully visible shortly before the turn ends.
Routine VehicleDoiHinhItem::TurnToWeapons() {
    PoseForVehicle(0);
    PoseForWeapons(TurnTime);
    co_await Seconds(FadeTime);
    // An empty place turns as well, but has no seats to show.
    if (!Info) co_return;
    const Ref<Object> seats = &GroupWeapon->GetObject();
    seats->SetActive(true);
    GroupWeapon->alpha = 0;
    TweenAlpha::Begin(seats, FadeTime, 1);
}

Routine VehicleDoiHinhItem::TurnToVehicle() {
    PoseForWeapons(0);
    PoseForVehicle(TurnTime);
    const Ref<Object> seats = &GroupWeapon->GetObject();
    // An empty place starts at zero, or its seats would flash up before fading.
    GroupWeapon->alpha = Info ? 1.f : 0.f;
    TweenAlpha::Begin(seats, FadeTime, 0);
    co_await Seconds(FadeTime);
    // Switched off only after the fade, which would otherwise not be seen.
    seats->SetActive(false);
}

// --- dragged: a copy travels and takes the vehicle along

void VehicleDoiHinhItem::OnClone(Ref<Object> source) {
    const Ref<VehicleDoiHinhItem> slot = source->Get<VehicleDoiHinhItem>();
    if (!slot) return;
    Info = slot->Info;
    Index = slot->Index;
    SetAction(slot->OnDragLayoutToDoiHinh, slot->OnSelectVehicle, slot->OnClickWeaponAction);
    slot->Set(nullptr);
}

void VehicleDoiHinhItem::OnDragDropRelease(Ref<Object> surface) {
    // The finger may land on a child of a place, so the place is searched upwards. Dropped
    // elsewhere, the target is null and the listener is still told.
    const Ref<VehicleDoiHinhItem> target = surface ? surface->GetInParents<VehicleDoiHinhItem>() : nullptr;
    if (isDragging && OnDragLayoutToDoiHinh) OnDragLayoutToDoiHinh(this, target);
    DragItem::OnDragDropRelease(target ? Ref<Object>(&target->GetObject()) : nullptr);
}

// Model3D is created by ShowVehicleModel at run time. The poses have defaults in the class and are
// not marked as needed.
void VehicleDoiHinhItem::Describe(Class<VehicleDoiHinhItem>& c) {
    c.Base<ColumnPlace>();
    FIELD(ItemRootModel).Needed();
    FIELD(EmptySlotObj).Needed();
    FIELD(ToggleObj).Needed();
    FIELD(Model3D).ReadOnly();
    FIELD(PosSelectVehicle);
    FIELD(RotSelectVehicle);
    FIELD(ScaleSelectVehicle);
    FIELD(PosSelectWeapon);
    FIELD(RotSelectWeapon);
    FIELD(ScaleSelectWeapon);
    METHOD(OnClick);
}
COMPONENT(VehicleDoiHinhItem);

}  // namespace rovane

/*
 * Shows a weapon or an empty seat and carries the weapon from one place to another. When a copy is
 * made for a drag, OnClone takes the weapon over and empties the source; OnDragDropStart then
 * moves the dragged card below the editor's clone group. The release either lets the editor change
 * the column or gives the weapon back to the source, and then destroys the dragged card. Each
 * change of weapon goes through Set or SetEmpty, which keep avatar, upgrade progress and power
 * badge in step.
 */
#include "formation/DragWeaponDoiHinhItem.h"

#include "app/ScreenSound.h"
#include "core/CodeName.h"
#include "core/Host.h"
#include "data/FindById.h"
#include "data/GameConfig.h"
#include "data/player/WeaponData.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Slider.h"
#include "formation/CustomizeDoiHinhScreen.h"
#include "formation/DragFreely.h"
#include "formation/VehicleDoiHinhItem2D.h"
#include "profile/Session.h"
#include "profile/UserInfo.h"
#include "ui/ScreenManager.h"
#include "ui/goods/PowerBadge.h"
#include "ui/goods/WeaponAvatar.h"
#include "ui/lists/WrapList.h"

namespace rovane {

// The scale is a factor on the card's own: a card at 0.8 is lifted to 0.92.
constexpr float LiftedScale = 1.15f, LiftedTilt = 8;  // of a card in the player's hand

static Shared<WeaponData> FindOwnWeapon(const std::string& id) {
    return FindById(&WeaponData::WeaponID, id, User().ListWeapon);
}

// --- what it shows

void DragWeaponDoiHinhItem::Set(const Shared<WeaponData>& weapon, const std::string& vehicleId, int index) {
    if (!vehicleId.empty()) VehicleID = vehicleId;
    if (index >= 0) SlotIndex = index;
    // Id and index are stored before this return, so an empty seat still knows its vehicle and its
    // number.
    if (!weapon) return SetEmpty();
    WData = weapon;
    WAvatar->setData(weapon, false);
    WAvatar->ShowNotification(true);
    upgrade.Begin(weapon->FinishTime,
                  GameConfig::GetWeaponUpgradeRequirement(weapon->WeaponName, weapon->Level), progress);
    if (ViTriLabel) ViTriLabel->alpha = 0;
    UpdatePower();
}

void DragWeaponDoiHinhItem::SetEmpty() {
    WData = nullptr;
    WAvatar->setAvaEmpty();
    WAvatar->ShowNotification(false);
    upgrade.Stop();
    if (ViTriLabel) ViTriLabel->alpha = 1;
    if (progress) progress->GetObject().SetActive(false);
    UpdatePower();
}

void DragWeaponDoiHinhItem::ShowPower(SortType kind) {
    powerKind = kind;
    UpdatePower();
}

void DragWeaponDoiHinhItem::UpdatePower() {
    if (!Power) return;
    WData ? Power->Show(powerKind, *WData) : Power->Hide();
}

void DragWeaponDoiHinhItem::UpdateDragWeaponData() {
    if (!WData) return;
    // Fetches the player's present record by id and shows it in the same seat. If the weapon is no
    // longer found, the card stays as it was.
    if (const Shared<WeaponData> current = FindOwnWeapon(WData->WeaponID)) Set(current, "", -1);
}

void DragWeaponDoiHinhItem::SetViTri(const std::string& text) {
    if (ViTriLabel) ViTriLabel->text = text;
}

void DragWeaponDoiHinhItem::OnFrame() {
    DragItem::OnFrame();
    upgrade.Update(progress);
}

// --- fingers

void DragWeaponDoiHinhItem::SetAction(std::function<void(const Ref<Object>&)> onClick) {
    mOnClickWeaponItem = std::move(onClick);
}

void DragWeaponDoiHinhItem::OnClick() {
    ScreenSound::Play("GUI_Tap"_sound);
    if (mOnClickWeaponItem) mOnClickWeaponItem(&GetObject());
}

void DragWeaponDoiHinhItem::OnDragStart() {
    DragFreely(*this, [this] { DragItem::OnDragStart(); });
}

// An empty seat has nothing to carry, so its press is dropped and no drag begins.
void DragWeaponDoiHinhItem::StartDragging() {
    if (WData) return DragItem::StartDragging();
    isPressed = false;
}

void DragWeaponDoiHinhItem::OnClone(Ref<Object> source) {
    oriWeaponItem = source->Get<DragWeaponDoiHinhItem>();
    if (!oriWeaponItem) return;
    // The weapon has to be taken before SetEmpty below clears it on the source. The source itself
    // is remembered, so that a release over nothing can refill it.
    WData = oriWeaponItem->WData;
    SlotIndex = oriWeaponItem->SlotIndex;
    oriLayout = source->GetInParents<VehicleDoiHinhItem2D>();
    oriWeaponItem->SetEmpty();
    GetObject().SetLocalScale(GetObject().GetLocalScale() * LiftedScale);
    GetObject().SetLocalRotation(Euler({0, 0, LiftedTilt}));
}

void DragWeaponDoiHinhItem::OnDragDropStart() {
    Object& object = GetObject();
    // A copy got its oriLayout in OnClone. Any other card must look for its vehicle, list and cell
    // here, while it still hangs below them; after SetParent they are no longer among its parents.
    if (!IsCopy()) {
        oriLayout = object.GetInParents<VehicleDoiHinhItem2D>();
        const Ref<WrapList> list = object.GetInParents<WrapList>();
        const Ref<WrapListItem> cell = object.GetInParents<WrapListItem>();
        if (list && cell) list->RemoveItem(cell);
    }
    const Ref<CustomizeDoiHinhScreen> editor = object.GetInParents<CustomizeDoiHinhScreen>();
    // The release searches the parents for the editor once more, so the clone group has to lie
    // below the screen.
    if (editor && editor->grpWeaponClone) object.SetParent(editor->grpWeaponClone);
    DragItem::OnDragDropStart();
}

void DragWeaponDoiHinhItem::OnDragDropRelease(Ref<Object> surface) {
    if (!isDragging) return DragItem::OnDragDropRelease(surface);
    // A vehicle takes taps, and weapons only on its seats.
    if (surface && surface->GetInParents<VehicleDoiHinhItem2D>() &&
        !surface->GetInParents<DragWeaponDoiHinhItem>())
        surface = nullptr;
    const Ref<CustomizeDoiHinhScreen> editor = GetObject().GetInParents<CustomizeDoiHinhScreen>();
    if (editor && surface) Drop(*editor, surface);
    // Let go over nothing: all stays as it was.
    if (!surface && oriWeaponItem) oriWeaponItem->Set(WData, "", -1);
    OnDragDropEnd();
    Destroy(Ref<Object>(&GetObject()));
}

void DragWeaponDoiHinhItem::Drop(CustomizeDoiHinhScreen& editor, const Ref<Object>& surface) {
    const Ref<VehicleDoiHinhItem2D> target = surface->GetInParents<VehicleDoiHinhItem2D>();
    const Ref<DragWeaponDoiHinhItem> seat = surface->GetInParents<DragWeaponDoiHinhItem>();
    // Over a seat of a vehicle the weapon is placed there. Over any other surface, such as the
    // list, it is taken out of the column; oriLayout is null if it came from no vehicle. The power
    // is worked out again in both cases.
    if (target && seat)
        editor.UpdateWeaponInData(oriLayout, target, this, seat);
    else
        editor.RemoveWeaponFromDoiHinh(this, oriLayout);
    editor.SetPower();
}

void DragWeaponDoiHinhItem::OnDisable() {
    // Read before the base handler runs, which may end the drag and reset the flag.
    const bool isLost = isDragging;  // with the screen, out of the player's hand
    DragItem::OnDisable();
    if (isLost && IsCopy()) Destroy(Ref<Object>(&GetObject()));
}

void DragWeaponDoiHinhItem::Describe(Class<DragWeaponDoiHinhItem>& c) {
    c.Base<DragItem>();
    FIELD(WAvatar).Needed();
    FIELD(progress);
    FIELD(ViTriLabel);
    FIELD(Power);
    FIELD(WData).ReadOnly();
    FIELD(SlotIndex).ReadOnly();
    METHOD(OnClick);
    METHOD(UpdateDragWeaponData);
}
COMPONENT(DragWeaponDoiHinhItem);

}  // namespace rovane

/*
 * Fills a vehicle's card with name, level, rarity frame and upgrade progress, and passes taps and
 * drops on to callbacks. Set comes first: it stores the vehicle, its config and both callbacks,
 * which the later handlers use. A release looks for a column place under the finger and hands card
 * and place to the drop callback; then the card is either destroyed or left to DragItem.
 */
#include "formation/DragVehicleDoiHinhItem.h"

#include "app/ScreenSound.h"
#include "core/CodeName.h"
#include "core/Host.h"
#include "core/Texts.h"
#include "data/GameConfig.h"
#include "data/config/VehicleCfg.h"
#include "data/player/VehicleData.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Slider.h"
#include "engine/widgets/Sprite.h"
#include "formation/DragFreely.h"
#include "formation/VehicleDoiHinhItem2D.h"
#include "profile/Session.h"
#include "profile/UserInfo.h"
#include "ui/goods/RarityFrame.h"
#include "ui/show/ModelHolder.h"

namespace rovane {

void DragVehicleDoiHinhItem::Set(const Shared<VehicleData>& vehicle, const OnDrop& onDrop,
                                 const OnSelect& onSelect) {
    Data = vehicle;
    mOnDragToDoiHinh = onDrop;
    mOnSelectVehicle = onSelect;
    NameLabel->text = GameConfig::GetDisplayName(vehicle->Name);
    LevelLabel->text = L("ShortLevelLabel"_text) + std::to_string(vehicle->Level);
    // The children are copied into a vector first, so that destroying them cannot disturb the list
    // being walked.
    if (ItemRootModel)
        for (const Ref<Object>& child : std::vector(ItemRootModel->Children())) Destroy(child);
    VCfg = Single<GameConfig>().m_vehicleCfg.Find(vehicle->Name);
    // Rarity and scale come from the config, so a vehicle without one gets no card: the object is
    // destroyed and the rest is skipped.
    if (!VCfg) return Destroy(Ref<Object>(&GetObject()));

    VehicleAvatarSprite->spriteName = vehicle->Name;
    if (BGSprite) BGSprite->spriteName = GetRarityFrame(VCfg->Rarity);
    upgrade.Begin(vehicle->FinishTime, GameConfig::GetUpgradeRequirement(vehicle->Name, vehicle->Level),
                  progress);
    NewObj->SetActive(vehicle->IsNew);
    UpgradeObj->SetActive(User().CanUpgradeVehicle(vehicle));
}

void DragVehicleDoiHinhItem::OnClick() {
    ScreenSound::Play("GUI_Tap"_sound);
    if (mOnSelectVehicle) mOnSelectVehicle(&GetObject());
}

// Set clears the children of ItemRootModel, so a model has to be shown after it, not before.
void DragVehicleDoiHinhItem::ShowModelVehicle() {
    if (ItemRootModel && VCfg)
        Model3D = ShowModel(ItemRootModel, "Prefabs/Vehicle/Models/", VCfg->CodeName,
                            {.fallback = "ATV_B1", .scale = VCfg->Scale});
}

void DragVehicleDoiHinhItem::OnFrame() {
    DragItem::OnFrame();
    upgrade.Update(progress);
}

void DragVehicleDoiHinhItem::OnDragStart() {
    DragFreely(*this, [this] { DragItem::OnDragStart(); });
}

void DragVehicleDoiHinhItem::OnDragDropRelease(Ref<Object> surface) {
    const Ref<VehicleDoiHinhItem2D> slot = surface ? surface->GetInParents<VehicleDoiHinhItem2D>() : nullptr;
    if (slot && isDragging && mOnDragToDoiHinh) {
        // Read before the callback, which may fill the place; afterwards Info could no longer tell
        // whether it had been empty.
        const bool wasEmpty = !slot->Info;
        mOnDragToDoiHinh(this, slot);
        // An empty place gives no vehicle back for the card, so the card goes. On a taken place it
        // lives on and gets the usual release.
        if (wasEmpty) {
            OnDragDropEnd();
            return Destroy(Ref<Object>(&GetObject()));
        }
    }
    DragItem::OnDragDropRelease(surface);
}

void DragVehicleDoiHinhItem::Describe(Class<DragVehicleDoiHinhItem>& c) {
    c.Base<DragItem>();
    FIELD(NewObj).Needed();
    FIELD(UpgradeObj).Needed();
    FIELD(ItemRootModel);
    FIELD(NameLabel).Needed();
    FIELD(LevelLabel).Needed();
    FIELD(VehicleAvatarSprite).Needed();
    FIELD(BGSprite);
    FIELD(progress);
    FIELD(Data).ReadOnly();
    METHOD(OnClick);
    METHOD(ShowModelVehicle);
}
COMPONENT(DragVehicleDoiHinhItem);

}  // namespace rovane

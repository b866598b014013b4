#pragma once

#include <functional>

#include "engine/widgets/DragItem.h"
#include "ui/goods/SortType.h"
#include "workshop/UpgradeWatch.h"

namespace rovane {

class CustomizeDoiHinhScreen;
class Label;
class PowerBadge;
class VehicleDoiHinhItem2D;
class WeaponAvatar;
struct WeaponData;

/// The card of a weapon, in the editor's list or on a seat of a column's vehicle. Without a weapon it is an
/// empty seat. Dragged, it leaves its place empty and travels as a copy.
class DragWeaponDoiHinhItem final : public DragItem {
public:
    /// An empty vehicle id and a negative index keep what the card has.
    void Set(const Shared<WeaponData>& weapon, const std::string& vehicleId, int index);
    void SetEmpty();
    /// Attack or defence from now on, whatever weapon comes; nothing for other orders.
    void ShowPower(SortType kind);
    void UpdateDragWeaponData();  // a message: weapons have changed
    void SetViTri(const std::string& text);
    void SetAction(std::function<void(const Ref<Object>&)> onClick);
    void OnClick();

    Ref<WeaponAvatar> WAvatar;
    Shared<WeaponData> WData;
    std::string VehicleID;  // whose seat it is; empty in the list
    int SlotIndex = -1;

    void OnDragStart() override;
    void StartDragging() override;
    void OnClone(Ref<Object> source) override;
    void OnDragDropStart() override;
    void OnDragDropRelease(Ref<Object> surface) override;
    void OnFrame() override;
    void OnDisable() override;
    static void Describe(Class<DragWeaponDoiHinhItem>& c);

private:
    void Drop(CustomizeDoiHinhScreen& editor, const Ref<Object>& surface);
    void UpdatePower();

    Ref<Slider> progress;
    Ref<Label> ViTriLabel;
    Ref<PowerBadge> Power;
    SortType powerKind = SortType::Level;
    std::function<void(const Ref<Object>&)> mOnClickWeaponItem;
    UpgradeWatch upgrade;
    Ref<VehicleDoiHinhItem2D> oriLayout;       // while it is dragged: whose seat it left
    Ref<DragWeaponDoiHinhItem> oriWeaponItem;  // ... and the card that it left empty
};

}  // namespace rovane

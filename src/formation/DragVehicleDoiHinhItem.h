#pragma once

#include <functional>

#include "engine/widgets/DragItem.h"
#include "workshop/UpgradeWatch.h"

namespace rovane {

class Label;
class Sprite;
class VehicleDoiHinhItem2D;
struct VehicleCfg;
struct VehicleData;

/// The card of a vehicle that is not in the column. Dragged onto a place, it drives there; the vehicle that
/// stood there takes over the card.
class DragVehicleDoiHinhItem final : public DragItem {
public:
    using OnDrop =
        std::function<void(const Ref<DragVehicleDoiHinhItem>& card, const Ref<VehicleDoiHinhItem2D>& slot)>;
    using OnSelect = std::function<void(const Ref<Object>& card)>;

    void Set(const Shared<VehicleData>& vehicle, const OnDrop& onDrop, const OnSelect& onSelect);
    void OnClick();
    void ShowModelVehicle();

    Shared<VehicleData> Data;
    Shared<VehicleCfg> VCfg;

    void OnDragStart() override;
    void OnDragDropRelease(Ref<Object> surface) override;
    void OnFrame() override;
    static void Describe(Class<DragVehicleDoiHinhItem>& c);

private:
    Ref<Object> NewObj;
    Ref<Object> UpgradeObj;
    Ref<Object> ItemRootModel;
    Ref<Label> NameLabel;
    Ref<Label> LevelLabel;
    Ref<Sprite> VehicleAvatarSprite;
    Ref<Sprite> BGSprite;
    Ref<Slider> progress;
    OnDrop mOnDragToDoiHinh;
    OnSelect mOnSelectVehicle;
    UpgradeWatch upgrade;
    Ref<Object> Model3D;
};

}  // namespace rovane

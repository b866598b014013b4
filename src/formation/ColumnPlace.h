#pragma once

#include <functional>

#include "engine/widgets/DragItem.h"

namespace rovane {

class DragWeaponDoiHinhItem;
class Grid;
class Label;
class Sprite;
class Widget;
struct VehicleCfg;
struct VehicleData;
struct VehicleDoiHinhInfo;
struct WeaponData;

/// A place of a column: a vehicle, and a card for each of its seats. It can be dragged; a copy travels.
class ColumnPlace : public DragItem {
public:
    using OnTap = std::function<void(const Ref<Object>& object)>;

    void OnClickWeaponItem(const Ref<Object>& card);

    List<Ref<DragWeaponDoiHinhItem>> ListSlot;  // cards made so far; those beyond the seats are hidden
    Shared<VehicleDoiHinhInfo> Info;            // none: empty
    Shared<VehicleData> VData;
    Shared<VehicleCfg> VCfg;
    int Index = -1;

    void OnDisable() override;
    static void Describe(Class<ColumnPlace>& c);

protected:
    /// So many cards have to be filled or emptied.
    int CountCards() const;
    /// The weapon on that seat, as its card shows it from now on. `number` is for grids that go by name.
    Shared<WeaponData> ShowSeat(int seat, int number);
    /// The panel behind the cards: `card` from seat to seat, and an edge. Answers its size.
    Vec2 LayOutSeats(Vec2 card, Vec2 edge);
    void SetTouchable(bool isTouchable);

    Ref<Object> DragWeaponItemPrefab;  // a template
    Ref<Widget> GroupWeapon;
    Ref<Grid> ItemRootDragWeapon;
    Ref<Label> NameLabel;
    Ref<Sprite> BGSlotWeapon;
    OnTap OnClickWeaponAction;

private:
    Ref<DragWeaponDoiHinhItem> GetCard(int seat);
};

}  // namespace rovane

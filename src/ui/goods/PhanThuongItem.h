#pragma once

#include "core/List.h"
#include "engine/scene/Object.h"

namespace rovane {

class BluePrintsAvatar;
class ChestItem;
class ItemAvatar;
class Label;
class VehicleAvatar;
class WeaponAvatar;
struct PhanThuong;

/// The cell in which every reward and cost is shown, by the icon that suits its kind. Template:
/// GUI/Items/PhanThuongItem.
///
///     const List<Ref<PhanThuongItem>> cells = ShowCells<PhanThuongItem>(RewardGrid, rewards.Count());
///     for (int i = 0; i < rewards.Count(); ++i) cells[i]->Set(rewards[i], true, false);
class PhanThuongItem final : public Component {
public:
    void Set(const Shared<PhanThuong>& pt, bool showCount, bool isBonus);
    void SetAvatar(const Shared<PhanThuong>& pt, bool showCount);
    void SetItem(const Shared<PhanThuong>& pt, bool showCount);
    void SetWeapon(const std::string& code, int level, int baseLevel);
    void SetVehicle(const std::string& code, int level);
    void SetBluePrints(const Shared<PhanThuong>& pt);
    void SetChest();
    void DisplayInfo(const std::string& name);

    /// By which its name and description are found: "Item_Food" for food, which has no name of its own.
    std::string GetCode() const;

    Shared<PhanThuong> PhanThuongData;  // shown last

    static void Describe(Class<PhanThuongItem>& c);

private:
    void ShowOnly(const Component* avatar);

    Ref<Label> InfoLabel;
    std::string gemName;      // the key of what gems are called; empty: they show their picture alone
    Ref<ItemAvatar> IAvatar;  // one of these five is shown at a time
    Ref<WeaponAvatar> WAvatar;
    Ref<VehicleAvatar> VAvatar;
    Ref<BluePrintsAvatar> BAvatar;
    Ref<ChestItem> ChestAvatar;
    Ref<Object> BonusGrp;
};

}  // namespace rovane

#pragma once

#include "core/List.h"
#include "engine/scene/Object.h"

namespace rovane {

class ItemAvatar;
class Label;
class Widget;
struct PhanThuong;

/// A stack of one consumable in the bag, or an empty place.
class InventoryItem final : public Component {
public:
    struct InvItemData {
        Shared<PhanThuong> PT;
        int SellingCost = 0;  // food for the whole stack
        bool IsSelected = false;
    };

    /// None: an empty place. `isOnSale`: stacks are being chosen for sale.
    void SetInfo(const Shared<InvItemData>& data, bool isOnSale);

    Shared<InvItemData> data;

    void OnCreate() override;
    static void Describe(Class<InventoryItem>& c);

private:
    Ref<ItemAvatar> avatar;
    Ref<Widget> BGSprite;  // the plate of that icon
    Ref<Label> lblName;
    Ref<Widget> grpCostSell;
    Ref<Label> lblSellingCost;
    Ref<Widget> grpSelected;
    Ref<Object> EmptySprite;
};

}  // namespace rovane

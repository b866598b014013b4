#pragma once

#include "rewards/inventory/InventoryItem.h"
#include "ui/popups/SinglePopup.h"
#include "ui/tools/SectionWatch.h"

namespace rovane {

class Button;
class Toggle;
class WrapList;

/// The bag: consumables in stacks, page by page. A tap tells where to get more of one; stacks can be sold for
/// food.
class InventoryPopup final : public SinglePopup<InventoryPopup> {
public:
    static void Create();
    void SetGUI();  // everything anew

    void OnItemClick(const Ref<Object>& cell);
    void OnBtnLeftClick();
    void OnBtnRightClick();
    void OnBtnCancelSelling();
    void OnBtnConfirmSelling();
    void OnBackBtnClick() override { Close(); }

    void OnFrame() override;
    static void Describe(Class<InventoryPopup>& c);

private:
    using Stack = Shared<InventoryItem::InvItemData>;

    void CollectStacks();
    void ShowNews();
    void OnChangePage();
    List<Stack> GetChosen() const;  // the last one first: the service is told of them in this order
    void ShowTotal();
    void ResetSell();
    void StopSelling();
    void Sell(const List<Shared<PhanThuong>>& items, int food);

    Ref<WrapList> WList;
    Ref<Toggle> toggleSelling;  // hidden while stacks are chosen
    Ref<Label> lblTotalCost;
    Ref<Label> lblPaging;
    Ref<Button> LeftArrBtn;
    Ref<Button> RightArrBtn;
    Ref<Button> ConfirmSellBtn;
    List<Stack> ListStackVP;
    SectionWatch goods{Section::Vptt};
};

}  // namespace rovane

/*
 * Lets the player move goods between loot on the left and a bag of limited slots on the right.
 * Left and Right bundle a grid, a scroll view, a list and a click handler, so Fill, Listen and
 * Move work for both directions. The two lists are the state: the counters, the slot limit and the
 * final result all come from them. The back button hands both lists to the callback, fires the
 * actions gathered by AddNewPhanThuong and closes.
 */
#include "worldmap/scavenging/SelectPTInventoryPopup.h"

#include <algorithm>

#include "core/Format.h"
#include "data/PhanThuong.h"
#include "engine/widgets/DragScroll.h"
#include "engine/widgets/Grid.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Listener.h"
#include "engine/widgets/ScrollView.h"
#include "ui/goods/PhanThuongItemBySlot.h"
#include "ui/lists/Cells.h"

namespace rovane {

using Cell = Ref<PhanThuongItemBySlot>;

Ref<SelectPTInventoryPopup> SelectPTInventoryPopup::Create(const Goods& loot, const Goods& bag, int slots,
                                                           const OnFinish& finished) {
    const Ref<SelectPTInventoryPopup> popup = Open();
    if (popup) popup->SetGUI(loot, bag, slots, finished);
    return instance;
}

// The cells of a Side stand for the popup's own list, not for a copy: what Fill adds through it is
// counted by updateInfoSlot.
SelectPTInventoryPopup::Side SelectPTInventoryPopup::Left() {
    return {GridLeftPT, ContainerLeft, ListLeftPTItem, &SelectPTInventoryPopup::OnClick_LeftItem};
}

SelectPTInventoryPopup::Side SelectPTInventoryPopup::Right() {
    return {GridRightPT, ContainerRight, ListRightPTItem, &SelectPTInventoryPopup::OnClick_RightItem};
}

void SelectPTInventoryPopup::SetGUI(const Goods& loot, const Goods& bag, int slots,
                                    const OnFinish& finished) {
    mMaxSlotPT = slots;
    mOnFinishSelect = finished;
    // With no slot there is nothing to choose, so the popup closes before any cell is made, and
    // SetGUI does not call finished.
    if (slots < 1) return Close();
    for (const Side& side : {Left(), Right()}) {
        // Cells from an earlier use go first, or the new goods would be added to them.
        for (const Cell& cell : side.cells) Destroy(&cell->GetObject());
        side.cells.Clear();
    }
    Fill(Left(), loot);
    // The bag is not cut to the limit: 6 goods for 5 slots show as 6/5, and nothing more can move
    // in until it is below 5.
    Fill(Right(), bag);
    updateInfoSlot();
}

void SelectPTInventoryPopup::Fill(Side side, const Goods& goods) {
    for (const Shared<PhanThuong>& each : goods) {
        const Ref<Object> object = Instantiate(ItemPrefab, &side.grid->GetObject());
        object->SetActive(true);
        object->SetLocalScale(Vec3(1));
        const Cell cell = object->Get<PhanThuongItemBySlot>();
        cell->Set(each);
        Listen(side, cell);
        side.cells.Add(cell);
    }
    // Once, after all cells are in, not for each of them.
    side.grid->Reposition();
}

void SelectPTInventoryPopup::Listen(const Side& side, const Cell& cell) {
    // The handler is copied out because the lambda outlives side, which is only a reference. Move
    // calls Listen again, so a cell that has changed sides answers to its new side's handler.
    const auto onClick = side.onClick;
    ListenToCell(&cell->GetObject())->onClick.Set(this, [this, onClick](Ref<Object> tapped) {
        (this->*onClick)(tapped);
    });
    // Clearing comes first, so that a DragScroll on the cell itself ends up with the view of its
    // new side, while those deeper down have none.
    for (const Ref<DragScroll>& drag : cell->GetObject().GetAllInChildren<DragScroll>(true))
        drag->scrollView = nullptr;
    if (const Ref<DragScroll> drag = cell->GetObject().Get<DragScroll>()) drag->scrollView = side.view;
}

void SelectPTInventoryPopup::updateInfoSlot() {
    lblInvInfo->text = Format("Inventory ( {0}/{1} )", ListRightPTItem.Count(), mMaxSlotPT);
    lblLootInfo->text = Format("Items {0}", ListLeftPTItem.Count());
}

void SelectPTInventoryPopup::AddNewPhanThuong(const Goods& more, const Action& cleared) {
    // Added, not set: each call's action is kept until the back button fires them all.
    mOnClearInventory.Add(this, [cleared] { cleared.Run(); });
    Fill(Left(), more);
    updateInfoSlot();
}

// --- from one side to the other

void SelectPTInventoryPopup::OnClick_LeftItem(const Ref<Object>& cell) {
    if (const Cell tapped = cell->Get<PhanThuongItemBySlot>(); tapped && tapped->PhanThuongData)
        MoveToRightPanel(tapped);
}

void SelectPTInventoryPopup::OnClick_RightItem(const Ref<Object>& cell) {
    if (const Cell tapped = cell->Get<PhanThuongItemBySlot>(); tapped && tapped->PhanThuongData)
        MoveToLeftPanel(tapped);
}

void SelectPTInventoryPopup::MoveToRightPanel(const Cell& cell) {
    // When the bag is full the tap does nothing. The way back has no limit.
    if (ListRightPTItem.Count() < mMaxSlotPT) Move(cell, Left(), Right());
}

void SelectPTInventoryPopup::MoveToLeftPanel(const Cell& cell) {
    Move(cell, Right(), Left());
}

void SelectPTInventoryPopup::Move(const Cell& moved, Side from, Side to) {
    const Cell cell = moved;  // the list that it leaves may hold what the caller handed over
    cell->GetObject().SetParent(&to.grid->GetObject());
    cell->GetObject().SetLocalScale(Vec3(1));
    Listen(to, cell);
    // The cell must be in exactly one list, since the lists, not the grids, decide what is counted
    // and handed over.
    from.cells.Remove(cell);
    to.cells.Add(cell);
    from.grid->Reposition();
    to.grid->Reposition();
    updateInfoSlot();
}

void SelectPTInventoryPopup::SetFullListSelected() {
    // Free slots are filled first: at 3/5 with 4 in the loot, two move over and two stay. The
    // condition repeats the limit of MoveToRightPanel, so each pass really moves a cell and the
    // loop ends.
    while (ListRightPTItem.Count() < mMaxSlotPT && !ListLeftPTItem.IsEmpty())
        MoveToRightPanel(ListLeftPTItem.First());

    // A sorted copy leaves the bag's own order alone. The smallest stacks choose first, and equal
    // ones keep their order.
    std::vector<Cell> smallestFirst = ListRightPTItem.Items();
    std::stable_sort(smallestFirst.begin(), smallestFirst.end(), [](const Cell& a, const Cell& b) {
        return a->PhanThuongData->Count < b->PhanThuongData->Count;
    });
    std::vector<Cell> given, taken;
    for (const Cell& cell : smallestFirst) {
        const PhanThuong& mine = *cell->PhanThuongData;
        Cell best;
        for (const Cell& other : ListLeftPTItem) {
            const PhanThuong& theirs = *other->PhanThuongData;
            const bool isTaken = std::find(taken.begin(), taken.end(), other) != taken.end();
            if (isTaken || theirs.Loai != mine.Loai || theirs.Name != mine.Name) continue;
            // Finds the largest free stack of the same kind and name that beats this one. With 2
            // and 5 in the bag and 3 and 9 in the loot, the 2 gets the 9, and the 5 finds nothing
            // larger, so 9 and 5 stay in the bag. Equal counts are not swapped.
            if (theirs.Count > (best ? best->PhanThuongData->Count : mine.Count)) best = other;
        }
        if (!best) continue;
        given.push_back(cell);
        taken.push_back(best);
    }
    // The moves wait until the search is over, because they change the list it walks through.
    // Giving back comes first to free the slots: a bag at 5/5 with one swap goes to 4/5 and back
    // to 5/5, while the other order would be refused at the limit.
    for (const Cell& cell : given) MoveToLeftPanel(cell);
    for (const Cell& cell : taken) MoveToRightPanel(cell);
}

void SelectPTInventoryPopup::OnBackBtnClick() {
    const auto collect = [](const List<Cell>& cells) {
        Goods goods = Goods::Empty();
        for (const Cell& cell : cells) goods.Add(cell->PhanThuongData);
        return goods;
    };
    // A copy is called, so it stays whole even if the callback opens the popup again and SetGUI
    // replaces the member.
    const OnFinish finished = mOnFinishSelect;
    // The callback gets what stays in the loot first and the bag second, both in list order,
    // before the other actions fire and the popup closes.
    if (finished) finished(collect(ListLeftPTItem), collect(ListRightPTItem));
    mOnClearInventory.Fire();
    Close();
}

void SelectPTInventoryPopup::Describe(Class<SelectPTInventoryPopup>& c) {
    c.Base<PopupBase>();
    FIELD(lblLootInfo).Needed();
    FIELD(lblInvInfo).Needed();
    FIELD(GridLeftPT).Needed();
    FIELD(GridRightPT).Needed();
    FIELD(ContainerLeft).Needed();
    FIELD(ContainerRight).Needed();
    FIELD(ItemPrefab).Needed();
    // The cells' click handlers are missing here because Listen attaches them to each cell.
    METHOD(BtnTakeAllOnClick);
}
COMPONENT(SelectPTInventoryPopup);

}  // namespace rovane

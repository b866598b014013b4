/*
 * Cuts the player's consumables into stacks of limited size, shows them page by page and sells the
 * chosen ones for food. CollectStacks builds ListStackVP, which the list and the sale share. The
 * choice lives as a flag in each stack, so a rebuilt list starts without it and ShowNews has to
 * carry it over. A sale is put to the player as a question first; then Sell takes the goods, adds
 * the food and tells the service, in that order.
 */
#include "rewards/inventory/InventoryPopup.h"

#include <algorithm>

#include "core/CodeName.h"
#include "core/Host.h"
#include "core/TextTools.h"
#include "core/Texts.h"
#include "data/FindById.h"
#include "data/GameConfig.h"
#include "data/PhanThuong.h"
#include "data/config/CropScavengeConfig.h"
#include "data/config/OtherConfig.h"
#include "data/player/ListUserChapter.h"
#include "data/player/WeaponData.h"
#include "engine/widgets/Button.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Toggle.h"
#include "net/AnalyticsTracker.h"
#include "net/ServerApiClient.h"
#include "profile/Session.h"
#include "profile/UserInfo.h"
#include "ui/goods/ItemAvatarPopup.h"
#include "ui/lists/Pages.h"
#include "ui/popups/FullStore.h"
#include "ui/popups/MessagePopup.h"
#include "ui/popups/YesNoPopup.h"
#include "ui/views/Popups.h"

namespace rovane {

void InventoryPopup::Create() {
    if (const Ref<InventoryPopup> popup = Open()) popup->SetGUI();
}

// --- what it shows

void InventoryPopup::SetGUI() {
    CollectStacks();
    // The toggle is read at each fill, so the same function draws cells with or without prices.
    const auto fill = [this](const Ref<Object>& cell, const Stack& stack) {
        cell->Get<InventoryItem>()->SetInfo(stack, toggleSelling->isOn);
    };
    WList->Init(ListStackVP, fill, [this](const Ref<Object>& cell) { OnItemClick(cell); });
    WList->onChangePage.Set(this, [this] { OnChangePage(); });
    ShowWholePages(WList, ListStackVP, 1);
    WList->SetCurrentPage(0);
}

// Splits each kind into full stacks and a rest: 25 pieces at a stack size of 10 give 10, 10 and 5.
// A kind with none left gives no stack, and kinds found in the crop list are left out.
void InventoryPopup::CollectStacks() {
    const OtherConfig& config = *Single<GameConfig>().OtherCfg;
    // At least 1, because a step of zero would keep the loop below from ending.
    const int chapter = User().GetCurrentChapter()->Idx, stackSize = std::max(config.StackVPInventory, 1);
    // Sorts the player's own list in place. Missing entries go to the end: if just a is missing,
    // the result is 1 - 0, which puts it after b.
    Sort(User().ListVPTT, [](const Shared<VPTTData>& a, const Shared<VPTTData>& b) {
        return a && b ? CompareText(a->Name, b->Name) : int(!a) - int(!b);
    });
    ListStackVP = List<Stack>::Empty();
    for (const Shared<VPTTData>& item : User().ListVPTT) {
        if (!item || FindById(&CropScavengeConfig::Name, item->Name, config.ListCropConfig)) continue;
        for (int rest = item->Quantity; rest > 0; rest -= stackSize) {
            const int count = std::min(rest, stackSize);
            ListStackVP.Add(New<InventoryItem::InvItemData>(
                PhanThuong::Make(LoaiPhanThuong::VatPhamTieuThu, count, item->Name),
                GameConfig::GetSellPrice(item->Name, count, chapter)));
        }
    }
    // The goods as they are now count as seen, so OnFrame does not rebuild the list until they
    // change again.
    goods.Note();
}

void InventoryPopup::OnFrame() {
    if (goods.HasNews()) ShowNews();
}

/// The page stays, and what is still there stays chosen.
void InventoryPopup::ShowNews() {
    // Must be read before CollectStacks replaces the stacks together with their flags.
    List<Stack> chosen = GetChosen();
    CollectStacks();
    // The stacks are new objects, so old choices are matched by name and count. Each old choice is
    // used up by one match: if two of three equal stacks of 10 were chosen, two are chosen
    // afterwards, not three.
    for (const Stack& stack : ListStackVP)
        for (int i = 0; i < chosen.Count() && !stack->IsSelected; ++i) {
            if (chosen[i]->PT->Name != stack->PT->Name || chosen[i]->PT->Count != stack->PT->Count) continue;
            stack->IsSelected = true;
            // The flag just set ends the inner loop, so the shortened list is not walked any
            // further.
            chosen.RemoveAt(i);
        }
    ShowWholePages(WList, ListStackVP, 1);
    ShowPaging(WList, lblPaging, LeftArrBtn, RightArrBtn);
    ShowTotal();
}

// A new page starts with nothing chosen, and the total goes back to 0.
void InventoryPopup::OnChangePage() {
    ShowPaging(WList, lblPaging, LeftArrBtn, RightArrBtn);
    ResetSell();
}

void InventoryPopup::OnBtnLeftClick() {
    WList->PrevPage();
}

void InventoryPopup::OnBtnRightClick() {
    WList->NextPage();
}

// --- a tap on a stack

void InventoryPopup::OnItemClick(const Ref<Object>& cell) {
    const Ref<InventoryItem> item = cell->Get<InventoryItem>();
    const Stack stack = item->data;
    if (!stack) return;
    // Outside a sale a tap leads to the sources of the goods, or to their description when
    // ShowItemSources returns false.
    if (!toggleSelling->isOn) {
        if (!Popups::ShowItemSources(stack->PT->Name))
            ItemAvatarPopup::Create(stack->PT->Name, int(stack->PT->Count));
        return;
    }
    stack->IsSelected = !stack->IsSelected;
    ShowTotal();
    // The cell does not follow the flag by itself, so it is filled again here.
    item->SetInfo(stack, true);
}

// --- the sale

List<InventoryPopup::Stack> InventoryPopup::GetChosen() const {
    // Worked out from the flags on each call, so no second list has to be kept in step with them.
    List<Stack> chosen = List<Stack>::Empty();
    for (int i = ListStackVP.Count() - 1; i >= 0; --i)
        if (ListStackVP[i]->IsSelected) chosen.Add(ListStackVP[i]);
    return chosen;
}

// Two chosen stacks at 30 and 45 give 75. With none chosen the button is locked, which keeps an
// empty sale from being confirmed.
void InventoryPopup::ShowTotal() {
    const List<Stack> chosen = GetChosen();
    int total = 0;
    for (const Stack& stack : chosen) total += stack->SellingCost;
    lblTotalCost->text = std::to_string(total);
    ConfirmSellBtn->isInteractable = !chosen.IsEmpty();
}

void InventoryPopup::ResetSell() {
    for (const Stack& stack : ListStackVP) stack->IsSelected = false;
    ShowTotal();
    WList->Reposition();
}

void InventoryPopup::StopSelling() {
    toggleSelling->GetObject().SetActive(true);
    toggleSelling->Set(false);
}

void InventoryPopup::OnBtnCancelSelling() {
    // The toggle goes off first, so cells filled from here on are drawn without prices.
    StopSelling();
    ResetSell();
}

void InventoryPopup::OnBtnConfirmSelling() {
    // Goods and price are gathered now and go into the answer by value. What is sold is thus what
    // the question spoke of, even if the stacks are rebuilt before the player answers.
    List<Shared<PhanThuong>> items = List<Shared<PhanThuong>>::Empty();
    int food = 0;
    for (const Stack& stack : GetChosen()) {
        items.Add(stack->PT);
        food += stack->SellingCost;
    }
    if (items.IsEmpty()) return;
    YesNoPopup::Create(
        {.message = L("Mes_AreYouSureYouWantToSell"_text) + " " + TellFullStore(food, "Mes_RestIsLost"_text),
         .yesAction = {this, [this, items, food] { Sell(items, food); }},
         .noAction = {this, [this] { OnBtnCancelSelling(); }}});
}

void InventoryPopup::Sell(const List<Shared<PhanThuong>>& items, int food) {
    // The choice is dropped whether or not the payment goes through.
    OnBtnCancelSelling();
    // What a reply has taken away meanwhile is neither sold nor paid for.
    if (!ShowRefusal(User().PayCost(items))) {
        // Reached only when the goods have been taken; a refused sale brings no food and is not
        // sent to the service.
        User().ApplyRewards({.food = food});
        AnalyticsTracker::LogEvent("SELL_ITEM_IN_INVENTORY");
        ServerApiClient::Instance()->SellInventoryItem(items);
        Single<Session>().GetEffects().RefreshTopBar(true);
    }
}

void InventoryPopup::Describe(Class<InventoryPopup>& c) {
    c.Base<PopupBase>();
    FIELD(WList).Needed();
    FIELD(toggleSelling).Needed();
    FIELD(lblTotalCost).Needed();
    FIELD(lblPaging).Needed();
    FIELD(LeftArrBtn).Needed();
    FIELD(RightArrBtn).Needed();
    FIELD(ConfirmSellBtn).Needed();
    METHOD(OnBtnLeftClick);
    METHOD(OnBtnRightClick);
    METHOD(OnBtnCancelSelling);
    METHOD(OnBtnConfirmSelling);
}
COMPONENT(InventoryPopup);

}  // namespace rovane

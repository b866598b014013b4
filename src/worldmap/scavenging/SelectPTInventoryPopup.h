#pragma once

#include <functional>

#include "core/List.h"
#include "engine/scene/Event.h"
#include "ui/popups/SinglePopup.h"
#include "ui/tools/Action.h"

namespace rovane {

class Grid;
class Label;
class PhanThuongItemBySlot;
class ScrollView;
struct PhanThuong;

/// More was found than can be carried: the player taps things from the heap on the left into a bag of so many
/// slots, and back. What lies where is handed over when he closes it.
class SelectPTInventoryPopup final : public SinglePopup<SelectPTInventoryPopup> {
public:
    using Goods = List<Shared<PhanThuong>>;
    using OnFinish = std::function<void(const Goods& left, const Goods& taken)>;

    static Ref<SelectPTInventoryPopup> Create(const Goods& loot, const Goods& bag, int slots,
                                              const OnFinish& finished);
    void SetGUI(const Goods& loot, const Goods& bag, int slots, const OnFinish& finished);
    /// `cleared` is called once the popup is closed.
    void AddNewPhanThuong(const Goods& more, const Action& cleared);  // called by nothing

    void OnClick_LeftItem(const Ref<Object>& cell);
    void OnClick_RightItem(const Ref<Object>& cell);
    void MoveToLeftPanel(const Ref<PhanThuongItemBySlot>& cell);
    void MoveToRightPanel(const Ref<PhanThuongItemBySlot>& cell);  // as long as there is room
    /// Fills the slots that are free, and then exchanges small stacks for larger ones of the same thing.
    void SetFullListSelected();
    void BtnTakeAllOnClick() { SetFullListSelected(); }
    void OnBackBtnClick() override;

    List<Ref<PhanThuongItemBySlot>> ListLeftPTItem = List<Ref<PhanThuongItemBySlot>>::Empty();
    List<Ref<PhanThuongItemBySlot>> ListRightPTItem = List<Ref<PhanThuongItemBySlot>>::Empty();

    static void Describe(Class<SelectPTInventoryPopup>& c);

private:
    /// One of the two sides.
    struct Side {
        const Ref<Grid>& grid;
        const Ref<ScrollView>& view;
        List<Ref<PhanThuongItemBySlot>>& cells;
        void (SelectPTInventoryPopup::*onClick)(const Ref<Object>&);
    };
    Side Left();
    Side Right();
    void Fill(Side side, const Goods& goods);
    void Listen(const Side& side, const Ref<PhanThuongItemBySlot>& cell);
    void Move(const Ref<PhanThuongItemBySlot>& cell, Side from, Side to);
    void updateInfoSlot();

    Ref<Label> lblLootInfo;
    Ref<Label> lblInvInfo;
    Ref<Grid> GridLeftPT;
    Ref<Grid> GridRightPT;
    Ref<ScrollView> ContainerLeft;
    Ref<ScrollView> ContainerRight;
    Ref<Object> ItemPrefab;
    OnFinish mOnFinishSelect;
    Event<> mOnClearInventory;
    int mMaxSlotPT = 0;
};

}  // namespace rovane

#pragma once

#include "core/List.h"
#include "ui/popups/SinglePopup.h"

namespace rovane {

class ChestAnimation;
class Grid;
class GridPhanThuong;
class Label;
struct HopData;
struct PhanThuong;
struct PhanThuongHopData;

/// Plays reward boxes open, one after the other: the player taps a chest, its cards fly out, and where there
/// is a choice he takes one. What he has seen is his only when the service hears of it, at the close; boxes
/// that it still lists come again.
class PhanthuongHopPopup final : public SinglePopup<PhanthuongHopPopup> {
public:
    static void CreateMultiHop(const List<Shared<PhanThuongHopData>>& boxes);
    /// Shows everything at once where nothing is to be chosen.
    static void Create(const List<Shared<PhanThuongHopData>>& boxes);

    void ChestOpenClick();
    void FastFowardClick();  // four times as fast
    void OnCloseClick();
    void OnBackBtnClick() override { Close(); }  // without telling the service
    void OnAndroidBackBtnTouch() override {}

    void OnDisable() override;
    static void Describe(Class<PhanthuongHopPopup>& c);

    List<Shared<PhanThuong>> ListPTVerify = List<Shared<PhanThuong>>::Empty();  // received so far
    bool isFinish = false;                                                      // all boxes have played

private:
    Routine CoShowAllHop(List<Shared<PhanThuongHopData>> boxes);
    Routine CoShowHop(Shared<PhanThuongHopData> box);
    Routine CoShowAllPT(List<Shared<HopData>> entries);
    Routine ItemFly(Ref<Object> card, Shared<PhanThuong> reward);
    Routine ItemFly2(Ref<Object> card);
    Routine CoShowItemSelect(Shared<HopData> entry);
    void SelectItemClick(const Ref<Object>& card);
    void LoadChest(const std::string& code);
    Ref<Object> MakeCard(const Ref<Object>& sample);
    void ShowInRow(const Ref<Object>& card);
    void FitRow();
    void ShowFullStore();
    void End();

    Ref<Object> TargetScreen;     // where received cards end ...
    Ref<Object> TargetBox;        // ... where they come from ...
    Ref<Object> TargetShowItem;   // ... and where each is shown on its way
    Ref<Object> CenterTarget1;    // where the cards of a choice gather
    Ref<Object> Box3dTargetShow;  // where the open chest stands
    Ref<Object> ItemRoot3D;
    Ref<Object> CardRoot;
    Ref<GridPhanThuong> GridPhanThuong_;  // the received cards
    Ref<Grid> GridCenter;                 // the cards of a choice
    Ref<Object> PTItem;
    Ref<Object> SelectPTItem;
    Ref<Object> ReceiveGrp;  // shown while boxes play
    Ref<Object> Tweensprt;   // shown when all have
    Ref<Object> ChooseRewardLabel;
    Ref<Object> TapToOpenLabel;
    Ref<Label> FullStoreLabel;  // some of the food will find no room

    Ref<ChestAnimation> ChestItem_;
    bool isClick = false;     // the chest has been tapped
    bool isPTSelect = true;   // nothing is to be chosen
    float currTimeScale = 1;  // that the player has asked for
};

}  // namespace rovane

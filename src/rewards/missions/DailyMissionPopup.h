#pragma once

#include "core/List.h"
#include "data/Enums.h"
#include "ui/popups/SinglePopup.h"
#include "ui/tools/SectionWatch.h"

namespace rovane {

class DailyMissionProcessItem;
class Grid;
class Label;
class Slider;
class Sprite;
struct DailyMissionCfg;
struct DailyMissionInfo;
struct PhanThuong;

/// A mission of the day: what is wanted, how far the player has come, and what he gets for it. For a trader
/// he picks here what he gives away.
class DailyMissionPopup final : public SinglePopup<DailyMissionPopup> {
public:
    static void Create(const Shared<DailyMissionInfo>& mission);

    void OnDoneBtnClick();
    void OnDeleteBtnClick();
    void OnGoBtnClick() { Close(); }
    void OnBackBtnClick() override { Close(); }
    void OnProcessItemClick(const Ref<DailyMissionProcessItem>& cell);
    void OnItemSelected(const std::string& id);                  // of a weapon or vehicle; empty: none
    List<std::string> GetIgnoreList(LoaiPhanThuong kind) const;  // picked already

    void OnFrame() override;
    static void Describe(Class<DailyMissionPopup>& c);

private:
    using Entries = List<Shared<PhanThuong>>;

    void SetGUI(const Shared<DailyMissionInfo>& mission);
    void LogView() const;
    void ShowNews();
    void ShowProgress();
    void ShowCount();
    void ShowWait();
    void ShowFound();
    void ShowTrade();
    void ShowDone(bool isDone);
    List<Ref<DailyMissionProcessItem>> ShowProcessCells(int count);
    Routine ArrangeCells();

    Ref<Sprite> NPCSprite;
    Ref<Label> TitleLabel;
    Ref<Label> MoTaLabel;
    Ref<Label> ShortDesLabel;
    Ref<Object> SliderGroup;
    Ref<Label> CountLabel;
    Ref<Slider> CountSlider;
    Ref<Object> ScrollViewGroup;
    Ref<Grid> ItemRootProcess;
    Ref<Object> DMProcessItem;
    Ref<Grid> ItemRootPT;
    Ref<Object> PTItem;
    Ref<Object> NormalGroup;
    Ref<Object> DoneBtn;
    Shared<DailyMissionInfo> mInfo;
    Shared<DailyMissionCfg> mCfg;
    Entries mListItemSelected = Entries::Empty();  // to be handed over
    int mIndexSelect = -1;                         // whose picker is open
    SectionWatch missions{Section::DailyMission};
};

}  // namespace rovane

#pragma once

#include "ui/ScreenManager.h"
#include "ui/tools/SectionWatch.h"

namespace rovane {

class ArenaRightContainer;
class Grid;
class Label;
class Toggle;

/// The tabs of the arena.
ENUM(ArenaScreenEnum, FirstRank = 1, Season = 2, Ranking = 3)

/// The ladder of the arena: what each rank and each season pays, who stands where, and the way into a match.
class ArenaScreen final : public GameScreen {
public:
    static Ref<ArenaScreen> Instance() { return ScreenManager::Find<ArenaScreen>(); }

    ArenaScreenEnum GirdEnum = ArenaScreenEnum::Ranking;  // the open tab

    void firstTimeInit() override;
    void OnActive() override;
    void OnComeBack() override;
    bool ClosePanel() override;  // the rules
    void SetGUI();
    bool CheckFlag(int rank) const;  // its first prize has been taken

    void FirstRewardOnClick() { SelectTab(ArenaScreenEnum::FirstRank); }
    void SeasonRewardOnClick() { SelectTab(ArenaScreenEnum::Season); }
    void RankingOnClick() { SelectTab(ArenaScreenEnum::Ranking); }
    void StartBattleClick();
    void RuleBtn_OnClick();
    void Test() { SetGUI(); }

    void OnFrame() override;
    static void Describe(Class<ArenaScreen>& c);

private:
    void SelectTab(ArenaScreenEnum tab);
    void ShowRanking();
    void ShowRewards(const Ref<Grid>& grid);
    Routine FocusOnRank(Ref<Grid> grid, ArenaScreenEnum tab);
    void ScrollToRank(Grid& grid, ArenaScreenEnum tab);

    Ref<Toggle> FirstTimeBtn;
    Ref<Toggle> SeasonRewardBtn;
    Ref<Toggle> RankingBtn;
    Ref<Object> RuleObj;
    Ref<Label> RuleLabel;
    Ref<Object> MedalObj;
    Ref<ArenaRightContainer> rightContainer;
    Ref<Object> GrpFirstRw;
    Ref<Object> GrpSeason;
    Ref<Object> GrpRanking;
    Ref<Grid> GridLeftContainer;
    Ref<Grid> GridSeason;
    Ref<Grid> GridRanking;
    bool isFocus = false;  // the first prizes, and below the season's, have once been scrolled to his rank
    bool isSeason = false;
    bool isFirtFocus = false;  // one of them still while it was shown
    SectionWatch season{Section::PvpSeason};
};

}  // namespace rovane

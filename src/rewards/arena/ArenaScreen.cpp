/*
 * Shows one of three tabs, which are first prizes by rank, season prizes and the ranking, beside a
 * panel with the player's own season. Opening the screen, choosing a tab and news of the season
 * all lead to SetGUI, which redraws the open tab from the user's data and the rank table. When a
 * prize tab is drawn and its list has not been scrolled yet, a routine moves it to the player's
 * rank; isFocus and isSeason remember this for each list.
 */
#include "rewards/arena/ArenaScreen.h"

#include <algorithm>

#include "core/CodeName.h"
#include "core/Host.h"
#include "core/Texts.h"
#include "data/GameConfig.h"
#include "data/config/RankPVPCfg.h"
#include "data/player/PVPSeasonData.h"
#include "engine/widgets/CenterOnChild.h"
#include "engine/widgets/Grid.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Toggle.h"
#include "profile/Session.h"
#include "profile/UserInfo.h"
#include "rewards/arena/ArenaRightContainer.h"
#include "rewards/arena/RewardArenaItem.h"
#include "rewards/arena/SearchPVPPopup.h"
#include "ui/lists/Cells.h"

namespace rovane {

static const PVPSeasonData& GetOwn() {
    // A player without season data gets this default record, so callers can read fields without a
    // null check. It is static because a reference to it is returned.
    static const PVPSeasonData none;
    const Shared<PVPSeasonData>& own = User().pvpSeasonData;
    return own ? *own : none;
}

void ArenaScreen::firstTimeInit() {
    constexpr int Tabs = 10001;
    for (const Ref<Toggle>& tab : {FirstTimeBtn, SeasonRewardBtn, RankingBtn}) tab->group = Tabs;
}

void ArenaScreen::OnActive() {
    GameScreen::OnActive();
    ScreenManager::ShowGadgets(ScreenManager::NoGadgets);
    SetGUI();
}

void ArenaScreen::OnFrame() {
    if (season.HasNews()) SetGUI();
}

void ArenaScreen::OnComeBack() {
    ScreenManager::setScreen(GAME_SCREEN::BaseMapScreen);
}

bool ArenaScreen::ClosePanel() {
    const bool showsRules = RuleObj->IsActiveSelf();
    // The button handler toggles, so it may be called only while the rules are shown; otherwise it
    // would open them. The result tells the caller whether there was something to close.
    if (showsRules) RuleBtn_OnClick();
    return showsRules;
}

void ArenaScreen::SelectTab(ArenaScreenEnum tab) {
    GirdEnum = tab;
    SetGUI();
}

bool ArenaScreen::CheckFlag(int rank) const {
    return UserInfo::HasFlag(GetOwn().NhanThuongFlag, rank);
}

void ArenaScreen::SetGUI() {
    season.Note();
    GrpFirstRw->SetActive(GirdEnum == ArenaScreenEnum::FirstRank);
    GrpSeason->SetActive(GirdEnum == ArenaScreenEnum::Season);
    GrpRanking->SetActive(GirdEnum == ArenaScreenEnum::Ranking);
    switch (GirdEnum) {
        case ArenaScreenEnum::FirstRank:
            FirstTimeBtn->Set(true, true);
            ShowRewards(GridLeftContainer);
            // isFocus is set only when the delayed routine reaches ScrollToRank. A redraw before
            // that starts a second routine, which finds the flag set and does not scroll again.
            if (!isFocus) Run(FocusOnRank(GridLeftContainer, GirdEnum));
            break;
        case ArenaScreenEnum::Season:
            SeasonRewardBtn->Set(true, true);
            ShowRewards(GridSeason);
            if (!isSeason) Run(FocusOnRank(GridSeason, GirdEnum));
            break;
        case ArenaScreenEnum::Ranking:
            RankingBtn->Set(true, true);
            ShowRanking();
            break;
    }
    const Shared<RankPVPCfg> rank = Single<GameConfig>().GetPvPRankConfig(GetOwn().CurrrentRank);
    // With no table entry for the rank, the side panel and the rules keep their former text; the
    // tab has already been drawn.
    if (!rank) return;
    rightContainer->SetData(GetOwn(), *rank);
    RuleLabel->text = L("GUI_ArenaRulesText"_text, rank->WinPoints, rank->WinInRowPoints, rank->MostWinPoints,
                        rank->DefeatPoints);
}

/// The player first, wherever he stands.
void ArenaScreen::ShowRanking() {
    const UserInfo& user = User();
    List<Shared<PVPSeasonData>> rows = List<Shared<PVPSeasonData>>::Empty();
    // The rows go into a list of their own because they are reordered below, while places are
    // still read from the order in user.BxhPvp.
    rows.AddAll(user.BxhPvp);
    const auto own = std::find_if(rows.begin(), rows.end(), [&user](const Shared<PVPSeasonData>& each) {
        return each->GID == user.GID;
    });
    const bool hasOwn = own != rows.end();
    // Moves the own row to the front and shifts those before it down by one: A, B, own, C becomes
    // own, A, B, C. The own row still shows place 3, its index of 2 in the source list plus one.
    if (hasOwn) std::rotate(rows.begin(), own, own + 1);
    const List<Ref<RewardArenaItem>> cells =
        ShowCells<RewardArenaItem>(&GridRanking->GetObject(), rows.Count());
    for (int i = 0; i < rows.Count(); ++i)
        cells[i]->SetBxHItem(*rows[i], user.BxhPvp.IndexOf(rows[i]) + 1, hasOwn && i == 0);
}

/// One row for each rank, the highest first.
void ArenaScreen::ShowRewards(const Ref<Grid>& grid) {
    const List<Shared<RankPVPCfg>>& ranks = Single<GameConfig>().m_PVPCfg;
    const List<Ref<RewardArenaItem>> cells = ShowCells<RewardArenaItem>(&grid->GetObject(), ranks.Count());
    for (int i = 0; i < ranks.Count(); ++i) {
        // The table runs from the lowest rank up, so it is read backwards: with 10 ranks, row 0
        // shows rank 9.
        const int rank = ranks.Count() - 1 - i;
        const bool isCurrent = rank == GetOwn().CurrrentRank;
        // ScrollToRank finds the row by this name, so it must stay the plain rank number.
        cells[i]->GetObject().name = std::to_string(rank);
        if (grid == GridSeason)
            cells[i]->SetDataSeason(*ranks[rank], isCurrent);
        else
            cells[i]->SetData(*ranks[rank], CheckFlag(rank), isCurrent);
    }
}

// --- the first look at a list of prizes goes to the player's rank

Routine ArenaScreen::FocusOnRank(Ref<Grid> grid, ArenaScreenEnum tab) {
    co_await Seconds(0.1f);
    ScrollToRank(*grid, tab);
    // ScrollToRank switches the centring on to do its work; here it goes off again, also when that
    // method returned early.
    grid->GetObject().Get<CenterOnChild>()->SetEnabled(false);
}

void ArenaScreen::ScrollToRank(Grid& grid, ArenaScreenEnum tab) {
    constexpr int Ends = 3;  // ranks at either end of the list that never stand in the middle
    constexpr float Below = 67;
    // A reference, so setting it below marks the right list as done.
    bool& isDone = tab == ArenaScreenEnum::Season ? isSeason : isFocus;
    if (isDone) return;
    isDone = true;
    const int current = GetOwn().CurrrentRank, ranks = Single<GameConfig>().m_PVPCfg.Count();
    // Keeps the target away from both ends. With 10 ranks, rank 1 becomes 3, rank 5 stays 5 and
    // rank 9 becomes 7; the outer max keeps it from going below 0 when there are fewer than 3
    // ranks.
    const int rank = std::max(0, std::min(std::max(current, Ends), ranks - Ends));
    const bool isNearEnd = current < Ends || rank < current;

    const Ref<CenterOnChild> center = grid.GetObject().Get<CenterOnChild>();
    center->SetEnabled(true);
    center->Recenter();
    const Ref<Object> row = grid.GetObject().FindChild(std::to_string(rank));
    if (GirdEnum != tab || !row) return;
    isFirtFocus = true;
    // For a rank near an end the row is moved for a moment, so that the centring aims 67 units
    // lower than where the row really is.
    if (isNearEnd) row->SetLocalPosition(row->GetLocalPosition() - Vec3(0, Below, 0));
    center->CenterOn(row);
    grid.Reposition();  // the row goes back to its place
}

// --- buttons

void ArenaScreen::StartBattleClick() {
    SearchPVPPopup::Create();
}

void ArenaScreen::RuleBtn_OnClick() {
    const bool wasShown = RuleObj->IsActiveSelf();
    RuleObj->SetActive(!wasShown);
    MedalObj->SetActive(wasShown);
}

void ArenaScreen::Describe(Class<ArenaScreen>& c) {
    c.Base<GameScreen>();
    FIELD(FirstTimeBtn).Needed();
    FIELD(SeasonRewardBtn).Needed();
    FIELD(RankingBtn).Needed();
    FIELD(RuleObj).Needed();
    FIELD(RuleLabel).Needed();
    FIELD(MedalObj).Needed();
    FIELD(rightContainer).Needed();
    FIELD(GrpFirstRw).Needed();
    FIELD(GrpSeason).Needed();
    FIELD(GrpRanking).Needed();
    FIELD(GridLeftContainer).Needed();
    FIELD(GridSeason).Needed();
    FIELD(GridRanking).Needed();
    FIELD(isFirtFocus).ReadOnly();
    METHOD(FirstRewardOnClick);
    METHOD(SeasonRewardOnClick);
    METHOD(RankingOnClick);
    METHOD(StartBattleClick);
    METHOD(RuleBtn_OnClick);
    METHOD(Test);
}
COMPONENT(ArenaScreen);

}  // namespace rovane

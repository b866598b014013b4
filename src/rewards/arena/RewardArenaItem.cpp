/*
 * Fills one row of the arena's lists in one of three forms: the first prize of a rank, its season
 * prize, or a player in the ranking. Each form goes through ShowRank for the two rank sprites and
 * the mark of the current row, then sets its own texts and prize.
 */
#include "rewards/arena/RewardArenaItem.h"

#include "core/Host.h"
#include "data/GameConfig.h"
#include "data/PhanThuong.h"
#include "data/config/RankPVPCfg.h"
#include "data/player/PVPSeasonData.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Sprite.h"
#include "ui/goods/PhanThuongItem.h"
#include "ui/tools/SentText.h"

namespace rovane {

void RewardArenaItem::ShowRank(const std::string& rankName, bool isMarked) {
    rankIcon->spriteName = GameConfig::GetPvPRankIconName(rankName);
    Level->spriteName = GameConfig::GetPvPRankLevelIconName(rankName);
    CurrentLbl->GetObject().SetActive(isMarked);
}

void RewardArenaItem::SetData(const RankPVPCfg& cfg, bool isClaimed, bool isCurrentRank) {
    isCurrent = isCurrentRank;
    ShowRank(cfg.RankName, isCurrentRank);
    rankLabel->text = GameConfig::GetDisplayName(cfg.RankName);
    // Only the first prize of the list is shown; an empty list leaves the item untouched.
    if (!cfg.PhanThuongRank.IsEmpty()) mPhanThuong->Set(cfg.PhanThuongRank.First(), true, false);
    ClaimGrp->SetActive(isClaimed);
}

void RewardArenaItem::SetDataSeason(const RankPVPCfg& cfg, bool isCurrentRank) {
    ShowRank(cfg.RankName, isCurrentRank);
    rankLabel->text = GameConfig::GetDisplayName(cfg.RankName);
    if (!cfg.PhanThuongMua.IsEmpty()) mPhanThuong->Set(cfg.PhanThuongMua.First(), true, false);
    // The season form is given no claimed state, so the mark stays hidden.
    ClaimGrp->SetActive(false);
}

void RewardArenaItem::SetBxHItem(const PVPSeasonData& data, int place, bool isOwn) {
    const Shared<RankPVPCfg> rank = Single<GameConfig>().GetPvPRankConfig(data.CurrrentRank);
    // A rank without a table entry passes an empty name on; place, name and points are still
    // shown.
    ShowRank(rank ? rank->RankName : "", isOwn);
    PlaceLbl->text = std::to_string(place);
    rankLabel->text = GetSentText(data.Name);
    RankPointLbl->text = std::to_string(data.RankPoint) + "RP";
}

void RewardArenaItem::Describe(Class<RewardArenaItem>& c) {
    // Not marked as needed, since ranking rows never touch it; likewise the place and point labels
    // below serve ranking rows alone.
    FIELD(mPhanThuong);
    FIELD(rankIcon).Needed();
    FIELD(rankLabel).Needed();
    FIELD(ClaimGrp);
    FIELD(CurrentLbl).Needed();
    FIELD(Level).Needed();
    FIELD(PlaceLbl);
    FIELD(RankPointLbl);
}
COMPONENT(RewardArenaItem);

}  // namespace rovane

#pragma once

#include "engine/scene/Object.h"

namespace rovane {

class Label;
class PhanThuongItem;
class Sprite;
struct PVPSeasonData;
struct RankPVPCfg;

/// A row of the arena's lists: what a rank or the season pays, or who stands where.
class RewardArenaItem final : public Component {
public:
    void SetData(const RankPVPCfg& cfg, bool isClaimed, bool isCurrentRank);
    void SetDataSeason(const RankPVPCfg& cfg, bool isCurrentRank);
    void SetBxHItem(const PVPSeasonData& data, int place, bool isOwn);
    bool IsCurrent() const { return isCurrent; }

    static void Describe(Class<RewardArenaItem>& c);

private:
    void ShowRank(const std::string& rankName, bool isMarked);

    Ref<PhanThuongItem> mPhanThuong;
    Ref<Sprite> rankIcon;
    Ref<Label> rankLabel;
    Ref<Object> ClaimGrp;
    Ref<Label> CurrentLbl;
    Ref<Sprite> Level;
    Ref<Label> PlaceLbl, RankPointLbl;
    bool isCurrent = false;
};

}  // namespace rovane

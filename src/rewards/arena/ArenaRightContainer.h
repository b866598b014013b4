#pragma once

#include "engine/scene/Object.h"
#include "ui/tools/Ticker.h"

namespace rovane {

class Button;
class Label;
class PVPItem;
class Slider;
struct PVPSeasonData;
struct RankPVPCfg;

/// The arena screen's panel with the player's own season, its clock and the way into a match.
class ArenaRightContainer final : public Component {
public:
    void SetData(const PVPSeasonData& record, const RankPVPCfg& rank);
    void UpdateTime();

    void OnCreate() override;
    void OnFrame() override;
    static void Describe(Class<ArenaRightContainer>& c);

private:
    Ref<Object> StreakObj;
    Ref<Label> StreakLabel;
    Ref<Label> NextWinLabel;  // what the streak is worth
    Ref<PVPItem> pvp_item;
    Ref<Label> RankPointLabel;
    Ref<Slider> RankProgressBar;
    Ref<Label> WinLabel;
    Ref<Label> LossesLabel;
    Ref<Label> WinRateLabel;
    Ref<Label> ProgressBarTitle;
    Ref<Label> TimeArenaLabel;
    Ref<Slider> TimeProgressBar;
    Ref<Button> FightBtn;
    Ticker clock{.passed = 1};
    std::string titleKey;  // while the season lasts
};

}  // namespace rovane

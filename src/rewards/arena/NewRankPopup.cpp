/*
 * Tells the player how an arena battle ended. Create answers the ShowNewRank message, opens the
 * popup and hands the response to Set, which shows one of two groups: the new rank with its icon
 * and name, or a plain win or loss with the points.
 */
#include "rewards/arena/NewRankPopup.h"

#include "core/CodeName.h"
#include "core/Format.h"
#include "core/Host.h"
#include "core/Texts.h"
#include "data/GameConfig.h"
#include "data/config/RankPVPCfg.h"
#include "data/player/PVPSeasonData.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Sprite.h"
#include "profile/UserInfo.h"
#include "profile/messages/BattleMessages.h"
#include "ui/views/Popups.h"

namespace rovane {

ANSWERS(ShowNewRank, &NewRankPopup::Create);

void NewRankPopup::Create(const HTTPResponseEndBattle& response) {
    if (const Ref<NewRankPopup> popup = Open()) popup->Set(response);
}

void NewRankPopup::Set(const HTTPResponseEndBattle& response) {
    NewRankGrp->SetActive(response.Rankup);
    ResultGrp->SetActive(!response.Rankup);
    // A new rank takes precedence; IsWin is not looked at in that case.
    if (response.Rankup) return ShowNewRank(response);
    TitleLabel->text = L(response.IsWin ? "GUI_PVPPopupWin"_text : "GUI_PVPLose"_text);
    // The sign comes from the format: a RankBonus of 25 reads RP+25 after a win and RP-25 after a
    // loss.
    RPLabel->text = Format(response.IsWin ? "RP+{0}" : "RP-{0}", response.RankBonus);
}

void NewRankPopup::ShowNewRank(const HTTPResponseEndBattle& response) {
    TitleLabel->text = L("GUI_PVPRankUp"_text);
    RPRankUpLabel->text = Format("RP+{0}", response.RankBonus);
    // The rank is read from the user info inside the response. If that, its season data or the
    // table entry is missing, title and points are still set and only icon and name stay
    // unchanged.
    const Shared<PVPSeasonData> season = response.uInfo ? response.uInfo->pvpSeasonData : nullptr;
    const Shared<RankPVPCfg> rank =
        season ? Single<GameConfig>().GetPvPRankConfig(season->CurrrentRank) : nullptr;
    if (!rank) return;
    SpriteIcon->spriteName = GameConfig::GetPvPRankIconName(rank->RankName);
    NameLabel->text = GameConfig::GetDisplayName(rank->RankName);
}

void NewRankPopup::Describe(Class<NewRankPopup>& c) {
    c.Base<PopupBase>();
    FIELD(TitleLabel).Needed();
    FIELD(SpriteIcon).Needed();
    FIELD(NameLabel).Needed();
    FIELD(RPRankUpLabel).Needed();
    FIELD(RPLabel).Needed();
    FIELD(NewRankGrp).Needed();
    FIELD(ResultGrp).Needed();
    METHOD(OnCloseClick);
}
COMPONENT(NewRankPopup);

}  // namespace rovane

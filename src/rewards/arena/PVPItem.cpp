/*
 * Shows an arena player as two sprites looked up by rank name, plus a name; the name may be empty,
 * as when the season panel shows only the rank.
 */
#include "rewards/arena/PVPItem.h"

#include "data/GameConfig.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Sprite.h"

namespace rovane {

void PVPItem::Set(const std::string& rankName, const std::string& playerName) {
    AvatarSprt->spriteName = GameConfig::GetPvPRankIconName(rankName);
    LevelSprt->spriteName = GameConfig::GetPvPRankLevelIconName(rankName);
    NameLbl->text = playerName;
}

void PVPItem::Describe(Class<PVPItem>& c) {
    FIELD(AvatarSprt).Needed();
    FIELD(LevelSprt).Needed();
    FIELD(NameLbl).Needed();
}
COMPONENT(PVPItem);

}  // namespace rovane

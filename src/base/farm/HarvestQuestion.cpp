#include "base/farm/HarvestQuestion.h"

#include "core/CodeName.h"
#include "core/Host.h"
#include "core/Texts.h"
#include "data/GameConfig.h"
#include "data/player/CropsInfo.h"
#include "profile/Session.h"
#include "profile/UserInfo.h"
#include "ui/popups/YesNoPopup.h"

namespace rovane {

bool AskBeforeHarvest(const Action& harvest) {
    const Shared<CropsInfo>& crops = User().CropsData;
    const std::int64_t food = crops ? crops->GetFoodCanHavest() : 0, room = User().GetRoomForFood();
    if (food <= room) return false;
    YesNoPopup::Create(
        {.message = L("Mes_HarvestAnyway"_text, GameConfig::GetDisplayName("B_FoodStorage"), room, food),
         .yesAction = harvest});
    return true;
}

}  // namespace rovane

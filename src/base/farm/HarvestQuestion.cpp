/*
 * Turns the store's warning text into a yes-or-no question; no text means no question.
 */
#include "base/farm/HarvestQuestion.h"

#include "core/CodeName.h"
#include "core/Host.h"
#include "data/player/CropsInfo.h"
#include "profile/Session.h"
#include "profile/UserInfo.h"
#include "ui/popups/FullStore.h"
#include "ui/popups/YesNoPopup.h"

namespace rovane {

bool AskBeforeHarvest(const Action& harvest) {
    const Shared<CropsInfo>& crops = User().CropsData;
    // Without crops the amount is 0.
    const std::string full = TellFullStore(crops ? crops->GetFoodCanHavest() : 0, "Mes_RestOfHarvest"_text);
    if (!full.empty()) YesNoPopup::Create({.message = full, .yesAction = harvest});
    // After true the caller must not harvest itself: the yes does it.
    return !full.empty();
}

}  // namespace rovane

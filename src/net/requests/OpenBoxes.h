#pragma once

#include "data/player/GamerData.h"
#include "profile/Session.h"
#include "profile/UserInfo.h"
#include "ui/views/Popups.h"

namespace rovane {

/// Opens the boxes that the player has won, once a reply has been taken over. False: none.
inline bool OpenWonBoxes(const decltype(Popups::OpenBoxes)& open = Popups::OpenBoxes) {
    const Shared<GamerData>& gamer = User().Gamer;
    if (!gamer || gamer->CurrentChestList.IsEmpty()) return false;
    open(gamer->CurrentChestList);
    return true;
}

}  // namespace rovane

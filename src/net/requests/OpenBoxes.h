#pragma once

#include "data/player/GamerData.h"
#include "net/views/Popups.h"
#include "profile/UserInfo.h"
#include "profile/messages/HTTPMessage.h"

namespace rovane {

/// Opens the boxes that the player has won by what the service replies to. False: none.
inline bool OpenWonBoxes(const HTTPResponseBase& reply,
                         const decltype(Popups::OpenBoxes)& open = Popups::OpenBoxes) {
    if (!reply.uInfo || !reply.uInfo->Gamer || reply.uInfo->Gamer->CurrentChestList.IsEmpty()) return false;
    open(reply.uInfo->Gamer->CurrentChestList);
    return true;
}

}  // namespace rovane

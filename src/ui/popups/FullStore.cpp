/*
 * Returns two joined sentences when food exceeds the room: 50 for a room of 30 names the 30, and
 * no room says full.
 */
#include "ui/popups/FullStore.h"

#include "core/CodeName.h"
#include "core/Texts.h"
#include "profile/Session.h"
#include "profile/UserInfo.h"

namespace rovane {

std::string TellFullStore(std::int64_t food, const char* rest) {
    const std::int64_t room = User().GetRoomForFood();
    if (food <= room) return "";
    return (room > 0 ? L("Mes_RoomForFood"_text, room) : L("Mes_StoreIsFull"_text)) + " " + L(rest);
}

}  // namespace rovane

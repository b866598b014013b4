#pragma once

#include "engine/scene/Object.h"

namespace rovane {

struct UserInfo;

/// One of the three bars that lie over the screens and show what the player has. ScreenManager makes, shows
/// and refreshes them.
class Gadget : public Component {
public:
    virtual void UpdateInfo(const Shared<UserInfo>& gInfo, bool isTween) = 0;

    // Of the survivor gadget, whose figures would be drawn through popups.
    virtual void HideSurvivor3D() {}  // a popup opens
    virtual void ShowSurvivor3D() {}  // one has closed; others may still be open

    static void Describe(Class<Gadget>& c);
};

}  // namespace rovane

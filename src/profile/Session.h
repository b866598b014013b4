#pragma once

#include "profile/Effects.h"

namespace rovane {

struct UserInfo;

/// Who plays on this side of the program, and who is told what his actions set off. In the game the player is
/// one object for the whole run, empty before the login; the service puts in whose request it answers.
class Session {
public:
    Session();
    Session(const Session&) = delete;
    Session& operator=(const Session&) = delete;

    Shared<UserInfo> user;  // never none

    Effects& GetEffects() { return *effects; }
    void SetEffects(Effects* told) { effects = told ? told : &silence; }

private:
    Effects silence;
    Effects* effects = &silence;
};

/// The player on this side.
UserInfo& User();

}  // namespace rovane

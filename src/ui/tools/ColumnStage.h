#pragma once

#include "ui/GameScreen.h"

namespace rovane {

/// What the start of the game and the service's replies ask of the screen where the column is put together,
/// which derives from this.
class ColumnStage : public GameScreen {
public:
    virtual bool FirstLoaindScreen() const = 0;  // it has loaded what it shows
    virtual void SetWeaponDataCompleted() = 0;   // the mission may begin
    Ref<Object> Envi3DParent;                    // what the vehicles' stage is put below

    static void Describe(Class<ColumnStage>& c) {
        c.Base<GameScreen>();
        FIELD(Envi3DParent).Needed();
    }
};

}  // namespace rovane

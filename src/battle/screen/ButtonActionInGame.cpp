#include "battle/screen/ButtonActionInGame.h"

#include "engine/widgets/Label.h"
#include "engine/widgets/Sprite.h"

namespace rovane {

void ButtonActionInGame::SetButtonType(TypeAction next) {
    type = next;
    switch (type) {
        case TypeAction::NONE: return;  // keeps its picture
        case TypeAction::BUILD_WALL: spAvaAction->spriteName = "hammer"; return;
        case TypeAction::ITEM_BOMB: spAvaAction->spriteName = "bomb"; return;
        case TypeAction::ITEM_PIPEBOMB: spAvaAction->spriteName = "pipe_bomb"; return;
    }
}

void ButtonActionInGame::Describe(Class<ButtonActionInGame>& c) {
    FIELD(spAvaAction).Needed();
    FIELD(lbCount);
    FIELD(type);
    METHOD(SetButtonType);
}
COMPONENT(ButtonActionInGame);

}  // namespace rovane

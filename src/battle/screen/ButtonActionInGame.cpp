/*
 * Remembers which action a button stands for and gives its sprite the picture that belongs to it.
 */
#include "battle/screen/ButtonActionInGame.h"

#include "core/CodeName.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Sprite.h"

namespace rovane {

void ButtonActionInGame::SetButtonType(TypeAction next) {
    type = next;
    // A new action needs a case here, or the button goes on showing the former picture while type
    // already holds the new value.
    switch (type) {
        case TypeAction::NONE: return;  // keeps its picture
        case TypeAction::BUILD_WALL: spAvaAction->spriteName = "hammer"_sprite; return;
        case TypeAction::ITEM_BOMB: spAvaAction->spriteName = "bomb"_sprite; return;
        case TypeAction::ITEM_PIPEBOMB: spAvaAction->spriteName = "pipe_bomb"_sprite; return;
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

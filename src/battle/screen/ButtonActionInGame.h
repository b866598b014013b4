#pragma once

#include "core/Enum.h"
#include "engine/scene/Object.h"

namespace rovane {

class Label;
class Sprite;

/// A button for something that the column can do, with its picture.
class ButtonActionInGame final : public Component {
public:
    NESTED_ENUM(TypeAction, NONE, BUILD_WALL, ITEM_BOMB, ITEM_PIPEBOMB)

    void SetButtonType(TypeAction next);

    static void Describe(Class<ButtonActionInGame>& c);

private:
    Ref<Sprite> spAvaAction;
    Ref<Label> lbCount;
    TypeAction type = TypeAction::NONE;
};

}  // namespace rovane

#pragma once

#include "core/List.h"
#include "data/Enums.h"
#include "engine/scene/Object.h"

namespace rovane {

class Label;
class Sprite;

/// A small picture and what it means. Template: GUI/Items/HoldItem.
class HoldItem final : public Component {
public:
    Ref<Sprite> IconSprite;
    Ref<Label> Text;

    static void Describe(Class<HoldItem>& c);
};

/// What a weapon does besides its damage, a line for each; the grid holds HoldItems.
void ShowSpecials(const Ref<Object>& grid, const List<ESpecialWeapon>& specials);

}  // namespace rovane

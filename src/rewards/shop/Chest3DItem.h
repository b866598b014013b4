#pragma once

#include "engine/scene/Object.h"

namespace rovane {

class Label;
class Sprite;

/// A chest as a model in a cell. A tap tells what it may hold.
class Chest3DItem final : public Component {
public:
    void Set(const std::string& codeName);
    void OnAvatarClick();

    static void Describe(Class<Chest3DItem>& c);

private:
    Ref<Label> NameLabel;
    Ref<Sprite> RaritySprite;
    Ref<Object> ItemRootChest;
    std::string CodeName;
};

}  // namespace rovane

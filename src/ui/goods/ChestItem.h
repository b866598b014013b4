#pragma once

#include "core/List.h"
#include "engine/scene/Object.h"

namespace rovane {

class Label;
class Sprite;
struct PhanThuong;

/// The cell of a chest. A tap tells what it may hold.
class ChestItem final : public Component {
public:
    void Set(const Shared<PhanThuong>& pt);
    void OnAvatarClick();

    std::string CodeName;

    static void Describe(Class<ChestItem>& c);

private:
    Ref<Sprite> RaritySprite;
    Ref<Sprite> AvatarSprite;
    Ref<Label> NameLabel;
    Ref<Label> CountLabel;
};

}  // namespace rovane

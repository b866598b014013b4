#pragma once

#include "data/Enums.h"
#include "engine/scene/Object.h"

namespace rovane {

class Label;
class Sprite;

/// What a building has just brought in: "+12" and its picture.
class EffectAddResourceItem final : public Component {
public:
    void Set(int value, LoaiPhanThuong kind, const std::string& itemName);
    static void Describe(Class<EffectAddResourceItem>& c);

private:
    Ref<Label> ValueLabel;
    Ref<Sprite> IconSprite;
};

}  // namespace rovane

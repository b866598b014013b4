#pragma once

#include "engine/scene/Object.h"

namespace rovane {

class Label;
class Sprite;
struct VPTTData;

/// One thing in the bag.
class ExampleCell final : public Component {
public:
    void Set(const Shared<VPTTData>& item);
    void OnClick();  // the object's own tap; Describe must name it

    static void Describe(Class<ExampleCell>& c);

private:
    Ref<Sprite> ItemSprite;
    Ref<Label> CountLabel;
    Ref<Label> NameLabel;
    Shared<VPTTData> item;
};

}  // namespace rovane

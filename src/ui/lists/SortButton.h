#pragma once

#include "engine/scene/Object.h"

namespace rovane {

class Sprite;

/// One way to sort a list; the one in force has its background.
class SortButton final : public Component {
public:
    bool IsSelected() const { return isSelected; }
    void SetSelected(bool selected);

    static void Describe(Class<SortButton>& c);

private:
    Ref<Sprite> bkg;
    bool isSelected = false;
};

}  // namespace rovane

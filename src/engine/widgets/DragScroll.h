#pragma once

#include "engine/scene/Object.h"

namespace rovane {

class ScrollView;

/// Makes a cell, or a sheet behind the cells, scroll its view.
class DragScroll final : public Component {
public:
    Ref<ScrollView> scrollView;  // found above on creation unless set; may be changed, or none

    void OnCreate() override;
    void OnDisable() override;
    void OnPress(bool isPressed);
    void OnDrag(Vec2 delta);

    static void Describe(Class<DragScroll>& c);

private:
    Ref<ScrollView> pressed;
};

}  // namespace rovane

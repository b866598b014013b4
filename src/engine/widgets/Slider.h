#pragma once

#include "engine/scene/Event.h"
#include "engine/widgets/Widget.h"

namespace rovane {

/// A bar that shows a share, and can be dragged if `isInteractable`. Alone it draws track and fill itself;
/// `foreground`, `background` and `thumb` are for bars made of other widgets.
class Slider : public Widget {
public:
    float value = 0;            // any float; drawn from 0 to 1, not-a-number as 0
    std::string style = "exp";  // a fill of the theme's bars
    bool isInteractable = false;
    Ref<Widget> foreground;  // resized to the value
    Ref<Widget> background;
    Ref<Widget> thumb;  // moved to the value
    Event<float> onChange;

    void Set(float value, bool silently = false);
    float GetShare() const;  // what is drawn

    void OnCreate() override;
    void OnPress(bool isPressed);
    void OnDrag(Vec2 delta);

    static void Describe(Class<Slider>& c);
};

}  // namespace rovane

#pragma once

#include "engine/scene/Event.h"
#include "engine/widgets/Widget.h"

namespace rovane {

/// A bar that shows a share, and can be dragged if `isInteractable`. It draws track and fill itself, and then
/// is its own `foreground` and `background`; these and `thumb` can be other widgets.
class Slider final : public Widget {
public:
    float value = 0;             // any float; drawn from 0 to 1, not-a-number as 0
    std::string style = "time";  // a fill of the theme's bars: "food", "exp", "time", "hpOurs", "hpZombie"
    bool isInteractable = false;
    Ref<Widget> foreground;  // as wide as the value says
    Ref<Widget> background;
    Ref<Widget> thumb;  // moved to the value
    Event<float> onChange;

    void Set(float value, bool silently = false);
    float GetShare() const;  // what is drawn

    Vec2 GetSize() const override;
    void Draw(Canvas& canvas, const WidgetState& state) const override;
    const Style* GetGround(const WidgetState&) const override;
    const Style& GetStyle() const override;

    void OnCreate() override;
    void OnLateFrame() override;
    void OnPress(bool isPressed);
    void OnDrag(Vec2 delta);

    static void Describe(Class<Slider>& c);

private:
    void TakeFinger();
};

}  // namespace rovane

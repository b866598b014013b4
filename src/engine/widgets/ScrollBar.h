#pragma once

#include "engine/scene/Event.h"
#include "engine/widgets/Widget.h"

namespace rovane {

class ScrollView;

/// Shows which part of a ScrollView's content is in sight, and moves it when dragged. Lies the way in which
/// it is longer; not drawn while all content is in sight.
class ScrollBar final : public Widget {
public:
    Event<> onDragFinished;

    float GetPosition() const { return position; }  // 0 at the start of the content, 1 at its end
    float GetShare() const { return share; }        // of the content that is in sight
    void Show(Ref<ScrollView> view, float position, float share);  // the view tells its bars

    void Draw(Canvas& canvas, const WidgetState& state) const override;

    void OnCreate() override;
    void OnPress(bool isPressed);
    void OnDrag(Vec2 delta);

    static void Describe(Class<ScrollBar>& c);

private:
    float GetThumbLength() const;
    float GetWay() const;  // that the thumb can go

    Ref<ScrollView> view;
    float position = 0;
    float share = 1;
};

}  // namespace rovane

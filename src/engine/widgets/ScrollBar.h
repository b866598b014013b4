#pragma once

#include "engine/scene/Event.h"
#include "engine/widgets/Widget.h"

namespace rovane {

class ScrollView;

/// Shows which part of a ScrollView's content is in sight, and moves it when dragged.
class ScrollBar final : public Widget {
public:
    bool hidesWhenIdle = true;  // fades while nothing moves or all content is in sight
    Event<> onDragFinished;

    float GetPosition() const { return position; }  // 0 at the start of the content, 1 at its end
    float GetShare() const { return share; }        // of the content that is in sight
    void Show(Ref<ScrollView> view, float position, float share);  // the view tells its bars

    void OnCreate() override;
    void OnPress(bool isPressed);
    void OnDrag(Vec2 delta);

    static void Describe(Class<ScrollBar>& c);

private:
    Ref<ScrollView> view;
    float position = 0;
    float share = 1;
};

}  // namespace rovane

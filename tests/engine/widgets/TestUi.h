#pragma once

#include "TestScene.h"
#include "core/Format.h"
#include "engine/input/InputFeed.h"
#include "engine/render/Camera.h"
#include "engine/render/Screen.h"
#include "engine/resources/Resources.h"
#include "engine/widgets/Ui.h"
#include "engine/widgets/UiRoot.h"

namespace rovane {

/// A canvas of 1920 x 1080 with its camera, and a finger. Points are canvas units from the middle.
class TestUi : public TestScene {
public:
    TestUi() {
        Resources::SetFolder("content");  // for the theme
        Screen::SetSize(1920, 1080);
        root = NewObject("UI");
        root->Add<UiRoot>();
        const Ref<Object> eye = NewObject("Camera");
        eye->SetPosition({0, 0, -10});
        const Ref<Camera> camera = eye->Add<Camera>();
        camera->orthographicSize = 1;
        camera->takesTouches = true;
    }

    /// A component on a new object below `parent`, or below the canvas.
    template <class T>
    Ref<T> Make(const std::string& name, Vec2 place = Vec2(0), Ref<Object> parent = nullptr) {
        const Ref<Object> object = NewObject(name, parent ? parent : root);
        object->SetLocalPosition({place.x, place.y, 0});
        return object->Add<T>();
    }
    /// The same with a size.
    template <class T>
    Ref<T> MakeWidget(const std::string& name, Vec2 place, Vec2 size, Ref<Object> parent = nullptr) {
        const Ref<T> widget = Make<T>(name, place, parent);
        widget->width = size.x;
        widget->height = size.y;
        return widget;
    }

    void Press(Vec2 point) {
        InputFeed::Touch(0, ToScreen(point));
        Frame();
    }
    void MoveTo(Vec2 point) { Press(point); }
    void Lift() {
        InputFeed::Lift(0);
        Frame();
    }
    void Tap(Vec2 point) {
        Press(point);
        Lift();
    }
    /// In so many frames; the finger stays down.
    void Drag(Vec2 from, Vec2 to, int frames = 10) {
        Press(from);
        for (int i = 1; i <= frames; ++i) MoveTo(from + (to - from) * (float(i) / float(frames)));
    }
    static Vec2 ToScreen(Vec2 point) { return point + Vec2(960, 540); }

    Ref<Object> root;
};

}  // namespace rovane

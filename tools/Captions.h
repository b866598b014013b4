/*
 * Keeps a list of texts with scene positions and draws them over the picture, projecting each
 * through the camera anew on every Draw. The layer is shown from construction on, so captions may
 * be added at any time before the picture is taken.
 */
#pragma once

#include "engine/render/Camera.h"
#include "engine/render/Canvas.h"
#include "engine/render/CanvasLayer.h"
#include "engine/render/Screen.h"
#include "engine/render/Theme.h"

namespace rovane {

/// Words below places of the scene, for pictures of content.
class Captions final : public CanvasLayer {
public:
    Captions(Ref<Camera> camera, float pixels)
        : camera(camera), pixels(pixels), object(NewObject("captions")) {
        // Comes after the members are set, since GetLayerObject dereferences object.
        ShowLayer();
    }
    void Add(const std::string& text, Vec3 place) { all.push_back({text, place}); }

    const Object& GetLayerObject() const override { return *object; }
    int GetLayerDepth() const override { return 0; }
    void Draw(Canvas& canvas) override {
        const Vec2 screen = Screen::GetSize();
        // Canvas units per picture pixel. With a canvas 1080 high and a picture 2160 high it is
        // 0.5, so 20 pixels become a size of 10.
        const float unit = Screen::GetCanvasSize().y / screen.y;  // the canvas grows with the picture
        for (const Caption& caption : all) {
            TextStyle style;
            style.type = "badge";
            style.size = pixels * unit;
            const TextLayout text = Font::LayOut(caption.text, style);
            // Moves the origin from the screen's corner to its centre before scaling to canvas
            // units.
            const Vec2 at = (Vec2(camera->ToScreen(caption.place)) - screen * 0.5f) * unit;
            canvas.DrawText(text, at - Vec2(text.printed.x * 0.5f, 4), Theme::GetColor("chalk"), 3 * unit,
                            Theme::GetColor("ink"));
        }
    }

private:
    struct Caption {
        std::string text;
        Vec3 place;
    };
    std::vector<Caption> all;
    Ref<Camera> camera;
    float pixels;
    Ref<Object> object;
};

}  // namespace rovane

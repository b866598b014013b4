/*
 * Sets up the plain stage that the sheet tools share and draws their labels centred at projected
 * ground points. Callers place the camera and fill texts before showing the layer.
 */
#include "SheetLabels.h"

#include "engine/render/Canvas.h"
#include "engine/render/Ground.h"
#include "engine/render/Screen.h"
#include "engine/render/Theme.h"

namespace rovane {

SheetLabels::SheetLabels(float height) : camera(NewObject("camera")->Add<Camera>()), height(height) {
    const Ref<Ground> ground = NewObject("ground")->Add<Ground>();
    ground->grass = ground->pebbles = 0;
    ground->fogFrom = 1000;
}

void SheetLabels::Draw(Canvas& canvas) {
    const Vec2 screen = Screen::GetSize();
    const float unit = Screen::GetCanvasSize().y / screen.y;
    TextStyle style;
    style.type = "label";
    // Converts pixels to canvas units; a height of 0 leaves the style's own size.
    if (height > 0) style.size = height * unit;
    for (const auto& [text, foot] : texts) {
        const TextLayout layout = Font::LayOut(text, style);
        // Screen pixels measured from the centre, scaled to the canvas.
        const Vec2 at = (Vec2(camera->ToScreen(foot)) - screen * 0.5f) * unit;
        canvas.DrawText(layout, at - Vec2(layout.printed.x * 0.5f, 4), Theme::GetColor("chalk"), 3 * unit,
                        Theme::GetColor("ink"));
    }
}

}  // namespace rovane

/*
 * Turns a safe area given in shares of the screen into canvas units, as margins for Screen and as
 * a clip region for a panel. The area is static and is read here only in OnCreate, so it has to be
 * set before the panel's object is created.
 */
#include "ui/show/ZabriSafeArea.h"

#include "engine/render/Screen.h"
#include "engine/widgets/Panel.h"

namespace rovane {

Rect ZabriSafeArea::safeArea;

void ZabriSafeArea::SetSafeArea(const Rect& area) {
    safeArea = area;
    const Vec2 canvas = Screen::GetCanvasSize();
    Screen::SetSafeMargins({.left = area.x * canvas.x,
                            .bottom = area.y * canvas.y,
                            .right = (1 - area.XMax()) * canvas.x,
                            .top = (1 - area.YMax()) * canvas.y});
}

void ZabriSafeArea::OnCreate() {
    const Ref<Panel> panel = GetObject().Get<Panel>();
    if (safeArea.height <= 0 || !panel || panel->clipping != Panel::Clipping::None) return;
    Rect area = safeArea;
    if (HeightEscape) {
        area.y = 0;
        area.height = 1;
    }
    const Vec2 canvas = Screen::GetCanvasSize();
    panel->clipping = Panel::Clipping::Constrain;
    // The clip centre counts from the middle: an area from 0.1 to 1 on a canvas 1000 wide gives a
    // centre of 50 and a size of 900.
    panel->baseClip.center = (area.Center() - Vec2(0.5f)) * canvas;
    panel->baseClip.size = Vec2(area.width, area.height) * canvas;
}

void ZabriSafeArea::Describe(Class<ZabriSafeArea>& c) {
    FIELD(HeightEscape);
}
COMPONENT(ZabriSafeArea);

}  // namespace rovane

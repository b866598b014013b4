/*
 * Draws a texture, or a part of it, as a widget, and draws nothing without one.
 */
#include "engine/widgets/TextureView.h"

#include "engine/render/Canvas.h"
#include "engine/render/Texture.h"

namespace rovane {

void TextureView::MakePixelPerfect() {
    if (!texture) return;
    // `uvRect` counts in whole textures: 0.5 of a 256 wide one gives 128, and 2 repeats it over
    // 512.
    width = texture->GetWidth() * uvRect.width;
    height = texture->GetHeight() * uvRect.height;
}

Vec2 TextureView::GetSize() const {
    const Vec2 size = Widget::GetSize();
    if (!texture || (size.x > 0 && size.y > 0)) return size;
    // A side that is not given comes from the whole texture, whatever `uvRect` shows.
    return {size.x > 0 ? size.x : texture->GetWidth(), size.y > 0 ? size.y : texture->GetHeight()};
}

void TextureView::Draw(Canvas& canvas, const WidgetState& state) const {
    if (!texture) return;
    const Rect rect = GetRect();
    ImageLook look;
    look.tint = color;
    look.isGrey = state.isOff;
    canvas.DrawTexture(*texture, rect.Center(), {rect.width, rect.height}, look, uvRect);
}

void TextureView::Describe(Class<TextureView>& c) {
    c.Base<Widget>();
    FIELD(texture);
    FIELD(uvRect);
}
COMPONENT(TextureView);

}  // namespace rovane

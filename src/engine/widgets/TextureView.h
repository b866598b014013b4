#pragma once

#include "engine/resources/Asset.h"
#include "engine/widgets/Widget.h"

namespace rovane {

class Texture;

/// A whole texture, or the part `uvRect` of it: from the bottom left, repeated beyond 0 to 1.
class TextureView final : public Widget {
public:
    Asset<Texture> texture;
    Rect uvRect{0, 0, 1, 1};

    void MakePixelPerfect();

    Vec2 GetSize() const override;
    void Draw(Canvas& canvas, const WidgetState& state) const override;
    const Style* GetGround(const WidgetState&) const override {
        return nullptr;
    }  // text on it needs an outline

    static void Describe(Class<TextureView>& c);
};

}  // namespace rovane

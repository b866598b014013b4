#pragma once

#include <array>
#include <cstddef>
#include <memory>
#include <vector>

#include "engine/render/Canvas.h"
#include "engine/render/gl/GlyphCache.h"

namespace rovane {

/// Gathers flat things and sends them out in few batches. One thing joins an earlier batch of its kind when
/// nothing between them covers its place: so a screen of a thousand cells takes a handful of draws.
class CanvasPainter {
public:
    CanvasPainter();
    /// Gathers for itself, but draws with the same tools.
    explicit CanvasPainter(const CanvasPainter& other) : tools(other.tools) {}
    ~CanvasPainter();

    void AddBox(const CanvasFrame& frame, const BoxStyle& style, Color tint);
    struct Picture {
        GLuint texture = 0;
        Rect uv{0, 0, 1, 1};
        Vec2 tiles{1, 1};  // how often that part of the texture repeats ...
        Vec2 shift{0, 0};  // ... and where in it the first one begins
        Color tint;
        ImageLook::Fill direction = ImageLook::Fill::Whole;
        float fill = 1;  // below 0: from the other end
        bool isGrey = false;
    };
    void AddPicture(const CanvasFrame& frame, const Picture& picture);
    void AddText(const CanvasFrame& frame, const TextLayout& text, Vec2 corner, Color tint, float alpha,
                 float outline, Color outlineColor, int shownBytes);

    /// Where all goes until the next call; sends out what was meant for the last one.
    void Begin(const gl::Target& target);
    void Flush();
    Vec2 GetSize() const { return size; }

    GlyphCache glyphs;

private:
    enum class Kind { Box, Picture, Letters };
    struct Batch {
        Kind kind = Kind::Box;
        GLuint texture = 0;
        std::vector<std::byte> quads;
        std::array<std::uint32_t, 20> cover{};  // the tiles of the picture that it touches
    };
    struct Tools;

    /// The letters of a text, as large as they come onto the frame.
    struct Letters {
        Letters(const CanvasFrame& frame, const TextLayout& text);
        GlyphCache::Key key;
        float unit;    // canvas units for one pixel of a letter's picture
        bool isExact;  // pixel by pixel; others are stretched a little from the nearest size
    };
    void AddLetter(const CanvasFrame& frame, Letters letters, std::uint32_t glyph, Vec2 at, Color color);
    const GlyphCache::Picture* FindLetter(const GlyphCache::Key& key);

    void Add(Kind kind, GLuint texture, const CanvasFrame& frame, Vec2 margin, const void* quad,
             std::size_t bytes);

    std::vector<Batch> batches;
    std::size_t used = 0;
    const gl::Target* target = nullptr;
    Vec2 size{1};
    std::shared_ptr<Tools> tools;
};

}  // namespace rovane

/*
 * Gathers the boxes, pictures and letters of a canvas as quads and draws them in few calls. Begin
 * sets the target; AddBox, AddPicture and AddText turn a CanvasFrame into the data of quads, and
 * Add drops what is clipped away and puts the rest into a batch of the same kind and texture.
 * Flush draws the batches in order and must follow the last addition. Begin flushes what belongs
 * to the former target, and a full glyph cache flushes before it is cleared.
 */
#include "engine/render/gl/CanvasPainter.h"

#include <algorithm>
#include <cmath>

#include "engine/render/gl/CanvasShaders.h"
#include "engine/render/gl/WorldPainter.h"

namespace rovane {

using namespace shaders;

namespace {

// The common head of both quads. Tools gives its offsets as plain numbers, 0, 16, 32 and 48, so a
// change of order or size here must be repeated there and in the shaders.
struct QuadPlace {
    glm::vec4 axes;
    glm::vec4 middleHalf;
    glm::vec4 clip;
    float softness;
};
struct BoxQuad {
    QuadPlace place;
    glm::vec4 sizes, depths, lines;
    float pixel;
    // In the order of the list in AddBox. The shadow is entry 5, which is written a second time
    // there.
    std::uint32_t colors[8];
};
// Serves letters as well, which leave the last two members at 0.
struct PictureQuad {
    QuadPlace place;
    glm::vec4 uv;
    std::uint32_t color;
    glm::vec4 fillTiles;
    glm::vec3 greyShift;
};

// A coarse grid over the target, by which Add sees whether quads may overlap. 32 columns make a
// row fit the bits of one number.
constexpr int Columns = 32, Rows = 20;

}  // namespace

// What lives in the drawing context: programs, one shared unit square, and a buffer and an array
// for each of the two layouts.
struct CanvasPainter::Tools {
    gl::Program box{"canvas box", QuadText, BoxVertex, BoxFragment};
    gl::Program picture{"canvas picture", QuadText, PictureVertex, PictureFragment};
    gl::Program letters{"canvas letters", QuadText, LetterVertex, LetterFragment};
    GLuint corners = 0, boxes = 0, pictures = 0;  // buffers
    GLuint boxArray = 0, pictureArray = 0;

    Tools() {
        const float quad[] = {-0.5f, -0.5f, 0.5f, -0.5f, -0.5f, 0.5f, 0.5f, 0.5f};
        glGenBuffers(1, &corners);
        glBindBuffer(GL_ARRAY_BUFFER, corners);
        glBufferData(GL_ARRAY_BUFFER, sizeof quad, quad, GL_STATIC_DRAW);
        // Leaves the new array and its buffer of quads bound, and the attribute calls after it
        // rely on that.
        const auto makeArray = [&](GLuint& array, GLuint& buffer) {
            glGenVertexArrays(1, &array);
            glBindVertexArray(array);
            glBindBuffer(GL_ARRAY_BUFFER, corners);
            gl::SetAttributes(0, sizeof(Vec2), {{2, GL_FLOAT, 0}}, false);
            glGenBuffers(1, &buffer);
            glBindBuffer(GL_ARRAY_BUFFER, buffer);
        };
        makeArray(boxArray, boxes);
        gl::SetAttributes(1, sizeof(BoxQuad),
                          {{4, GL_FLOAT, 0},
                           {4, GL_FLOAT, 16},
                           {4, GL_FLOAT, 32},
                           {1, GL_FLOAT, 48},
                           {4, GL_FLOAT, offsetof(BoxQuad, sizes)},
                           {4, GL_FLOAT, offsetof(BoxQuad, depths)},
                           {4, GL_FLOAT, offsetof(BoxQuad, lines)},
                           {1, GL_FLOAT, offsetof(BoxQuad, pixel)}},
                          true);
        // The eight colours go in as two groups of four integers, at 9 and 10 behind the
        // attributes above. As floats, which hold 24 bits exactly, packed colours would lose some
        // of their 32.
        for (GLuint i = 0; i < 2; ++i) {
            glEnableVertexAttribArray(9 + i);
            glVertexAttribIPointer(9 + i, 4, GL_UNSIGNED_INT, sizeof(BoxQuad),
                                   reinterpret_cast<const void*>(offsetof(BoxQuad, colors) + 16 * i));
            glVertexAttribDivisor(9 + i, 1);
        }
        makeArray(pictureArray, pictures);
        gl::SetAttributes(1, sizeof(PictureQuad),
                          {{4, GL_FLOAT, 0},
                           {4, GL_FLOAT, 16},
                           {4, GL_FLOAT, 32},
                           {1, GL_FLOAT, 48},
                           {4, GL_FLOAT, offsetof(PictureQuad, uv)},
                           {4, GL_UNSIGNED_BYTE, offsetof(PictureQuad, color), true},
                           {4, GL_FLOAT, offsetof(PictureQuad, fillTiles)},
                           {3, GL_FLOAT, offsetof(PictureQuad, greyShift)}},
                          true);
    }
};

CanvasPainter::CanvasPainter() {
    // Must come first, as the tools create their programs and buffers at once.
    gl::EnsureContext();
    tools = std::make_shared<Tools>();
}

CanvasPainter::~CanvasPainter() = default;

void CanvasPainter::Begin(const gl::Target& next) {
    // What has been gathered was measured for the former target and has to be drawn there. The new
    // one is kept by address, so it must live until its last Flush.
    Flush();
    target = &next;
    size = Vec2(next.GetWidth(), next.GetHeight());
}

void CanvasPainter::Add(Kind kind, GLuint texture, const CanvasFrame& frame, Vec2 margin, const void* quad,
                        std::size_t bytes) {
    const Vec2 middle = frame.place * frame.centre, half = frame.size * 0.5f + margin;
    // Half the upright box around the quad, which may be turned. A square with a half side of 10,
    // turned by 45 degrees, reaches 14.1 each way.
    const Vec2 reach = glm::abs(frame.place.x) * half.x + glm::abs(frame.place.y) * half.y;
    const Vec2 low = glm::max(middle - reach, Vec2(frame.clip.x, frame.clip.y));
    const Vec2 high = glm::min(middle + reach, Vec2(frame.clip.XMax(), frame.clip.YMax()));
    // Nothing is left inside the clip. Written as a negation, the test also turns away coordinates
    // that are not numbers.
    if (!(low.x < high.x && low.y < high.y)) return;

    std::array<std::uint32_t, Rows> cover{};
    // The right border itself would be column 32, and parts may lie outside the target; both count
    // as the outermost cell.
    const auto column = [&](float x) { return std::clamp(int(x / size.x * Columns), 0, Columns - 1); };
    const auto row = [&](float y) { return std::clamp(int(y / size.y * Rows), 0, Rows - 1); };
    // One bit for each column that is touched: columns 3 to 5 give 0x3f and, without the lowest
    // three bits, 0x38.
    const std::uint32_t bits = (~0u >> (31 - column(high.x))) & (~0u << column(low.x));
    for (int i = row(low.y); i <= row(high.y); ++i) cover[std::size_t(i)] = bits;

    // Looks from the newest batch backwards for one that can take the quad. Batches passed over
    // are drawn after that one, so none of them may share a cell with the quad, or it would end up
    // beneath what it should cover. The limit keeps the search short when there are many batches.
    constexpr std::size_t LookBack = 24;
    Batch* goal = nullptr;
    for (std::size_t i = used; i > 0 && i + LookBack > used; --i) {
        Batch& batch = batches[i - 1];
        // Tested before the overlap, because quads within a batch keep their order and may lie on
        // one another.
        if (batch.kind == kind && batch.texture == texture) {
            goal = &batch;
            break;
        }
        bool isCovered = false;
        // Cells are larger than the quads in them may be, so this can report an overlap where
        // there is none. That costs a further batch but never the right order.
        for (std::size_t k = 0; k < Rows; ++k) isCovered |= (batch.cover[k] & cover[k]) != 0;
        if (isCovered) break;
    }
    if (!goal) {
        // Batches from before the last Flush are taken again, so their quads keep the memory they
        // have.
        if (used == batches.size()) batches.emplace_back();
        goal = &batches[used++];
        goal->kind = kind;
        goal->texture = texture;
        goal->quads.clear();
        goal->cover = {};
    }
    // The batch must cover the new quad too, or later quads could slip past it.
    for (std::size_t k = 0; k < Rows; ++k) goal->cover[k] |= cover[k];
    const auto* start = static_cast<const std::byte*>(quad);
    goal->quads.insert(goal->quads.end(), start, start + bytes);
}

// The margin has to be the one that Add gets, or quads would be clipped by another size than they
// are drawn with.
static QuadPlace PlaceOf(const CanvasFrame& frame, Vec2 margin) {
    const Vec2 middle = frame.place * frame.centre, whole = frame.size + margin * 2.f;
    return {{frame.place.x.x, frame.place.x.y, frame.place.y.x, frame.place.y.y},
            {middle.x, middle.y, whole.x, whole.y},
            {frame.clip.x, frame.clip.y, frame.clip.XMax(), frame.clip.YMax()},
            frame.softness};
}

static std::uint32_t Tinted(const Color& color, const Color& tint) {
    return PackColor({color.r * tint.r, color.g * tint.g, color.b * tint.b, color.a * tint.a});
}

void CanvasPainter::AddBox(const CanvasFrame& frame, const BoxStyle& style, Color tint) {
    // Pixels for one unit of the frame, measured along its y axis. At a scale of 2 a pixel is half
    // a unit; a scale of 0 would divide by zero.
    const float scale = glm::length(frame.place.y);
    if (scale <= 0) return;
    const float pixel = 1 / scale;
    // A radius beyond half the shorter side would make the round corners overlap.
    float shorter = std::min(frame.size.x, frame.size.y) * 0.5f, radius = std::min(style.radius, shorter);
    if (style.shape == BoxStyle::Shape::Circle) radius = shorter;
    Vec2 size = frame.size;
    const bool isDiamond = style.shape == BoxStyle::Shape::Diamond;
    if (isDiamond) {  // its tips, rounded, reach the borders
        // Sides of the square that, stood on its tip, fills the frame. For 100 by 100 and a radius
        // of 10 that is 40 * 1.41421 + 20 = 76.6. Holding the radius below the half side leaves
        // some of the square between its corners.
        radius = std::min(radius, shorter * 0.9f);
        size = (frame.size * 0.5f - radius) * 1.41421f + 2 * radius;
    }
    // Just a negative inset puts the ring outside the box: -4 needs 4 units more.
    const float ringOut = style.ring.a > 0 ? std::max(-style.ringInset, 0.f) : 0;
    // Room for the shadow on all sides alike: a blur of 20 and a shift of 6 need 16.
    const float shade = style.shadow.a > 0 ? style.shadowBlur * 0.5f + std::abs(style.shadowY) : 0;
    // Shadow and ring may share the same room, so the larger one decides, with one pixel on top.
    const Vec2 margin(std::max({shade, ringOut, 0.f}) + pixel);

    // The box cannot sink deeper than its lip is high, and a stripe is at least 1 wide even where
    // the style has none.
    BoxQuad quad{PlaceOf(frame, margin),
                 {size.x, size.y, radius, style.edge},
                 {style.lip, std::min(style.sink, style.lip), style.shadowY, style.shadowBlur},
                 {style.ringWidth, style.ringInset, std::max(style.stripeWidth, 1.f), isDiamond},
                 pixel,
                 {}};
    const Color colors[] = {style.top,   style.bottom, style.edgeColor, style.lipColor,
                            style.shine, style.shadow, style.ring,      style.stripe};
    for (int i = 0; i < 8; ++i) quad.colors[i] = Tinted(colors[i], tint);
    // A shadow stays dark whatever the tint.
    quad.colors[5] = Tinted(style.shadow, {1, 1, 1, tint.a});
    Add(Kind::Box, 0, frame, margin, &quad, sizeof quad);
}

void CanvasPainter::AddPicture(const CanvasFrame& frame, const Picture& picture) {
    if (!picture.texture) return;
    const PictureQuad quad{PlaceOf(frame, Vec2(0)),
                           {picture.uv.x, picture.uv.y, picture.uv.width, picture.uv.height},
                           PackColor(picture.tint),
                           {float(picture.direction), picture.fill, picture.tiles.x, picture.tiles.y},
                           {picture.isGrey ? 1.f : 0.f, picture.shift.x, picture.shift.y}};
    Add(Kind::Picture, picture.texture, frame, Vec2(0), &quad, sizeof quad);
}

// Chooses the size at which glyphs are taken from the cache, in quarters of a pixel. Text of size
// 20 at a scale of 1.5 takes 120 quarters, which is 30 pixels; the unit, 0.67, leads from pixels
// of the cache back to units of the frame.
CanvasPainter::Letters::Letters(const CanvasFrame& frame, const TextLayout& text) {
    const float scale = glm::length(frame.place.y);
    const bool isUpright =
        frame.place.x.y == 0 && frame.place.y.x == 0 && frame.place.x.x > 0 && frame.place.y.y > 0;
    float quarters = std::round(text.size * scale * 4);
    // Turned or moving text takes few sizes.
    const float coarse = quarters < 96 ? 2.f : quarters < 192 ? 4.f : quarters < 384 ? 8.f : 16.f;
    // Rounding to steps spares the cache a new set of glyphs for each moment of a turn: 130
    // quarters become 132.
    if (!isUpright) quarters = std::max(std::round(quarters / coarse) * coarse, 4.f);
    key.font = std::uint8_t(text.font);
    // AddText lets through heights from 1 to 900 pixels, so this lies between 4 and 3600 and fits.
    key.quarterSize = std::uint16_t(quarters);
    unit = text.size * 4 / quarters;
    const bool isSqueezed = std::abs(frame.place.x.x - scale) > 0.01f * scale;
    // Exact letters are copied pixel by pixel. This needs text that is neither turned nor squeezed
    // and whose size is within 2 percent of the cached one.
    isExact = isUpright && !isSqueezed && std::abs(unit * scale - 1) < 0.02f;
}

/// Makes room when the cache is full.
const GlyphCache::Picture* CanvasPainter::FindLetter(const GlyphCache::Key& key) {
    if (const GlyphCache::Picture* const picture = glyphs.Find(key)) return picture;
    // Quads already gathered point at places in the cache's texture, so they must be drawn before
    // other glyphs take those places.
    Flush();
    glyphs.Clear();
    return glyphs.Find(key);
}

// Takes the letters by value, since the glyph and its shift are written into the key.
void CanvasPainter::AddLetter(const CanvasFrame& frame, Letters letters, std::uint32_t glyph, Vec2 at,
                              Color color) {
    GlyphCache::Key& key = letters.key;
    key.glyph = glyph;
    CanvasFrame letter = frame;
    Vec2& pen = letter.place.origin;
    // From here on the frame's origin is the pen of this glyph, in pixels of the target.
    pen = frame.place * at;
    if (letters.isExact) {
        // Below 40 pixels a letter can stand at quarters of a pixel, which keeps the spacing even.
        // A pen at 10.3 becomes 10.25: whole pixel 10 and a picture shifted by 1 quarter. Larger
        // ones go to whole pixels.
        const float x = key.quarterSize < 160 ? std::floor(pen.x * 4 + 0.5f) / 4 : std::round(pen.x);
        pen = Vec2(std::floor(x), std::round(pen.y));
        key.shift = std::uint8_t((x - pen.x) * 4);
        // The cached picture has its final size already, so the frame's scale must not act again.
        letter.place.x = Vec2(1, 0);
        letter.place.y = Vec2(0, 1);
    } else {
        letter.place.x *= letters.unit;
        letter.place.y *= letters.unit;
    }
    const GlyphCache::Picture* const picture = FindLetter(key);
    // Blanks have no picture to draw.
    if (!picture || picture->size.x == 0) return;
    letter.size = picture->size;
    letter.centre = picture->offset + picture->size * 0.5f;
    const Vec2 whole(GlyphCache::Width, GlyphCache::Height);
    const Vec2 from = picture->texel / whole, part = picture->size / whole;
    const PictureQuad quad{
        PlaceOf(letter, Vec2(0)), {from.x, from.y, part.x, part.y}, PackColor(color), {}, {}};
    Add(Kind::Letters, glyphs.GetTexture(), letter, Vec2(0), &quad, sizeof quad);
}

// Draws all outlines, then all letters, then the strikes, so that no outline covers the letter
// beside it.
void CanvasPainter::AddText(const CanvasFrame& frame, const TextLayout& text, Vec2 corner, Color tint,
                            float alpha, float outline, Color outlineColor, int shownBytes) {
    const float height = text.size * glm::length(frame.place.y);
    if (height < 1 || height > 900) return;
    const Letters letters(frame, text);
    // A glyph shows once the count reaches its end in the text: one that ends at 5 shows with 5
    // bytes but not with 4. A negative count shows everything.
    const auto isShown = [&](int end) { return shownBytes < 0 || end <= shownBytes; };
    const auto colorOf = [&](const Color& own, bool ignoresTint) {
        const Color by = ignoresTint ? Color{1, 1, 1, 1} : tint;
        return Color{own.r * by.r, own.g * by.g, own.b * by.b, own.a * by.a * alpha};
    };
    if (outline > 0) {
        Letters outlined = letters;
        // From units of the frame to quarters of a pixel: an outline of 2 at a unit of 0.67 gives
        // 12, or 3 pixels. The limits keep it visible and within one byte.
        outlined.key.quarterOutline = std::uint8_t(std::clamp(outline / letters.unit * 4, 1.f, 255.f));
        // Takes the tint's alpha but not its colours, so the outline fades with the text and keeps
        // its own hue.
        const Color ink{outlineColor.r, outlineColor.g, outlineColor.b, outlineColor.a * tint.a * alpha};
        for (const TextLayout::Glyph& glyph : text.glyphs)
            if (isShown(glyph.end)) AddLetter(frame, outlined, glyph.index, corner + glyph.at, ink);
    }
    for (const TextLayout::Glyph& glyph : text.glyphs)
        if (isShown(glyph.end))
            AddLetter(frame, letters, glyph.index, corner + glyph.at,
                      colorOf(glyph.color, glyph.ignoresTint));
    for (const TextLayout::Strike& strike : text.strikes) {
        if (!isShown(strike.end)) continue;
        CanvasFrame line = frame;
        // A strike is a thin box, 9 percent of the text's size, with its middle at the height of
        // the strike's start. Its colour already holds tint and alpha.
        line.size = Vec2(strike.length, text.size * 0.09f);
        line.centre = corner + strike.from + Vec2(strike.length * 0.5f, 0);
        const Color color = colorOf(strike.color, strike.ignoresTint);
        AddBox(line, BoxStyle{.top = color, .bottom = color}, Color());
    }
}

void CanvasPainter::Flush() {
    // With nothing gathered the target is not touched, which the first Begin needs, as it comes
    // here before it has set one.
    if (!used) return;
    target->Bind();
    // Other drawing may have left these states different. Without a depth test the order of the
    // batches alone decides what lies on top.
    glDisable(GL_DEPTH_TEST);
    glDisable(GL_CULL_FACE);
    glDisable(GL_SCISSOR_TEST);
    glEnable(GL_BLEND);
    // Fits colours that are already multiplied by their alpha, as the pixels of a Texture are.
    glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
    glActiveTexture(GL_TEXTURE0);
    for (std::size_t i = 0; i < used; ++i) {
        const Batch& batch = batches[i];
        const bool isBox = batch.kind == Kind::Box;
        const gl::Program& program = isBox                         ? tools->box
                                     : batch.kind == Kind::Letters ? tools->letters
                                                                   : tools->picture;
        program.Use();
        glUniform2f(program.Find("screen"), size.x, size.y);
        glBindTexture(GL_TEXTURE_2D, batch.texture);
        glBindVertexArray(isBox ? tools->boxArray : tools->pictureArray);
        glBindBuffer(GL_ARRAY_BUFFER, isBox ? tools->boxes : tools->pictures);
        // Replaces the whole store for each batch, so the driver need not wait for draws that
        // still read the former one.
        glBufferData(GL_ARRAY_BUFFER, GLsizeiptr(batch.quads.size()), batch.quads.data(), GL_STREAM_DRAW);
        const std::size_t bytes = isBox ? sizeof(BoxQuad) : sizeof(PictureQuad);
        gl::DrawSquares(int(batch.quads.size() / bytes));
    }
    // The batches stay in the list for Add to use again; only their count goes back.
    used = 0;
}

}  // namespace rovane

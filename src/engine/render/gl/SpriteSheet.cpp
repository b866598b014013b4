/*
 * Turns sprites into a texture and a rectangle in it, making a picture when it is first asked for.
 * Models are rendered and read back, emoji and digits come from FreeType, and these get an ink
 * rim, perhaps a badge, and a place on a shared page. Sprites that are textures already keep their
 * own. Work passes from Find to Make to Put, and two maps remember the results, by id and by
 * content. The pointers handed out lead into the second map, from which nothing is removed.
 * Drawing needs a current OpenGL context.
 */
#include "engine/render/gl/SpriteSheet.h"

#include <ft2build.h>
#include FT_FREETYPE_H

#include <algorithm>
#include <cmath>
#include <glm/common.hpp>
#include <glm/gtc/matrix_transform.hpp>

#include "core/TextTools.h"
#include "engine/render/Atlas.h"
#include "engine/render/FontFaces.h"
#include "engine/render/Theme.h"
#include "engine/render/gl/PlaceModel.h"
#include "engine/render/gl/TextureHandle.h"
#include "engine/render/gl/WorldLight.h"
#include "engine/render/gl/WorldPainter.h"
#include "engine/resources/Resources.h"

namespace rovane {

/// A small picture in the making: premultiplied, the lowest row first.
struct Pixels {
    int width = 0, height = 0;
    std::vector<std::uint8_t> bytes;

    Pixels() = default;
    Pixels(int width, int height) : width(width), height(height), bytes(std::size_t(width * height * 4)) {}
    std::uint8_t* At(int x, int y) { return bytes.data() + 4 * (y * width + x); }
    const std::uint8_t* At(int x, int y) const { return bytes.data() + 4 * (y * width + x); }

    void LayOver(const std::uint8_t* color, int x, int y) {
        if (x < 0 || y < 0 || x >= width || y >= height) return;
        std::uint8_t* below = At(x, y);
        // Both colours are premultiplied, so a channel no greater than its alpha cannot overflow:
        // 100 with alpha 128 over 200 gives 100 + 200 * 127 / 255 = 199.
        for (int i = 0; i < 4; ++i) below[i] = std::uint8_t(color[i] + below[i] * (255 - color[3]) / 255);
    }
    void LayOver(const Pixels& other, int left, int bottom) {
        for (int y = 0; y < other.height; ++y)
            for (int x = 0; x < other.width; ++x) LayOver(other.At(x, y), left + x, bottom + y);
    }
};

namespace {

constexpr int PageSize = 1024;
constexpr int Levels = 4;                  // full size to an eighth
constexpr int Raster = 1 << (Levels - 1);  // pictures start at whole pixels of the smallest

/// Grows the outline by so many pixels and fills that with ink: what holds all stickers together.
Pixels Outlined(const Pixels& inner, int rim, Color ink) {
    // Gives a pixel the strongest alpha that the brush finds around it, so soft edges stay soft. A
    // border of rim pixels is enough, as reach does not exceed rim.
    Pixels result(inner.width + 2 * rim, inner.height + 2 * rim);
    const int width = result.width, height = result.height;
    const auto at = [&](std::vector<std::uint8_t>& grid, int x, int y) -> std::uint8_t& {
        return grid[std::size_t(y * width + x)];
    };
    std::vector<std::uint8_t> alpha(std::size_t(width * height)), grown(alpha.size()), wide(alpha.size());
    for (int y = 0; y < inner.height; ++y)
        for (int x = 0; x < inner.width; ++x) at(alpha, x + rim, y + rim) = inner.At(x, y)[3];

    // Each row of the round brush in turn: as wide as the circle is there.
    int before = -1;
    for (int dy = rim; dy >= 0; --dy) {
        // For a rim of 5, dy from 5 down to 0 reaches 2, 3, 4, 5, 5 and 5 pixels, so wide is
        // worked out four times, not six. Without the extra rim under the root, the outermost row
        // would be a single pixel.
        const int reach = int(std::sqrt(float(rim * rim + rim - dy * dy)));
        if (reach != before) {
            for (int y = 0; y < height; ++y) {
                for (int x = 0; x < width; ++x) {
                    std::uint8_t most = 0;
                    for (int i = std::max(x - reach, 0); i <= std::min(x + reach, width - 1); ++i)
                        most = std::max(most, at(alpha, i, y));
                    at(wide, x, y) = most;
                }
            }
            before = reach;
        }
        for (int y = 0; y < height; ++y)
            for (const int from : {y - dy, y + dy})
                if (from >= 0 && from < height)
                    for (int x = 0; x < width; ++x)
                        at(grown, x, y) = std::max(at(grown, x, y), at(wide, x, from));
    }
    for (int i = 0; i < width * height; ++i) {
        const float share = grown[std::size_t(i)];
        std::uint8_t* out = &result.bytes[std::size_t(i) * 4];
        out[0] = std::uint8_t(ink.r * share);
        out[1] = std::uint8_t(ink.g * share);
        out[2] = std::uint8_t(ink.b * share);
        out[3] = std::uint8_t(share);
    }
    result.LayOver(inner, rim, rim);
    return result;
}

Pixels Halved(const Pixels& full) {
    // Averages blocks of two by two, rounded to the nearest: 10, 11, 11 and 11 give 45 / 4 = 11.
    // Premultiplied colours need no weighting by alpha.
    Pixels half(std::max(full.width / 2, 1), std::max(full.height / 2, 1));
    for (int y = 0; y < half.height; ++y)
        for (int x = 0; x < half.width; ++x)
            for (int i = 0; i < 4; ++i)
                half.At(x, y)[i] =
                    std::uint8_t((full.At(2 * x, 2 * y)[i] + full.At(2 * x + 1, 2 * y)[i] +
                                  full.At(2 * x, 2 * y + 1)[i] + full.At(2 * x + 1, 2 * y + 1)[i] + 2) /
                                 4);
    return half;
}

/// One letter of the colour emoji font; it has a single size.
Pixels DrawEmoji(std::string_view letter) {
    const FT_Face face = GetFont(FindFont("NotoColorEmoji")).face;
    if (!face || face->num_fixed_sizes < 1) return {};
    FT_Select_Size(face, 0);
    if (FT_Load_Char(face, TakeLetter(letter), FT_LOAD_COLOR | FT_LOAD_RENDER) != 0) return {};
    const FT_Bitmap& bitmap = face->glyph->bitmap;
    if (bitmap.pixel_mode != FT_PIXEL_MODE_BGRA) return {};
    Pixels pixels(int(bitmap.width), int(bitmap.rows));
    for (int y = 0; y < pixels.height; ++y) {
        // FreeType has the top row first and blue before red, already premultiplied. Pixels wants
        // the lowest row first.
        const std::uint8_t* row = bitmap.buffer + (pixels.height - 1 - y) * bitmap.pitch;
        for (int x = 0; x < pixels.width; ++x) {
            std::uint8_t* out = pixels.At(x, y);
            out[0] = row[4 * x + 2];
            out[1] = row[4 * x + 1];
            out[2] = row[4 * x];
            out[3] = row[4 * x + 3];
        }
    }
    return pixels;
}

/// Digits in the theme's badge type.
Pixels DrawDigits(std::string_view digits, int size, Color color) {
    const FT_Face face = GetFont(FindFont(Theme::GetText("type.badge.font"))).face;
    Pixels pixels(size * int(digits.size()), size);
    // The type is set a quarter larger than the picture is high, as digits fill just part of their
    // em: size 99 asks for 123.
    if (!face || FT_Set_Pixel_Sizes(face, 0, unsigned(size * 5 / 4)) != 0) return {};
    int pen = 0;
    for (const char digit : digits) {
        if (FT_Load_Char(face, FT_ULong(std::uint8_t(digit)), FT_LOAD_RENDER | FT_LOAD_NO_HINTING) != 0)
            continue;
        const FT_GlyphSlot slot = face->glyph;
        for (int y = 0; y < int(slot->bitmap.rows); ++y) {
            for (int x = 0; x < int(slot->bitmap.width); ++x) {
                const float alpha = slot->bitmap.buffer[y * slot->bitmap.pitch + x];
                const std::uint8_t paint[4] = {std::uint8_t(color.r * alpha), std::uint8_t(color.g * alpha),
                                               std::uint8_t(color.b * alpha), std::uint8_t(alpha)};
                // The baseline is row 0: a glyph whose top is 70 starts at row 69, and what hangs
                // below the baseline is cut off by LayOver.
                pixels.LayOver(paint, pen + slot->bitmap_left + x, slot->bitmap_top - 1 - y);
            }
        }
        pen += int(slot->advance.x >> 6);
    }
    return pixels;
}

constexpr int ModelSize = 242;  // sixteen of them, with rim and room between, fill a page

/// The model as a still picture that just fits, from where the theme's icons are seen.
Pixels DrawModel(WorldPainter& painter, const gl::Target& target, const Sprite2D& sprite) {
    const Asset<ModelLook> look = Resources::Load<ModelLook>(sprite.source);
    if (!look) return {};
    std::vector<std::uint32_t> colors;
    for (std::size_t i = 0; i < look->colors.size(); ++i) {
        const std::string& name = look->colorNames[i];
        colors.push_back(PackColor(sprite.colors.Has(name) ? sprite.colors.Find(name) : look->colors[i]));
    }
    ModelPose pose;
    pose.walking = 0;

    WorldView view = MakeLight();
    view.shadowTaps = 0;
    view.groundHeight = -100;
    Vec3 from = look->icon;
    if (from == Vec3(0)) {
        const std::string camera = look->isFigure && !look->joints.empty() ? "portrait" : "icon";
        from = {Theme::GetNumber("world.camera." + camera + ".pitch"),
                Theme::GetNumber("world.camera." + camera + ".turn"), 0};
        // Buildings have their front at the back of everything else.
        if (!look->isFigure && look->seats.empty()) from.y += 180;
    }
    const glm::mat3 fromWorld =
        ToMatrix(Euler(0, 0, from.z) * Inverse(Euler(from.x, 0, 0)) * Euler(0, from.y, 0));
    const glm::mat3 toEye = glm::transpose(fromWorld);
    // Given as the eye sees it, to the left, up and towards the viewer, so that pictures from
    // different cameras are lit from the same side.
    view.toSun = toEye * Vec3(-0.42f, 0.62f, -0.72f);

    Vec3 low(1e9f), high(-1e9f);
    // With from = 0.6, a model from 0 to 2 high is framed from 1.2 upwards: lower corners are
    // lifted to the floor before they are measured.
    const float floor = glm::mix(look->low.y, look->high.y, sprite.from);
    for (const Vec3& corner : look->GetCorners()) {
        const Vec3 seen = fromWorld * Vec3(corner.x, std::max(corner.y, floor), corner.z);
        low = glm::min(low, seen);
        high = glm::max(high, seen);
    }
    const Vec2 middle = Vec2(low + high) * 0.5f;
    // The longer side decides, with 3 percent to spare: 2 wide and 1 high give 1.03. The least
    // size of 0.1 keeps a tiny model from shrinking the frame to nothing.
    const float half = std::max({high.x - low.x, high.y - low.y, 0.1f}) * 0.5f * 1.03f;
    view.view = glm::mat4(fromWorld);
    view.view[3] = glm::vec4(-middle, -low.z + 1, 1);
    view.projection = glm::orthoLH_NO(-half, half, -half, half, 0.f, high.z - low.z + 2);

    // AddPart measures parts against painter.view, so it has to be set before the model is placed.
    // It points to a local and must be cleared before returning.
    painter.view = &view;
    PlaceModel(painter, *look, {}, pose, {.colors = colors.data(), .ink = 1.6f});
    painter.Paint(view, target);
    painter.view = nullptr;
    target.Flatten();
    Pixels pixels(ModelSize, ModelSize);
    glBindFramebuffer(GL_FRAMEBUFFER, target.GetFrame());
    glReadPixels(0, 0, ModelSize, ModelSize, GL_RGBA, GL_UNSIGNED_BYTE, pixels.bytes.data());
    return pixels;
}

}  // namespace

// Sprites that are textures already do not own their handle here, so just the pages are deleted.
SpriteSheet::~SpriteSheet() {
    if (gl::HasContext())
        for (const Page& page : pages) glDeleteTextures(1, &page.texture);
}

// Remembers failures as well: a null from Make is stored and not tried again. An id has to stand
// for the same picture throughout, as a changed badge would go unnoticed.
const SpriteSheet::Entry* SpriteSheet::Find(const Sprite2D& sprite) {
    const auto found = known.find(sprite.id);
    return found != known.end() ? found->second : known.emplace(sprite.id, Make(sprite)).first->second;
}

const SpriteSheet::Entry* SpriteSheet::Make(const Sprite2D& sprite) {
    std::string key = std::to_string(int(sprite.kind)) + sprite.source + "|" + sprite.badge;
    if (sprite.kind == Sprite2D::Kind::Model) key += "|" + sprite.name;  // its colours are its own
    const auto found = entries.find(key);
    if (found != entries.end()) return found->second.texture ? &found->second : nullptr;

    // The entry exists before anything is drawn, so one that fails keeps texture 0 and answers
    // later calls with null. The reference stays valid, as an unordered_map does not move its
    // elements.
    Entry& entry = entries[key];
    if (sprite.kind == Sprite2D::Kind::Texture) {
        if (const Asset<Texture> texture = Resources::Load<Texture>(sprite.source)) {
            // Holds on to the texture for as long as the entry names its handle. The negative
            // height in uv turns the picture over, since its rows run the other way from those of
            // the pages.
            textures.push_back(texture);
            entry = {
                TextureHandle::Of(*texture), {0, 1, 1, -1}, Vec2(texture->GetWidth(), texture->GetHeight())};
        }
        return entry.texture ? &entry : nullptr;
    }
    target.Resize(ModelSize, ModelSize, 4, true);
    Pixels pixels =
        sprite.kind == Sprite2D::Kind::Model ? DrawModel(models, target, sprite) : DrawEmoji(sprite.source);
    if (!pixels.width) return nullptr;
    const int rim = int(Theme::GetNumber("sticker.outline"));
    const Color ink = Theme::GetColor("sticker.color");
    pixels = Outlined(pixels, rim, ink);
    if (!sprite.badge.empty()) {
        const bool isNumber = sprite.badge[0] >= '0' && sprite.badge[0] <= '9';
        // A number is two fifths as high as the picture, 99 for 248, and sits at the bottom right.
        // An emoji is halved and sits at the top right.
        Pixels badge = isNumber ? DrawDigits(sprite.badge, pixels.height * 2 / 5, Theme::GetColor("chalk"))
                                : Halved(DrawEmoji(sprite.badge));
        badge = Outlined(badge, isNumber ? 5 : rim, ink);
        pixels.LayOver(badge, pixels.width - badge.width, isNumber ? 0 : pixels.height - badge.height);
    }
    entry = Put(pixels);
    return &entry;
}

void SpriteSheet::PrepareOne(const Atlas& atlas) {
    const std::vector<Sprite2D>& all = atlas.GetSprites();
    // The place where the last call stopped is kept, so a finished atlas costs next to nothing and
    // sprites added at its end are still found. A model that is already known uses up its call
    // too.
    for (; prepared < all.size(); ++prepared)
        if (const Sprite2D& next = all[prepared]; next.kind == Sprite2D::Kind::Model) {
            Find(next);
            ++prepared;
            return;
        }
}

SpriteSheet::Entry SpriteSheet::Put(const Pixels& pixels) {
    // Rounds up to a multiple of 8 and adds 8, so 8 to 15 clear pixels part the neighbours, and at
    // an eighth of the size one is left. With a rim of 3 a model's 248 takes 256, and four fit in
    // a row.
    const auto rounded = [](int length) { return (length + Raster * 2 - 1) / Raster * Raster; };
    const int width = rounded(pixels.width), height = rounded(pixels.height);
    Page* page = pages.empty() ? nullptr : &pages.back();
    // Pictures fill a row from the left, and the next row starts above the tallest of the last.
    // Just the newest page is looked at: room left on older ones stays empty.
    if (page && page->x + width > PageSize) {
        page->x = 0;
        page->y += page->rowHeight;
        page->rowHeight = 0;
    }
    if (!page || page->y + height > PageSize) {
        page = &pages.emplace_back();
        page->texture =
            gl::MakeTexture(GL_RGBA8, PageSize, PageSize, nullptr, GL_LINEAR_MIPMAP_LINEAR, GL_CLAMP_TO_EDGE);
        // A texture with mipmaps can be sampled only when its whole chain is there, so the chain
        // is cut after the fourth level.
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAX_LEVEL, Levels - 1);
        for (int level = 1; level < Levels; ++level)
            glTexImage2D(GL_TEXTURE_2D, level, GL_RGBA8, PageSize >> level, PageSize >> level, 0, GL_RGBA,
                         GL_UNSIGNED_BYTE, nullptr);
    }
    // Each level is made here: asking the driver for them would do the whole page anew for every picture.
    Pixels cell(width, height);
    // The clear margin is uploaded too and overwrites whatever a fresh page holds there. Sides are
    // multiples of 8, so they halve evenly three times: 256, 128, 64, 32.
    cell.LayOver(pixels, 0, 0);
    glBindTexture(GL_TEXTURE_2D, page->texture);
    for (int level = 0; level < Levels; ++level) {
        if (level) cell = Halved(cell);
        glTexSubImage2D(GL_TEXTURE_2D, level, page->x >> level, page->y >> level, cell.width, cell.height,
                        GL_RGBA, GL_UNSIGNED_BYTE, cell.bytes.data());
    }
    const float unit = 1.f / PageSize;
    const Entry entry{page->texture,
                      {float(page->x) * unit, float(page->y) * unit, float(pixels.width) * unit,
                       float(pixels.height) * unit},
                      Vec2(pixels.width, pixels.height)};
    page->x += width;
    page->rowHeight = std::max(page->rowHeight, height);
    return entry;
}

}  // namespace rovane

/*
 * Turns letter outlines into grey pictures with FreeType and packs them into one texture, from
 * left to right in rows. `Find` answers from the map and calls `Draw` for a new key; when that
 * finds no room, nothing is remembered, so the same key can be asked for again after `Clear`.
 * `Clear` forgets the places but keeps the texture, so quads that still use the old places have to
 * be drawn first.
 */
#include "engine/render/gl/GlyphCache.h"

#include <ft2build.h>
#include FT_FREETYPE_H
#include FT_GLYPH_H
#include FT_OUTLINE_H
#include FT_STROKER_H

#include <algorithm>

#include "engine/render/FontFaces.h"

namespace rovane {

GlyphCache::~GlyphCache() {
    if (gl::HasContext()) glDeleteTextures(1, &texture);
}

const GlyphCache::Picture* GlyphCache::Find(const Key& key) {
    const std::uint64_t packed = key.Pack();
    const auto found = pictures.find(packed);
    if (found != pictures.end()) return &found->second;
    Picture picture;
    if (!Draw(key, picture)) return nullptr;
    // The map's entries stay where they are when others are added, so the pointer holds until
    // `Clear`.
    return &pictures.emplace(packed, picture).first->second;
}

void GlyphCache::Clear() {
    pictures.clear();
    x = y = rowHeight = 0;
}

GLuint GlyphCache::GetTexture() {
    // The storage starts with undefined contents; each letter brings its own empty border.
    if (!texture) texture = gl::MakeTexture(GL_R8, Width, Height, nullptr, GL_LINEAR, GL_CLAMP_TO_EDGE);
    return texture;
}

bool GlyphCache::Draw(const Key& key, Picture& picture) {
    const FT_Face face = GetFont(key.font).face;
    // FreeType counts in 64ths, and at 72 dpi a point is a pixel: a `quarterSize` of 50 is 12.5
    // pixels, or 800.
    if (!face || FT_Set_Char_Size(face, 0, FT_F26Dot6(key.quarterSize) * 16, 72, 72) != 0 ||
        FT_Load_Glyph(face, key.glyph, FT_LOAD_NO_HINTING | FT_LOAD_NO_BITMAP) != 0 ||
        face->glyph->format != FT_GLYPH_FORMAT_OUTLINE)
        return true;  // nothing to see, and no reason to try again
    FT_Outline_Translate(&face->glyph->outline, FT_Pos(key.shift) * 16, 0);
    FT_Glyph glyph = nullptr;
    if (FT_Get_Glyph(face->glyph, &glyph) != 0) return true;
    if (key.quarterOutline) {
        // One stroker serves later calls too, so its radius is set anew each time.
        static FT_Stroker stroker = nullptr;
        if (!stroker) FT_Stroker_New(face->glyph->library, &stroker);
        FT_Stroker_Set(stroker, FT_Fixed(key.quarterOutline) * 16, FT_STROKER_LINECAP_ROUND,
                       FT_STROKER_LINEJOIN_ROUND, 0);
        FT_Glyph_StrokeBorder(&glyph, stroker, false, true);
    }
    if (FT_Glyph_To_Bitmap(&glyph, FT_RENDER_MODE_NORMAL, nullptr, true) != 0) {
        FT_Done_Glyph(glyph);
        return true;
    }
    const auto* drawn = reinterpret_cast<FT_BitmapGlyph>(glyph);
    const FT_Bitmap& bitmap = drawn->bitmap;
    const int width = int(bitmap.width), height = int(bitmap.rows);

    // One empty pixel all round, so that a letter which is drawn between pixels fades out.
    if (x + width + 2 > Width) {
        x = 0;
        y += rowHeight;
        rowHeight = 0;
    }
    const bool fits = width + 2 <= Width && y + height + 2 <= Height;
    if (fits && width && height) {
        pixels.assign(std::size_t((width + 2) * (height + 2)), 0);
        for (int row = 0; row < height; ++row)
            std::copy_n(bitmap.buffer + row * bitmap.pitch, width,
                        pixels.data() + (height - row) * (width + 2) + 1);  // upside down, as textures are
        glBindTexture(GL_TEXTURE_2D, GetTexture());
        glTexSubImage2D(GL_TEXTURE_2D, 0, x, y, width + 2, height + 2, GL_RED, GL_UNSIGNED_BYTE,
                        pixels.data());
        picture.texel = Vec2(x, y);
        picture.size = Vec2(width + 2, height + 2);
        // The 1 taken off each way is the empty border.
        picture.offset = Vec2(drawn->left - 1, drawn->top - height - 1);
        x += width + 2;
        rowHeight = std::max(rowHeight, height + 2);
    }
    FT_Done_Glyph(glyph);
    // A letter larger than the whole texture is left out rather than tried for ever.
    return fits || (x == 0 && y == 0);
}

}  // namespace rovane

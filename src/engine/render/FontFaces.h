#pragma once

#include <string_view>

typedef struct FT_FaceRec_* FT_Face;
struct hb_font_t;

namespace rovane {

/// One font file, opened once and kept: for measuring (`shaper`, in font units) and for drawing (`face`).
struct FontFace {
    FT_Face face = nullptr;
    hb_font_t* shaper = nullptr;
    float unitsPerSize = 1;
    float ascent = 0, descent = 0;  // shares of the size, both above 0
};

/// Number of the font of this name, "Inter-Medium"; missing ones are logged and read as an empty face.
int FindFont(std::string_view name);
const FontFace& GetFont(int number);

}  // namespace rovane

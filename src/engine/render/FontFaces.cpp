/*
 * Finds fonts by name in the system's folders and opens each one twice, with FreeType as a face
 * and with HarfBuzz for shaping. `FindFont` gives out numbers and `GetFont` turns them back into
 * fonts. The list of fonts grows and does not shrink, so a number holds until the program ends.
 */
#include "engine/render/FontFaces.h"

#include <ft2build.h>
#include <hb.h>
#include FT_FREETYPE_H

#include <cstdlib>
#include <deque>
#include <filesystem>
#include <string>
#include <vector>

#include "core/Log.h"

namespace rovane {

namespace {

namespace fs = std::filesystem;

/// Where a system keeps its shared fonts.
std::vector<std::string> FontFolders() {
    const char* set = std::getenv("XDG_DATA_DIRS");
    std::string all = set && *set ? set : "/usr/local/share:/usr/share";
    std::vector<std::string> folders;
    while (!all.empty()) {
        const std::string one = all.substr(0, all.find(':'));
        // Takes the colon too; "/a::/b" leaves an empty part between, which is skipped.
        all.erase(0, one.size() + 1);
        if (!one.empty()) folders.push_back(one + "/fonts");
    }
    return folders;
}

std::string FindFontFile(std::string_view name) {
    for (const std::string& folder : FontFolders()) {
        // Errors are kept here instead of thrown, so a folder that is missing or can't be read
        // just ends its own search. The first file whose name without its ending fits is taken.
        std::error_code error;
        for (fs::recursive_directory_iterator each(folder, error), end; !error && each != end;
             each.increment(error))
            if (each->path().stem() == name) return each->path();
    }
    return {};
}

struct NamedFace {
    std::string name;
    FontFace font;
};

/// Fonts never change, so all sides of the program share them.
struct FontLibrary {
    FT_Library library = nullptr;
    // A deque does not move its elements when it grows at the end, so references from `GetFont`
    // stay good.
    std::deque<NamedFace> faces;

    FontLibrary() { FT_Init_FreeType(&library); }
    ~FontLibrary() {
        for (const NamedFace& each : faces) hb_font_destroy(each.font.shaper);
        FT_Done_FreeType(library);  // with all its faces
    }
};

FontLibrary& Fonts() {
    static FontLibrary fonts;
    return fonts;
}

FontFace Open(std::string_view name) {
    FontFace font;
    const std::string file = FindFontFile(name);
    // The caller stores the result even after a failure, so a missing font is searched for and
    // reported once.
    if (file.empty() || FT_New_Face(Fonts().library, file.c_str(), 0, &font.face) != 0) {
        Log::Error("no font '" + std::string(name) + "' on this machine");
        font.face = nullptr;
        return font;
    }
    if (!FT_IS_SCALABLE(font.face)) return font;  // pictures instead of letters
    hb_blob_t* blob = hb_blob_create_from_file(file.c_str());
    hb_face_t* face = hb_face_create(blob, 0);
    font.shaper = hb_font_create(face);
    // Gives up this function's own hold; the shaper keeps the face, and the face keeps the file's
    // data.
    hb_face_destroy(face);
    hb_blob_destroy(blob);
    font.unitsPerSize = float(font.face->units_per_EM);
    font.ascent = float(font.face->ascender) / font.unitsPerSize;
    // FreeType counts the descender as negative below the baseline: -200 at 1000 units becomes
    // 0.2.
    font.descent = -float(font.face->descender) / font.unitsPerSize;
    return font;
}

}  // namespace

int FindFont(std::string_view name) {
    std::deque<NamedFace>& faces = Fonts().faces;
    for (std::size_t i = 0; i < faces.size(); ++i)
        if (faces[i].name == name) return int(i);
    faces.push_back({std::string(name), Open(name)});
    return int(faces.size()) - 1;
}

const FontFace& GetFont(int number) {
    // `at` throws for a number that was not given out.
    return Fonts().faces.at(std::size_t(number)).font;
}

}  // namespace rovane

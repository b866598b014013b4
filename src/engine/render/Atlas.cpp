/*
 * Reads a JSON table of sprites and finds them by name. ReadAsset hands every entry to ReadSprite
 * and then sorts the result, which Find needs for its binary search. An entry that cannot be read
 * throws, and no atlas comes out at all, not even a partial one.
 */
#include "engine/render/Atlas.h"

#include <algorithm>

#include "core/Json.h"
#include "core/Maths.h"
#include "engine/resources/Resources.h"

namespace rovane {

namespace {

Sprite2D ReadSprite(const std::string& name, Json::Node node) {
    // Shared by all atlases, so ids stay different across them. The first sprite gets 1, which
    // leaves the 0 of a fresh Sprite2D unused.
    static int count = 0;
    Sprite2D sprite;
    sprite.id = ++count;
    sprite.name = name;
    using Kind = Sprite2D::Kind;
    // These keys differ only in the kind they set; their value goes into source. An entry has room
    // for one picture, so if it has several of these keys, the last one counts.
    const struct {
        std::string_view key;
        Kind kind;
    } pictures[] = {{"glyph", Kind::Glyph},
                    {"model", Kind::Model},
                    {"picture", Kind::Texture},
                    {"mark", Kind::Mark},
                    {"text", Kind::Text}};

    if (!node.IsObject()) throw Json::Error(name + ": no object");
    for (int i = 0; i < node.Count(); ++i) {
        const std::string_view key = node.KeyAt(i);
        const Json::Node value = node.ValueAt(i);
        const auto picture = std::find_if(std::begin(pictures), std::end(pictures),
                                          [&](const auto& each) { return each.key == key; });
        if (picture != std::end(pictures)) {
            sprite.kind = picture->kind;
            sprite.source = value.Text();
            if (sprite.source.empty()) throw Json::Error(name + "." + std::string(key) + ": no text");
        } else if (key == "plate" || key == "box") {
            sprite.plate = value.Text();
        } else if (key == "badge") {
            sprite.badge = value.Text();
        } else if (key == "tint") {
            const std::optional<Color> color = ParseHexColor(value.Text());
            if (!color) throw Json::Error(name + ".tint: no colour");
            sprite.tint = *color;
        } else if (key == "colors") {
            for (int k = 0; k < value.Count(); ++k) {
                const std::optional<Color> color = ParseHexColor(value.ValueAt(k).Text());
                if (!color)
                    throw Json::Error(name + ".colors." + std::string(value.KeyAt(k)) + ": no colour");
                sprite.colors.Set(std::string(value.KeyAt(k)), *color);
            }
        } else if (key == "size") {
            sprite.size = {float(value[0].Number()), float(value[1].Number())};
        } else if (key == "zoom") {
            sprite.zoom = float(value.Number(1));
        } else if (key == "turn") {
            sprite.turn = float(value.Number());
        } else if (key == "from") {
            sprite.from = float(value.Number());
        } else {
            // A misspelt key thus stops the loading with the sprite's name in the message, instead
            // of quietly leaving a default in place.
            throw Json::Error(name + ": unknown '" + std::string(key) + "'");
        }
    }
    return sprite;
}

}  // namespace

const Sprite2D* Atlas::Find(std::string_view name) const {
    // Gives the first sprite whose name is not less than the wanted one, which may be a different
    // sprite or the end; hence both checks below.
    const auto found = std::lower_bound(
        sprites.begin(), sprites.end(), name,
        [](const Sprite2D& sprite, std::string_view wanted) { return sprite.name < wanted; });
    return found != sprites.end() && found->name == name ? &*found : nullptr;
}

Shared<Atlas> Atlas::GetDefault() {
    return Resources::Load<Atlas>("GUI/Atlas/GUIAtlas");
}

Shared<Atlas> Atlas::ReadAsset(const AssetFile& file) {
    const Shared<Atlas> atlas = New<Atlas>();
    const Json::Document document(file.bytes);
    const Json::Node root = document.Root();
    for (int i = 0; i < root.Count(); ++i)
        atlas->sprites.push_back(ReadSprite(std::string(root.KeyAt(i)), root.ValueAt(i)));
    // Must order names just as Find compares them. It also has to come last, because moving the
    // sprites would break pointers that Find had given out.
    std::sort(atlas->sprites.begin(), atlas->sprites.end(),
              [](const Sprite2D& a, const Sprite2D& b) { return a.name < b.name; });
    return atlas;
}

}  // namespace rovane

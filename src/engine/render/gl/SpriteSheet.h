#pragma once

#include <string>
#include <unordered_map>
#include <vector>

#include "core/Maths.h"
#include "core/Shared.h"
#include "engine/render/gl/WorldPainter.h"

namespace rovane {

class Atlas;
class Texture;
struct Sprite2D;

/// The pictures of sprites, each drawn once, side by side in large textures.
class SpriteSheet {
public:
    explicit SpriteSheet(const WorldPainter& models) : models(models) {}
    ~SpriteSheet();

    struct Entry {
        GLuint texture = 0;
        Rect uv;
        Vec2 size{0};  // in pixels, rim included
    };
    /// None when there is nothing to draw.
    const Entry* Find(const Sprite2D& sprite);
    /// Draws one more model of the atlas. Called in every frame, it has them all at hand before a screen full
    /// of them opens.
    void PrepareOne(const Atlas& atlas);

private:
    struct Page {
        GLuint texture = 0;
        int x = 0, y = 0, rowHeight = 0;
    };
    const Entry* Make(const Sprite2D& sprite);
    Entry Put(const struct Pixels& pixels);

    WorldPainter models;
    gl::Target target;                               // for one picture at a time
    std::unordered_map<int, const Entry*> known;     // by the sprite's id
    std::unordered_map<std::string, Entry> entries;  // by what is drawn: names may share a picture
    std::vector<Page> pages;
    std::size_t prepared = 0;               // of that atlas
    std::vector<Shared<Texture>> textures;  // kept for their entries
};

}  // namespace rovane

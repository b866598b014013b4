#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "engine/resources/Asset.h"

namespace rovane {

/// A picture. It reaches the graphics memory when it is first drawn, so one can be made without a window.
class Texture {
public:
    /// PNG or JPEG, as it comes from the web; none for anything else, or above 4096 pixels a side.
    static Shared<Texture> Decode(std::string_view bytes);
    /// Four bytes a pixel, red first, from the upper left; not premultiplied.
    static Shared<Texture> FromPixels(int width, int height, std::vector<std::uint8_t> pixels);

    /// PNG or JPEG, or JSON that says how to draw it: see PicturePainter.
    static constexpr const char* folders[] = {"pictures"};
    static Shared<Texture> ReadAsset(const AssetFile& file);

    Texture() = default;
    Texture(const Texture&) = delete;
    Texture& operator=(const Texture&) = delete;
    ~Texture();

    int GetWidth() const { return width; }
    int GetHeight() const { return height; }

private:
    friend struct TextureHandle;
    int width = 0, height = 0;
    std::vector<std::uint8_t> pixels;  // premultiplied; kept, since the graphics memory may be lost
    std::string recipe;                // in place of pixels
    unsigned handle = 0;               // in the graphics memory ...
    int context = 0;                   // ... of the drawing context with this number
};

}  // namespace rovane

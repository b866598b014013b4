/*
 * Makes textures in main memory from PNG or JPEG bytes, from raw pixels or from a JSON recipe.
 * Decode checks a file's head and end before SDL_image unpacks it, then leaves the pixels to
 * FromPixels, which premultiplies them. ReadAsset chooses the way by the first byte; a recipe
 * gives just a size and its text, and the pixels stay empty. Bytes that cannot be used make Decode
 * return null and ReadAsset throw.
 */
#include "engine/render/Texture.h"

#include <SDL_image.h>

#include <algorithm>
#include <stdexcept>

#include "core/Json.h"
#include "engine/render/gl/PicturePainter.h"
#include "engine/render/gl/TextureHandle.h"

namespace rovane {

namespace {

constexpr int LargestSide = 4096;

/// Looks at the file's head alone: a small file can claim a picture that fills the memory.
bool IsPlausible(std::string_view bytes) {
    // Places past the end read as 0, so a head that is cut off yields a size of 0 or ends the
    // search below.
    const auto at = [&](std::size_t place) { return place < bytes.size() ? std::uint8_t(bytes[place]) : 0; };
    const auto fits = [](int width, int height) {
        return width > 0 && height > 0 && width <= LargestSide && height <= LargestSide;
    };
    // Sides are four bytes, highest first. The largest allowed, 4096, is 0x1000, so the upper two
    // must be 0.
    if (bytes.starts_with("\x89PNG"))
        return !at(16) && !at(17) && !at(20) && !at(21) && fits(at(18) << 8 | at(19), at(22) << 8 | at(23));
    if (!bytes.starts_with("\xff\xd8\xff")) return false;
    // Walks from segment to segment. A length counts its own two bytes but not the two of the
    // mark: a length of 16 leads 18 bytes on.
    for (std::size_t place = 2; at(place) == 0xff;
         place += 2 + std::size_t(at(place + 2) << 8 | at(place + 3))) {
        const int mark = at(place + 1);
        // The three exceptions lie in the same range but are no frames and hold no size.
        const bool isFrame = mark >= 0xc0 && mark <= 0xcf && mark != 0xc4 && mark != 0xc8 && mark != 0xcc;
        // A frame names its height before its width.
        if (isFrame) return fits(at(place + 7) << 8 | at(place + 8), at(place + 5) << 8 | at(place + 6));
    }
    return false;
}

/// The library fills what is missing with grey.
bool IsWhole(std::string_view bytes) {
    // The end mark is searched in the last 1024 bytes, as some files carry a little more behind
    // it.
    const std::string_view end = bytes.substr(bytes.size() - std::min<std::size_t>(bytes.size(), 1024));
    return end.find(bytes.starts_with("\x89PNG") ? "IEND" : "\xff\xd9") != end.npos;
}

}  // namespace

Texture::~Texture() {
    TextureHandle::Free(*this);
}

Shared<Texture> Texture::Decode(std::string_view bytes) {
    if (!IsPlausible(bytes) || !IsWhole(bytes)) return nullptr;
    // The 1 lets the library close the reader, also when loading fails.
    SDL_Surface* read = IMG_Load_RW(SDL_RWFromConstMem(bytes.data(), int(bytes.size())), 1);
    if (!read) return nullptr;
    SDL_Surface* plain = SDL_ConvertSurfaceFormat(read, SDL_PIXELFORMAT_RGBA32, 0);
    SDL_FreeSurface(read);
    if (!plain) return nullptr;
    std::vector<std::uint8_t> pixels;
    pixels.reserve(std::size_t(plain->w) * std::size_t(plain->h) * 4);
    for (int row = 0; row < plain->h; ++row) {
        // A row in the surface may be longer than its pixels, so rows are copied one by one.
        const auto* line = static_cast<const std::uint8_t*>(plain->pixels) + row * plain->pitch;
        pixels.insert(pixels.end(), line, line + plain->w * 4);
    }
    const Shared<Texture> texture = FromPixels(plain->w, plain->h, std::move(pixels));
    SDL_FreeSurface(plain);
    return texture;
}

Shared<Texture> Texture::FromPixels(int width, int height, std::vector<std::uint8_t> pixels) {
    if (width <= 0 || height <= 0 || pixels.size() != std::size_t(width) * std::size_t(height) * 4)
        throw std::invalid_argument("a texture needs four bytes for each pixel");
    // Premultiplies red, green and blue, rounding down, and leaves alpha alone: 200 at alpha 128
    // becomes 100.
    for (std::size_t i = 0; i < pixels.size(); i += 4)
        for (std::size_t k = 0; k < 3; ++k) pixels[i + k] = std::uint8_t(pixels[i + k] * pixels[i + 3] / 255);
    const Shared<Texture> texture = New<Texture>();
    texture->width = width;
    texture->height = height;
    texture->pixels = std::move(pixels);
    return texture;
}

Shared<Texture> Texture::ReadAsset(const AssetFile& file) {
    // Neither PNG nor JPEG can begin with a brace.
    if (file.bytes.starts_with('{')) {
        const Shared<Texture> texture = New<Texture>();
        const Vec2 size = PicturePainter::GetSize(file.bytes);
        texture->width = int(size.x);
        texture->height = int(size.y);
        texture->recipe = file.bytes;
        return texture;
    }
    const Shared<Texture> texture = Decode(file.bytes);
    if (!texture) throw Json::Error("no PNG or JPEG of at most 4096 pixels a side");
    return texture;
}

}  // namespace rovane

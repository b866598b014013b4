#pragma once

#include "engine/render/Texture.h"
#include "engine/scene/Object.h"

namespace rovane {

/// Loads one picture from the web. It is kept as a file: an address is asked once and never again.
class TextureDownloader {
public:
    /// Named after the address, whatever that holds; "" for an empty one.
    static std::string GetCacheFileName(const std::string& address);
    static Routine Download(std::string address, Shared<TextureDownloader> target);

    Shared<Texture> downloadedTex;  // none when there is no such picture
};

}  // namespace rovane

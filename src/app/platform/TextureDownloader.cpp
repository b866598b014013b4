/*
 * Gets a picture from its file if there is one, else over HTTP, and leaves it in the target that
 * the caller reads once the routine is done.
 */
#include "app/platform/TextureDownloader.h"

#include "core/TextTools.h"
#include "core/bytes/Base64.h"
#include "core/bytes/Digests.h"
#include "engine/services/Files.h"
#include "engine/services/Http.h"

namespace rovane {

constexpr int Smallest = 8;  // pixels a side; what is not larger stands for "no picture" on many servers

std::string TextureDownloader::GetCacheFileName(const std::string& address) {
    if (address.empty()) return "";
    std::string bytes;
    // The hash is taken over UTF-16 with the low byte first, so "A" gives 41 00. Another order
    // would rename every file, and kept pictures would be loaded again.
    for (const char16_t unit : ToUtf16(address)) {
        bytes += char(unit & 0xff);
        bytes += char(unit >> 8);
    }
    return Base64::EncodeForNames(Sha1(bytes));
}

Routine TextureDownloader::Download(std::string address, Shared<TextureDownloader> target) {
    const std::string file = Files::GetDataFolder() + "/" + GetCacheFileName(address);
    if (const std::optional<std::string> kept = Files::ReadText(file))
        target->downloadedTex = Texture::Decode(*kept);
    // A kept file that cannot be decoded leaves no picture, so the request follows.
    if (target->downloadedTex) co_return;

    const Shared<HttpRequest> request = New<HttpRequest>();
    request->address = address;
    request->Send();
    co_await request;
    if (!request->error.empty()) co_return;
    target->downloadedTex = Texture::Decode(request->bytes);
    const Shared<Texture>& picture = target->downloadedTex;
    // Both sides must be larger: 9 by 9 is kept, 8 by 200 is not, though the target still has it.
    if (picture && picture->GetWidth() > Smallest && picture->GetHeight() > Smallest)
        Files::Write(file, request->bytes);
}

}  // namespace rovane

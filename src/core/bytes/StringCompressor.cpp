/*
 * Packs a text into Base64 of an 8-byte header and a body, and unpacks it again. The header holds
 * the length of the full text, then that of the body, each in 4 bytes with the lowest first. The
 * body is an LZ4 block, or the text itself when packing would not shorten it; equal lengths tell
 * Decompress so.
 */
#include "core/bytes/StringCompressor.h"

#include <lz4.h>

#include <cstdint>
#include <optional>

#include "core/bytes/Base64.h"

namespace rovane::StringCompressor {

constexpr std::size_t HeaderSize = 8;
constexpr std::size_t longest = 64 << 20;  // no reply may be longer either

static void PutLength(std::string& bytes, std::size_t at, std::size_t length) {
    // 300 is stored as the bytes 44, 1, 0, 0.
    for (std::size_t i = 0; i < 4; ++i) bytes[at + i] = char(length >> (8 * i));
}

static std::size_t TakeLength(std::string_view bytes, std::size_t at) {
    std::size_t length = 0;
    for (std::size_t i = 0; i < 4; ++i) length |= std::size_t(std::uint8_t(bytes[at + i])) << (8 * i);
    return length;
}

std::string Compress(std::string_view text) {
    if (text.size() > LZ4_MAX_INPUT_SIZE) throw Error("too long for compact text");
    std::string bytes(HeaderSize + text.size(), '\0');
    const int room = int(text.size()) - 1;  // a block that saves nothing is not worth its name
    // LZ4 gives 0 when the result does not fit the room, so 10 bytes must pack into 9 or stay
    // plain. Texts of 0 or 1 byte leave no room and skip the call.
    const int packed =
        room > 0 ? LZ4_compress_default(text.data(), bytes.data() + HeaderSize, int(text.size()), room) : 0;
    if (packed > 0)
        bytes.resize(HeaderSize + std::size_t(packed));
    else
        bytes.replace(HeaderSize, text.size(), text);
    PutLength(bytes, 0, text.size());
    // Must follow the resize, since it measures the body that is left.
    PutLength(bytes, 4, bytes.size() - HeaderSize);
    return Base64::Encode(bytes);
}

std::string Decompress(std::string_view text) {
    const std::optional<std::string> bytes = Base64::Decode(text);
    if (!bytes) throw Error("neither JSON nor compact text");
    // Also keeps the subtraction below from wrapping around.
    if (bytes->size() < HeaderSize) throw Error("compact text without a header");
    const std::size_t full = TakeLength(*bytes, 0), stored = TakeLength(*bytes, 4);
    if (stored > bytes->size() - HeaderSize) throw Error("compact text that ends too early");
    // A plain body, which needs no unpacking; an empty text ends here too.
    if (stored >= full) return bytes->substr(HeaderSize, stored);

    // No block grows more than 255 times; a greater length would only make us reserve the memory.
    if (full > stored * 255 || full > longest) throw Error("compact text with an impossible length");
    std::string result(full, '\0');
    const int length = LZ4_decompress_safe(bytes->data() + HeaderSize, result.data(), int(stored), int(full));
    // The block must fill the announced length exactly, or the result would end in zero bytes.
    if (length < 0 || std::size_t(length) != full) throw Error("compact text with a damaged block");
    return result;
}

}  // namespace rovane::StringCompressor

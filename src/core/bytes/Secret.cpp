/*
 * Draws 16 bytes from OpenSSL's random generator and writes them as hex; a failed draw throws, so
 * no unfilled bytes are used.
 */
#include "core/bytes/Secret.h"

#include <openssl/rand.h>

#include <stdexcept>

#include "core/bytes/Digests.h"

namespace rovane {

std::string MakeSecret() {
    unsigned char bytes[16];
    if (RAND_bytes(bytes, sizeof bytes) != 1) throw std::runtime_error("the machine has no secure chance");
    return ToHex({reinterpret_cast<const char*>(bytes), sizeof bytes});
}

}  // namespace rovane

#pragma once

#include "engine/resources/Pack.h"
#include "engine/services/Http.h"

namespace rovane {

/// Fetches a pack of content, or takes it from the store of earlier downloads. `Send` it and wait as for any
/// request.
class PackRequest final : public HttpRequest {
public:
    /// `hash`: the MD5 of the pack's file in hex; without one (manifests) the server is always asked and
    /// nothing is stored. `checksum`: its CRC-32; 0 is not tested.
    explicit PackRequest(const std::string& address, const std::string& hash = "",
                         std::uint32_t checksum = 0);

    /// Once done; none after an error.
    Shared<Pack> GetPack() const { return pack; }

    /// Whether this version of the pack has been downloaded before, from wherever.
    static bool IsStored(const std::string& address, const std::string& hash);

protected:
    bool AnswerFromStore() override;
    void OnAnswer() override;

private:
    std::string hash;
    std::uint32_t checksum;
    Shared<Pack> pack;
};

}  // namespace rovane

#pragma once

#include "engine/scene/Object.h"

namespace rovane {

class Pack;
class PackRequest;

/// Downloads one pack and opens it. With a hash a pack that is stored already comes without a question to
/// the server; any other is checked against it, a large one against its checksum too. Goes on while scenes
/// change.
class ZabriBundleDownloader final : public Component {
public:
    /// Without a hash (manifests) the server is always asked.
    static Ref<ZabriBundleDownloader> Create(const std::string& url, const std::string& hash = "");
    void StartDownload();

    const std::string& GetUrl() const { return Url; }
    bool IsStarted() const { return isStarted; }
    bool IsDone() const { return isDone; }
    const std::string& GetError() const { return Error; }  // once done; empty: GetPack has it
    const Shared<Pack>& GetPack() const { return pack; }

    float GetProgress() const;  // 0 to 1
    std::int64_t GetDownloadedBytes() const;
    std::int64_t GetTotalBytes() const { return TotalBytes; }  // 0: was not asked for

private:
    Routine DownloadRoutine();
    void End(const std::string& error);

    std::string Url;
    std::string hash;
    Shared<PackRequest> request;
    Shared<Pack> pack;
    std::string Error;
    std::int64_t TotalBytes = 0;
    bool isStarted = false;
    bool isDone = false;
};

}  // namespace rovane

#pragma once

#include "app/bundles/BundleOperation.h"
#include "core/Dict.h"
#include "engine/resources/Pack.h"

namespace rovane {

class ZabriBundleDownloader;

/// All packs of content that are here, on their way, or could not be had. One is downloaded at a time. A
/// pack stays while somebody holds it or another one that is here builds on it.
class AssetBundleManager final : public Component {
public:
    /// Downloads come from this server from now on.
    void SetServerUrl(const std::string& url);
    const std::string& GetDownloadBaseUrl() const { return DownloadBaseUrl; }

    /// Makes another manifest the current one.
    Shared<ManifestLoadOperation> Initialize(const std::string& manifestName);
    /// The next one who needs the manifest asks the server for it.
    void ForgetManifest();
    const std::string& GetManifestName() const { return ManifestName; }  // empty: none has been loaded

    /// A pack that can be used now, with all that it builds on; else none, and why if it has failed.
    struct Found {
        Shared<Pack> pack{};
        std::string error{};
    };
    Found FindLoadedBundle(const std::string& name);
    void AddLoadedBundle(const std::string& name, const Shared<Pack>& pack);
    /// Lets go of it once; `alsoObjects`: what was made from its templates cannot be made again.
    void ReleaseBundle(const std::string& name, bool alsoObjects);

    Shared<BundlePreloadOperation> StartPreload(const std::string& name);
    Shared<BundleAssetOperation> StartAssetLoad(const std::string& name, const std::string& asset,
                                                const AssetKind& kind);
    Shared<BundleSceneOperation> StartSceneLoad(const std::string& name, const std::string& scene,
                                                bool isAdditive);

    const List<std::string>& GetAllDependencies(const std::string& name);
    std::string GetHash(const std::string& name) const;  // of the current manifest
    bool IsBundleCached(const std::string& name) const;
    struct State {
        float progress = 0;                      // just below 1 while it waits for others
        std::int64_t downloaded = 0, total = 0;  // bytes; 0: not known
        std::string error{};
    };
    State GetBundleProgress(const std::string& name);
    int GetLoadedCount() const { return LoadedBundles.Count(); }
    std::int64_t GetReceivedBytes() const { return receivedBytes; }  // from servers, so far
    bool IsFromSources() const;  // all packs are at hand, as they are while content is made

    void OnFrame() override;

private:
    friend class ManifestLoadOperation;
    struct LoadedBundle {
        Shared<Pack> m_AssetBundle;
        int m_ReferencedCount = 0;  // requests for it; those for packs that build on it do not count
    };
    struct Download {
        std::string name;
        Ref<ZabriBundleDownloader> downloader;
        bool isRequested;  // for itself
        bool isStored;     // takes no server
    };
    enum class Want { Itself, ForOthers, Manifest };

    void RequestBundle(const std::string& name);
    void RequestSingleBundle(const std::string& name, Want want);
    void TakeFromSources(const std::string& name);
    std::string RemapVariantName(const std::string& name) const;
    bool IsNeeded(const std::string& name) const;
    void UnloadUnused(const std::string& name, bool alsoObjects);
    void Collect(const Download& download);
    void Fail(const std::string& name, const std::string& url, const std::string& reason);

    std::string DownloadBaseUrl;
    std::string ManifestName;
    Shared<BundleManifest> Manifest;
    List<std::string> ActiveVariantNames;
    Dict<LoadedBundle> LoadedBundles;
    std::vector<Download> Downloads;  // in the order of the requests
    Dict<std::string> DownloadErrors;
    Dict<List<std::string>> Dependencies;
    std::vector<Shared<BundleOperation>> Operations;
    std::int64_t receivedBytes = 0;
};

}  // namespace rovane

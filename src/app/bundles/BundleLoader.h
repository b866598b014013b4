#pragma once

#include <functional>

#include "app/bundles/AssetLoadRequest.h"
#include "app/bundles/ServerSetting.h"
#include "core/List.h"
#include "engine/scene/Object.h"
#include "ui/tools/SceneLoader.h"

namespace rovane {

class AssetBundleManager;
class BundleSceneRequest;
class Pack;

/// A pack that has to be downloaded.
struct BundleDownloadInfo {
    std::string Name;
    std::int64_t Size = 0;
};

/// The way to packs, and to what is in them. Whoever runs one of the routines reads `HasError` right after
/// it.
class BundleLoader final : public Component {
public:
    /// Hears the name of a pack or scene, and how much of it is done, from 0 to 1.
    using Progress = std::function<void(const std::string&, float)>;
    using Server = Shared<ServerSetting>;

    bool HasError() const { return hasError; }
    const std::string& GetError() const { return error; }
    const Ref<AssetBundleManager>& GetManager() const { return manager; }

    static constexpr int UsualSleepTimeout = 90;  // seconds; a download keeps the screen on

    /// Waits until these packs and all that they build on are here, or one of them has failed.
    Routine DownloadBundles(List<std::string> bundles, Server server, Progress onProgress);
    /// Adds an entry for each of them, and for what they build on, that is neither here nor stored.
    Routine GetDownloadSizes(List<std::string> bundles, Server server, List<BundleDownloadInfo> result);
    /// Those that came with the program. One that is missing is left out.
    Routine LoadLocalBundles(List<std::string> bundles, Progress onProgress);

    /// Ends `request` in a later frame.
    void LoadAsset(const AssetKind& kind, const std::string& asset, const std::string& bundle,
                   const Server& server, const Shared<AnyAssetRequest>& request);
    /// Without a bundle the scene is a built-in one, and replaces the others.
    Shared<SceneLoadRequest> LoadScene(const std::string& scene, bool isAdditive, const std::string& bundle,
                                       const Server& server, const Progress& onProgress);

    float GetSceneProgress(const std::string& scene) const;
    bool IsSceneLoaded(const std::string& scene) const;
    Shared<Pack> GetLoadedBundle(const std::string& bundle) const;  // none: not here, or not whole
    void UnloadBundle(const std::string& bundle, bool alsoObjects);

    void OnCreate() override;

private:
    /// Makes the server's manifest the current one, and its address that of all downloads.
    Routine CheckManifest(Server server);
    List<std::string> GetOffered(const List<std::string>& bundles) const;
    Routine LoadAssetRoutine(std::string asset, std::string bundle, Server server,
                             Shared<AnyAssetRequest> request);
    Routine LoadSceneRoutine(Shared<BundleSceneRequest> request, bool isAdditive, std::string bundle,
                             Server server, Progress onProgress);

    Ref<AssetBundleManager> manager;
    bool hasError = false;
    std::string error;
    Shared<BundleSceneRequest> lastScene;
};

}  // namespace rovane

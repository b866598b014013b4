/*
 * Turns wishes for packs, single assets and scenes into operations of the AssetBundleManager.
 * Whatever needs the server passes through CheckManifest first, since hashes, dependencies and the
 * download address all come from the manager's current state. The routines share hasError and
 * error, and the next one to run overwrites them. Assets and scenes therefore also carry their
 * outcome in their own request objects, which stay valid for whoever holds them.
 */
#include "app/bundles/BundleLoader.h"

#include "app/bundles/AssetBundleManager.h"
#include "app/bundles/BundleSceneRequest.h"
#include "core/Format.h"
#include "core/Log.h"
#include "core/TextTools.h"
#include "engine/resources/Pack.h"
#include "engine/services/Device.h"
#include "engine/services/Files.h"
#include "engine/services/Http.h"

namespace rovane {

void BundleLoader::OnCreate() {
    manager = GetObject().Get<AssetBundleManager>();
    if (!manager) manager = GetObject().Add<AssetBundleManager>();
}

// Compares manifest names only, not addresses, and goes round until the name matches, because
// another request can switch the manager to its own server during the wait. With packs from
// sources there is no manifest to fetch, and the routine ends without an error.
Routine BundleLoader::CheckManifest(Server server) {
    hasError = false;
    if (manager->IsFromSources()) co_return;
    manager->SetServerUrl(server->ServerURL);
    bool isCurrent = manager->GetManifestName() == server->ManifestFileName;
    while (!isCurrent) {
        const Shared<ManifestLoadOperation> load = manager->Initialize(server->ManifestFileName);
        co_await load;
        hasError = load->HasError();
        error = load->GetError();
        if (hasError) co_return;
        // Meanwhile somebody else may have turned to another server.
        manager->SetServerUrl(server->ServerURL);
        isCurrent = manager->GetManifestName() == server->ManifestFileName;
    }
}

/// Without those that the server does not have: asking again would not help.
List<std::string> BundleLoader::GetOffered(const List<std::string>& bundles) const {
    // From sources every name stays, as no hash is asked for. Otherwise an empty hash means that
    // the manifest does not know the pack.
    List<std::string> offered = List<std::string>::Empty();
    for (const std::string& bundle : bundles)
        if (manager->IsFromSources() || !manager->GetHash(bundle).empty()) offered.Add(bundle);
    return offered;
}

Routine BundleLoader::DownloadBundles(List<std::string> bundles, Server server, Progress onProgress) {
    co_await CheckManifest(server);
    if (hasError) co_return;
    // Counted before the list is narrowed: with 12 wanted and 10 offered the warning speaks of 2.
    // A lacking pack is only logged and does not set hasError.
    const int wanted = bundles.Count();
    bundles = GetOffered(bundles);
    if (bundles.Count() < wanted)
        Log::Warning(Format("The server lacks {0} of {1} bundles", wanted - bundles.Count(), wanted));
    // What is stored from earlier needs no server: all of it opens at once.
    List<Shared<BundlePreloadOperation>> loads = List<Shared<BundlePreloadOperation>>::Empty();
    // A null entry marks a pack that still has to be fetched, and keeps loads in step with the
    // indices of bundles.
    for (const std::string& bundle : bundles)
        loads.Add(manager->IsBundleCached(bundle) ? manager->StartPreload(bundle) : nullptr);
    for (int i = 0; i < bundles.Count(); ++i) {
        // A pack that is not stored starts only when its turn comes, so after a failure the later
        // ones are never begun.
        const Shared<BundlePreloadOperation> load = loads[i] ? loads[i] : manager->StartPreload(bundles[i]);
        while (!load->IsDone()) {
            if (onProgress) onProgress(bundles[i], load->Progress());
            co_await NextFrame();
        }
        hasError = load->HasError();
        error = load->GetError();
        if (hasError) co_return;
    }
}

// Entries are added as the answers come in. A failure part way leaves the earlier ones in result,
// so a caller that tries again must clear it first.
Routine BundleLoader::GetDownloadSizes(List<std::string> bundles, Server server,
                                       List<BundleDownloadInfo> result) {
    co_await CheckManifest(server);
    if (hasError) co_return;
    List<std::string> names = List<std::string>::Empty();
    for (const std::string& bundle : GetOffered(bundles)) {
        // Two packs may build on the same third one. Listing each name once keeps its size from
        // being counted twice.
        const auto add = [&](const std::string& name) {
            if (!names.Contains(name)) names.Add(name);
        };
        add(bundle);
        for (const std::string& need : manager->GetAllDependencies(bundle)) add(need);
    }
    for (int i = 0; i < names.Count(); ++i) {
        if (manager->FindLoadedBundle(names[i]).pack || manager->IsBundleCached(names[i])) continue;
        const Shared<HttpRequest> request = New<HttpRequest>();
        // HEAD brings the headers without the pack itself, and Content-Length is all that is
        // needed.
        request->method = "HEAD";
        request->address = manager->GetDownloadBaseUrl() + names[i];
        request->Send();
        co_await request;
        hasError = !request->error.empty();
        if (hasError) co_return;
        // A pack whose answer has no readable length gets no entry.
        if (const auto size = ParseCount(request->GetHeader("Content-Length"))) result.Add({names[i], *size});
    }
}

// All openings start together in the first loop, and the second waits for them in order. A pack
// that cannot be opened is passed over without touching hasError, so HasError says nothing about
// this routine.
Routine BundleLoader::LoadLocalBundles(List<std::string> bundles, Progress onProgress) {
    List<Shared<PackOpen>> openings = List<Shared<PackOpen>>::Empty();
    for (const std::string& bundle : bundles)
        openings.Add(GetLoadedBundle(bundle) ? nullptr
                                             : Pack::Open(Files::GetPackagedFolder() + "/" + bundle));
    for (int i = 0; i < bundles.Count(); ++i) {
        // Null means that the pack was loaded already, and it must not be added again.
        if (!openings[i]) continue;
        while (!openings[i]->IsDone()) {
            onProgress(bundles[i], openings[i]->Progress());
            co_await NextFrame();
        }
        if (openings[i]->GetPack()) manager->AddLoadedBundle(bundles[i], openings[i]->GetPack());
    }
}

// --- single assets

void BundleLoader::LoadAsset(const AssetKind& kind, const std::string& asset, const std::string& bundle,
                             const Server& server, const Shared<AnyAssetRequest>& request) {
    // Set before the routine runs, which dereferences it. The request keeps a pointer and the
    // operation a reference, so the AssetKind has to outlive both.
    request->kind = &kind;
    Run(LoadAssetRoutine(asset, bundle, server, request));
}

// The parameters are values, not references, because the routine goes on after LoadAsset has
// returned and its arguments may be gone.
Routine BundleLoader::LoadAssetRoutine(std::string asset, std::string bundle, Server server,
                                       Shared<AnyAssetRequest> request) {
    if (!GetLoadedBundle(bundle)) {
        co_await CheckManifest(server);
        // Without an operation this flag is the only thing that can end the request.
        request->hasFailed = hasError;
        if (hasError) co_return;
    }
    request->op = manager->StartAssetLoad(bundle, asset, *request->kind);
}

// --- scenes

Shared<SceneLoadRequest> BundleLoader::LoadScene(const std::string& scene, bool isAdditive,
                                                 const std::string& bundle, const Server& server,
                                                 const Progress& onProgress) {
    lastScene = New<BundleSceneRequest>(scene);
    Run(LoadSceneRoutine(lastScene, isAdditive, bundle, server, onProgress));
    return lastScene;
}

Routine BundleLoader::LoadSceneRoutine(Shared<BundleSceneRequest> request, bool isAdditive,
                                       std::string bundle, Server server, Progress onProgress) {
    // Nothing between here and the last line returns early, so the usual timeout comes back after
    // a failure too.
    Device::SetSleepTimeout(Device::NeverSleep);
    if (bundle.empty()) {
        request->builtIn = Scenes::Load(request->sceneName);
    } else {
        // CheckManifest is skipped for a loaded pack, and an error left by an earlier routine
        // would then fail this request.
        hasError = false;
        const std::string below = Scenes::GetActive();  // what an additive one is meant for
        if (!GetLoadedBundle(bundle)) co_await CheckManifest(server);
        // The wait for the manifest may outlast the scene that an additive one was to join. From
        // here on BundleSceneOperation makes the same check.
        request->hasFailed = hasError || (isAdditive && Scenes::GetActive() != below);
        if (!request->hasFailed)
            request->op = manager->StartSceneLoad(bundle, request->sceneName, isAdditive);
    }
    while (!request->IsDone()) {
        if (onProgress) onProgress(request->sceneName, request->GetProgress());
        co_await NextFrame();
    }
    hasError = request->HasError();
    // The server's packs may be newer than the manifest: whoever tries again gets those.
    if (hasError && !GetLoadedBundle(bundle)) manager->ForgetManifest();
    Device::SetSleepTimeout(UsualSleepTimeout);
}

// A scene that is not among the loaded ones gets the progress of the latest LoadScene call, so ask
// about the one requested last. A failed request counts as 1, because it is done.
float BundleLoader::GetSceneProgress(const std::string& scene) const {
    return Scenes::GetLoaded().Contains(scene) ? 1 : lastScene ? lastScene->GetProgress() : 0;
}

bool BundleLoader::IsSceneLoaded(const std::string& scene) const {
    // A loaded scene counts whoever loaded it. Otherwise the latest request answers, and only a
    // success will do.
    return Scenes::GetLoaded().Contains(scene) ||
           (lastScene && lastScene->IsDone() && !lastScene->HasError());
}

// --- packs

Shared<Pack> BundleLoader::GetLoadedBundle(const std::string& bundle) const {
    return manager->FindLoadedBundle(bundle).pack;
}

void BundleLoader::UnloadBundle(const std::string& bundle, bool alsoObjects) {
    manager->ReleaseBundle(bundle, alsoObjects);
}

}  // namespace rovane

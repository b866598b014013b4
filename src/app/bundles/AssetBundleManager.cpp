/*
 * Keeps account of packs that are loaded, downloading or failed, and serves requests for them over
 * several frames. A Start method asks for a pack and those it builds on, then leaves an operation
 * in Operations. OnFrame moves the downloads forward, Collect files each finished one under
 * LoadedBundles or DownloadErrors, and the operations are updated after that. FindLoadedBundle
 * hands out a pack only when its dependencies are here too. A manifest must be loaded before other
 * packs can be downloaded, as their hashes come from it.
 */
#include "app/bundles/AssetBundleManager.h"

#include <algorithm>

#include "app/bundles/BundleManifest.h"
#include "app/bundles/ZabriBundleDownloader.h"
#include "core/Format.h"
#include "core/Host.h"
#include "core/Log.h"
#include "engine/resources/ContentFiles.h"
#include "engine/resources/OpenContent.h"
#include "engine/resources/PackRequest.h"

namespace rovane {

constexpr const char* PlatformFolder = "Android/";

// --- manifest

void AssetBundleManager::SetServerUrl(const std::string& url) {
    // The address must end in a slash, as the folder is appended as it stands. Downloads already
    // queued keep the address they were created with.
    DownloadBaseUrl = url + PlatformFolder;
}

Shared<ManifestLoadOperation> AssetBundleManager::Initialize(const std::string& manifestName) {
    // This pack is asked for without a hash or a current manifest, since it is what brings them.
    RequestSingleBundle(manifestName, Want::Manifest);
    const auto operation = New<ManifestLoadOperation>(this, manifestName);
    Operations.push_back(operation);
    return operation;
}

void AssetBundleManager::ForgetManifest() {
    // Only the name goes: the loaded manifest stays and still answers for hashes and dependencies
    // until another takes its place.
    ManifestName.clear();
}

std::string AssetBundleManager::GetHash(const std::string& name) const {
    return Manifest ? Manifest->GetHash(name) : "";
}

bool AssetBundleManager::IsBundleCached(const std::string& name) const {
    return PackRequest::IsStored(DownloadBaseUrl + name, GetHash(name));
}

const List<std::string>& AssetBundleManager::GetAllDependencies(const std::string& name) {
    // Written down, since the manifest of another server may be the current one when it matters.
    if (!Dependencies.Has(name) && Manifest && Manifest->Has(name)) {
        List<std::string> needs = List<std::string>::Empty();
        for (const std::string& need : Manifest->GetAllDependencies(name)) needs.Add(RemapVariantName(need));
        Dependencies.Set(name, needs);
    }
    // A name the manifest does not have is not recorded, so a later manifest can still supply its
    // list.
    static const List<std::string> nothing;
    return Dependencies.Has(name) ? Dependencies[name] : nothing;
}

/// "bundle_env" may exist as "bundle_env.hd" and "bundle_env.sd": the active one, else the first.
std::string AssetBundleManager::RemapVariantName(const std::string& name) const {
    if (!Manifest) return name;
    const auto split = [](std::string_view full) {
        // "bundle_env.hd" has its dot at 10 and gives "bundle_env" and "hd"; "bundle_env" has none
        // and gives itself and an empty variant.
        const std::size_t dot = std::min(full.find('.'), full.size());
        return std::pair(full.substr(0, dot), full.substr(std::min(dot + 1, full.size())));
    };
    std::string chosen = name;
    int best = -1;
    for (const std::string& each : Manifest->GetNamesWithVariant()) {
        const auto [base, variant] = split(each);
        if (base != split(name).first) continue;
        const int active = ActiveVariantNames.IndexOf(std::string(variant));
        // With "hd" and "sd" active, these rank 0 and 1 and any other variant 2. The lowest rank
        // wins, and on a tie the earlier name. With no active names all rank 0, so the first match
        // is taken.
        const int rank = active < 0 ? ActiveVariantNames.Count() : active;
        if (best >= 0 && rank >= best) continue;
        best = rank;
        chosen = each;
    }
    // The rank stays -1 when no variant shares the base; the name then comes back unchanged and
    // without a warning.
    if (best == ActiveVariantNames.Count())
        Log::Warning("Ambigious asset bundle variant chosen because there was no matching active variant: " +
                     chosen);
    return chosen;
}

// --- what is here

AssetBundleManager::Found AssetBundleManager::FindLoadedBundle(const std::string& name) {
    TakeFromSources(name);
    if (DownloadErrors.Has(name)) return {nullptr, DownloadErrors.Find(name)};
    // Neither pack nor error means "not here yet"; the answer is the same while a pack it builds
    // on is missing.
    if (!LoadedBundles.Has(name)) return {};
    for (const std::string& need : Dependencies.Find(name)) {
        if (DownloadErrors.Has(need)) return {nullptr, DownloadErrors.Find(need)};
        if (!LoadedBundles.Has(need)) return {};
    }
    return {LoadedBundles.Find(name).m_AssetBundle};
}

void AssetBundleManager::AddLoadedBundle(const std::string& name, const Shared<Pack>& pack) {
    if (LoadedBundles.Has(name)) return pack->Unload(false);  // the first one is in use
    LoadedBundles.Set(name, {pack, 1});
}

bool AssetBundleManager::IsFromSources() const {
    return bool(Single<OpenContent>().sources);
}

void AssetBundleManager::TakeFromSources(const std::string& name) {
    if (LoadedBundles.Has(name)) return;
    if (const Shared<Pack> pack = Single<OpenContent>().sources.Find(name))
        LoadedBundles.Set(name, {pack, 1});
}

void AssetBundleManager::ReleaseBundle(const std::string& name, bool alsoObjects) {
    if (!LoadedBundles.Has(name) || IsFromSources()) return;
    int& count = LoadedBundles[name].m_ReferencedCount;
    // A pack fetched only for others is at 0 already and must not go below.
    if (count > 0) --count;
    UnloadUnused(name, alsoObjects);
}

/// What waits for others to arrive needs them too.
bool AssetBundleManager::IsNeeded(const std::string& name) const {
    const auto builds = [&](const std::string& other) { return Dependencies.Find(other).Contains(name); };
    return std::ranges::any_of(LoadedBundles, builds, &Dict<LoadedBundle>::Entry::key) ||
           std::ranges::any_of(Downloads, builds, &Download::name);
}

void AssetBundleManager::UnloadUnused(const std::string& name, bool alsoObjects) {
    if (!LoadedBundles.Has(name) || LoadedBundles.Find(name).m_ReferencedCount > 0 || IsNeeded(name)) return;
    LoadedBundles.Find(name).m_AssetBundle->Unload(alsoObjects);
    // It leaves the list before its needs are tried, because IsNeeded would otherwise still find
    // it building on them and keep them.
    LoadedBundles.Remove(name);
    Log::Info("[AssetBundleManager] " + name + " has been unloaded successfully");
    for (const std::string& need : Dependencies.Find(name)) UnloadUnused(need, alsoObjects);
}

// --- requests

Shared<BundlePreloadOperation> AssetBundleManager::StartPreload(const std::string& name) {
    // A ready pack gets no further hold from a preload, while StartAssetLoad and StartSceneLoad
    // add one to a loaded pack.
    if (!FindLoadedBundle(name).pack) RequestBundle(name);
    const auto operation = New<BundlePreloadOperation>(this, name);
    Operations.push_back(operation);
    return operation;
}

Shared<BundleAssetOperation> AssetBundleManager::StartAssetLoad(const std::string& name,
                                                                const std::string& asset,
                                                                const AssetKind& kind) {
    const std::string variant = RemapVariantName(name);
    RequestBundle(variant);
    const auto operation = New<BundleAssetOperation>(this, variant, asset, kind);
    Operations.push_back(operation);
    return operation;
}

Shared<BundleSceneOperation> AssetBundleManager::StartSceneLoad(const std::string& name,
                                                                const std::string& scene, bool isAdditive) {
    const std::string variant = RemapVariantName(name);
    RequestBundle(variant);
    const auto operation = New<BundleSceneOperation>(this, variant, scene, isAdditive);
    Operations.push_back(operation);
    return operation;
}

void AssetBundleManager::RequestBundle(const std::string& name) {
    RequestSingleBundle(name, Want::Itself);
    // Also those of a pack that is here: the last attempt may have failed for want of one.
    for (const std::string& need : GetAllDependencies(name)) RequestSingleBundle(need, Want::ForOthers);
}

void AssetBundleManager::RequestSingleBundle(const std::string& name, Want want) {
    TakeFromSources(name);
    if (LoadedBundles.Has(name)) {
        if (want == Want::Itself) ++LoadedBundles[name].m_ReferencedCount;
        return;
    }
    const auto known = std::ranges::find(Downloads, name, &Download::name);
    if (known != Downloads.end()) {
        // Later requests join the running download. What is remembered is whether one of them
        // wanted the pack for itself, which Collect turns into a count of 1 or 0.
        known->isRequested |= want != Want::ForOthers;
        return;
    }
    // An earlier failure is forgotten, so that this attempt is judged by its own outcome.
    DownloadErrors.Remove(name);
    const std::string url = DownloadBaseUrl + name;
    const std::string hash = want == Want::Manifest ? "" : GetHash(name);
    // Names come from the service and from manifests, and become addresses.
    if (!IsSafeName(name)) return Fail(name, DownloadBaseUrl, "not a name of a bundle");
    if (want != Want::Manifest && !Manifest) {
        Log::Error("Please initialize AssetBundleManifest by calling AssetBundleManager.Initialize()");
        return DownloadErrors.Set(name, "no manifest");
    }
    if (want != Want::Manifest && hash.empty()) return Fail(name, url, "the manifest does not know it");
    Downloads.push_back({name, ZabriBundleDownloader::Create(url, hash), want != Want::ForOthers,
                         PackRequest::IsStored(url, hash)});
}

void AssetBundleManager::Fail(const std::string& name, const std::string& url, const std::string& reason) {
    const std::string text = Format("Failed downloading bundle {0} from {1}: {2}", name, url, reason);
    DownloadErrors.Set(name, text);
    Log::Error(text);
}

AssetBundleManager::State AssetBundleManager::GetBundleProgress(const std::string& name) {
    constexpr float waiting = 0.99f;
    // A failure reports progress 1 beside its error, so progress alone does not tell success.
    if (DownloadErrors.Has(name)) return {1, 0, 0, DownloadErrors.Find(name)};
    const auto download = std::ranges::find(Downloads, name, &Download::name);
    if (download == Downloads.end()) return {FindLoadedBundle(name).pack ? 1 : waiting};
    const ZabriBundleDownloader& its = *download->downloader;
    return {its.GetProgress(), its.GetDownloadedBytes(), its.GetTotalBytes()};
}

// --- every frame, before the routines that wait

void AssetBundleManager::OnFrame() {
    bool isServerBusy = false;
    for (std::size_t i = 0; i < Downloads.size();) {
        // This is a copy, because Collect still needs the entry after it has been erased from the
        // list.
        const Download next = Downloads[i];
        // With A and C from the server and B stored between them, A and B start in the first
        // frame. C waits for A, and starts in the same frame in which A is found done.
        if (!next.downloader->IsStarted() && (next.isStored || !isServerBusy))
            next.downloader->StartDownload();
        if (next.downloader->IsDone()) {
            Downloads.erase(Downloads.begin() + std::ptrdiff_t(i));
            Collect(next);
        } else {
            isServerBusy |= !next.isStored;
            ++i;
        }
    }
    // The operations come after the downloads, so they see packs collected in this same frame.
    for (std::size_t i = 0; i < Operations.size();) {
        const Shared<BundleOperation> operation = Operations[i];
        if (operation->Update())
            ++i;
        else
            Operations.erase(Operations.begin() + std::ptrdiff_t(i));
    }
}

void AssetBundleManager::Collect(const Download& download) {
    const ZabriBundleDownloader& its = *download.downloader;
    if (!download.isStored) receivedBytes += its.GetDownloadedBytes();
    if (its.GetPack())
        LoadedBundles.Set(download.name, {its.GetPack(), download.isRequested ? 1 : 0});
    else
        Fail(download.name, its.GetUrl(), its.GetError());
    // This comes last, since the pack, address and error above are read from this downloader.
    Destroy(Ref<Object>(&its.GetObject()));
}

}  // namespace rovane

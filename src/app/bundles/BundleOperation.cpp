/*
 * Each operation asks the manager every frame whether its pack is usable, then does its work once
 * and leaves the registry by returning false. IsUsable also copies the pack's error, which is how
 * a failed download ends an operation. The manifest operation differs in that it writes its result
 * into the manager and lets go of the pack.
 */
#include "app/bundles/BundleOperation.h"

#include "app/bundles/AssetBundleManager.h"
#include "app/bundles/BundleManifest.h"
#include "core/Json.h"
#include "core/Log.h"
#include "core/Time.h"
#include "engine/resources/TextAsset.h"

namespace rovane {

bool BundleOperation::IsUsable() {
    const AssetBundleManager::Found found = manager->FindLoadedBundle(bundle);
    error = found.error;
    return bool(found.pack);
}

bool BundlePreloadOperation::Update() {
    const bool isUsable = IsUsable();
    // IsDone goes by a progress of 1, so a pack that has fully arrived but is not yet usable is
    // held at 0.99.
    progress = isUsable || HasError() ? 1 : std::min(manager->GetBundleProgress(bundle).progress, 0.99f);
    return progress < 1;
}

bool BundleAssetOperation::Update() {
    if (!IsUsable()) return !HasError();
    // The type is set even if the search below finds nothing, so that IsDone can tell a missing
    // asset from a search still to come.
    result = Value(kind.type());
    if (const void* found = manager->FindLoadedBundle(bundle).pack->Find(kind, asset))
        kind.type().assign(result.Data(), found);
    foundIn = Time::Frame();
    return false;
}

bool BundleAssetOperation::IsDone() const {
    return HasError() || (result.GetType() && Time::Frame() != foundIn);
}

bool ManifestLoadOperation::Update() {
    // Another request may have read it already, and let go of its pack.
    isOver = manager->ManifestName == bundle;
    if (!isOver && IsUsable()) {
        try {
            const Asset<TextAsset> text =
                manager->FindLoadedBundle(bundle).pack->Load<TextAsset>("AssetBundleManifest");
            manager->Manifest = New<BundleManifest>(text ? text->text : "");
            manager->ManifestName = bundle;
            isOver = true;
        } catch (const Json::Error& failure) {
            error = "manifest " + bundle + ": " + failure.what();
            Log::Error(error);
        }
        // Let go of after a parse error too, so that a later attempt does not meet the same pack
        // again.
        manager->ReleaseBundle(bundle, true);
    }
    isOver |= HasError();
    return !isOver;
}

bool BundleSceneOperation::Update() {
    // Checked each frame until the load begins, against the scene that was active when the
    // operation was made.
    if (isAdditive && Scenes::GetActive() != below) {
        error = scene + " comes too late: " + below + " has ended";
    } else if (IsUsable()) {
        load = Scenes::Load(scene, isAdditive);
        return false;
    }
    progress = manager->GetBundleProgress(bundle).progress;
    return !HasError();
}

}  // namespace rovane

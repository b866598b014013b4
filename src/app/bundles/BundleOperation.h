#pragma once

#include "engine/resources/Asset.h"
#include "engine/scene/Scenes.h"

namespace rovane {

class AssetBundleManager;
class BundleManifest;

/// Waits until a pack can be used, and then does one thing with it. The registry calls `Update` once a frame
/// until it answers false; routines can await it.
class BundleOperation {
public:
    BundleOperation(Ref<AssetBundleManager> manager, std::string bundle)
        : manager(std::move(manager)), bundle(std::move(bundle)) {}
    virtual ~BundleOperation() = default;

    virtual bool Update() = 0;
    virtual bool IsDone() const = 0;
    bool HasError() const { return !error.empty(); }
    const std::string& GetError() const { return error; }
    float Progress() const { return progress; }

protected:
    /// Whether the pack and all that it builds on are here. A failure ends the operation with `error`.
    bool IsUsable();

    Ref<AssetBundleManager> manager;
    std::string bundle;
    std::string error;
    float progress = 0;
};

/// Only waits.
class BundlePreloadOperation final : public BundleOperation {
public:
    using BundleOperation::BundleOperation;
    bool Update() override;
    bool IsDone() const override { return progress >= 1 || HasError(); }
};

/// Loads one asset, whatever its type.
class BundleAssetOperation : public BundleOperation {
public:
    BundleAssetOperation(Ref<AssetBundleManager> manager, std::string bundle, std::string asset,
                         const AssetKind& kind)
        : BundleOperation(std::move(manager), std::move(bundle)), asset(std::move(asset)), kind(kind) {}
    bool Update() override;
    bool IsDone() const override;
    /// The Asset, once done; none in it when the pack has no such thing. No value after an error.
    const Value& GetResult() const { return result; }

private:
    std::string asset;
    const AssetKind& kind;
    Value result;
    std::int64_t foundIn = 0;  // the frame
};

/// Reads a server's manifest, and makes it the current one.
class ManifestLoadOperation final : public BundleOperation {
public:
    using BundleOperation::BundleOperation;
    bool Update() override;
    bool IsDone() const override { return isOver; }

private:
    bool isOver = false;
};

/// Loads a scene.
class BundleSceneOperation final : public BundleOperation {
public:
    BundleSceneOperation(Ref<AssetBundleManager> manager, std::string bundle, std::string scene,
                         bool isAdditive)
        : BundleOperation(std::move(manager), std::move(bundle)),
          scene(std::move(scene)),
          isAdditive(isAdditive) {}
    bool Update() override;
    bool IsDone() const override { return HasError() || (load && load->IsDone()); }

private:
    std::string scene;
    bool isAdditive;
    std::string below = Scenes::GetActive();  // what an additive one is meant for
    Shared<SceneLoad> load;
};

}  // namespace rovane

#pragma once

#include "engine/resources/Asset.h"

namespace rovane {

class BundleAssetOperation;

/// One asset on its way out of a pack, whatever its type.
class AnyAssetRequest {
public:
    AnyAssetRequest();
    ~AnyAssetRequest();
    bool IsDone() const;
    bool HasError() const;

protected:
    const void* GetResult() const;  // the held Asset, or none

private:
    friend class BundleLoader;
    const AssetKind* kind = nullptr;
    Shared<BundleAssetOperation> op;
    bool hasFailed = false;  // no operation will come
};

/// `co_await` it, then take the asset.
template <class T>
class AssetLoadRequest final : public AnyAssetRequest {
public:
    /// None before the end, and when there is no such asset.
    Asset<T> GetAsset() const {
        const void* result = GetResult();
        return result ? *static_cast<const Asset<T>*>(result) : Asset<T>();
    }
};

}  // namespace rovane

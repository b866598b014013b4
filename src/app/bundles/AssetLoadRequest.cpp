/*
 * Answers from the operation once there is one. Until then a request is neither done nor failed,
 * unless hasFailed says that none will come.
 */
#include "app/bundles/AssetLoadRequest.h"

#include "app/bundles/BundleOperation.h"

namespace rovane {

AnyAssetRequest::AnyAssetRequest() = default;
AnyAssetRequest::~AnyAssetRequest() = default;

bool AnyAssetRequest::IsDone() const {
    return hasFailed || (op && op->IsDone());
}

bool AnyAssetRequest::HasError() const {
    return hasFailed || (op && op->HasError());
}

const void* AnyAssetRequest::GetResult() const {
    return op && op->IsDone() ? op->GetResult().Data() : nullptr;
}

}  // namespace rovane

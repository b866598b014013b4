#pragma once

#include "core/ContentCheck.h"
#include "engine/resources/Asset.h"

namespace rovane {

/// What `rovane --check` does: opens all content as its sources stand in this folder, packed or not, and runs
/// every rule. Answers the number of faults. Needs an Engine.
int CheckContent(const std::string& folder);

void CheckEach(const AssetKind& kind);

/// A rule that reads every file of one kind of asset:
/// `static const ContentCheck::Rule clips(CheckEach<AudioClip>);`
template <class T>
void CheckEach(ContentCheck&) {
    CheckEach(AssetKindOf<T>());
}

}  // namespace rovane

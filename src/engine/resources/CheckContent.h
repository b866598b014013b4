#pragma once

#include <functional>

#include "core/ContentCheck.h"
#include "core/Json.h"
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

/// Hands every template and scene to a rule as it is written. Those that cannot be read are left out: the
/// rule of templates says so.
void ReadObjectFiles(ContentCheck& check, const std::function<void(const std::string& place, Json::Node)>&);

}  // namespace rovane

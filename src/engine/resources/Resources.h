#pragma once

#include "engine/resources/Asset.h"

/// The content that is built in, by path: "GUI/Screens/StartScreen".
namespace rovane::Resources {

/// None when missing or broken; a broken file is logged once. The same path gives the same asset. T: Object
/// (a template) or any AssetType.
template <class T>
Asset<T> Load(std::string_view path);

/// Opens the built-in content of a folder; the program does so before the first scene.
void SetFolder(const std::string& folder);

/// The same, and opens every pack of its `packs.json` from the sources, so that nothing has to be packed or
/// downloaded: for the content check, for tests and for whoever edits content.
void OpenSources(const std::string& folder);

/// Looks at the files anew. What is loaded from now on is as they are now; what has been loaded stays as it
/// is.
void Reload();

/// The held Asset of this kind, or none.
const void* Find(const AssetKind& kind, std::string_view path);

template <class T>
Asset<T> Load(std::string_view path) {
    const void* found = Find(AssetKindOf<T>(), path);
    return found ? *static_cast<const Asset<T>*>(found) : Asset<T>();
}

}  // namespace rovane::Resources

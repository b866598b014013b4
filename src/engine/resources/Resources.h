#pragma once

#include "engine/resources/Asset.h"

/// The content that is built in, by path: "GUI/Screens/StartScreen".
namespace rovane::Resources {

/// None when missing or broken; a broken file is logged once. The same path gives the same asset. T: Object
/// (a template) or any AssetType.
template <class T>
Asset<T> Load(std::string_view path);

/// The folder of the built-in content; the program sets it before the first scene.
void SetFolder(const std::string& folder);

/// Reads changed files anew. Templates keep their identity, so what holds one makes the new copies from then
/// on; other assets are new to those who load them again.
void Reload();

/// The held Asset of this kind, or none.
const void* Find(const AssetKind& kind, std::string_view path);

template <class T>
Asset<T> Load(std::string_view path) {
    const void* found = Find(AssetKindOf<T>(), path);
    return found ? *static_cast<const Asset<T>*>(found) : Asset<T>();
}

}  // namespace rovane::Resources

#pragma once

#include "engine/resources/Asset.h"

namespace rovane {

class ContentFiles;
class PackOpen;
template <class T>
class AssetLoad;

/// A zip of content files. It stays open, and references in other files find what it holds, until `Unload`.
class Pack {
public:
    static Shared<PackOpen> Open(const std::string& file);
    static Shared<PackOpen> OpenBytes(std::string bytes, const std::string& name);  // logged under the name

    /// By name and type: the full path first, else its last segment. None when missing or broken.
    template <class T>
    Asset<T> Load(std::string_view name) const;
    template <class T>
    Shared<AssetLoad<T>> LoadAsync(std::string_view name) const;

    /// With its objects: its templates read none from now on. Textures, sounds and texts live while held.
    void Unload(bool alsoObjects);

    // For plain code. What is found is the held Asset, or none.
    Pack(Shared<ContentFiles> files, const std::vector<std::string>& names);  // some of the files
    const void* Find(const AssetKind& kind, std::string_view name) const;
    const void* FindExactly(const AssetKind& kind, std::string_view path) const;
    std::vector<std::string_view> GetPaths(const AssetKind& kind) const;
    void ForgetBroken();  // files without an asset are read again when asked for

private:
    struct Index;
    Shared<Index> index;
};

/// Done from the next frame on, even when all is at hand.
class PackLoad {
public:
    PackLoad();
    bool IsDone() const;
    float Progress() const { return IsDone() ? 1 : 0; }

private:
    std::int64_t start;
};

class PackOpen final : public PackLoad {
public:
    explicit PackOpen(Shared<Pack> pack) : pack(pack) {}
    Shared<Pack> GetPack() const { return IsDone() ? pack : nullptr; }  // none: no pack of content
    bool HasError() const { return IsDone() && !pack; }

private:
    Shared<Pack> pack;
};

template <class T>
class AssetLoad final : public PackLoad {
public:
    explicit AssetLoad(Asset<T> asset) : asset(asset) {}
    Asset<T> Get() const { return IsDone() ? asset : nullptr; }

private:
    Asset<T> asset;
};

template <class T>
Asset<T> Pack::Load(std::string_view name) const {
    const void* found = Find(AssetKindOf<T>(), name);
    return found ? *static_cast<const Asset<T>*>(found) : Asset<T>();
}

template <class T>
Shared<AssetLoad<T>> Pack::LoadAsync(std::string_view name) const {
    return New<AssetLoad<T>>(Load<T>(name));
}

}  // namespace rovane

#pragma once

#include <span>

#include "core/Type.h"

namespace rovane {

class Object;
class Pack;
struct AssetKind;

template <class T>
struct AssetHolder {
    using Type = Shared<T>;
};
template <>
struct AssetHolder<Object> {
    using Type = Ref<Object>;
};

/// What a resource path answers: a Ref for a template, which can be destroyed, else a Shared.
template <class T>
using Asset = typename AssetHolder<T>::Type;

/// The file that an asset is read from.
class AssetFile {
public:
    std::string path;        // for messages
    std::string_view bytes;  // valid while the asset is being read
    const Pack* pack = nullptr;

    /// An asset that this file names: from its own pack, the built-in content or any open pack; none when
    /// missing.
    template <class T>
    Asset<T> Load(std::string_view name) const;

private:
    const void* Find(const AssetKind& kind, std::string_view name) const;
};

/// A type of asset says where its files stand and how one is read:
///
///     static constexpr const char* folders[] = {"sounds"};        // below content/
///     static Shared<AudioClip> ReadAsset(const AssetFile& file);  // a broken file: throw Json::Error
///
/// Then paths lead to it, and `Asset<AudioClip>` can be a described field that files set by path.
template <class T>
concept AssetType = requires(const AssetFile& file) {
    T::folders[0];
    { T::ReadAsset(file) } -> std::same_as<Shared<T>>;
};

/// The same for plain code. Fields of asset types carry it as `Type::custom`.
struct AssetKind {
    std::span<const char* const> folders;
    const Type& (*type)();  // of the Asset<T>
    void (*read)(const AssetFile& file, void* asset);
};

template <class T>
const AssetKind& AssetKindOf() {
    static_assert(AssetType<T>, "this type does not say how it is read: see AssetType");
    static const AssetKind kind{T::folders, &TypeFor<Shared<T>>::Get, [](const AssetFile& file, void* asset) {
                                    *static_cast<Shared<T>*>(asset) = T::ReadAsset(file);
                                }};
    return kind;
}
template <>
const AssetKind& AssetKindOf<Object>();

template <class T>
Asset<T> AssetFile::Load(std::string_view name) const {
    const void* found = Find(AssetKindOf<T>(), name);
    return found ? *static_cast<const Asset<T>*>(found) : Asset<T>();
}

template <class T>
const Type& AssetTypeOf() {
    static const Type type = [] {
        Type made = PlainType<Shared<T>>(Type::Kind::Asset);
        made.name = NameOfType<T>();
        made.custom = &AssetKindOf<T>();
        made.isNone = [](const void* value) { return !*static_cast<const Shared<T>*>(value); };
        return made;
    }();
    return type;
}

}  // namespace rovane

#pragma once

#include <cstdint>
#include <initializer_list>
#include <string_view>

#include "core/Type.h"

namespace rovane {

/// The number of a layer, or -1 when no layer has this name. The names stand in Layers.cpp.
int GetLayer(std::string_view name);
std::string_view NameOfLayer(int layer);

/// A choice of layers: what a query looks at, a trigger reacts to, or a camera draws.
struct LayerMask {
    std::uint32_t bits = 0;

    static LayerMask Of(std::initializer_list<std::string_view> names);  // unknown names are logged
    static constexpr LayerMask All() { return {~0u}; }
    static constexpr LayerMask OfLayer(int layer) { return {layer < 0 ? 0 : 1u << layer}; }

    constexpr bool Has(int layer) const { return layer >= 0 && (bits >> layer & 1); }
    constexpr LayerMask operator|(LayerMask other) const { return {bits | other.bits}; }
    constexpr LayerMask operator&(LayerMask other) const { return {bits & other.bits}; }
    constexpr LayerMask operator~() const { return {~bits}; }
    bool operator==(const LayerMask&) const = default;
};

template <>
struct TypeFor<LayerMask> {  // in data a list of names
    static const Type& Get();
};

}  // namespace rovane

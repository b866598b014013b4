#pragma once

#include <string>

#include "core/List.h"

namespace rovane {

/// The record whose ID field has this text: FindById(&WeaponData::WeaponID, id, weapons). None for an empty
/// one, which empty seats and things still being made have.
template <class R>
Shared<R> FindById(std::string R::* field, const std::string& id, const List<Shared<R>>& records) {
    if (id.empty()) return nullptr;
    for (const Shared<R>& each : records)
        if ((*each).*field == id) return each;
    return nullptr;
}

}  // namespace rovane

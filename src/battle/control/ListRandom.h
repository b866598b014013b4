#pragma once

#include "core/List.h"
#include "core/Random.h"

namespace rovane::ListRandom {

/// Any entry of a list that has some.
template <class T>
const T& Pick(const List<T>& list) {
    return list[Random::Int(0, list.Count())];
}

}  // namespace rovane::ListRandom

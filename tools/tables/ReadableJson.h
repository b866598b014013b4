#pragma once

#include <string>

#include "core/Class.h"

namespace rovane {

/// JSON for people: members that keep their initial value are left out, enumerations go by name, and what
/// fits stands on one line.
std::string WriteReadable(const Type& type, const void* value);

template <class T>
std::string WriteReadable(const T& value) {
    return WriteReadable(TypeFor<T>::Get(), &value);
}

}  // namespace rovane

#pragma once

#include "core/Json.h"
#include "core/Vec.h"

/// Ranges on the ground, random picks, and single records in files.
namespace rovane::CommonUtils {

bool IsOutOfRange(Vec3 a, Vec3 b, float range);  // whatever their heights
bool IsInRange(Vec3 a, Vec3 b, float range, bool ignoreHeight);

/// `count` different numbers from 0 to n - 1, all of them when there are fewer, in the order drawn.
List<int> PickDistinctRandom(int n, int count);

void SaveText(const std::string& file, const Type& type, const void* value, bool asXml, bool append);
void LoadText(const std::string& file, const Type& type, void* value, bool asXml);

/// Both forms name the type, and only that one is read back. With `append` the file keeps what it has;
/// reading gives the first. Failure throws std::runtime_error.
template <class T>
void SaveBinary(const std::string& file, const T& value, bool append = false) {
    SaveText(file, TypeFor<T>::Get(), &value, false, append);
}
template <class T>
void SaveXml(const std::string& file, const T& value, bool append = false) {
    SaveText(file, TypeFor<T>::Get(), &value, true, append);
}
template <class T>
T LoadBinary(const std::string& file) {
    T value{};
    LoadText(file, TypeFor<T>::Get(), &value, false);
    return value;
}
template <class T>
T LoadXml(const std::string& file) {
    T value{};
    LoadText(file, TypeFor<T>::Get(), &value, true);
    return value;
}

}  // namespace rovane::CommonUtils

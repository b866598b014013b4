#pragma once

#include <string>

#include "core/List.h"
#include "core/Ref.h"
#include "core/Vec.h"

namespace rovane {

class Object;
struct PhanThuong;
struct RuongConfig;

/// What a chest may hold, the best first: at most so many.
List<Shared<PhanThuong>> GetChestHighlights(const RuongConfig& chest, int most);

/// Puts the chest of this name below `root`, where it stands still and hears no finger. An empty name: any.
Ref<Object> ShowChestModel(const Ref<Object>& root, const std::string& modelName, Vec3 angles = Vec3(0));

/// A popup that only passes over what is shown: a message, or the one that says to wait.
bool IsPassing(const std::string& popup);

}  // namespace rovane

#pragma once

#include <array>
#include <string>

#include "engine/scene/Object.h"

namespace rovane {

class ScrollView;

namespace BattleStarBar {

/// Up to five stars for a count of 0 to 15: from 6 on the first ones turn into the second kind, from 11 on
/// into the third. `layout`: below 0 they fill five places from the left, above 0 from the right, 0: they
/// stand in the middle.
void BuildStars(int count, Ref<Object> holder, int layout, const std::array<std::string, 3>& sprites);

/// Brings what lies `offset` away into place; `spring`: gently, if the view is of that kind.
void ScrollPanelBy(Ref<ScrollView> view, Vec3 offset, bool spring);

}  // namespace BattleStarBar

}  // namespace rovane

#pragma once

#include "core/List.h"

/// The curves that all tables share.
namespace rovane::tables {

/// A level is worth 15 %, for everything that fights. Change numbers of zombies or base values, never this.
constexpr float Growth = 1.15f;
constexpr int ItemLevels = 18;   // from blueprints of level 15, which the best chest holds
constexpr int EnemyLevels = 20;  // the last map at its hardest

/// `base` at a level from 1 on, without digits that nobody would notice.
float Grown(float base, int level);
/// Food and seconds as a person would set them: to a multiple of 5, of 10 from 200, of 100 from 2000 ...
int Tidy(double value);
/// What an item's workshop needs for that level: one more for every three.
int WorkshopFor(int level);

/// A list by level. Entry 0, which nothing has, repeats level 1.
template <class Make>
auto ByLevel(int highest, Make make) {
    List<decltype(make(1))> list;
    for (int level = 0; level <= highest; ++level) list.Add(make(level < 1 ? 1 : level));
    return list;
}

}  // namespace rovane::tables

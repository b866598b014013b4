/*
 * Projects the speaker and the living units onto the canvas, finds how far the unbroken row around
 * him reaches to both sides, and returns the step that puts the words beyond one end. Zero means
 * that they stay: there is no speaker or camera, nobody stands beside him, or neither side has
 * room.
 */
#include "battle/screen/BesideFight.h"

#include <algorithm>
#include <cmath>
#include <vector>

#include "battle/control/GameManager.h"
#include "battle/control/UnitRegister.h"
#include "battle/units/UnitBase.h"
#include "engine/render/Camera.h"
#include "engine/render/Screen.h"

namespace rovane {

Vec2 FindRoomBeside(const Ref<Object>& speaker, float width) {
    constexpr float Row = 90, Gap = 110, Margin = 40;  // canvas units
    const Ref<GameManager> battle = GameManager::Instance();
    if (!speaker || !battle || !battle->cam3D) return Vec2(0);
    const auto seen = [&](Vec3 place) {
        return Vec2(battle->cam3D->ToViewport(place)) * Screen::GetCanvasSize();
    };
    const Vec2 at = seen(speaker->GetPosition());
    std::vector<float> others;
    for (const Ref<UnitBase>& unit : UnitRegister::Instance()->GetAllUnits()) {
        if (!unit || unit->IsDead()) continue;
        const Vec2 place = seen(unit->GetObject().GetPosition());
        if (std::abs(place.y - at.y) < Row) others.push_back(place.x - at.x);
    }
    std::ranges::sort(others);
    float right = 0, left = 0;  // borders of the crowd that he belongs to
    // Needs the sorted order, as each one found moves the border on: from -150, -90, 60, 160 and
    // 300 this takes 60 and 160, but 300 is more than 110 farther. The left side ends at -150.
    for (const float x : others)
        if (x > right && x < right + Gap) right = x;
    for (auto x = others.rbegin(); x != others.rend(); ++x)
        if (*x < left && *x > left - Gap) left = *x;
    if (right == left) return Vec2(0);  // nobody but himself

    // With those borders and a width of 200 it is 300 to the right or -290 to the left, so the
    // left is tried first.
    const float toRight = right + Margin + width / 2, toLeft = left - Margin - width / 2;
    constexpr float ButtonsHigh = 400, ButtonsWide = 850;  // in the lower left corner
    const auto fits = [&](float aside) {
        const float middle = at.x + aside, border = at.y < ButtonsHigh ? ButtonsWide : 0;
        return middle > border + width / 2 && middle < Screen::GetCanvasSize().x - width / 2;
    };
    const float nearer = toRight < -toLeft ? toRight : toLeft, farther = toRight < -toLeft ? toLeft : toRight;
    return {fits(nearer) ? nearer : fits(farther) ? farther : 0, 0};
}

}  // namespace rovane

/*
 * Splits what a script points at into a name and a way beside it, and finds the point on the
 * screen for it. Find can return a point together with an obstacle, for a covered object or a
 * button that nobody hears, so a caller must look at both.
 */
#include "engine/runs/Target.h"

#include <cstdio>

#include "engine/render/Screen.h"
#include "engine/runs/Sight.h"
#include "engine/widgets/Widget.h"

namespace rovane {

Target Target::Read(const std::string& text) {
    const std::size_t colon = text.rfind(':');
    Vec2 way{0, 0};
    int length = 0;
    // %n tells how far sscanf came, and the match must reach the end: in "weapons:0,-200" the
    // colon is at 7 and 7 characters are read, which makes 14, the whole text. Otherwise the colon
    // stays part of the name.
    const bool isBeside = colon != text.npos &&
                          std::sscanf(&text[colon], ":%f,%f%n", &way.x, &way.y, &length) == 2 &&
                          colon + std::size_t(length) == text.size();
    return isBeside ? Target{text.substr(0, colon), way, true} : Target{text};
}

std::optional<Vec2> Target::Find(std::string& obstacle) const {
    const auto onGround = [&](Vec3 place) {
        const std::optional<Vec2> point = Sight::FindInWorld(place);
        obstacle = point ? "" : "is not on screen";
        return point;
    };
    obstacle.clear();
    const Vec2 step = way * Sight::GetPixelsPerUnit();
    if (name == "screen") return Screen::GetSize() / 2.0f + step;
    if (IsGround()) return onGround({way.x, 0, way.y});

    const Ref<Object> object = Sight::Find(name);
    const std::optional<Vec2> middle = object ? Sight::GetMiddle(*object) : std::nullopt;
    if (!middle) {
        obstacle = Sight::FindAll(name).empty() ? "is not there" : "is not on screen";
    } else if (!isBeside) {
        const std::string cover = Sight::FindCover(*object, *middle);
        if (!cover.empty()) obstacle = "lies under " + cover;  // maybe a popup that is about to close
        if (cover.empty() && Sight::IsDeaf(*object)) obstacle = "is a button that nobody hears";
    } else if (Widget::FrameOf(*object)) {
        return *middle + step;
    } else {
        // Outside the canvas the way is in world units on the ground: its y goes along z, and the
        // height stays the object's.
        return onGround(object->GetPosition() + Vec3(way.x, 0, way.y));
    }
    return middle;
}

}  // namespace rovane

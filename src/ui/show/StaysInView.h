#pragma once

#include "core/List.h"
#include "core/Maths.h"
#include "engine/scene/Object.h"

namespace rovane {

class Panel;

/// For what hangs on a widget that follows something: near a border it moves back onto the screen. Stands on
/// an object with a widget, below the screen's panel.
class StaysInView final : public Component {
public:
    // What else lies along the borders, in canvas units.
    Vec2 lowerLeft{32, 32};
    Vec2 upperRight{32, 32};
    Vec2 takenCorner{0, 0};  // at the upper left: width and height of what lies there

    /// Where it hangs, and where else if the screen ends before it.
    void HangAt(Vec3 place, Vec3 otherwise);
    /// The signs of one thing, from the lowest one up: each follows a point of its own, and none lies on
    /// another. For every late frame.
    static void KeepApart(const List<Ref<StaysInView>>& signs);

    void OnCreate() override;
    void OnLateFrame() override;
    static void Describe(Class<StaysInView>& c);

private:
    Ref<Panel> GetScreen() const;
    Rect GetRect() const;
    void GoHome();
    float Place(float floor, float above);

    Vec3 home{0, 0, 0}, otherHome{0, 0, 0};
    int placedIn = -1;  // frame, among others
};

}  // namespace rovane

#pragma once

#include "core/Maths.h"
#include "engine/physics/LayerMask.h"
#include "engine/scene/Object.h"

namespace rovane {

/// Looks along its object's z axis. Points on the screen are pixels from the bottom left, viewport points 0
/// to 1; their z is the distance in front of the camera.
class Camera final : public Component {
public:
    float orthographicSize = 0;  // half the height it sees; above 0 there is no perspective
    float fieldOfView = 35;      // from top to bottom, in degrees, on a phone; see GetSlope
    float nearPlane = 0.3f, farPlane = 300;
    LayerMask mask = LayerMask::All();
    int depth = 0;                 // higher draws later
    bool takesTouches = false;     // widgets that it draws can be tapped
    Rect viewport{0, 0, 1, 1};     // the part of the screen that it fills
    Color background{0, 0, 0, 0};  // opaque: fills the viewport first
    bool isFramed = false;         // a View3D shows its picture in a widget

    Ray ScreenRay(Vec2 point) const;
    Vec3 ToScreen(Vec3 world) const;  // z below 0: behind the camera
    Vec3 ToViewport(Vec3 world) const;
    Vec3 FromScreen(Vec3 point) const;
    Vec3 FromViewport(Vec3 point) const;
    bool Sees(const Bounds& bounds, float margin = 0) const;
    /// How far up it sees, for each unit in front of it. A tablet shows more above and below, not less at the
    /// sides; so what stands in the world keeps its size among the widgets.
    float GetSlope() const;

    static Ref<Camera> Main();  // the one tagged "MainCamera"
    /// Of the active cameras that draw the layer the one that draws last; one with a View3D only when there
    /// is no other.
    static Ref<Camera> ForLayer(int layer);
    static List<Ref<Camera>> GetActive();  // in the order in which they draw

    void OnEnable() override;
    void OnDisable() override;
    static void Describe(Class<Camera>& c);

private:
    Rect GetPixels() const;  // of the viewport
    /// Half of what it sees at a distance, to the side and up.
    Vec2 GetReach(float distance) const;
};

}  // namespace rovane

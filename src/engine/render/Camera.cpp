/*
 * Converts between world, viewport and screen, tells what a camera can see and picks cameras by
 * tag or layer. The conversions all rest on GetReach, half the width and height of the view at
 * some distance, so both directions agree with each other. Cameras enter the DrawList's list when
 * enabled and leave it when disabled; GetActive sorts a copy of that list for the other lookups.
 */
#include "engine/render/Camera.h"

#include <algorithm>
#include <cmath>

#include "core/Host.h"
#include "engine/render/Screen.h"
#include "engine/render/gl/DrawList.h"

namespace rovane {

Rect Camera::GetPixels() const {
    const Vec2 screen = Screen::GetSize();
    // At least one pixel each way, since GetReach and FromScreen divide by these sizes.
    return {viewport.x * screen.x, viewport.y * screen.y, std::max(viewport.width * screen.x, 1.f),
            std::max(viewport.height * screen.y, 1.f)};
}

float Camera::GetSlope() const {
    // The factor is pi / 360, which halves the angle and turns degrees into radians: a fieldOfView
    // of 90 gives a slope of 1.
    const float slope = std::tan(fieldOfView * 0.00872665f);
    return isFramed ? slope : slope * Screen::GetCanvasSize().y / Screen::CanvasHeight;
}

Vec2 Camera::GetReach(float distance) const {
    const Rect pixels = GetPixels();
    // An orthographic view is equally large at every distance. With a size of 5 on 1920 by 1080
    // pixels, the reach is 8.89 by 5.
    const float up = orthographicSize > 0 ? orthographicSize : distance * GetSlope();
    return {up * pixels.width / pixels.height, up};
}

Vec3 Camera::ToViewport(Vec3 world) const {
    const Object& object = GetObject();
    const Vec3 seen = Inverse(object.GetRotation()) * (world - object.GetPosition());
    // Points behind a camera with perspective land on the side where they are, not on the opposite one.
    const Vec2 reach = GetReach(std::max(std::abs(seen.z), 1e-4f));
    // The middle of the view is 0.5 and its borders are 0 and 1. The third value is the depth in
    // front of the camera, negative behind it.
    return {seen.x / reach.x * 0.5f + 0.5f, seen.y / reach.y * 0.5f + 0.5f, seen.z};
}

Vec3 Camera::FromViewport(Vec3 point) const {
    const Object& object = GetObject();
    // Here point.z is the depth along the camera's view, not a world coordinate. At depth 0 a view
    // with perspective has no reach, and every point falls on the camera itself.
    const Vec2 reach = GetReach(point.z);
    return object.GetPosition() +
           object.GetRotation() * Vec3((point.x * 2 - 1) * reach.x, (point.y * 2 - 1) * reach.y, point.z);
}

Vec3 Camera::ToScreen(Vec3 world) const {
    const Vec3 point = ToViewport(world);
    const Rect pixels = GetPixels();
    return {pixels.x + point.x * pixels.width, pixels.y + point.y * pixels.height, point.z};
}

Vec3 Camera::FromScreen(Vec3 point) const {
    const Rect pixels = GetPixels();
    return FromViewport({(point.x - pixels.x) / pixels.width, (point.y - pixels.y) / pixels.height, point.z});
}

Ray Camera::ScreenRay(Vec2 point) const {
    // Two points at different depths under the same pixel give the direction. This serves both
    // kinds of view: orthographic rays run parallel, the others spread out.
    const Vec3 near = FromScreen({point.x, point.y, nearPlane});
    return {near, Normalized(FromScreen({point.x, point.y, nearPlane + 1}) - near)};
}

bool Camera::Sees(const Bounds& bounds, float margin) const {
    const Object& object = GetObject();
    const Vec3 seen = Inverse(object.GetRotation()) * (bounds.center - object.GetPosition());
    // The box is replaced by the ball around it, whose radius is half the diagonal. The test may
    // therefore pass a box that is just out of view, but its turning does not matter.
    const float radius = Length(bounds.size) * 0.5f + margin;
    if (seen.z + radius < nearPlane || seen.z - radius > farPlane) return false;
    // The widest place of a ball in front of slanting planes is a little beside its middle.
    const Vec2 reach = GetReach(std::max(seen.z, 0.f)) + Vec2(radius * 1.3f);
    return std::abs(seen.x) <= reach.x && std::abs(seen.y) <= reach.y;
}

Ref<Camera> Camera::Main() {
    for (const Ref<Camera>& camera : GetActive())
        if (camera->GetObject().tag == "MainCamera") return camera;
    return nullptr;
}

Ref<Camera> Camera::ForLayer(int layer) {
    Ref<Camera> best, framed;
    // The list runs from low to high depth and each match replaces the one before, so the last
    // drawn wins. Framed cameras count only if no other draws the layer.
    for (const Ref<Camera>& camera : GetActive()) {
        if (!camera->mask.Has(layer)) continue;
        (camera->isFramed ? framed : best) = camera;
    }
    return best ? best : framed;
}

List<Ref<Camera>> Camera::GetActive() {
    List<Ref<Camera>> sorted = List<Ref<Camera>>::Empty();
    for (Camera* camera : Single<DrawList>().cameras) sorted.Add(camera);
    // A picture in a widget comes after the widget.
    std::stable_sort(sorted.begin(), sorted.end(), [](const Ref<Camera>& a, const Ref<Camera>& b) {
        // Cameras that are equal in both keep the order in which they were enabled, as the sort is
        // stable.
        return a->depth != b->depth ? a->depth < b->depth : a->isFramed < b->isFramed;
    });
    return sorted;
}

void Camera::OnEnable() {
    Single<DrawList>().cameras.push_back(this);
}

void Camera::OnDisable() {
    // The list holds plain pointers, so a camera must be taken out before it goes away.
    std::erase(Single<DrawList>().cameras, this);
}

void Camera::Describe(Class<Camera>& c) {
    FIELD(orthographicSize).Range(0, 10'000);
    FIELD(fieldOfView).Range(1, 170);
    FIELD(nearPlane);
    FIELD(farPlane);
    FIELD(mask);
    FIELD(depth);
    FIELD(takesTouches);
    FIELD(viewport);
    FIELD(background);
}
COMPONENT(Camera);

}  // namespace rovane

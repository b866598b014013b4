/*
 * Works out where a model's joints stand in a pose and hands its parts to the `WorldPainter`.
 * `PlaceRoot` moves the model as a whole, `PlaceJoints` hangs each joint on its parent or on that
 * root, and `PlaceModel` sets each part on its joint. The painter's `view` has to be set before
 * `PlaceModel` runs, since the choice between a real shadow and a soft spot reads it.
 */
#include "engine/render/gl/PlaceModel.h"

#include <algorithm>
#include <cmath>

#include "core/Maths.h"
#include "engine/render/gl/WorldPainter.h"

namespace rovane {

namespace {

constexpr float Stride = 1.6f;  // metres for two steps
constexpr float Circle = 6.2831853f;

/// Where the model itself stands: fallen, or moved as a whole.
Place3D PlaceRoot(Place3D place, const ModelPose& pose) {
    // Ends a little above the ground, or the back would lie in it.
    if (pose.fall > 0)
        place = place * Place3D{ToMatrix(Euler(-90 * pose.fall, 0, 0)), Vec3(0, 0.3f * pose.fall, 0)};
    // Multiplied from the right, so each turn works in the axes that the fall and the turns before
    // it have left.
    for (const ModelPose::Turn& turn : pose.turns)
        if (turn.joint < 0) place = place * Place3D{ToMatrix(Euler(turn.angles)), turn.offset};
    return place;
}

/// Figures are too small for shadows at the lowest level. A soft spot in their place keeps them from
/// floating.
bool DrawSpot(WorldPainter& painter, const ModelLook& look, const Place3D& place) {
    // True tells the caller to leave out the real shadow. Beside the picture that holds without a
    // spot being added.
    const WorldView& view = *painter.view;
    if (view.isRich || !look.isFigure || look.joints.empty()) return false;
    if (std::abs(place.at.y - view.groundHeight) > 0.3f) return false;  // it rides
    if (view.isBeside) return true;
    const float scale = glm::length(place.turn[0]);
    // The spot lies half a metre from the feet, away from the sun, and is twice as long that way
    // as across.
    const Vec2 away = Normalized(-Vec2(view.toSun.x, view.toSun.z));
    MarkInstance spot;
    spot.centre = Vec2(place.at.x, place.at.z) + away * (0.5f * scale);
    spot.half = Vec2(0.75f, 0.375f) * scale;
    spot.turn = away;
    spot.radius = spot.half.y;
    spot.blur = 0.2f * scale;
    spot.color = PackColor({0.05f, 0.06f, 0.1f, 0.5f});
    painter.AddMark(spot);
    return true;
}

}  // namespace

glm::mat3 ToMatrix(Quat turn) {
    return {turn * Vec3(1, 0, 0), turn * Vec3(0, 1, 0), turn * Vec3(0, 0, 1)};
}

void PlaceJoints(const ModelLook& look, const Place3D& place, const ModelPose& pose,
                 std::vector<Place3D>& joints) {
    const Place3D root = PlaceRoot(place, pose);
    joints.clear();
    for (std::size_t i = 0; i < look.joints.size(); ++i) {
        const ModelJoint& joint = look.joints[i];
        // One full circle for each 1.6 metres. The bob takes the sine without its sign, so it
        // rises twice in that time, once a step. A swing with phase 0.5 runs opposite to one with
        // phase 0.
        const float step = Circle * pose.distance / Stride;
        Vec3 at = joint.at, angles = joint.rest;
        at.y += joint.bob * std::abs(std::sin(step)) * pose.walking;
        angles.x +=
            joint.swing * std::sin(step + Circle * joint.phase) * pose.walking + joint.strike * pose.strike;
        // `spin` acts as a wheel's radius: at 0.5 one turn takes 3.14 metres. Whole turns are
        // dropped before the angle is formed, so it stays small however long the way.
        if (joint.spin > 0) angles.x += 360 * std::fmod(pose.distance / (Circle * joint.spin), 1.f);
        if (joint.steers) angles.y += pose.steer;
        if (joint.aims) angles.y += pose.aim;
        for (const ModelPose::Turn& turn : pose.turns) {
            if (turn.joint != int(i)) continue;
            angles += turn.angles;
            at += turn.offset;
        }
        // Reads the list that is still being filled, so a parent has to stand before its children
        // in the look.
        joints.push_back((joint.parent < 0 ? root : joints[std::size_t(joint.parent)]) *
                         Place3D{ToMatrix(Euler(angles)), at});
    }
}

void PlaceModel(WorldPainter& painter, const ModelLook& look, const Place3D& place, const ModelPose& pose,
                const ModelPaint& paint) {
    // Shared by all calls, so models can only be placed on one thread at a time.
    static std::vector<Place3D> joints;  // kept for its memory
    PlaceJoints(look, place, pose, joints);
    const Place3D root = PlaceRoot(place, pose);
    // `DrawSpot` runs only if a shadow is wanted at all: a model that casts none gets no spot
    // either.
    const bool castsShadow = paint.castsShadow && !DrawSpot(painter, look, place);
    for (const ModelPart& part : look.parts) {
        const Place3D& base = part.joint < 0 ? root : joints[std::size_t(part.joint)];
        const glm::mat3 turn = base.turn * glm::mat3(part.axes[0], part.axes[1], part.axes[2]);
        const Vec3 at = base * part.at;
        PartInstance instance;
        // glm stores columns, the instance wants rows: each takes one number from all three axes
        // and ends with the position.
        for (int row = 0; row < 3; ++row)
            instance.rows[std::size_t(row)] = {turn[0][row], turn[1][row], turn[2][row], at[row]};
        instance.size = part.size;
        instance.glow = std::max(part.glow, paint.glow);
        instance.top = part.top;
        instance.lean = part.lean;
        // The index is not checked; `paint.colors` needs an entry for each colour the look's parts
        // name.
        instance.color = paint.colors[part.color];
        instance.ink = look.ink * paint.ink;
        painter.AddPart(part.shape, instance, castsShadow);
    }
}

}  // namespace rovane

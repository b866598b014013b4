#pragma once

#include <glm/mat3x3.hpp>
#include <vector>

#include "engine/render/ModelLook.h"

namespace rovane {

class WorldPainter;

/// A rotation with scale, then a move.
struct Place3D {
    glm::mat3 turn{1};
    Vec3 at{0};

    Vec3 operator*(Vec3 point) const { return turn * point + at; }
    Place3D operator*(const Place3D& inner) const { return {turn * inner.turn, turn * inner.at + at}; }
};
glm::mat3 ToMatrix(Quat turn);

/// All that moves a model's joints.
struct ModelPose {
    struct Turn {
        int joint;  // -1: the whole model
        Vec3 angles, offset;
    };
    float distance = 0;        // travelled
    float walking = 1;         // share of the stride that shows: 0 stands
    float strike = 0;          // 0 to 1
    float fall = 0;            // 1: on its back
    float steer = 0, aim = 0;  // degrees, to the right
    std::vector<Turn> turns;
};

/// Where each joint stands, in the same space as `place`.
void PlaceJoints(const ModelLook& look, const Place3D& place, const ModelPose& pose,
                 std::vector<Place3D>& joints);

struct ModelPaint {
    const std::uint32_t* colors = nullptr;  // one for each of the look's
    float ink = 1;
    float glow = 0;
    bool castsShadow = true;
};
void PlaceModel(WorldPainter& painter, const ModelLook& look, const Place3D& place, const ModelPose& pose,
                const ModelPaint& paint);

}  // namespace rovane

/*
 * Builds the unit box, cylinder and ball and draws many copies of one in a single call. A maker
 * has to run first, with a context current, since Make creates the vertex array that Draw binds.
 * Send then orders and uploads the instances and notes the counts that both public draws go by. A
 * new Send replaces the instances of the last one, so a batch has to be drawn before it is filled
 * again.
 */
#include "engine/render/gl/SolidBatch.h"

#include <algorithm>
#include <cmath>
#include <glm/geometric.hpp>

#include "engine/render/gl/WorldPainter.h"

namespace rovane {

void SolidBatch::Make(const std::vector<Vec3>& points, const std::vector<Vec3>& normals,
                      std::vector<std::uint16_t> triangles) {
    // The solid has to be convex with the origin inside. Then the sum of a triangle's corners
    // points outwards, and a normal against it shows the wrong winding, so the makers may list
    // corners either way round.
    for (std::size_t i = 0; i < triangles.size(); i += 3) {  // all turned outwards
        const Vec3 &a = points[triangles[i]], &b = points[triangles[i + 1]], &c = points[triangles[i + 2]];
        if (glm::dot(glm::cross(b - a, c - a), a + b + c) < 0) std::swap(triangles[i], triangles[i + 1]);
    }
    std::vector<Vec3> both;
    for (std::size_t i = 0; i < points.size(); ++i) both.insert(both.end(), {points[i], normals[i]});
    glGenVertexArrays(1, &array);
    glBindVertexArray(array);
    glGenBuffers(1, &corners);
    glBindBuffer(GL_ARRAY_BUFFER, corners);
    glBufferData(GL_ARRAY_BUFFER, GLsizeiptr(both.size() * sizeof(Vec3)), both.data(), GL_STATIC_DRAW);
    gl::SetAttributes(0, 2 * sizeof(Vec3), {{3, GL_FLOAT, 0}, {3, GL_FLOAT, sizeof(Vec3)}}, false);
    glGenBuffers(1, &order);
    glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, order);
    indices = int(triangles.size());
    glBufferData(GL_ELEMENT_ARRAY_BUFFER, GLsizeiptr(triangles.size() * 2), triangles.data(), GL_STATIC_DRAW);
    glGenBuffers(1, &instances);
    // No data yet: the array remembers this buffer by name, so Send can refill it without setting
    // the attributes again.
    glBindBuffer(GL_ARRAY_BUFFER, instances);
    gl::SetAttributes(2, sizeof(PartInstance),
                      {{4, GL_FLOAT, 0},
                       {4, GL_FLOAT, 16},
                       {4, GL_FLOAT, 32},
                       {4, GL_FLOAT, offsetof(PartInstance, size)},
                       {4, GL_FLOAT, offsetof(PartInstance, top)},
                       {4, GL_UNSIGNED_BYTE, offsetof(PartInstance, color), true},
                       {1, GL_FLOAT, offsetof(PartInstance, ink)}},
                      true);
}

void SolidBatch::Send(std::vector<PartInstance>& parts) {
    // Reorders the caller's own list. Ink of 0, 1.6 and 0 becomes 1.6, 0, 0 with outlined 1 and
    // count 3, so DrawOutlined just stops early.
    const auto plain =
        std::partition(parts.begin(), parts.end(), [](const PartInstance& part) { return part.ink > 0; });
    outlined = int(plain - parts.begin());
    count = int(parts.size());
    isOpaque = std::ranges::all_of(parts, [](const PartInstance& part) { return part.color >> 24 == 255; });
    if (!count) return;
    glBindBuffer(GL_ARRAY_BUFFER, instances);
    glBufferData(GL_ARRAY_BUFFER, GLsizeiptr(parts.size() * sizeof(PartInstance)), parts.data(),
                 GL_STREAM_DRAW);
}

void SolidBatch::Draw(int instanceCount) const {
    if (!instanceCount) return;
    glBindVertexArray(array);
    gl::DrawSolids(indices, GL_UNSIGNED_SHORT, 0, instanceCount);
}

void SolidBatch::MakeBox() {
    std::vector<Vec3> points;
    // Bits 0, 1 and 2 of i choose the side in x, y and z: 5 is (0.5, -0.5, 0.5). Three faces share
    // a corner, so its normal is the corner itself, not of unit length.
    for (int i = 0; i < 8; ++i)
        points.push_back({i & 1 ? 0.5f : -0.5f, i & 2 ? 0.5f : -0.5f, i & 4 ? 0.5f : -0.5f});
    Make(points, points, {0, 1, 3, 0, 3, 2, 5, 4, 6, 5, 6, 7, 4, 0, 2, 4, 2, 6,
                          1, 5, 7, 1, 7, 3, 2, 3, 7, 2, 7, 6, 4, 5, 1, 4, 1, 0});
}

void SolidBatch::MakeCylinder(int sides) {
    std::vector<Vec3> points, normals;
    std::vector<std::uint16_t> triangles;
    for (int cap = 0; cap < 2; ++cap) {  // first the walls, then the two ends
        for (int i = 0; i < sides; ++i) {
            const float angle = 6.2831853f * float(i) / float(sides);
            const Vec3 out(std::cos(angle), 0, std::sin(angle));
            for (float y : {-0.5f, 0.5f}) {
                points.push_back(out * 0.5f + Vec3(0, y, 0));
                normals.push_back(cap ? Vec3(0, y * 2, 0) : out);
            }
        }
    }
    const auto add = [&](int a, int b, int c) {
        for (int each : {a, b, c}) triangles.push_back(std::uint16_t(each));
    };
    for (int i = 0; i < sides; ++i) {
        // Even numbers are the lower rim, odd ones the upper. The remainder closes the circle:
        // with 16 sides, i = 15 gives a = 30 and b = 0.
        const int a = 2 * i, b = 2 * ((i + 1) % sides);
        add(a, a + 1, b + 1);
        add(a, b + 1, b);
    }
    const int ends = 2 * sides;
    // The ends have rim points of their own with upright normals, fanned out from the first: 16
    // sides give 14 triangles an end.
    for (int i = 1; i + 1 < sides; ++i) {
        add(ends, ends + 2 * i, ends + 2 * i + 2);
        add(ends + 1, ends + 2 * i + 3, ends + 2 * i + 1);
    }
    Make(points, normals, triangles);
}

void SolidBatch::MakeBall(int sides, int rings) {
    std::vector<Vec3> points, normals;
    std::vector<std::uint16_t> triangles;
    for (int ring = 0; ring <= rings; ++ring) {
        const float up = 3.1415927f * (float(ring) / float(rings) - 0.5f);
        for (int i = 0; i < sides; ++i) {
            const float angle = 6.2831853f * float(i) / float(sides);
            normals.push_back({std::cos(up) * std::cos(angle), std::sin(up), std::cos(up) * std::sin(angle)});
            points.push_back(normals.back() * 0.5f);
        }
    }
    for (int ring = 0; ring < rings; ++ring) {
        for (int i = 0; i < sides; ++i) {
            const int a = ring * sides + i, b = ring * sides + (i + 1) % sides;
            // At the poles a whole ring falls on one point, and one of the two triangles would
            // have no area. Without those, 16 sides and 9 rings make 256 triangles instead of 288.
            if (ring + 1 < rings)
                for (int each : {a, a + sides, b + sides}) triangles.push_back(std::uint16_t(each));
            if (ring > 0)
                for (int each : {a, b + sides, b}) triangles.push_back(std::uint16_t(each));
        }
    }
    Make(points, normals, std::move(triangles));
}

}  // namespace rovane

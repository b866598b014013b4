#pragma once

#include <cstdint>
#include <vector>

#include "core/Vec.h"
#include "engine/render/gl/Gpu.h"

namespace rovane {

struct PartInstance;

/// The triangles of one unit solid, -0.5 to 0.5, and the instances that go with them.
class SolidBatch {
public:
    void MakeBox();
    void MakeCylinder(int sides);
    /// With an odd number of rings none lies on the equator, where capsules are pulled apart.
    void MakeBall(int sides, int rings);

    /// Sorts them: what has no outline, as grass, comes last.
    void Send(std::vector<PartInstance>& parts);
    void Draw() const { Draw(count); }
    void DrawOutlined() const { Draw(outlined); }
    bool IsOpaque() const { return isOpaque; }

private:
    void Make(const std::vector<Vec3>& points, const std::vector<Vec3>& normals,
              std::vector<std::uint16_t> triangles);

    void Draw(int instanceCount) const;

    GLuint array = 0, corners = 0, order = 0, instances = 0;
    int indices = 0, count = 0, outlined = 0;
    bool isOpaque = true;
};

}  // namespace rovane

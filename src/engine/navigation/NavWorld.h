#pragma once

#include <memory>

#include "engine/navigation/NavCrowd.h"

namespace rovane {

/// The meshes of all agent types, what is cut out of them, and who walks on them.
class NavWorld {
public:
    static constexpr int AgentTypes = 2;
    /// How far the centre of an agent keeps from walls: people, vehicles.
    static constexpr float AgentRadius[AgentTypes] = {0.5f, 1.2f};

    /// In place of the type's former mesh. The obstacles that stand are cut out at once.
    const NavMesh* SetMesh(int agentType, std::unique_ptr<NavMesh> mesh);
    void RemoveMesh(const NavMesh* mesh);
    const NavMesh* GetMesh(int agentType) const;

    // Obstacles count from the next `Carve` on.
    int AddObstacle(const NavShape& shape);
    void MoveObstacle(int obstacle, const NavShape& shape);
    void RemoveObstacle(int obstacle);

    void AddWalker(NavWalker& walker) { crowd.Add(walker); }
    void RemoveWalker(NavWalker& walker) { crowd.Remove(walker); }

    /// Brings the meshes up to date. All questions of a frame see the same mesh.
    void Carve();
    /// Who waits for it joins a mesh; all walk.
    void Walk(float seconds);

private:
    struct Obstacle {
        NavShape shape;
        bool isUsed;
    };
    void Touch(const NavShape& shape);
    std::vector<NavShape> GetShapes() const;

    std::unique_ptr<NavMesh> meshes[AgentTypes];
    std::vector<Obstacle> obstacles;
    NavCrowd crowd;
};

}  // namespace rovane

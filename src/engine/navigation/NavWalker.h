#pragma once

#include <recastnavigation/DetourPathCorridor.h>

#include <vector>

#include "core/SideBySide.h"
#include "engine/navigation/NavMesh.h"

namespace rovane {

/// One who walks on a mesh: its orders, its path, and where it is. The crowd moves it.
class NavWalker : public SideBySide {
public:
    // Settings, changed at any time.
    int agentType = 0;
    float speed = 3.5f, acceleration = 20, radius = 0.5f, stoppingDistance = 0;
    int priority = 50;  // the lower number has right of way
    int train = 0;      // see NavAgent
    bool avoids = true;
    bool isStopped = false;

    NavWalker();
    /// A marker is only a place that others go round: nobody steers or pushes it.
    void SetMarker(bool toMarker);

    bool IsOnMesh() const { return mesh; }
    Vec2 GetPosition() const { return position; }
    Vec2 GetVelocity() const { return velocity; }        // the way really made
    Vec2 GetDesiredVelocity() const { return desired; }  // exactly zero: arrived, stopped or without a path

    /// Puts it down anywhere. In the crowd's next step it joins the mesh at the nearest point within 3 and
    /// walks there. When there is none it tries again after each rebuild.
    void Place(Vec2 point);
    /// To the nearest point within 1, at once. False: there is none, and it is off the mesh.
    bool Warp(const NavMesh* onto, Vec2 point);
    /// Along the mesh, keeping the path; over 1 m it is put down anew.
    void MoveTo(Vec2 point);

    void SetDestination(Vec2 point);
    void ResetPath();
    bool HasDestination() const { return hasDestination; }
    Vec2 GetDestination() const { return destination; }
    bool IsPathPending() const { return isPending; }
    Nav::Path::Status GetPathStatus() const { return status; }
    std::vector<Vec2> GetCorners() const;
    float GetRemainingDistance() const;  // along the path; 0 once arrived

private:
    friend class NavCrowd;
    static constexpr float JoinReach = 3;  // from where it finds to the mesh by itself
    // Seconds over which it takes up speed, however short the steps: pushed back in each of them, it would
    // hardly get on in a crowd.
    static constexpr float Stride = 1.0f / 30;
    bool Join(const NavMesh* onto, float reach);
    void Leave();
    void Repair();  // its mesh was rebuilt
    int Plan();     // returns how many places the search looked at
    void Aim(bool looks);
    void LookAhead();
    void Walk(Vec2 goal, float seconds);
    void CatchUp();  // the corridor with the walker
    void MoveCorridor(Vec2 goal);

    const NavMesh* mesh = nullptr;
    bool wantsToJoin = true;
    bool isMarker = false;
    dtPathCorridor corridor;
    bool isAhead = false;  // of the corridor's start, within its first polygon
    Vec2 position{0}, velocity{0}, desired{0};
    Vec2 course{0};          // the velocity chosen by steering
    float untilTurn = 0;     // seconds until it steers anew
    bool isOutside = false;  // beside the mesh, on the straight way to the corridor's start

    bool hasDestination = false, isPending = false;
    long askedAt = 0;  // who asked first, plans first
    Vec2 destination{0};
    Nav::Path::Status status = Nav::Path::None;
    float wayLength = 0, shifted = 0;  // at the last plan; by how much the destination moved since
    Vec2 nextCorner{0};
    bool knowsCorner = false;  // it is that of the path as it is now
    bool keepsCorner = false;  // the path broke: on to its last corner until there is a new one
    bool seesEnd = false;      // all corners are known, and `remaining` is the whole way
    float remaining = 0, beyondCorner = 0;
    bool hasArrived = false;
    int steps = 0;
};

}  // namespace rovane

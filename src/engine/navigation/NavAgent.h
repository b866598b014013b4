#pragma once

#include "engine/navigation/Nav.h"
#include "engine/scene/Object.h"

namespace rovane {

class NavWalker;

/// Plans a way over the navigation mesh and walks it, round other agents of every type.
/// Switched on off the mesh it stays off, without an error, and joins once there is mesh within 3.
class NavAgent final : public Component {
public:
    int agentType = 0;  // 0: people, 1: vehicles
    float speed = 3.5f, acceleration = 20;
    float turnSpeed = 360;  // degrees a second
    float radius = 0.5f;
    int priority = 50;   // the lower number has right of way; from 90 on, paths wait behind all others
    bool avoids = true;  // others
    /// Above 0: part of a long vehicle, whose agents share this number. Others go round its end whatever
    /// their priority, and it never does.
    int train = 0;
    float stoppingDistance = 0;  // where many stand close together 0.25, or a neighbour may keep one off
    bool isStopped = false;      // stands, but keeps its path
    /// With both off it still plans; without orders it then marks where its object is, for others to go
    /// round.
    bool movesObject = true, turnsObject = true;

    /// The same again, every frame, neither restarts nor delays the path. Forgotten by ResetPath, Warp and
    /// switching off.
    void SetDestination(Vec3 point);
    Vec3 GetDestination() const;
    void ResetPath();
    bool IsPathPending() const, HasPath() const, IsOnMesh() const;
    const Nav::Path& GetPath() const;    // as it is at this moment
    float GetRemainingDistance() const;  // along the path; 0 once arrived, wherever it halted

    Vec3 GetVelocity() const;         // the way really made
    Vec3 GetDesiredVelocity() const;  // exactly zero: arrived, stopped or without a path

    Vec3 GetNextPosition() const;  // where the agent is; its object is there too if `movesObject`
    void SetNextPosition(Vec3 point);
    bool Warp(Vec3 point);  // at once, to the nearest mesh point within 1; none: false, and the agent is off

    NavAgent();
    ~NavAgent() override;
    void OnEnable() override;
    void OnDisable() override;
    static void Describe(Class<NavAgent>& c);

private:
    friend class Navigation;
    void Prepare();
    void Follow(float seconds);
    void MoveObject(Quat turn);
    Quat GetTurnAfter(float seconds) const;

    NavWalker* walker;
    Vec3 movedTo{0};  // found elsewhere, its object was moved by others
    mutable Nav::Path path;
};

}  // namespace rovane

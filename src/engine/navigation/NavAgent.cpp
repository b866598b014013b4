/*
 * Ties a scene object to a NavWalker, which plans and walks on the flat ground. OnEnable enters
 * both agent and walker in Navigation, and OnDisable takes them out. Prepare copies the public
 * fields to the walker and notices when others have moved the object; Follow brings the walker's
 * place and direction back to the object. Between the two, movedTo remembers where the object was
 * last put or found. A field set by game code therefore reaches the walker with the next Prepare.
 */
#include "engine/navigation/NavAgent.h"

#include <algorithm>

#include "core/Host.h"
#include "engine/navigation/Navigation.h"
#include "engine/scene/World.h"

namespace rovane {

namespace {

Vec2 ToGround(Vec3 point) {
    return {point.x, point.z};
}
Vec3 FromGround(Vec2 point) {
    return {point.x, 0, point.y};
}

}  // namespace

NavAgent::NavAgent() : walker(new NavWalker) {}
// The agent owns its walker, while the crowd holds a bare pointer to it, so an enabled agent has
// to pass through OnDisable first.
NavAgent::~NavAgent() {
    delete walker;
}

void NavAgent::OnEnable() {
    // Taken afresh, or the first Prepare would see a move made while switched off as a new one.
    movedTo = GetObject().GetPosition();
    walker->Place(ToGround(movedTo));
    Navigation& navigation = Single<Navigation>();
    navigation.world.AddWalker(*walker);
    navigation.agents.push_back(this);
}

void NavAgent::OnDisable() {
    Navigation& navigation = Single<Navigation>();
    navigation.world.RemoveWalker(*walker);
    std::erase(navigation.agents, this);
}

void NavAgent::Prepare() {
    // Has to come before the type is copied below, after which the change could no longer be seen.
    if (walker->agentType != agentType) walker->Place(walker->GetPosition());  // onto the other mesh
    walker->agentType = agentType;
    walker->speed = speed;
    walker->acceleration = acceleration;
    walker->radius = radius;
    walker->priority = priority;
    walker->train = train;
    walker->avoids = avoids;
    walker->isStopped = isStopped;
    walker->stoppingDistance = stoppingDistance;
    // The end of a vehicle: goes along with its object, and only has to be gone round.
    const bool isMarker = !movesObject && !turnsObject && !walker->HasDestination();
    walker->SetMarker(isMarker);

    // A marker goes to its object each time. A walker that moves its object is placed anew only
    // when the object lies more than 0.001 from movedTo, so its own steps do not count as moves by
    // others. In the remaining case, with movesObject off, the object's place is not taken over.
    const Vec3 now = GetObject().GetPosition();
    if (isMarker) {
        walker->MoveTo(ToGround(now));
    } else if (movesObject && Distance(now, movedTo) > 0.001f) {
        movedTo = now;
        walker->Place(ToGround(now));
    }
}

void NavAgent::Follow(float seconds) {
    // Off the mesh the object keeps its place and direction.
    if (seconds <= 0 || !walker->IsOnMesh()) return;
    const Quat turn = turnsObject ? GetTurnAfter(seconds) : GetObject().GetRotation();
    if (movesObject)
        MoveObject(turn);
    else if (turnsObject)
        GetObject().SetRotation(turn);
}

void NavAgent::MoveObject(Quat turn) {
    World::Place(GetObject(), FromGround(walker->GetPosition()), turn);
    // Read back from the object, not from the walker, so that Prepare compares with what the
    // object itself reports.
    movedTo = GetObject().GetPosition();
}

Quat NavAgent::GetTurnAfter(float seconds) const {
    const Quat now = GetObject().GetRotation();
    const Vec2 desired = walker->GetDesiredVelocity();
    if (desired == Vec2(0)) return now;  // who stands and is pushed keeps looking where he looked
    const Vec2 velocity = walker->GetVelocity();
    // At speed 3.5 the limit is 0.35. Slower than that, the agent looks where it wants to go and
    // not where it is being pushed.
    const bool isBlocked = Length(velocity) < 0.1f * speed;
    const Quat wanted = Facing(FromGround(isBlocked ? desired : velocity));
    const float angle = Angle(now, wanted), most = turnSpeed * seconds;
    // At 360 degrees a second and 0.02 seconds, most is 7.2. A turn of 72 degrees then gets the
    // fraction 0.1, while one of 5 is finished at once.
    return angle <= most ? wanted : Slerp(now, wanted, most / angle);
}

void NavAgent::SetDestination(Vec3 point) {
    walker->SetDestination(ToGround(point));
}
Vec3 NavAgent::GetDestination() const {
    // Without orders the answer is the agent's own place, so a distance measured to it is 0.
    return walker->HasDestination() ? FromGround(walker->GetDestination()) : GetNextPosition();
}
void NavAgent::ResetPath() {
    walker->ResetPath();
}
bool NavAgent::IsPathPending() const {
    return walker->IsPathPending();
}
bool NavAgent::HasPath() const {
    return walker->GetPathStatus() != Nav::Path::None;
}
bool NavAgent::IsOnMesh() const {
    return walker->IsOnMesh();
}

// Each call refills the same member, so a reference kept from an earlier call shows the newer
// path.
const Nav::Path& NavAgent::GetPath() const {
    path.status = walker->GetPathStatus();
    path.corners = List<Vec3>::Empty();
    for (Vec2 corner : walker->GetCorners()) path.corners.Add(FromGround(corner));
    return path;
}

float NavAgent::GetRemainingDistance() const {
    return walker->GetRemainingDistance();
}
Vec3 NavAgent::GetVelocity() const {
    return FromGround(walker->GetVelocity());
}
Vec3 NavAgent::GetDesiredVelocity() const {
    return FromGround(walker->GetDesiredVelocity());
}
Vec3 NavAgent::GetNextPosition() const {
    return FromGround(walker->GetPosition());
}
void NavAgent::SetNextPosition(Vec3 point) {
    // Moves the walker alone. As movedTo still matches the object, Prepare does not set the walker
    // back, and Follow brings the object along if movesObject is on.
    walker->MoveTo(ToGround(point));
}

bool NavAgent::Warp(Vec3 point) {
    // While switched off the walker is not part of the world, so there is nothing to put on the
    // mesh.
    if (!IsActiveAndEnabled()) return false;
    if (!walker->Warp(Single<Navigation>().world.GetMesh(agentType), ToGround(point))) return false;
    // Goes through MoveObject to set movedTo too; otherwise Prepare would take the jump for a move
    // by others and place the walker again.
    if (movesObject) MoveObject(GetObject().GetRotation());
    return true;
}

void NavAgent::Describe(Class<NavAgent>& c) {
    // Types count from 0, so the last valid one is one below their number.
    FIELD(agentType).Range(0, NavWorld::AgentTypes - 1);
    FIELD(speed).Range(0, 100);
    FIELD(acceleration).Range(0.1, 1000);
    FIELD(turnSpeed).Range(1, 10'000);
    FIELD(radius).Range(0.1, 1.5);  // the mesh keeps no larger one clear of neighbours on the battle grid
    FIELD(priority).Range(0, 99);
    FIELD(avoids);
    FIELD(stoppingDistance).Range(0, 100);
    FIELD(isStopped);
    FIELD(movesObject);
    FIELD(turnsObject);
    METHOD(GetRemainingDistance);
    METHOD(IsOnMesh);
    METHOD(ResetPath);
}
COMPONENT(NavAgent);

}  // namespace rovane

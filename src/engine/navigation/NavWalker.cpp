#include "engine/navigation/NavWalker.h"

#include <recastnavigation/DetourCommon.h>

#include <algorithm>
#include <cmath>
#include <utility>

namespace rovane {

namespace {

constexpr int LongestPath = 1024;
constexpr float SameGoal = 0.05f;
constexpr float Arrived = 0.1f, MakesRoom = 1;

}  // namespace

NavWalker::NavWalker() {
    corridor.init(LongestPath);
}

bool NavWalker::Join(const NavMesh* onto, float reach) {
    NavPoint point;
    if (onto && onto == mesh && onto->Contains(corridor.getFirstPoly(), position))
        point = {corridor.getFirstPoly(), position};  // as most do when the path broke farther ahead
    else if (onto)
        point = onto->FindNearest(position, reach);
    if (!point) {
        Leave();
        return false;
    }
    mesh = onto;
    const float start[3] = {point.place.x, 0, point.place.y};
    corridor.reset(point.polygon, start);
    isAhead = false;
    isOutside = !isMarker && glm::distance(point.place, position) > SameGoal;
    if (!isOutside && !isMarker) position = point.place;
    status = Nav::Path::None;
    isPending = hasDestination;
    keepsCorner = knowsCorner = false;
    return true;
}

void NavWalker::Leave() {
    mesh = nullptr;
    velocity = desired = course = Vec2(0);
    status = Nav::Path::None;
    isPending = hasDestination;
    isOutside = isAhead = keepsCorner = false;
}

void NavWalker::SetDestination(Vec2 point) {
    const float shift = glm::distance(destination, point);
    if (hasDestination && shift < SameGoal) return;
    // A target that walks a little drags the end of the path along: no need for a new one.
    if (mesh && status == Nav::Path::Complete && !isPending &&
        shifted + shift < std::max(1.0f, wayLength / 4)) {
        const float end[3] = {point.x, 0, point.y};
        corridor.moveTargetPosition(end, mesh->GetQuery(), mesh->GetFilter());
        if (glm::distance(OnPlane(corridor.getTarget()), point) <= 0.1f) {
            destination = point;
            shifted += shift;
            hasArrived = knowsCorner = false;
            return;
        }
    }
    destination = point;
    hasDestination = isPending = true;
    askedAt = 0;
}

void NavWalker::ResetPath() {
    hasDestination = isPending = keepsCorner = seesEnd = false;
    status = Nav::Path::None;
    desired = Vec2(0);
    if (!mesh) return;
    CatchUp();
    const float start[3] = {corridor.getPos()[0], 0, corridor.getPos()[2]};
    corridor.reset(corridor.getFirstPoly(), start);
}

int NavWalker::Plan() {
    static std::vector<dtPolyRef> polygons;
    isPending = keepsCorner = knowsCorner = false;
    CatchUp();
    const NavMesh::Way way = mesh->FindWay(OnPlane(corridor.getPos()), destination);
    status = way.status;
    if (status == Nav::Path::None) return 1;
    const int expansions = mesh->FindPolygons(way.start, way.goal, polygons);
    if (polygons.empty()) {
        status = Nav::Path::None;
        return expansions;
    }
    const float start[3] = {way.start.place.x, 0, way.start.place.y};
    const float end[3] = {way.goal.place.x, 0, way.goal.place.y};
    corridor.reset(way.start.polygon, start);
    corridor.setCorridor(end, polygons.data(), std::min(int(polygons.size()), LongestPath - 1));
    if (corridor.getLastPoly() != way.goal.polygon) status = Nav::Path::Partial;
    wayLength = glm::distance(way.start.place, way.goal.place);
    shifted = 0;
    hasArrived = false;
    return expansions + 1;
}

/// Chooses the velocity that it would take with nobody in its way. Far from its next corner it need not look
/// for it in every step.
void NavWalker::Aim(bool looks) {
    desired = Vec2(0);
    const bool hasPath = status != Nav::Path::None || keepsCorner;
    if (!hasPath || isOutside) {
        seesEnd = false;
        return;
    }
    float way = glm::distance(position, nextCorner);
    if (looks || !knowsCorner || way < 1) {
        LookAhead();
        way = glm::distance(position, nextCorner);
    }
    remaining = way + beyondCorner;
    // Who has arrived makes room for others and does not press back for every step.
    const float reach = std::max(stoppingDistance, Arrived) + (hasArrived ? MakesRoom : 0);
    hasArrived = seesEnd && remaining <= reach;
    if (isStopped || hasArrived || way < 0.001f) return;
    const Vec2 ahead = (nextCorner - position) / way;
    float pace = speed;
    if (seesEnd) pace = std::min(pace, std::sqrt(2 * acceleration * remaining));
    // Too fast across the way it would circle around the end for ever.
    const float across = velocity.x * ahead.y - velocity.y * ahead.x, turning = acceleration * remaining / 4;
    if (seesEnd && across * across > turning) pace = std::min(pace, std::sqrt(turning));
    desired = ahead * pace;
}

void NavWalker::LookAhead() {
    constexpr int Ahead = 4;
    float corners[Ahead * 3];
    unsigned char flags[Ahead];
    dtPolyRef polygons[Ahead];
    int count = 0;
    CatchUp();
    if (!keepsCorner)
        count = corridor.findCorners(corners, flags, polygons, Ahead, mesh->GetQuery(), mesh->GetFilter());
    // At the end of its path there is none.
    nextCorner = count ? OnPlane(corners) : keepsCorner ? nextCorner : position;
    knowsCorner = true;
    seesEnd = !keepsCorner && (!count || flags[count - 1] & DT_STRAIGHTPATH_END);
    beyondCorner = 0;
    for (int i = 1; i < count; ++i)
        beyondCorner += glm::distance(OnPlane(&corners[i * 3]), OnPlane(&corners[i * 3 - 3]));
    // The search goes from one polygon's middle to the next, which leaves bends in open ground: two who head
    // for the same bend from opposite sides would stand there for ever. Now and then a short search also
    // mends a way that turns back on itself.
    if (count > 1 && ++steps % 8 == 0) {
        if (steps % 64)
            corridor.optimizePathVisibility(&corners[3], 20, mesh->GetQuery(), mesh->GetFilter());
        else
            corridor.optimizePathTopology(mesh->GetQuery(), mesh->GetFilter());
    }
}

/// Goes to `goal` or as near as the mesh allows.
void NavWalker::Walk(Vec2 goal, float seconds) {
    const Vec2 before = position;
    if (isOutside) {
        // Who was built over walks straight out, whatever its orders.
        const Vec2 to = OnPlane(corridor.getPos()) - position;
        const float way = glm::length(to), step = std::max(speed, 1.0f) * seconds;
        isOutside = way > step;
        position += isOutside ? to * (step / way) : to;
    } else if (goal != position && mesh->Contains(corridor.getFirstPoly(), goal)) {
        // Most steps stay within a polygon: the corridor follows when it is needed.
        position = goal;
        isAhead = true;
    } else if (goal != position) {
        CatchUp();
        MoveCorridor(goal);
    }
    Vec2 made = (position - before) / seconds;
    const float pace = glm::length(made);
    if (pace > speed) made *= speed / pace;  // a push is no walk
    velocity = glm::mix(velocity, made, std::min(seconds / Stride, 1.0f));
}

void NavWalker::CatchUp() {
    if (std::exchange(isAhead, false)) MoveCorridor(position);
}

void NavWalker::MoveCorridor(Vec2 goal) {
    const float end[3] = {goal.x, 0, goal.y};
    corridor.movePosition(end, mesh->GetQuery(), mesh->GetFilter());
    position = OnPlane(corridor.getPos());
}

void NavWalker::Repair() {
    if (!mesh) return;
    const bool isWhole = mesh->HasAll({corridor.getPath(), std::size_t(corridor.getPathCount())});
    const bool wantsMore = hasDestination && status != Nav::Path::Complete;
    if (isWhole && !wantsMore) return;
    const bool wasWalking = status != Nav::Path::None || keepsCorner;
    if (!Join(mesh, JoinReach)) return;
    keepsCorner = wasWalking;
}

std::vector<Vec2> NavWalker::GetCorners() const {
    if (!mesh || status == Nav::Path::None) return {};
    return mesh->FindCorners(isAhead ? position : OnPlane(corridor.getPos()), OnPlane(corridor.getTarget()),
                             {corridor.getPath(), std::size_t(corridor.getPathCount())});
}

float NavWalker::GetRemainingDistance() const {
    if (!hasDestination) return 0;
    if (isPending || !mesh || status == Nav::Path::None) return glm::distance(position, destination);
    float length = remaining;
    if (!seesEnd) {
        const std::vector<Vec2> corners = GetCorners();
        length = 0;
        for (std::size_t i = 1; i < corners.size(); ++i) length += glm::distance(corners[i], corners[i - 1]);
    }
    return hasArrived || length <= std::max(stoppingDistance, Arrived) ? 0 : length;
}

void NavWalker::SetMarker(bool toMarker) {
    if (isMarker == toMarker) return;
    CatchUp();
    if (isMarker) wantsToJoin = true;
    isMarker = toMarker;
}

void NavWalker::Place(Vec2 point) {
    CatchUp();
    position = point;
    wantsToJoin = true;
}

bool NavWalker::Warp(const NavMesh* onto, Vec2 point) {
    ResetPath();
    const NavPoint found = onto ? onto->FindNearest(point, 1) : NavPoint();
    position = found ? found.place : point;
    wantsToJoin = false;
    return Join(found ? onto : nullptr, 1);
}

void NavWalker::MoveTo(Vec2 point) {
    if (isMarker) {
        position = point;
        return;
    }
    if (!mesh || glm::distance(point, position) > 1) {
        Place(point);
        return;
    }
    CatchUp();
    MoveCorridor(point);
}

}  // namespace rovane

#include "engine/navigation/NavCrowd.h"

#include <algorithm>
#include <array>
#include <cmath>

namespace rovane {

namespace {

constexpr float LongestStep = 1.0f / 30;
constexpr int PlanningBudget = 4000;  // places looked at in a step: a limit in time would not repeat
constexpr int Horde = 90;             // from this priority number on, paths wait behind those of all others

// The grid wraps around: far apart cells may share a list, and the distance sorts them out.
constexpr float GridCell = 3;
constexpr int GridSide = 64;

int CellOf(int x, int z) {
    return (z & (GridSide - 1)) * GridSide + (x & (GridSide - 1));
}

}  // namespace

void NavCrowd::Add(NavWalker& walker) {
    walkers.push_back(&walker);
}

void NavCrowd::Remove(NavWalker& walker) {
    std::erase(walkers, &walker);
    walker.ResetPath();
    walker.Leave();
    walker.wantsToJoin = true;
}

void NavCrowd::Join(int agentType, const NavMesh* mesh) {
    for (NavWalker* walker : walkers) {
        if (!walker->wantsToJoin || walker->agentType != agentType) continue;
        walker->wantsToJoin = false;
        walker->Join(mesh, NavWalker::JoinReach);
    }
}

void NavCrowd::Repair(const NavMesh& mesh) {
    for (NavWalker* walker : walkers)
        if (walker->mesh == &mesh) walker->Repair();
}

void NavCrowd::Invite(int agentType) {
    for (NavWalker* walker : walkers)
        if (!walker->mesh && walker->agentType == agentType) walker->wantsToJoin = true;
}

void NavCrowd::Leave(const NavMesh& mesh) {
    for (NavWalker* walker : walkers)
        if (walker->mesh == &mesh) walker->Leave();
}

void NavCrowd::Step(float seconds) {
    Plan();
    if (seconds <= 0) return;
    const int parts = std::max(1, int(std::ceil(seconds / LongestStep - 0.01f)));
    for (int i = 0; i < parts; ++i) Advance(seconds / float(parts));
}

void NavCrowd::Plan() {
    waiting.clear();
    for (NavWalker* walker : walkers) {
        if (!walker->isPending || !walker->mesh || walker->isOutside) continue;
        if (!walker->askedAt) walker->askedAt = ++tickets;
        waiting.push_back(walker);
    }
    std::sort(waiting.begin(), waiting.end(), [](const NavWalker* a, const NavWalker* b) {
        const bool isLate = a->priority >= Horde, isOtherLate = b->priority >= Horde;
        return isLate != isOtherLate ? isOtherLate : a->askedAt < b->askedAt;
    });
    int expansions = 0;
    for (NavWalker* walker : waiting) {
        if (expansions >= PlanningBudget) break;
        expansions += walker->Plan();
    }
}

void NavCrowd::Advance(float seconds) {
    ++stepCount;
    movers.clear();
    bodies.clear();
    for (NavWalker* walker : walkers) {
        if (!walker->mesh && !walker->isMarker) continue;
        if (!walker->isMarker) walker->Aim();
        movers.push_back(walker);
        bodies.push_back({walker->position, walker->velocity, walker->radius, walker->priority, walker->train,
                          walker->avoids, walker->desired == Vec2(0), walker->isMarker});
    }
    Sort();

    for (int i = 0; i < int(movers.size()); ++i) {
        NavWalker& walker = *movers[std::size_t(i)];
        if (walker.isMarker) continue;
        const float pace = glm::length(walker.desired);
        if (pace == 0) {
            walker.course = Vec2(0);
        } else if ((i + stepCount) % 2 || walker.course == Vec2(0)) {
            walker.course = walker.avoids ? Steer(walker, i) : walker.desired;
        } else if (const float last = glm::length(walker.course); last > pace) {
            walker.course *= pace / last;
        }
        Vec2 change = walker.course - walker.velocity;
        const float most = walker.acceleration * seconds, wanted = glm::length(change);
        if (wanted > most) change *= most / wanted;
        // Who has arrived stands at once; braking is part of the desired velocity.
        const Vec2 velocity = pace == 0 ? Vec2(0) : walker.velocity + change;
        bodies[std::size_t(i)].place += velocity * seconds;
    }
    PushApart();
    for (std::size_t i = 0; i < movers.size(); ++i)
        if (!movers[i]->isMarker) movers[i]->Walk(bodies[i].place, seconds);
}

void NavCrowd::Sort() {
    firstInCell.assign(GridSide * GridSide, -1);
    nextInCell.resize(bodies.size());
    for (int i = int(bodies.size()) - 1; i >= 0; --i) {
        const Vec2 cell = glm::floor(bodies[std::size_t(i)].place / GridCell);
        int& first = firstInCell[std::size_t(CellOf(int(cell.x), int(cell.y)))];
        nextInCell[std::size_t(i)] = first;
        first = i;
    }
}

template <class Visit>
void NavCrowd::VisitNear(Vec2 place, float reach, Visit visit) const {
    const Vec2 low = glm::floor((place - reach) / GridCell), high = glm::floor((place + reach) / GridCell);
    const int endX = std::min(int(high.x), int(low.x) + GridSide - 1);
    const int endZ = std::min(int(high.y), int(low.y) + GridSide - 1);
    for (int z = int(low.y); z <= endZ; ++z)
        for (int x = int(low.x); x <= endX; ++x)
            for (int i = firstInCell[std::size_t(CellOf(x, z))]; i >= 0; i = nextInCell[std::size_t(i)])
                visit(i);
}

bool NavCrowd::HasRightOfWay(const Body& other, const Body& who) {
    if (other.isMarker && other.train) return other.train != who.train;
    return other.priority <= who.priority;
}

/// The velocity nearest to the desired one that soon meets nobody with right of way.
Vec2 NavCrowd::Steer(const NavWalker& walker, int self) const {
    struct Turn {
        float angle, cos, sin;
    };
    static constexpr Turn Turns[] = {{0, 1, 0},
                                     {0.35f, 0.939f, 0.343f},
                                     {0.35f, 0.939f, -0.343f},
                                     {0.8f, 0.697f, 0.717f},
                                     {0.8f, 0.697f, -0.717f},
                                     {1.3f, 0.267f, 0.964f},
                                     {1.3f, 0.267f, -0.964f}};
    constexpr int Most = 6;

    const Vec2 want = walker.desired;
    std::array<std::pair<float, int>, Most> ahead;
    int count = 0;
    const float sight = walker.radius + walker.speed + 1.5f;
    VisitNear(walker.position, sight, [&](int i) {
        const Body& other = bodies[std::size_t(i)];
        if (i == self || !HasRightOfWay(other, bodies[std::size_t(self)])) return;
        const Vec2 to = other.place - walker.position;
        const float distance = glm::dot(to, to);
        if (distance > sight * sight || glm::dot(to, want) <= 0) return;
        if (count == Most && distance >= ahead[Most - 1].first) return;
        int place = count < Most ? count++ : Most - 1;
        for (; place > 0 && ahead[std::size_t(place) - 1].first > distance; --place)
            ahead[std::size_t(place)] = ahead[std::size_t(place) - 1];
        ahead[std::size_t(place)] = {distance, i};
    });
    if (!count) return want;

    Vec2 best = want;
    float least = 1e9f;
    const float pace = glm::length(want);
    // Whom it would touch only after its arrival is not in its way.
    const float horizon = walker.seesEnd ? std::min(1.5f, walker.remaining / pace) : 1.5f;  // seconds
    for (const Turn& turn : Turns) {
        const Vec2 velocity{want.x * turn.cos - want.y * turn.sin, want.x * turn.sin + want.y * turn.cos};
        float clear = horizon;  // until the first touch
        for (int k = 0; k < count; ++k) {
            const Body& other = bodies[std::size_t(ahead[std::size_t(k)].second)];
            const Vec2 to = other.place - walker.position, closing = velocity - other.velocity;
            const float reach = walker.radius + other.radius, b = glm::dot(to, closing);
            const float gap = glm::dot(to, to) - reach * reach, q = glm::dot(closing, closing);
            const float root = b * b - q * gap;
            if (b <= 0 || root <= 0) continue;
            clear = std::min(clear, gap <= 0 ? 0.1f : (b - std::sqrt(root)) / q);
        }
        const float cost = 0.6f * turn.angle + 1.6f * (1 - clear / horizon) +
                           0.15f * glm::distance(velocity, walker.velocity) / pace;
        if (cost < least) {
            least = cost;
            best = clear < std::min(horizon, 0.25f) ? velocity * 0.5f : velocity;
        }
    }
    return best;
}

/// How `who` gives way to `other`; `away` points from the other to it.
Vec2 NavCrowd::GetPush(const Body& who, const Body& other, Vec2 away, float overlap) {
    if (who.isMarker || !who.avoids || !HasRightOfWay(other, who)) return Vec2(0);
    if (other.priority == who.priority) {
        const float share = who.stands == other.stands ? 0.5f : who.stands ? 0.05f : 0.95f;
        return away * (overlap * share);
    }
    // Straight away would mean to be carried along before a vehicle: step aside.
    if (glm::dot(other.velocity, away) > 0) {
        const Vec2 ahead = glm::normalize(other.velocity);
        Vec2 aside = away - ahead * glm::dot(away, ahead);
        const float length = glm::length(aside);
        aside = length > 0.001f ? aside / length : Vec2(-ahead.y, ahead.x);
        away = glm::normalize(away + aside);
    }
    return away * overlap;
}

void NavCrowd::PushApart() {
    constexpr int Passes = 4;
    pairs.clear();
    Sort();
    for (int i = 0; i < int(bodies.size()); ++i) {
        const Body& body = bodies[std::size_t(i)];
        // The larger of two finds the smaller.
        VisitNear(body.place, 2 * body.radius + 0.1f, [&](int k) {
            const Body& other = bodies[std::size_t(k)];
            const bool isMine = body.radius != other.radius ? body.radius > other.radius : i < k;
            const Vec2 between = body.place - other.place;
            const float reach = body.radius + other.radius + 0.1f;
            if (isMine && glm::dot(between, between) < reach * reach) pairs.push_back({i, k});
        });
    }

    static std::vector<std::pair<Vec2, int>> pushes;
    for (int pass = 0; pass < Passes; ++pass) {
        pushes.assign(bodies.size(), {Vec2(0), 0});
        for (const Pair& pair : pairs) {
            const Body &a = bodies[std::size_t(pair.a)], &b = bodies[std::size_t(pair.b)];
            Vec2 away = a.place - b.place;
            const float distance = glm::length(away), overlap = a.radius + b.radius - distance;
            if (overlap <= 0) continue;
            // Two on one spot part along a direction of their own.
            away =
                distance > 0.001f ? away / distance : Vec2(std::cos(float(pair.a)), std::sin(float(pair.a)));
            const Vec2 pushA = GetPush(a, b, away, overlap), pushB = GetPush(b, a, -away, overlap);
            if (pushA != Vec2(0))
                pushes[std::size_t(pair.a)].first += pushA, ++pushes[std::size_t(pair.a)].second;
            if (pushB != Vec2(0))
                pushes[std::size_t(pair.b)].first += pushB, ++pushes[std::size_t(pair.b)].second;
        }
        for (std::size_t i = 0; i < bodies.size(); ++i)
            if (const auto& [sum, contacts] = pushes[i]; contacts)
                bodies[i].place += sum * (0.8f / float(std::min(contacts, 3)));
    }
}

}  // namespace rovane

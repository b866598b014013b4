#include "engine/navigation/NavCrowd.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <functional>

#include "core/Fetch.h"

namespace rovane {

namespace {

constexpr float LongestStep = 1.0f / 30;
constexpr int PlanningBudget = 4000;  // places looked at in a step: a limit in time would not repeat
// From this priority number on, paths wait behind those of all others, and who walks looks around less often.
constexpr int Horde = 90;
// Seconds between two turns to steer: a little less than two and four frames of a thirtieth.
constexpr float NextTurn = 0.06f, RareTurn = 0.12f;
constexpr float Far = 2.5f;  // whom it sees no nearer ahead, it does not meet before a rare turn

constexpr std::size_t FetchAhead = 8;  // so many walkers before its turn a path is fetched

}  // namespace

void NavCrowd::Add(NavWalker& walker) {
    // Those who come together take their turns one after the other.
    walker.untilTurn = NextTurn * (float(walkers.size() % 4) + 0.5f) / 4;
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
    for (std::size_t i = 0; i < walkers.size(); ++i) {
        if (i + FetchAhead < walkers.size()) Fetch(walkers[i + FetchAhead]->corridor.getPath(), 2);
        if (walkers[i]->mesh == &mesh) walkers[i]->Repair();
    }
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
        waiting.push_back({walker->priority >= Horde, walker->askedAt, walker});
    }
    // Only a few of thousands get their turn: a heap need not put the others in order.
    std::ranges::make_heap(waiting, std::greater());
    for (int expansions = 0; !waiting.empty() && expansions < PlanningBudget; waiting.pop_back()) {
        std::ranges::pop_heap(waiting, std::greater());
        expansions += waiting.back().walker->Plan();
    }
}

void NavCrowd::Advance(float seconds) {
    movers.clear();
    bodies.clear();
    for (NavWalker* walker : walkers) {
        if (!walker->mesh && !walker->isMarker) continue;
        if (!walker->isMarker) {
            walker->untilTurn -= seconds;
            walker->Aim(walker->untilTurn <= 0 || walker->priority < Horde);
        }
        movers.push_back(walker);
        bodies.push_back({walker->position, walker->velocity, walker->radius, walker->priority, walker->train,
                          walker->avoids, walker->desired == Vec2(0), walker->isMarker});
    }
    Sort();
    for (std::size_t i = 0; i < movers.size(); ++i) {
        NavWalker& walker = *movers[i];
        if (walker.isMarker) continue;
        ChooseCourse(walker, int(i));
        if (walker.course == Vec2(0)) continue;  // who has arrived stands at once
        Vec2 change = walker.course - walker.velocity;
        const float most = walker.acceleration * std::max(seconds, NavWalker::Stride),
                    wanted = glm::length(change);
        if (wanted > most) change *= most / wanted;
        bodies[i].place += (walker.velocity + change) * seconds;
    }
    PushApart();
    for (std::size_t i = 0; i < movers.size(); ++i) {
        if (i + FetchAhead < movers.size()) Fetch(movers[i + FetchAhead]->corridor.getPath());
        if (!movers[i]->isMarker) movers[i]->Walk(bodies[i].place, seconds);
    }
}

void NavCrowd::Sort() {
    cells.Clear();
    for (const Body& body : bodies) cells.Add(body.place);
    cells.Sort();
}

/// Between its turns to steer it keeps its direction.
void NavCrowd::ChooseCourse(NavWalker& walker, int self) {
    const float pace = glm::length(walker.desired);
    const bool isTurn = walker.untilTurn <= 0;
    if (isTurn) walker.untilTurn = pace == 0 ? RareTurn : NextTurn;
    if (pace == 0) {
        walker.course = Vec2(0);
    } else if (isTurn || walker.course == Vec2(0)) {
        walker.course = walker.avoids ? Steer(walker, self) : walker.desired;
    } else if (const float last = glm::length(walker.course); last > pace) {
        walker.course *= pace / last;
    }
}

bool NavCrowd::HasRightOfWay(const Body& other, const Body& who) {
    if (other.isMarker && other.train) return other.train != who.train;
    return other.priority <= who.priority;
}

/// The velocity nearest to the desired one that soon meets nobody with right of way.
Vec2 NavCrowd::Steer(NavWalker& walker, int self) const {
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
    struct Other {
        float distance;  // squared
        int body;
        Vec2 to;
    };
    std::array<Other, Most> ahead;  // the nearest first
    int count = 0;
    const Vec2 want = walker.desired;
    float sight = walker.radius + walker.speed + 1.5f;
    cells.VisitOutwards(walker.position, sight, [&](const GroundCells::Entry& entry) {
        const Vec2 to = entry.place - walker.position;
        const float distance = glm::dot(to, to);
        if (distance >= sight * sight || glm::dot(to, want) <= 0 || entry.number == self) return;
        if (!HasRightOfWay(bodies[std::size_t(entry.number)], bodies[std::size_t(self)])) return;
        int place = count < Most ? count++ : Most - 1;
        for (; place > 0 && ahead[std::size_t(place) - 1].distance > distance; --place)
            ahead[std::size_t(place)] = ahead[std::size_t(place) - 1];
        ahead[std::size_t(place)] = {distance, entry.number, to};
        if (count == Most) sight = std::sqrt(ahead[Most - 1].distance);
    });
    if (walker.priority >= Horde && (!count || ahead[0].distance > Far * Far)) walker.untilTurn = RareTurn;
    if (!count) return want;

    Vec2 best = want;
    float least = 1e9f;
    const float pace = glm::length(want);
    // Whom it would touch only after its arrival is not in its way.
    const float horizon = walker.seesEnd ? std::min(1.5f, walker.remaining / pace) : 1.5f;  // seconds
    for (const Turn& turn : Turns) {
        if (0.6f * turn.angle >= least) break;  // the others turn farther still
        const Vec2 velocity{want.x * turn.cos - want.y * turn.sin, want.x * turn.sin + want.y * turn.cos};
        float clear = horizon;  // until the first touch
        for (int i = 0; i < count; ++i) {
            const Other& near = ahead[std::size_t(i)];
            const Body& other = bodies[std::size_t(near.body)];
            const Vec2 closing = velocity - other.velocity;
            const float b = glm::dot(near.to, closing);
            if (b <= 0) continue;
            const float reach = walker.radius + other.radius, gap = near.distance - reach * reach;
            const float q = glm::dot(closing, closing), root = b * b - q * gap;
            if (root > 0) clear = std::min(clear, gap <= 0 ? 0.1f : (b - std::sqrt(root)) / q);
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
        const float most = 2 * body.radius + 0.1f;
        cells.VisitNear(body.place, most, [&](const GroundCells::Entry& entry) {
            const Vec2 between = body.place - entry.place;
            const float distance = glm::dot(between, between);
            if (distance >= most * most) return;
            const int k = entry.number;
            const Body& other = bodies[std::size_t(k)];
            const bool isMine = body.radius != other.radius ? body.radius > other.radius : i < k;
            const float reach = body.radius + other.radius + 0.1f;
            if (isMine && distance < reach * reach) pairs.push_back({i, k});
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

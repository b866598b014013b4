/*
 * Keeps the switched-on colliders in two trees of bounding boxes, answers overlap and ray
 * questions about them and reports their touches. A question first lets Flush bring the trees up
 * to date, then gathers candidates by box, and then lets the layer and the Solid of each candidate
 * decide. The functions in Physics put questions to the one PhysicsWorld and copy the answers out,
 * because its result lists are refilled by later questions. ReportTouches compares the touches
 * found now with those of its previous call.
 */
#include "engine/physics/PhysicsWorld.h"

#include <BulletCollision/BroadphaseCollision/btDbvt.h>

#include <algorithm>

#include "engine/physics/Body.h"
#include "engine/scene/World.h"

namespace rovane {

namespace {

btVector3 ToBullet(Vec3 v) {
    return {v.x, v.y, v.z};
}

btDbvtVolume VolumeOf(const Bounds& bounds) {
    // Bullet wants half extents here, while Bounds holds the full size: a size of 4 becomes 2 to
    // either side.
    return btDbvtVolume::FromCE(ToBullet(bounds.center), ToBullet(bounds.size * 0.5f));
}

int GetCrowdLayer() {
    static const int layer = GetLayer("Zombie");
    return layer;
}
bool IsOfCrowd(const Collider& collider) {
    return collider.GetObject().GetLayer() == GetCrowdLayer();
}

struct Collect final : btDbvt::ICollide {
    std::vector<Collider*>& found;
    explicit Collect(std::vector<Collider*>& found) : found(found) {}
    void Process(const btDbvtNode* leaf) { found.push_back(static_cast<Collider*>(leaf->data)); }
};

}  // namespace

struct PhysicsWorld::Tree : btDbvt {
    btAlignedObjectArray<const btDbvtNode*> stack;
};

PhysicsWorld::PhysicsWorld() : tree(std::make_unique<Tree>()), crowd(std::make_unique<Tree>()) {}
PhysicsWorld::~PhysicsWorld() {
    // The nodes go with the trees, so a collider that outlives this world must not keep a pointer
    // to one.
    for (Collider* collider : switchedOn) collider->leaf = nullptr;
}

void PhysicsWorld::Add(Collider& collider) {
    collider.isStale = true;
    // Each switching on gets a new number, from 1 up, and Remove sets 0. A Touch that remembers
    // the number can tell by it that its collider has been off in between.
    collider.life = ++lives;
    Insert(collider);
    switchedOn.push_back(&collider);
}

void PhysicsWorld::Insert(Collider& collider) {
    // GetTree goes by this flag, so it must be set before the tree is picked. From then on it
    // names the tree that holds the leaf, even if the object's layer changes.
    collider.isOfCrowd = IsOfCrowd(collider);
    collider.leaf = GetTree(collider).insert(VolumeOf(collider.GetBounds()), &collider);
}

void PhysicsWorld::Remove(Collider& collider) {
    GetTree(collider).remove(static_cast<btDbvtNode*>(collider.leaf));
    collider.leaf = nullptr;
    collider.life = 0;
    std::erase(switchedOn, &collider);
    // Flush works on the leaf of whoever is queued, so a removed collider must not stay in the
    // queue.
    if (collider.isQueued) std::erase(queue, &collider);
    collider.isQueued = false;
}

void PhysicsWorld::Queue(Collider& collider) {
    collider.isQueued = true;
    queue.push_back(&collider);
}

void PhysicsWorld::Flush() {
    constexpr float Room = 1.2f;  // who moves less stays in its place in the tree
    for (Collider* collider : queue) {
        auto* const leaf = static_cast<btDbvtNode*>(collider->leaf);
        btDbvtVolume volume = VolumeOf(collider->GetBounds());
        if (collider->isOfCrowd == IsOfCrowd(*collider)) {
            // While the new volume fits into that of the leaf, Bullet leaves the tree alone;
            // otherwise the leaf is sorted in anew with Room added on every side. Leaves can thus
            // be larger than their colliders, and a search yields candidates, not answers.
            GetTree(*collider).update(leaf, volume, Room);
        } else {
            // The object has joined or left the crowd's layer. The old flag still leads to the old
            // tree, so the removal has to come before Insert overwrites flag and leaf.
            GetTree(*collider).remove(leaf);
            Insert(*collider);
        }
        collider->isQueued = false;
    }
    queue.clear();
}

template <class Search>
void PhysicsWorld::SearchTrees(LayerMask mask, Search search) {
    // This tree mixes all layers but the crowd's and is searched whatever the mask says, so
    // callers still have to check the layer of each candidate.
    search(*tree);
    if (mask.Has(GetCrowdLayer())) search(*crowd);
}

void PhysicsWorld::FindNear(const Bounds& bounds, LayerMask mask) {
    Flush();
    near.clear();
    Collect collect(near);
    SearchTrees(mask, [&](Tree& each) {
        each.collideTVNoStackAlloc(each.m_root, VolumeOf(bounds), each.stack, collect);
    });
}

const std::vector<Collider*>& PhysicsWorld::FindTouching(const Solid& solid, LayerMask mask) {
    FindNear(solid.GetBounds(), mask);
    touching.clear();
    for (Collider* collider : near)
        if (mask.Has(collider->GetObject().GetLayer()) && collider->GetSolid().Touches(solid))
            touching.push_back(collider);
    // The order in which a tree yields its leaves depends on its shape; the serials bring back the
    // order of creation.
    std::sort(touching.begin(), touching.end(),
              [](const Collider* a, const Collider* b) { return a->serial < b->serial; });
    return touching;
}

const std::vector<Hit>& PhysicsWorld::FindOnRay(Vec3 from, Vec3 direction, float length, LayerMask mask) {
    Flush();
    near.clear();
    hits.clear();
    // With a length of 1, the distances along the ray are in world units. A direction of zero
    // makes no ray and hits nothing.
    direction = Normalized(direction);
    if (direction == Vec3(0)) return hits;
    Collect collect(near);
    SearchTrees(mask, [&](Tree& each) {
        btDbvt::rayTest(each.m_root, ToBullet(from), ToBullet(from + direction * length), collect);
    });
    std::sort(near.begin(), near.end(),
              [](const Collider* a, const Collider* b) { return a->serial < b->serial; });
    for (Collider* collider : near) {
        if (!mask.Has(collider->GetObject().GetLayer())) continue;
        if (const std::optional<float> distance = collider->GetSolid().Raycast(from, direction, length))
            hits.push_back({collider, from + direction * *distance, *distance});
    }
    return hits;
}

bool PhysicsWorld::Touch::IsStill() const {
    return a && b && a->life == lifeA && b->life == lifeB;
}

bool PhysicsWorld::Touch::Is(const Touch& other) const {
    // No two colliders share a life, so equal numbers mean the same pair, on without a break. A
    // pair that changes between contact and trigger counts as another touch.
    return lifeA == other.lifeA && lifeB == other.lifeB && isTrigger == other.isTrigger;
}

bool PhysicsWorld::Touch::IsBefore(const Touch& other) const {
    return serialA != other.serialA ? serialA < other.serialA : serialB < other.serialB;
}

void PhysicsWorld::FindTouches(std::vector<Touch>& found) {
    const auto hears = [](const Collider& collider, bool isTrigger) {
        const Object& object = collider.GetObject();
        return isTrigger ? object.Hears(Hook::TriggerEnter) || object.Hears(Hook::TriggerStay) ||
                               object.Hears(Hook::TriggerExit)
                         : object.Hears(Hook::Contact);
    };
    for (Collider* collider : switchedOn) {
        const bool hearsTriggers = hears(*collider, true), hearsContacts = hears(*collider, false);
        if (!hearsTriggers && !hearsContacts) continue;
        const Ref<Body> body = collider->GetObject().GetInParents<Body>();
        FindNear(collider->GetBounds(), LayerMask::All());
        // If serials 3 and 8 both listen, the turn of 3 records the pair and the turn of 8 skips
        // it. If only 8 listens, its own turn records it.
        for (Collider* other : near) {
            const bool isTrigger = collider->isTrigger || other->isTrigger;
            if (other == collider || !(isTrigger ? hearsTriggers : hearsContacts)) continue;
            // A pair in which both listen comes up twice.
            if (other->serial < collider->serial && hears(*other, isTrigger)) continue;
            const Ref<Body> otherBody = other->GetObject().GetInParents<Body>();
            // Parts of one body do not touch each other. Two colliders that both lack a body are
            // left out too, as their empty refs are equal.
            if (body == otherBody || !other->GetSolid().Touches(collider->GetSolid())) continue;
            Collider *a = collider, *b = other;
            // The lower serial goes first, so a pair looks the same whichever of the two was
            // asked, and can be matched with that of the step before.
            if (a->serial > b->serial) std::swap(a, b);
            found.push_back({a, b, a->serial, b->serial, a->life, b->life, isTrigger});
        }
    }
    std::sort(found.begin(), found.end(), [](const Touch& a, const Touch& b) { return a.IsBefore(b); });
}

void PhysicsWorld::ReportTouches() {
    std::vector<Touch> now;
    FindTouches(now);
    // The reports may switch colliders on and off, move or destroy them: all that was found is settled first.
    const std::vector<Touch> before = std::exchange(touches, now);
    std::vector<Touch> ended, begun, lasting;
    auto old = before.begin();
    // Both lists are sorted by IsBefore, so one walk through them is enough. With 1-2 and 1-5
    // before and 1-2 and 3-4 now, 1-2 is lasting, 1-5 has ended once 3-4 comes up, and 3-4 has
    // begun.
    for (const Touch& touch : now) {
        while (old != before.end() && old->IsBefore(touch)) ended.push_back(*old++);
        const bool isSamePair = old != before.end() && !touch.IsBefore(*old);
        const bool isSame = isSamePair && old->Is(touch);
        // The same two colliders, but one was off in between or the kind of touch changed: the old
        // touch ends and a new one begins.
        if (isSamePair && !isSame) ended.push_back(*old);
        if (isSamePair) ++old;
        (isSame ? lasting : begun).push_back(touch);
    }
    ended.insert(ended.end(), old, before.end());

    // TellOne passes over a touch once either collider has been switched off, so only pairs that
    // are still on hear TriggerExit. Contacts are told when they begin and at no other time.
    for (const Touch& touch : ended)
        if (touch.isTrigger) Tell(touch, Hook::TriggerExit);
    for (const Touch& touch : begun) Tell(touch, touch.isTrigger ? Hook::TriggerEnter : Hook::Contact);
    for (const Touch& touch : lasting)
        if (touch.isTrigger) Tell(touch, Hook::TriggerStay);
}

void PhysicsWorld::Tell(const Touch& touch, Hook hook) {
    TellOne(touch, hook, touch.a, touch.b);
    TellOne(touch, hook, touch.b, touch.a);
}

/// Each receiver may end the touch: then nobody after it hears of it.
void PhysicsWorld::TellOne(const Touch& touch, Hook hook, const Ref<Collider>& to,
                           const Ref<Collider>& other) {
    if (!touch.IsStill() || !to->GetObject().Hears(hook)) return;
    const std::vector<Component*> receivers = to->GetObject().Components();
    for (Component* component : receivers) {
        if (!touch.IsStill()) return;
        if (!component->GetClass().Has(hook) || !component->IsActiveAndEnabled()) continue;
        Guarded(*component, "a report of the physics", [&] {
            switch (hook) {
                case Hook::TriggerEnter: return component->OnTriggerEnter(*other);
                case Hook::TriggerStay: return component->OnTriggerStay(*other);
                case Hook::TriggerExit: return component->OnTriggerExit(*other);
                default: return component->OnContact(*other);
            }
        });
    }
}

// --- the questions of Physics.h

namespace Physics {

namespace {

int Copy(const std::vector<Collider*>& found, std::span<Ref<Collider>> out) {
    // A short span receives the colliders created first; the result is the number written, not the
    // number found.
    const int count = int(std::min(found.size(), out.size()));
    std::copy_n(found.begin(), count, out.begin());
    return count;
}

}  // namespace

std::optional<Hit> Raycast(Vec3 from, Vec3 direction, float length, LayerMask mask) {
    const std::vector<Hit>& hits = Single<PhysicsWorld>().FindOnRay(from, direction, length, mask);
    // At equal distances the collider created first wins, since min_element keeps the first of
    // equals.
    const auto nearest = std::min_element(hits.begin(), hits.end(),
                                          [](const Hit& a, const Hit& b) { return a.distance < b.distance; });
    return nearest == hits.end() ? std::nullopt : std::optional<Hit>(*nearest);
}

int RaycastAll(Vec3 from, Vec3 direction, float length, LayerMask mask, std::span<Hit> out) {
    const std::vector<Hit>& hits = Single<PhysicsWorld>().FindOnRay(from, direction, length, mask);
    // The hits are in order of creation, not of distance, so a short span may miss the nearest
    // one.
    const int count = int(std::min(hits.size(), out.size()));
    std::copy_n(hits.begin(), count, out.begin());
    return count;
}

bool IsBlocked(Vec3 from, Vec3 to, LayerMask mask) {
    // A collider that contains the starting point does not block, because Solid::Raycast ignores
    // what a ray starts in.
    return !Single<PhysicsWorld>().FindOnRay(from, to - from, Distance(from, to), mask).empty();
}

int OverlapSphere(Vec3 centre, float radius, LayerMask mask, std::span<Ref<Collider>> out) {
    Solid sphere;
    sphere.centre = centre;
    sphere.radius = radius;
    return Copy(Single<PhysicsWorld>().FindTouching(sphere, mask), out);
}

int OverlapBox(Vec3 centre, Vec3 halfSize, Quat rotation, LayerMask mask, std::span<Ref<Collider>> out) {
    Solid box;
    box.centre = centre;
    for (Vec3& axis : box.axes) axis = rotation * axis;
    box.halfSize = halfSize;
    return Copy(Single<PhysicsWorld>().FindTouching(box, mask), out);
}

int OverlapCapsule(Vec3 a, Vec3 b, float radius, LayerMask mask, std::span<Ref<Collider>> out) {
    Solid capsule;
    capsule.centre = (a + b) * 0.5f;
    const Quat rotation = Facing(b - a);
    for (Vec3& axis : capsule.axes) axis = rotation * axis;
    // The length lies along z, which Facing turns towards b: ends 4 apart give 2 here.
    // Solid::Raycast reads a capsule's height from y instead, so this Solid is meant for Touches.
    capsule.halfSize.z = Distance(a, b) / 2;
    capsule.radius = radius;
    return Copy(Single<PhysicsWorld>().FindTouching(capsule, mask), out);
}

}  // namespace Physics

}  // namespace rovane

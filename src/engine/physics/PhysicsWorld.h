#pragma once

#include <memory>
#include <vector>

#include "engine/physics/Physics.h"

namespace rovane {

/// All colliders that are switched on, sorted by place, and who touches whom.
class PhysicsWorld {
public:
    PhysicsWorld();
    ~PhysicsWorld();

    void Add(Collider& collider);
    void Remove(Collider& collider);
    void Queue(Collider& collider);  // it moved or changed
    void Flush();                    // sorts in whoever is queued; each question does so first

    /// In the order of their creation; valid until the next question.
    const std::vector<Collider*>& FindTouching(const Solid& solid, LayerMask mask);
    const std::vector<Hit>& FindOnRay(Vec3 from, Vec3 direction, float length, LayerMask mask);

    /// After each physics step: tells the objects whose colliders began, go on or ceased to touch.
    void ReportTouches();

private:
    struct Tree;
    /// Two that overlap. They are others once one of them has been switched off and on.
    struct Touch {
        Ref<Collider> a, b;
        std::int64_t serialA, serialB;
        std::int64_t lifeA, lifeB;
        bool isTrigger;

        bool IsStill() const;
        bool Is(const Touch& other) const;
        bool IsBefore(const Touch& other) const;
    };
    Tree& GetTree(const Collider& collider) { return collider.isOfCrowd ? *crowd : *tree; }
    void Insert(Collider& collider);
    template <class Search>
    void SearchTrees(LayerMask mask, Search search);
    void FindNear(const Bounds& bounds, LayerMask mask);
    void FindTouches(std::vector<Touch>& found);
    static void Tell(const Touch& touch, Hook hook);
    static void TellOne(const Touch& touch, Hook hook, const Ref<Collider>& to, const Ref<Collider>& other);

    // Zombies stand apart: they are many, and most questions are not about them.
    std::unique_ptr<Tree> tree, crowd;
    std::vector<Collider*> switchedOn, queue, near, touching;
    std::vector<Hit> hits;
    std::vector<Touch> touches;  // of the last step
    std::int64_t lives = 0;
};

}  // namespace rovane

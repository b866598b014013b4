#pragma once

#include "engine/scene/Object.h"

namespace rovane {

/// The copies of one template, used again and again. A copy's `OnEnable` and `OnDisable` mark its lives;
/// `OnCreate` and `OnStart` come once. It is placed and put below its parent before it is switched on.
class Pool {
public:
    static constexpr int cap = 1000;  // the most that Prewarm fills it up to

    Pool(Ref<Object> original, std::string templatePath, Ref<Object> root);

    /// Below a parent the place is local, else in the world.
    Ref<Object> Spawn(Vec3 position = Vec3(0), Quat rotation = {}, const Ref<Object>& parent = nullptr);
    bool Despawn(const Ref<Object>& object);  // false: it is not of this pool
    void DespawnAll();
    void Prewarm(int count);  // until there are so many; does nothing above `cap`
    int GetTotalCount() const;
    void DestroyAll();

    const std::string templatePath;         // empty: made from a template that somebody held
    const Ref<Object> original;             // the template
    std::vector<Ref<Object>> inactiveList;  // ready for use, the last one first
    std::vector<Ref<Object>> activeList;    // in no order

private:
    Ref<Object> root;  // what the unused ones stand below
};

}  // namespace rovane

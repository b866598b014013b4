#pragma once

#include <vector>

#include "engine/scene/Object.h"

namespace rovane {

class PooledObject;

/// The copies of one template, used again and again. `OnEnable` and `OnDisable` mark the lives of a copy,
/// `OnCreate` and `OnStart` come once. It is placed and put below its parent before it is switched on.
class Pool final : public SelfShared {
public:
    static constexpr int cap = 1000;  // the most that Prewarm fills it up to

    Pool(const Ref<Object>& original, std::string templatePath, const Ref<Object>& root)
        : original(original), templatePath(std::move(templatePath)), root(root) {}

    /// Below a parent the place is local, else in the world.
    Ref<Object> Spawn(Vec3 position = Vec3(0), Quat rotation = {}, const Ref<Object>& parent = nullptr);
    bool Despawn(const Ref<Object>& object);  // false: not of this pool, or that has gone with its scene
    void DespawnAll();                        // called by nothing
    void Prewarm(int count);                  // until there are so many; does nothing above `cap`
    void DestroyAll();                        // also those in use

    int GetTotalCount() const { return int(inactiveList.size() + activeList.size()); }
    const std::vector<Ref<Object>>& GetInactive() const { return inactiveList; }  // the last one goes first
    const std::vector<Ref<Object>>& GetActive() const { return activeList; }
    const Ref<Object>& GetTemplate() const { return original; }
    const std::string& GetPath() const { return templatePath; }  // empty: made for a template itself

private:
    friend class PooledObject;
    void MakeCopy();
    void Rest(PooledObject& copy);
    void Enlist(PooledObject& copy, std::vector<Ref<Object>>& list);
    void Delist(PooledObject& copy);

    Ref<Object> original;
    std::string templatePath;
    Ref<Object> root;  // what unused copies stand below
    std::vector<Ref<Object>> inactiveList, activeList;
};

}  // namespace rovane

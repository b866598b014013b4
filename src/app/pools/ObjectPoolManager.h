#pragma once

#include "app/pools/Pool.h"
#include "core/List.h"

namespace rovane {

/// Hands out copies of templates and takes them back, so that a battle need not build thousands of objects.
/// Lives in the current scene, made on first use:
///
///     const Ref<Object> flash = ObjectPoolManager::Spawn("FX1/Prefabs/FX_Shot"_template, point);
///     ObjectPoolManager::Despawn(flash);
///
/// A path names a template of the common pack; a template can be given in its place.
class ObjectPoolManager final : public Component {
public:
    static inline Ref<ObjectPoolManager> instance;
    static void EnsureInstance();

    // None without a template. Below a parent the place is local, else in the world.
    static Ref<Object> Spawn(const Ref<Object>& original, Vec3 position = Vec3(0), Quat rotation = {},
                             const Ref<Object>& parent = nullptr);
    static Ref<Object> Spawn(const std::string& path, Vec3 position = Vec3(0), Quat rotation = {},
                             const Ref<Object>& parent = nullptr);
    static Ref<Object> SpawnByPath(const std::string& path, Vec3 position = Vec3(0), Quat rotation = {},
                                   const Ref<Object>& parent = nullptr) {
        return Spawn(path, position, rotation, parent);
    }

    // Comes back by itself after so many seconds of game time, unless it was given back before.
    static Ref<Object> SpawnTimed(const Ref<Object>& original, Vec3 position, Quat rotation, float lifetime);
    static Ref<Object> SpawnTimed(const std::string& path, Vec3 position, Quat rotation, float lifetime);
    static Ref<Object> SpawnTimed(const std::string& path, float lifetime) {
        return SpawnTimed(path, Vec3(0), {}, lifetime);
    }
    /// None while another one with more than two seconds to live is nearer than `radius`.
    static Ref<Object> SpawnTimedIfNoneNear(const std::string& path, Vec3 position, Quat rotation,
                                            float radius, float lifetime);

    /// What no pool knows is destroyed; so is what a screen has kept past the end of its scene.
    static void Despawn(const Ref<Object>& object);
    /// After so many seconds of game time, unless it was given back before.
    static void Despawn(const Ref<Object>& object, float delay);

    /// Makes copies in advance. The answer is the pool's place in `poolList`, valid while the manager lives.
    static int Prewarm(const Ref<Object>& original, int count);
    /// So many more of them, once the template has been loaded.
    Routine PrewarmFromBundleAsync(std::string path, int count);

    static Shared<Pool> GetPool(const std::string& path);  // none: no pool was made for this path
    static Ref<Object> GetRoot();                          // what unused copies stand below
    static void ClearAll();                                // destroys all copies, also those in use

    List<Shared<Pool>> poolList = List<Shared<Pool>>::Empty();

    void OnCreate() override;
    void OnFrame() override;
    void OnDestroy() override;
    static void Describe(Class<ObjectPoolManager>& c);

private:
    static Ref<Object> GiveLifetime(const Ref<Object>& object, float lifetime);
    int FindPool(const Ref<Object>& original) const;  // -1: there is none
    int FindPool(const std::string& path) const;
    int AddPool(const Ref<Object>& original, const std::string& path);
    void CountDown(const Ref<Object>& object);

    std::vector<Ref<Object>> autoUnSpawnObjects;  // those that go back by themselves
};

}  // namespace rovane

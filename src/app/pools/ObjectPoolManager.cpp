/*
 * Hands out copies of templates from pools and takes them back, at once or after a time. The
 * static calls work on one shared instance, which the spawning ones create when needed; a pool is
 * found by its template or by the path it was first loaded from. Timed copies also stand in
 * autoUnSpawnObjects, where OnFrame counts down their lifetime and delay and sends them back
 * through Despawn. An object that no pool takes back is destroyed instead.
 */
#include "app/pools/ObjectPoolManager.h"

#include <algorithm>

#include "app/BaseManager.h"
#include "app/pools/PooledObject.h"
#include "core/Maths.h"
#include "core/Time.h"
#include "engine/scene/Scenes.h"
#include "ui/tools/DebugLog.h"

namespace rovane {

constexpr int FirstCopies = 2;  // of a new pool

void ObjectPoolManager::EnsureInstance() {
    // Callers use instance right after this, so OnCreate must have set it by the time Add returns.
    if (!instance) NewObject("ObjectPoolManager")->Add<ObjectPoolManager>();
}

void ObjectPoolManager::OnCreate() {
    // The first manager stays in charge; a later one does not replace it.
    if (!instance) instance = this;
}

int ObjectPoolManager::FindPool(const Ref<Object>& original) const {
    for (int i = 0; i < poolList.Count(); ++i)
        if (poolList[i]->GetTemplate() == original) return i;
    return -1;
}

int ObjectPoolManager::FindPool(const std::string& path) const {
    // A pool whose template is gone is passed over, so that Spawn loads the path again.
    for (int i = 0; i < poolList.Count(); ++i)
        if (poolList[i]->GetPath() == path && poolList[i]->GetTemplate()) return i;
    return -1;
}

int ObjectPoolManager::AddPool(const Ref<Object>& original, const std::string& path) {
    // New pools go to the end, which keeps the indexes found earlier valid.
    poolList.Add(New<Pool>(original, path, &GetObject()));
    return poolList.Count() - 1;
}

// --- out of the pools

Ref<Object> ObjectPoolManager::Spawn(const Ref<Object>& original, Vec3 position, Quat rotation,
                                     const Ref<Object>& parent) {
    if (!original) {
        DebugLog::Log("NullReferenceException: obj unspecified");
        return nullptr;
    }
    EnsureInstance();
    int pool = instance->FindPool(original);
    if (pool < 0) pool = Prewarm(original, FirstCopies);
    return instance->poolList[pool]->Spawn(position, rotation, parent);
}

Ref<Object> ObjectPoolManager::Spawn(const std::string& path, Vec3 position, Quat rotation,
                                     const Ref<Object>& parent) {
    if (path.empty()) {
        DebugLog::Log("Cant not spawn resource without path");
        return nullptr;
    }
    EnsureInstance();
    int pool = instance->FindPool(path);
    if (pool < 0) {
        const Ref<Object> original = BaseManager::Instance()->LoadAsset<Object>(path);
        if (!original) return nullptr;
        // Other paths may lead to the same template.
        pool = instance->FindPool(original);
        // A pool found by its template keeps its own path, so the next Spawn by this other path
        // comes through the load again.
        if (pool < 0) pool = instance->AddPool(original, path);
        instance->poolList[pool]->Prewarm(FirstCopies);
    }
    return instance->poolList[pool]->Spawn(position, rotation, parent);
}

Ref<Object> ObjectPoolManager::SpawnTimed(const Ref<Object>& original, Vec3 position, Quat rotation,
                                          float lifetime) {
    return GiveLifetime(Spawn(original, position, rotation), lifetime);
}

Ref<Object> ObjectPoolManager::SpawnTimed(const std::string& path, Vec3 position, Quat rotation,
                                          float lifetime) {
    return GiveLifetime(Spawn(path, position, rotation), lifetime);
}

Ref<Object> ObjectPoolManager::GiveLifetime(const Ref<Object>& object, float lifetime) {
    if (!object) return nullptr;
    object->Get<PooledObject>()->lifetime = lifetime;
    instance->CountDown(object);
    return object;
}

Ref<Object> ObjectPoolManager::SpawnTimedIfNoneNear(const std::string& path, Vec3 position, Quat rotation,
                                                    float radius, float lifetime) {
    constexpr float nearlyOver = 2;  // seconds
    const Shared<Pool> pool = GetPool(path);
    // Distances are compared squared: with radius 3, a copy 2.5 away gives 6.25 against 9 and
    // blocks. One with 2 seconds or less left does not, nor does one without a lifetime.
    const auto blocks = [&](const Ref<Object>& other) {
        const float left = other->Get<PooledObject>()->lifetime;
        const Vec3 apart = other->GetPosition() - position;
        return left != PooledObject::Never && left > nearlyOver && Dot(apart, apart) < radius * radius;
    };
    if (pool && std::ranges::any_of(pool->GetActive(), blocks)) return nullptr;
    return SpawnTimed(path, position, rotation, lifetime);
}

// --- and back

void ObjectPoolManager::Despawn(const Ref<Object>& object) {
    if (!object) return;
    const Ref<PooledObject> copy = object->Get<PooledObject>();
    if (!copy && !instance) return;
    // Destroyed when it never came from a pool, when its pool is gone, or when the pool refuses
    // it.
    if (!copy || !copy->GetPool() || !copy->GetPool()->Despawn(object)) Destroy(object);
}

void ObjectPoolManager::Despawn(const Ref<Object>& object, float delay) {
    if (!instance || !object) return;
    const Ref<PooledObject> copy = object->Get<PooledObject>();
    if (!copy) return Destroy(object, delay);
    // A copy already back in its pool must get no countdown, which could end its next use too
    // early.
    if (!copy->IsInUse()) return;
    // The shortest request wins: 5 seconds followed by 2 gives 2, and a later 5 does not lengthen
    // it.
    copy->delay = std::min(copy->delay, delay);
    instance->CountDown(object);
}

void ObjectPoolManager::CountDown(const Ref<Object>& object) {
    // The flag keeps a copy in the list once. Listed twice, it would lose each frame's time twice
    // and go back too early.
    bool& isCounted = object->Get<PooledObject>()->isCounted;
    if (!isCounted) autoUnSpawnObjects.push_back(object);
    isCounted = true;
}

void ObjectPoolManager::OnFrame() {
    const float passed = Time::Delta();
    std::vector<Ref<Object>>& counted = autoUnSpawnObjects;
    // Runs backwards because a removed entry is replaced by the last one, which has then been
    // handled already. Of three entries, removing number 1 moves number 2 there, and the loop goes
    // on with 0.
    for (std::size_t i = counted.size(); i-- > 0;) {
        const Ref<Object> object = counted[i];
        PooledObject* const copy = object ? object->Get<PooledObject>().Get() : nullptr;
        // Stays so for an object that has been destroyed meanwhile: its entry is dropped and
        // nothing is despawned.
        float left = PooledObject::Never;
        if (copy) {
            copy->lifetime -= passed;
            copy->delay -= passed;
            left = std::min(copy->lifetime, copy->delay);
            // When neither time is set any more, the copy leaves the list but is not despawned.
            if (left > 0 && left != PooledObject::Never) continue;
            // Lets CountDown list the copy again in its next use.
            copy->isCounted = false;
        }
        counted[i] = counted.back();
        counted.pop_back();
        if (left <= 0) Despawn(object);
    }
}

void ObjectPoolManager::OnDestroy() {
    // Those that would have gone back may stand elsewhere, where nobody would end them.
    for (const Ref<Object>& object : std::exchange(autoUnSpawnObjects, {})) {
        const Ref<PooledObject> copy = object ? object->Get<PooledObject>() : nullptr;
        // Copies that already rest in their pool are left alone.
        if (copy && copy->IsInUse()) Destroy(object);
    }
    // A second manager that goes away must not take the first one's place from it.
    if (instance == Ref<ObjectPoolManager>(this)) instance = nullptr;
}

// --- in advance

int ObjectPoolManager::Prewarm(const Ref<Object>& original, int count) {
    EnsureInstance();
    int pool = instance->FindPool(original);
    // The pool gets no path, so a Spawn by path reaches it only by way of the loaded template.
    if (pool < 0) pool = instance->AddPool(original, "");
    instance->poolList[pool]->Prewarm(count);
    return pool;
}

// The path is taken by value, since the routine still needs it after the wait.
Routine ObjectPoolManager::PrewarmFromBundleAsync(std::string path, int count) {
    const Shared<AssetLoadRequest<Object>> request = BaseManager::Instance()->LoadAssetAsync(path);
    co_await request;
    const Ref<Object> original = request->GetAsset();
    if (!original) co_return;
    // Searched only after the wait, because a Spawn may have made the pool in the meantime.
    int pool = FindPool(original);
    if (pool < 0) pool = FindPool(path);
    if (pool < 0) pool = AddPool(original, path);
    // The number passed on includes the copies there are: 3 present and a count of 5 give 8.
    poolList[pool]->Prewarm(count + poolList[pool]->GetTotalCount());
}

Shared<Pool> ObjectPoolManager::GetPool(const std::string& path) {
    const int pool = instance ? instance->FindPool(path) : -1;
    return pool < 0 ? nullptr : instance->poolList[pool];
}

Ref<Object> ObjectPoolManager::GetRoot() {
    return instance ? Ref<Object>(&instance->GetObject()) : nullptr;
}

void ObjectPoolManager::ClearAll() {
    if (!instance) return;
    // Walks a copy, so that changes to the list while objects are destroyed cannot disturb the
    // loop.
    for (const Shared<Pool>& pool : instance->poolList.Copy()) pool->DestroyAll();
    instance->poolList = List<Shared<Pool>>::Empty();
}

void ObjectPoolManager::Describe(Class<ObjectPoolManager>&) {}
COMPONENT(ObjectPoolManager);

}  // namespace rovane

#include "app/pools/Pool.h"

#include "app/pools/PooledObject.h"

namespace rovane {

void Pool::MakeCopy() {
    // Leaving a crowd of siblings costs as much as the crowd, so each copy has a place of its own. It is
    // hidden: nothing of the copy runs before its first life.
    const Ref<Object> rest = NewObject("unused", root);
    rest->SetActive(false);
    const Ref<Object> object = Instantiate(original, rest);
    object->SetActive(false);
    Ref<PooledObject> copy = object->Get<PooledObject>();  // there already when the template is itself a copy
    if (!copy) copy = object->Add<PooledObject>();
    copy->pool = Self(this);
    copy->rest = rest;
    Enlist(*copy, inactiveList);
}

Ref<Object> Pool::Spawn(Vec3 position, Quat rotation, const Ref<Object>& parent) {
    while (!inactiveList.empty() && inactiveList.back()->IsDying())
        Delist(*inactiveList.back()->Get<PooledObject>());
    if (inactiveList.empty()) MakeCopy();
    const Ref<Object> object = inactiveList.back();
    const Ref<PooledObject> copy = object->Get<PooledObject>();
    Delist(*copy);
    copy->isInUse = true;
    Enlist(*copy, activeList);
    object->SetParent(parent, false);
    object->SetLocalPosition(position);
    object->SetLocalRotation(rotation);
    object->SetActive(true);
    return object;
}

bool Pool::Despawn(const Ref<Object>& object) {
    if (!object) return true;
    const Ref<PooledObject> copy = object->Get<PooledObject>();
    if (!copy || copy->pool.Get() != this || !root) return false;
    Rest(*copy);
    return true;
}

void Pool::Rest(PooledObject& copy) {
    copy.lifetime = copy.delay = PooledObject::Never;
    if (!copy.isInUse) return;
    // Off the list first: what it does on its way out may ask for another copy.
    Delist(copy);
    copy.isInUse = false;
    Object& object = copy.GetObject();
    CancelDestroy(&object);  // the end of this life is not that of the next
    object.SetActive(false);
    object.SetParent(copy.rest, false);
    Enlist(copy, inactiveList);
}

void Pool::DespawnAll() {
    for (const Ref<Object>& object : std::vector<Ref<Object>>(activeList)) Despawn(object);
}

void Pool::Prewarm(int count) {
    if (count > cap) return;
    while (GetTotalCount() < count) MakeCopy();
}

void Pool::DestroyAll() {
    // The template stays with its pack: other pools and the next battle use it.
    for (const std::vector<Ref<Object>>* list : {&activeList, &inactiveList}) {
        while (!list->empty()) {
            const Ref<Object> object = list->back();
            Delist(*object->Get<PooledObject>());
            Destroy(object);
        }
    }
}

void Pool::Enlist(PooledObject& copy, std::vector<Ref<Object>>& list) {
    copy.place = int(list.size());
    list.push_back(&copy.GetObject());
}

void Pool::Delist(PooledObject& copy) {
    if (copy.place < 0) return;
    std::vector<Ref<Object>>& list = copy.isInUse ? activeList : inactiveList;
    const Ref<Object> last = list.back();
    list[std::size_t(copy.place)] = last;
    last->Get<PooledObject>()->place = copy.place;
    list.pop_back();
    copy.place = -1;
}

void PooledObject::OnDestroy() {
    if (pool) pool->Delist(*this);
    Destroy(rest);
}

}  // namespace rovane

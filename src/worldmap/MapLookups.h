#pragma once

#include <string>

#include "core/List.h"
#include "engine/helpers/SceneGameUtils.h"

namespace rovane {

struct MapCfg;
struct PhanThuong;

/// The scavengers' teams that are out, or back and not paid yet.
int CountScavengingTeams();

/// What a victory brings at that difficulty; may be none.
List<Shared<PhanThuong>> GetVictoryRewards(const MapCfg& map, int difficulty);

/// A copy of a template below a parent and in its layer. None when it has no T on its root.
template <class T>
Ref<T> PlaceItem(const char* path, const Ref<Object>& parent) {
    const Ref<Object> item = GameUtils::InstantiateResource(path, parent, true, true);
    item->SetLayer(parent->GetLayer(), true);
    const Ref<T> found = item->Get<T>();
    if (!found) Destroy(item);
    return found;
}

}  // namespace rovane

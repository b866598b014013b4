/*
 * Lists components by the id of their class and remembers for each query which classes match, so
 * that a search goes through those lists alone. Add gives out rising serials, which keeps each
 * list sorted by age; RemoveEnded and FindFirst rely on that order. The classes of a query are
 * worked out when it is first asked, and Add extends them when a class becomes known later.
 */
#include "engine/scene/ClassIndex.h"

#include <algorithm>

#include "engine/scene/Object.h"

namespace rovane {

void ClassIndex::Add(Component& component) {
    const int id = component.GetClass().Id();
    if (id >= int(classes.size())) classes.resize(std::size_t(id) + 1);
    ClassEntry& entry = classes[std::size_t(id)];
    component.serial = ++count;
    entry.all.push_back(&component);
    if (entry.isKnown) return;
    entry.isKnown = true;
    // A class whose list was empty when some query came is marked unknown again, though older
    // queries may have it already; the count keeps them from listing it twice.
    for (QueryEntry& asked : queries)
        if (asked.query && IsOf(component, *asked.query) && std::ranges::count(asked.classes, id) == 0)
            asked.classes.push_back(id);
}

void ClassIndex::RemoveEnded(const std::vector<Component*>& ended) {
    for (const Component* component : ended) {
        ClassEntry& entry = classes[std::size_t(component->GetClass().Id())];
        // Class and serial are read from the component, so it must still exist here. One that is
        // not in the list is passed over.
        const auto place = std::lower_bound(
            entry.all.begin(), entry.all.end(), component->serial,
            [](const Component* other, std::int64_t serial) { return other->serial < serial; });
        if (place != entry.all.end() && *place == component) entry.all.erase(place);
    }
}

const std::vector<int>& ClassIndex::ClassesOf(ClassQuery& query) {
    if (query.id < 0) query.id = NewQueryId();
    if (query.id >= int(queries.size())) queries.resize(std::size_t(query.id) + 1);
    QueryEntry& asked = queries[std::size_t(query.id)];
    if (asked.query) return asked.classes;
    // The address is kept and used by later calls of Add, so a query must outlive the index.
    asked.query = &query;
    for (std::size_t id = 0; id < classes.size(); ++id) {
        ClassEntry& entry = classes[id];
        // Only a component can tell; a class without one is looked at again when its next one comes.
        if (entry.all.empty())
            entry.isKnown = false;
        else if (IsOf(*entry.all.front(), query))
            asked.classes.push_back(int(id));
    }
    return asked.classes;
}

Component* ClassIndex::FindFirst(ClassQuery& query) {
    Component* first = nullptr;
    for (const int id : ClassesOf(query)) {
        for (Component* const component : classes[std::size_t(id)].all) {
            // The rest of this list is younger still. If first has serial 7 and this class holds
            // 3, inactive, and 9, then 3 is skipped and 9 ends the search.
            if (first && first->serial < component->serial) break;
            if (!component->IsActiveAndEnabled()) continue;
            first = component;
            break;
        }
    }
    return first;
}

void ClassIndex::FindAll(ClassQuery& query, bool alsoInactive, std::vector<Component*>& found) {
    const std::vector<int>& matching = ClassesOf(query);
    for (const int id : matching)
        for (Component* const component : classes[std::size_t(id)].all)
            if (alsoInactive ? !component->isDying && !component->owner->IsDying()
                             : component->IsActiveAndEnabled())
                found.push_back(component);
    // One class is in order already; lists of several follow one another and must be merged by
    // age.
    if (matching.size() > 1)
        std::ranges::sort(found, {}, [](const Component* component) { return component->serial; });
}

}  // namespace rovane

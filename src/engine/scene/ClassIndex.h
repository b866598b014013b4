#pragma once

#include "engine/scene/Component.h"

namespace rovane {

/// All components that live in scenes, by class.
class ClassIndex {
public:
    void Add(Component& component);
    void RemoveEnded(const std::vector<Component*>& ended);

    Component* FindFirst(ClassQuery& query);  // the oldest one that is switched on
    void FindAll(ClassQuery& query, bool alsoInactive, std::vector<Component*>& found);

private:
    struct ClassEntry {
        std::vector<Component*> all;  // the oldest first
        bool isKnown = false;         // to the queries
    };
    struct QueryEntry {
        ClassQuery* query = nullptr;
        std::vector<int> classes;
    };
    const std::vector<int>& ClassesOf(ClassQuery& query);

    std::vector<ClassEntry> classes;  // by ComponentClass::Id
    std::vector<QueryEntry> queries;  // by ClassQuery::id
    std::int64_t count = 0;
};

}  // namespace rovane

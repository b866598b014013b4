/*
 * Walks a described value and repairs it in place: records lead to their fields, lists and dicts
 * to their entries, until a number with a range is reached. Lists lose their empty entries before
 * the walk goes into them.
 */
#include "core/IntoRange.h"

#include <algorithm>

namespace rovane {

template <class T>
static void Clamp(const FieldInfo& field, void* value) {
    T& number = *static_cast<T*>(value);
    number = std::clamp(number, T(field.low), T(field.high));
}

static void BringFieldsIntoRange(const ClassInfo& info, void* record) {
    for (const FieldInfo& field : info.Fields()) {
        void* const value = field.In(record);
        // Only low < high names a range. A field without one is walked into instead, as it may
        // hold records or lists.
        if (field.low >= field.high)
            BringIntoRange(*field.type, value);
        else if (field.type->kind == Type::Kind::Int)
            Clamp<int>(field, value);
        else if (field.type->kind == Type::Kind::Long)
            Clamp<std::int64_t>(field, value);
    }
}

// Filters by way of a copy, because `list` is cleared before it is refilled: [a, none, b] counts
// one none and becomes [a, b]. Without a none the list is left untouched.
static void RemoveNone(const Type& type, void* list) {
    const Type& item = type.item();
    int none = 0;
    for (int i = 0; item.isNone && i < type.count(list); ++i) none += item.isNone(type.at(list, i));
    if (none == 0) return;
    const Value all(type);
    type.assign(all.Data(), list);
    type.clear(list, false);
    for (int i = 0; i < type.count(all.Data()); ++i)
        if (!item.isNone(type.at(all.Data(), i))) item.assign(type.add(list), type.at(all.Data(), i));
}

void BringIntoRange(const Type& type, void* value) {
    switch (type.kind) {
        case Type::Kind::Record: return BringFieldsIntoRange(type.record(), value);
        case Type::Kind::Shared:
            // An empty pointer has no record to bring into range.
            if (void* const record = type.get(value)) BringFieldsIntoRange(type.record(), record);
            return;
        case Type::Kind::List:
            RemoveNone(type, value);
            for (int i = 0; i < type.count(value); ++i) BringIntoRange(type.item(), type.at(value, i));
            return;
        case Type::Kind::Dict:
            for (int i = 0; i < type.count(value); ++i) BringIntoRange(type.item(), type.at(value, i));
            return;
        default: return;
    }
}

}  // namespace rovane

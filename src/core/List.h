#pragma once

#include <initializer_list>
#include <vector>

#include "core/Shared.h"

namespace rovane {

/// A list that may be none, which is not the same as empty. Copying shares the entries; `Copy` does not.
template <class T>
class List {
public:
    using Storage = std::vector<T>;
    using value_type = T;  // as library code, gmock's matchers among it, expects of a container
    using const_iterator = const T*;

    List() = default;
    List(std::nullptr_t) {}
    List(std::initializer_list<T> items) : items(New<Storage>(items)) {}
    explicit List(std::vector<T> items) : items(New<Storage>(std::move(items))) {}
    static List Empty() { return List(std::vector<T>()); }

    explicit operator bool() const { return bool(items); }
    bool IsEmpty() const { return Count() == 0; }
    int Count() const { return items ? int(items->size()) : 0; }
    T& operator[](int index) {
        if (index < 0 || index >= Count()) ThrowOutside(NameOfType<T>(), index, Count());
        return (*items)[std::size_t(index)];
    }
    const T& operator[](int index) const { return const_cast<List&>(*this)[index]; }
    T& First() { return (*this)[0]; }
    T& Last() { return (*this)[Count() - 1]; }
    const T& First() const { return (*this)[0]; }
    const T& Last() const { return (*this)[Count() - 1]; }
    T* begin() { return items ? items->data() : nullptr; }
    T* end() { return items ? items->data() + items->size() : nullptr; }
    const T* begin() const { return items ? items->data() : nullptr; }
    const T* end() const { return items ? items->data() + items->size() : nullptr; }

    List Copy() const { return items ? List(*items) : List(); }
    /// The entries as a plain vector; makes a list out of none.
    std::vector<T>& Items() {
        if (!items) items = New<Storage>();
        return *items;
    }

    void Add(T item) { Items().push_back(std::move(item)); }
    void AddAll(const List& others) {
        for (int i = 0, count = others.Count(); i < count; ++i) Add(others[i]);
    }
    void Insert(int index, T item) {
        if (index < 0 || index > Count()) ThrowOutside(NameOfType<T>(), index, Count());
        Items().insert(Items().begin() + index, std::move(item));
    }
    void RemoveAt(int index) {
        (*this)[index];
        items->erase(items->begin() + index);
    }
    /// Takes the first equal entry out; says whether there was one.
    bool Remove(const T& item) {
        const int index = IndexOf(item);
        if (index >= 0) RemoveAt(index);
        return index >= 0;
    }
    void Clear() {
        if (items) items->clear();
    }
    int IndexOf(const T& item) const {
        for (int i = 0; i < Count(); ++i)
            if ((*items)[std::size_t(i)] == item) return i;
        return -1;
    }
    bool Contains(const T& item) const { return IndexOf(item) >= 0; }

    /// Two names for one list.
    bool IsSame(const List& other) const { return items == other.items; }

private:
    Shared<Storage> items;
};

/// Stable, with a three-way comparer (negative: a first). Bears comparers that contradict themselves.
template <class T, class Compare>
void Sort(List<T>& list, Compare compare) {
    if (list.Count() < 2) return;
    std::vector<T> items(list.Items());  // a copy: a comparer that throws leaves the list whole
    std::vector<T> merged(items);
    const std::size_t count = items.size();
    for (std::size_t width = 1; width < count; width *= 2) {
        for (std::size_t start = 0; start < count; start += 2 * width) {
            std::size_t left = start, middle = start + width < count ? start + width : count;
            std::size_t right = middle, end = middle + width < count ? middle + width : count;
            for (std::size_t to = start; to < end; ++to) {
                const bool takesLeft =
                    left < middle && (right >= end || compare(items[left], items[right]) <= 0);
                merged[to] = std::move(items[takesLeft ? left++ : right++]);
            }
        }
        std::swap(items, merged);
    }
    list.Items() = std::move(items);
}

}  // namespace rovane

#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "core/Shared.h"

namespace rovane {

/// Finds the place of a key. Apart from Dict, so that its hash table is compiled once.
class KeyIndex {
public:
    KeyIndex();
    KeyIndex(const KeyIndex& other);
    KeyIndex& operator=(const KeyIndex&) = delete;
    ~KeyIndex();
    int Find(std::string_view key) const;  // -1: no such key
    void Add(const std::string& key, int place);
    void Remove(std::string_view key);  // later places move down by one
    void Clear();

private:
    struct Table;
    Table* table;
};

/// Text keys to values, in the order in which they were added; may be none. Copying shares.
template <class T>
class Dict {
public:
    struct Entry {
        std::string key;
        T value;
    };

    Dict() = default;
    Dict(std::nullptr_t) {}
    static Dict Empty() {
        Dict result;
        result.data = New<Data>();
        return result;
    }

    explicit operator bool() const { return bool(data); }
    bool IsEmpty() const { return Count() == 0; }
    int Count() const { return data ? int(data->entries.size()) : 0; }
    const Entry* begin() const { return data ? data->entries.data() : nullptr; }
    const Entry* end() const { return data ? data->entries.data() + data->entries.size() : nullptr; }
    const Entry& At(int place) const {
        if (place < 0 || place >= Count()) ThrowOutside(NameOfType<T>(), place, Count());
        return data->entries[std::size_t(place)];
    }

    bool Has(std::string_view key) const { return IndexOf(key) >= 0; }
    int IndexOf(std::string_view key) const { return data ? data->keys.Find(key) : -1; }
    /// The value, or none (0, "") when there is no such key.
    T Find(std::string_view key) const {
        const int place = IndexOf(key);
        return place < 0 ? T() : data->entries[std::size_t(place)].value;
    }
    /// For changing a value in place; the key must exist.
    T& operator[](std::string_view key) const {
        const int place = IndexOf(key);
        if (place < 0) ThrowNone(key);
        return data->entries[std::size_t(place)].value;
    }

    void Set(const std::string& key, T value) {
        if (!data) data = New<Data>();
        const int place = data->keys.Find(key);
        if (place >= 0) {
            data->entries[std::size_t(place)].value = std::move(value);
        } else {
            data->keys.Add(key, Count());
            data->entries.push_back({key, std::move(value)});
        }
    }
    bool Remove(std::string_view key) {
        const int place = IndexOf(key);
        if (place < 0) return false;
        data->keys.Remove(key);
        data->entries.erase(data->entries.begin() + place);
        return true;
    }
    void Clear() {
        if (!data) return;
        data->keys.Clear();
        data->entries.clear();
    }
    Dict Copy() const {
        Dict result;
        if (data) result.data = New<Data>(*data);
        return result;
    }

private:
    struct Data {
        std::vector<Entry> entries;
        KeyIndex keys;
    };
    Shared<Data> data;
};

}  // namespace rovane

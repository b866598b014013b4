#pragma once

#include "core/Class.h"

namespace rovane {

/// One JSON object whose members are asked for by name and kind. It never fails: what is missing or of
/// another kind is logged and reads as a default. For texts without a record of their own.
class JsonTable {
public:
    /// A bool that can stand in a List.
    struct Flag {
        bool isSet = false;
        operator bool() const { return isSet; }
        static void Describe(Class<Flag>&) {}
    };

    JsonTable() = default;
    explicit JsonTable(std::string_view text) { Parse(text); }
    explicit JsonTable(const Dict<Value>& values) : values(values), isNested(true) {}  // shares them

    /// After a fault the members before it stay.
    void Parse(std::string_view text);
    bool IsNested() const { return isNested; }
    std::string ToString() const { return jsonText.empty() ? "JsonTable" : jsonText; }

    /// int, std::int64_t, double, bool, std::string, Shared<JsonTable> or a List of one of these; no value
    /// for null and for an unknown key.
    Value GetValue(std::string_view key) const { return values.Find(key); }
    template <class T>
    T Get(std::string_view key) const {
        const Value value = GetValue(key);
        return Is(key, value, TypeFor<T>::Get()) ? value.As<T>() : T();
    }

    bool GetBool(std::string_view key) const { return Get<bool>(key); }
    int GetInt(std::string_view key) const { return Get<int>(key); }
    std::int64_t GetLong(std::string_view key) const;  // an int, too
    double GetDouble(std::string_view key) const;      // an int, too; -1 for all else
    std::string GetString(std::string_view key) const { return Get<std::string>(key); }
    Shared<JsonTable> GetTable(std::string_view key) const { return Get<Shared<JsonTable>>(key); }

    List<Flag> GetBoolArray(std::string_view key) const { return Get<List<Flag>>(key); }
    List<int> GetIntArray(std::string_view key) const { return Get<List<int>>(key); }
    List<std::int64_t> GetLongArray(std::string_view key) const { return Get<List<std::int64_t>>(key); }
    List<double> GetDoubleArray(std::string_view key) const { return Get<List<double>>(key); }
    List<std::string> GetStringArray(std::string_view key) const { return Get<List<std::string>>(key); }
    List<Shared<JsonTable>> GetTableArray(std::string_view key) const {
        return Get<List<Shared<JsonTable>>>(key);
    }

    static void Describe(Class<JsonTable>&) {}  // so that a Value can hold one

private:
    static bool Is(std::string_view key, const Value& value, const Type& wanted);

    std::string jsonText;
    Dict<Value> values;
    bool isNested = false;
};

}  // namespace rovane

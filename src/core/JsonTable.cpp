/*
 * Parses a JSON object into a table of typed values and answers typed queries on it. The Collector
 * hears the parser's events and keeps a stack of Levels, one per open object; a finished inner
 * object becomes a JsonTable in the Level below. Faults are logged, not thrown, and the getters
 * log a missing or mistyped key and return a fixed value.
 */
#include "core/JsonTable.h"

#include <rapidjson/error/en.h>
#include <rapidjson/memorystream.h>
#include <rapidjson/reader.h>

#include "core/Format.h"
#include "core/Log.h"

namespace rovane {

namespace {

/// The entries as a typed list; no value when one of them is of another kind.
template <class T, class Entry = T>
Value ToList(const std::vector<Value>& entries) {
    List<Entry> list;
    for (const Value& entry : entries) {
        // Checked against T, but stored as Entry, so that bools can be kept as JsonTable::Flag.
        // Kinds are not widened: [1, 2.5] begins with an int and fails at the double.
        if (entry.GetType() != &TypeFor<T>::Get()) return {};
        list.Add(Entry{entry.As<T>()});
    }
    return list;
}

/// Takes the members as they come, so that those before a fault are there.
class Collector : public rapidjson::BaseReaderHandler<rapidjson::UTF8<>, Collector> {
public:
    // Parse fetches nothing from the collector afterwards, so the outermost members have to arrive
    // in the Dict given here.
    explicit Collector(const Dict<Value>& values) : levels{{values, {}, {}, false}} {}

    bool isDone = false;
    std::string fault;

    bool Null() { return Add({}); }
    bool Bool(bool value) { return Add(value); }
    bool Int(int value) { return Add(value); }
    // Up to 2147483647 it is stored as an int, from 2147483648 on as a 64-bit integer.
    bool Uint(unsigned value) { return value > INT32_MAX ? Int64(value) : Int(int(value)); }
    bool Int64(std::int64_t value) { return Add(value); }
    bool Uint64(std::uint64_t value) { return Add(double(value)); }
    bool Double(double value) { return Add(value); }
    bool String(const char* text, rapidjson::SizeType length, bool) { return Add(std::string(text, length)); }

    bool StartObject() {
        // The outermost object comes before any key and uses the Level made by the constructor. An
        // object inside an array finds the array's key still set.
        if (!levels.back().key.empty()) levels.push_back({Dict<Value>::Empty(), {}, {}, false});
        return true;
    }
    bool Key(const char* text, rapidjson::SizeType length, bool) {
        levels.back().key.assign(text, length);
        return true;
    }
    bool EndObject(rapidjson::SizeType) {
        isDone = levels.size() == 1;
        // False stops the parser, so what follows the last brace is not read. isDone lets Parse
        // tell this stop from a fault.
        if (isDone) return false;
        const Value table = New<JsonTable>(levels.back().values);
        // Popped before Add, which then puts the table under the key that still waits in the outer
        // Level, or among the entries of its array.
        levels.pop_back();
        return Add(table);
    }
    bool StartArray() { return levels.back().isInArray = true; }
    bool EndArray(rapidjson::SizeType) {
        Level& level = levels.back();
        // Reset before Add below, or the list would land among its own entries instead of under
        // its key.
        level.isInArray = false;
        const std::vector<Value> entries = std::move(level.entries);
        level.entries.clear();
        // Without a first entry there is no kind to choose, so the key is dropped and later counts
        // as missing.
        if (entries.empty()) return level.key.clear(), true;

        // The first entry sets the kind for all. A null has no type, so a list that begins with
        // one fails.
        const Type* type = entries.front().GetType();
        const auto is = [type](const Type& other) { return type == &other; };
        const Value list = is(TypeFor<int>::Get())            ? ToList<int>(entries)
                           : is(TypeFor<std::int64_t>::Get()) ? ToList<std::int64_t>(entries)
                           : is(TypeFor<double>::Get())       ? ToList<double>(entries)
                           : is(TypeFor<bool>::Get())         ? ToList<bool, JsonTable::Flag>(entries)
                           : is(TypeFor<std::string>::Get())  ? ToList<std::string>(entries)
                           : type                             ? ToList<Shared<JsonTable>>(entries)
                                                              : Value();
        return list.GetType() ? Add(list) : Fail("entries of different kinds");
    }

private:
    struct Level {
        Dict<Value> values;
        std::string key;
        std::vector<Value> entries;
        bool isInArray;
    };

    bool Add(const Value& value) {
        Level& level = levels.back();
        if (level.isInArray) return level.entries.push_back(value), true;
        // A null is stored under its key too, so a second value for that key still fails here.
        if (level.values.Has(level.key)) return Fail("comes twice");
        level.values.Set(level.key, value);
        level.key.clear();
        return true;
    }
    bool Fail(const char* reason) {
        fault = levels.back().key + ": " + reason;
        return false;
    }

    std::vector<Level> levels;
};

}  // namespace

void JsonTable::Parse(std::string_view text) {
    jsonText = text;
    // A fresh Dict, so nothing of an earlier text remains.
    values = Dict<Value>::Empty();
    if (text.empty()) return;
    Collector collector(values);
    rapidjson::MemoryStream stream(text.data(), text.size());
    rapidjson::Reader reader;
    const rapidjson::ParseResult result = reader.Parse<rapidjson::kParseIterativeFlag>(stream, collector);
    // Stopping at the end of the outermost object counts as an error for RapidJSON, hence the look
    // at isDone. After a real fault the finished outermost members stay, but an inner object still
    // open is lost.
    if (!result.IsError() || collector.isDone) return;
    Log::Error(collector.fault.empty() ? GetParseError_En(result.Code()) : collector.fault);
}

static void ReportMissing(std::string_view key) {
    Log::Info(Format("[WARN] \"{0}\" object is null.", key));
}

static void ReportKind(std::string_view key, std::string_view wanted, const Value& value) {
    Log::Info(Format("[WARN] \"{0}\" object is not {1} type.\nthis object type is {2}", key, wanted,
                     value.GetType()->name));
}

// Compares addresses, which works because TypeFor gives one Type object per type. Logs why when it
// says no.
bool JsonTable::Is(std::string_view key, const Value& value, const Type& wanted) {
    if (value.GetType() == &wanted) return true;
    if (value.GetType())
        ReportKind(key, wanted.name, value);
    else
        ReportMissing(key);
    return false;
}

std::int64_t JsonTable::GetLong(std::string_view key) const {
    const Value value = GetValue(key);
    // An int is widened here, since small numbers are stored as int. A missing key or another kind
    // gives 0.
    if (value.GetType() == &TypeFor<int>::Get()) return value.As<int>();
    return Is(key, value, TypeFor<std::int64_t>::Get()) ? value.As<std::int64_t>() : 0;
}

double JsonTable::GetDouble(std::string_view key) const {
    const Value value = GetValue(key);
    if (value.GetType() == &TypeFor<int>::Get()) return value.As<int>();
    if (value.GetType() == &TypeFor<double>::Get()) return value.As<double>();
    if (value.GetType())
        ReportKind(key, "double or int", value);
    else
        ReportMissing(key);
    // Also the answer for a key that is missing, so a stored -1 looks the same; only the log tells
    // them apart.
    return -1;
}

}  // namespace rovane

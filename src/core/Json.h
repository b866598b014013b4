#pragma once

#include <stdexcept>
#include <string>
#include <string_view>
#include <vector>

#include "core/Type.h"

namespace rovane {
struct FieldInfo;
}

/// Records to JSON and back, and plain access to any JSON text. The rules stand at `Reader`.
namespace rovane::Json {

/// Says where: "ListComponent[1].Level: no 32-bit integer".
class Error : public std::runtime_error {
public:
    using std::runtime_error::runtime_error;
};

/// One value of a Document; valid as long as that lives. A missing member is a node that is none.
class Node {
public:
    enum class Kind { None, Null, Bool, Integer, Number, Text, Array, Object };
    struct Member;

    Node() = default;
    explicit Node(const void* value) : value(value) {}
    explicit operator bool() const { return value; }

    Kind GetKind() const;
    bool IsText() const { return GetKind() == Kind::Text; }
    bool IsArray() const { return GetKind() == Kind::Array; }
    bool IsObject() const { return GetKind() == Kind::Object; }

    // The second value when this is none or of another kind.
    bool Bool(bool otherwise = false) const;
    std::int64_t Integer(std::int64_t otherwise = 0) const;
    double Number(double otherwise = 0) const;
    std::string_view Text(std::string_view otherwise = {}) const;

    int Count() const;                            // entries or members
    Node operator[](int index) const;             // an array's entry
    Node operator[](std::string_view key) const;  // an object's member, the last of that name
    Node operator[](const char* key) const { return (*this)[std::string_view(key)]; }
    std::string_view KeyAt(int index) const;
    Node ValueAt(int index) const;

private:
    const void* value = nullptr;
};

/// A parsed text. Throws Error for text that is not well-formed.
class Document {
public:
    explicit Document(std::string_view text);
    Document(const Document&) = delete;
    Document& operator=(const Document&) = delete;
    ~Document();
    Node Root() const;

private:
    void* document;
};

/// Sets described values from nodes. A key that is missing leaves the initial value, an unknown one is
/// skipped; when a key comes twice, the last wins in a record and the first in a Dict. Scene files derive
/// from it for what only they can hold.
class Reader {
public:
    virtual ~Reader() = default;
    /// Throws Error.
    void Read(const Type& type, void* value, Node node);
    void ReadFields(const ClassInfo& info, void* record, Node node);
    void ReadField(const FieldInfo& field, void* record, Node node);

protected:
    /// Asked first for references, custom types, vectors, rotations and colours. False: not mine.
    virtual bool ReadSpecial(const Type&, void*, Node) { return false; }
    /// After a field has been set.
    virtual void OnRead(const FieldInfo&, const void* /*record*/) {}
    /// A key that sets nothing: the record has no such field, or data cannot set it.
    virtual void OnSkipped(const ClassInfo&, std::string_view) {}
    [[noreturn]] void Fail(const std::string& reason) const;

    /// One step of the way to the value being read; lasts as long as that.
    class Step {
    public:
        Step(Reader& reader, std::string_view name, int index = -1) : reader(reader) {
            reader.path.push_back({name, index});
        }
        Step(const Step&) = delete;
        Step& operator=(const Step&) = delete;
        ~Step() { reader.path.pop_back(); }

    private:
        Reader& reader;
    };

private:
    struct Place {
        std::string_view name;
        int index;  // -1: the name holds
    };
    std::vector<Place> path;
};

void ReadInto(const Type& type, void* value, std::string_view text);
std::string WriteValue(const Type& type, const void* value);

/// Reads plain JSON or compact text; throws Error.
template <class T>
T Read(std::string_view text) {
    T value{};
    ReadInto(TypeFor<T>::Get(), &value, text);
    return value;
}

template <class T>
std::string Write(const T& value) {
    return WriteValue(TypeFor<T>::Get(), &value);
}

/// A text as it stands in JSON, with its quotes.
std::string Quote(std::string_view text);

}  // namespace rovane::Json

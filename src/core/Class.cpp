/*
 * Carries the run-time side of described types: reference cells, the key index of Dict,
 * enumerations, values of a type known at run time, and the member lists of classes. While a class
 * is described, the Add functions fill its ClassInfo and copy in inherited and helper methods with
 * adjusted offsets; afterwards it is searched by name. A call then goes through MethodInfo::Call,
 * which checks the arguments and makes room for the result, to Run, which finds the object that
 * has to do the work.
 */
#include "core/Class.h"

#include <algorithm>
#include <charconv>
#include <functional>
#include <unordered_map>

#include "core/Nearest.h"

namespace rovane {

void ThrowNone(std::string_view what) {
    throw NoneError("reached through none: " + std::string(what));
}

void ThrowOutside(std::string_view what, int index, int count) {
    throw NoneError("index " + std::to_string(index) + " in a list of " + std::to_string(count) + " " +
                    std::string(what));
}

void RefCell::Delete(RefCell* cell) {
    delete cell;
}

Referable::Referable() : cell(new RefCell) {}

Referable::~Referable() {
    // The mark comes before the count, since the next line may delete the cell. While other
    // references are counted the cell stays and tells them that the object is gone.
    EndReferences();
    if (--cell->references == 0) delete cell;
}

void Referable::EndReferences() {
    cell->isAlive = false;
}

// --- Dict's keys

struct KeyIndex::Table {
    // Lets `find` take a string_view as it is, without building a std::string for each lookup.
    struct Hash {
        using is_transparent = void;
        std::size_t operator()(std::string_view text) const { return std::hash<std::string_view>()(text); }
    };
    std::unordered_map<std::string, int, Hash, std::equal_to<>> places;
};

KeyIndex::KeyIndex() : table(new Table) {}
KeyIndex::KeyIndex(const KeyIndex& other) : table(new Table(*other.table)) {}
KeyIndex::~KeyIndex() {
    delete table;
}

int KeyIndex::Find(std::string_view key) const {
    const auto found = table->places.find(key);
    return found == table->places.end() ? -1 : found->second;
}

void KeyIndex::Add(const std::string& key, int place) {
    table->places.emplace(key, place);
}

void KeyIndex::Remove(std::string_view key) {
    const auto found = table->places.find(key);
    if (found == table->places.end()) return;
    const int removed = found->second;
    table->places.erase(found);
    // Higher places move down by one to close the gap: with 0, 1 and 2 in use, removing 1 turns 2
    // into 1. This walks the whole table.
    for (auto& [name, place] : table->places) place -= place > removed;
}

void KeyIndex::Clear() {
    table->places.clear();
}

// --- enumerations

EnumInfo::EnumInfo(std::string_view name, std::string_view text) : name(name) {
    // The number for the next member that brings none of its own: "Low, Mid = 5, High" gives 0, 5
    // and 6.
    int next = 0;
    while (!text.empty()) {
        const std::size_t comma = text.find(',');
        std::string_view member = text.substr(0, comma);
        text.remove_prefix(comma == text.npos ? text.size() : comma + 1);

        const std::size_t equals = member.find('=');
        if (equals != member.npos) {
            std::string_view digits = member.substr(equals + 1);
            // from_chars does not skip blanks, so they are cut off here. The `min` covers a text
            // of blanks alone, where the search answers npos.
            digits.remove_prefix(std::min(digits.find_first_not_of(' '), digits.size()));
            std::from_chars(digits.data(), digits.data() + digits.size(), next);
            member = member.substr(0, equals);
        }
        member.remove_prefix(std::min(member.find_first_not_of(' '), member.size()));
        member = member.substr(0, member.find(' '));
        if (!member.empty()) members.push_back({std::string(member), next++});
    }
}

std::string EnumInfo::NameOf(int value) const {
    // When two members share a value, the one declared first gives the name.
    for (const Member& member : members)
        if (member.value == value) return member.name;
    return std::to_string(value);
}

std::optional<int> EnumInfo::Find(std::string_view wanted) const {
    for (const Member& member : members)
        if (member.name == wanted) return member.value;
    return {};
}

// --- types

#define ROVANE_PLAIN_TYPE(T, kind)                               \
    const Type& TypeFor<T>::Get() {                              \
        static const Type type = PlainType<T>(Type::Kind::kind); \
        return type;                                             \
    }
ROVANE_PLAIN_TYPE(bool, Bool)
ROVANE_PLAIN_TYPE(int, Int)
ROVANE_PLAIN_TYPE(std::int64_t, Long)
ROVANE_PLAIN_TYPE(float, Float)
ROVANE_PLAIN_TYPE(double, Double)
ROVANE_PLAIN_TYPE(std::string, Text)
ROVANE_PLAIN_TYPE(DateTime, Date)
ROVANE_PLAIN_TYPE(Vec2, Vec2)
ROVANE_PLAIN_TYPE(Vec3, Vec3)
ROVANE_PLAIN_TYPE(Quat, Quat)
ROVANE_PLAIN_TYPE(Color, Color)
#undef ROVANE_PLAIN_TYPE

Value::Value(const Type& type) : type(&type), data(::operator new(std::size_t(type.size))) {
    type.construct(data);
}

Value::Value(const Value& other) {
    if (!other.type) return;
    // Built aside and swapped in last: if `assign` throws, the destructor of `copy` frees what was
    // made.
    Value copy(*other.type);
    copy.type->assign(copy.data, other.data);
    std::swap(type, copy.type);
    std::swap(data, copy.data);
}

Value::Value(Value&& other) noexcept : type(other.type), data(other.data) {
    other.type = nullptr;
    other.data = nullptr;
}

// The argument is taken by value, so this serves copying and moving alike; the old content is
// destroyed together with `other`.
Value& Value::operator=(Value other) noexcept {
    std::swap(type, other.type);
    std::swap(data, other.data);
    return *this;
}

Value::~Value() {
    if (!type) return;
    type->destroy(data);
    ::operator delete(data);
}

// --- classes

void MethodInfo::Run(void* object, void* const* arguments, void* result) const {
    // From here on the pointer is the part of the object that declared the method. A helper is
    // looked up from that part, and its own shift is applied in the inner Run.
    void* const own = static_cast<char*>(object) + shift;
    if (helper) return helper->Run(findHelper(own), arguments, result);
    invoke(own, arguments, result);
}

Value MethodInfo::Call(void* object, std::span<const Value> arguments) const {
    if (arguments.size() != parameters.size())
        ThrowOutside(name, int(arguments.size()), int(parameters.size()));
    std::vector<void*> places;
    for (std::size_t i = 0; i < parameters.size(); ++i) {
        // Types are compared by address and nothing is converted: an int for a float parameter
        // throws.
        if (arguments[i].GetType() != parameters[i]) ThrowNone(name);
        places.push_back(arguments[i].Data());
    }
    // The invoked function assigns its result, so a constructed value must already stand there.
    // Without a result type the answer is an empty Value.
    Value answer = result ? Value(*result) : Value();
    Run(object, places.data(), answer.Data());
    return answer;
}

const FieldInfo* ClassInfo::FindField(std::string_view wanted) const {
    for (const FieldInfo& field : fields)
        if (field.name == wanted) return &field;
    return nullptr;
}

const MethodInfo* ClassInfo::FindMethod(std::string_view wanted) const {
    for (const MethodInfo& method : methods)
        if (method.name == wanted) return &method;
    return nullptr;
}

FieldInfo& ClassInfo::AddField(const char* fieldName, const Type& type, std::ptrdiff_t offset) {
    // The reference is meant for settings chained on at once; adding another field may move the
    // list and leave it dangling.
    return fields.emplace_back(FieldInfo{fieldName, &type, offset});
}

void ClassInfo::AddMethod(MethodInfo method) {
    // A class may describe an inherited method again; the nearer one holds.
    std::erase_if(methods, [&](const MethodInfo& known) { return known.name == method.name; });
    methods.push_back(std::move(method));
}

void ClassInfo::AddBase(const ClassInfo& base, std::ptrdiff_t offset) {
    for (FieldInfo field : base.fields) {
        // The offset was counted from the base: a field at 8 in a base that lies at 16 is found at
        // 24.
        field.offset += offset;
        fields.push_back(std::move(field));
    }
    for (MethodInfo method : base.methods) {
        method.shift += offset;
        AddMethod(std::move(method));
    }
}

void ClassInfo::AddHelper(const ClassInfo& helper, void* (*find)(void* object)) {
    for (const MethodInfo& method : helper.methods) {
        MethodInfo passedOn = method;
        passedOn.shift = 0;
        // Points into the helper's own list, which must stay where it is and unchanged; ClassOf
        // provides this with a static, const one.
        passedOn.helper = &method;
        passedOn.findHelper = find;
        AddMethod(std::move(passedOn));
    }
}

std::string ClassInfo::Nearest(std::string_view wanted) const {
    rovane::Nearest nearest(wanted);
    for (const FieldInfo& field : fields) nearest.Consider(field.name);
    for (const MethodInfo& method : methods) nearest.Consider(method.name);
    return nearest.Get();
}

}  // namespace rovane

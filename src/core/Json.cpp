/*
 * Turns JSON text into described values and back, with RapidJSON doing the parsing and the
 * writing. For reading, ReadInto expands compact text, a Document parses it, and a Reader walks
 * its nodes along the Type, so the type decides what the text may hold. Read and ReadFields call
 * each other for nested values, while `path` records the steps so that an error can say where it
 * arose. For writing, Write and WriteFields recurse in the same way into one buffer. Nodes only
 * point into the tree of their Document, which must outlive them and the texts they return.
 */
#include "core/Json.h"

// Must stand before the RapidJSON headers: it gives them the overloads for std::string that Write
// uses for texts and dates.
#define RAPIDJSON_HAS_STDSTRING 1
#include <rapidjson/document.h>
#include <rapidjson/error/en.h>
#include <rapidjson/stringbuffer.h>
#include <rapidjson/writer.h>

#include <algorithm>
#include <charconv>
#include <cmath>
#include <limits>

#include "core/Class.h"
#include "core/Log.h"
#include "core/bytes/StringCompressor.h"

namespace rovane::Json {

using Tree = rapidjson::Value;

static const Tree& TreeOf(const void* value) {
    return *static_cast<const Tree*>(value);
}

static std::string PlaceOf(std::string_view text, std::size_t offset) {
    const std::string_view before = text.substr(0, offset);
    const auto lines = std::count(before.begin(), before.end(), '\n');
    return "line " + std::to_string(lines + 1) + ", column " +
           std::to_string(offset - (before.rfind('\n') + 1) + 1);
}

Document::Document(std::string_view text) : document(nullptr) {
    auto* parsed = new rapidjson::Document;
    // Iterative: a hostile text of a million brackets must not use up the stack.
    parsed->Parse<rapidjson::kParseIterativeFlag>(text.data(), text.size());
    // The destructor does not run when a constructor throws, so the tree is deleted here, and only
    // after the reason has been taken from it.
    if (parsed->HasParseError()) {
        const std::string reason = PlaceOf(text, parsed->GetErrorOffset()) + ": " +
                                   rapidjson::GetParseError_En(parsed->GetParseError());
        delete parsed;
        throw Error(reason);
    }
    document = parsed;
}

Document::~Document() {
    delete static_cast<rapidjson::Document*>(document);
}

Node Document::Root() const {
    // Cast back to the type that was stored first, and only then to its base: a void pointer may
    // not go straight to the base.
    return Node(static_cast<const Tree*>(static_cast<rapidjson::Document*>(document)));
}

Node::Kind Node::GetKind() const {
    if (!value) return Kind::None;
    const Tree& tree = TreeOf(value);
    switch (tree.GetType()) {
        case rapidjson::kNullType: return Kind::Null;
        case rapidjson::kFalseType:
        case rapidjson::kTrueType: return Kind::Bool;
        case rapidjson::kStringType: return Kind::Text;
        case rapidjson::kArrayType: return Kind::Array;
        case rapidjson::kObjectType: return Kind::Object;
        // Integer is what fits in 64 signed bits and was written without fraction or exponent: 3
        // is an Integer, 3.0 and 9223372036854775808 are Numbers.
        case rapidjson::kNumberType: return tree.IsInt64() ? Kind::Integer : Kind::Number;
    }
    return Kind::None;
}

bool Node::Bool(bool otherwise) const {
    return GetKind() == Kind::Bool ? TreeOf(value).GetBool() : otherwise;
}

std::int64_t Node::Integer(std::int64_t otherwise) const {
    return GetKind() == Kind::Integer ? TreeOf(value).GetInt64() : otherwise;
}

double Node::Number(double otherwise) const {
    // Takes both number kinds, so an Integer 3 gives 3.0. Integers beyond 2^53 may be rounded.
    return value && TreeOf(value).IsNumber() ? TreeOf(value).GetDouble() : otherwise;
}

std::string_view Node::Text(std::string_view otherwise) const {
    if (!IsText()) return otherwise;
    return {TreeOf(value).GetString(), TreeOf(value).GetStringLength()};
}

int Node::Count() const {
    if (IsArray()) return int(TreeOf(value).Size());
    return IsObject() ? int(TreeOf(value).MemberCount()) : 0;
}

Node Node::operator[](int index) const {
    if (!IsArray() || index < 0 || index >= Count()) return Node();
    return Node(&TreeOf(value)[rapidjson::SizeType(index)]);
}

Node Node::operator[](std::string_view key) const {
    // From the back, so that the last of several equal keys is found. Each lookup goes through the
    // members one by one; to visit them all, use KeyAt and ValueAt.
    for (int i = Count(); IsObject() && i-- > 0;)
        if (KeyAt(i) == key) return ValueAt(i);
    return Node();
}

// KeyAt and ValueAt throw for other kinds, where the other accessors fall back to a default.
static void NeedObject(Node node) {
    if (!node.IsObject()) throw Error("no object in braces");
}

// The index must be from 0 to Count() - 1; unlike operator[], this does not check it.
std::string_view Node::KeyAt(int index) const {
    NeedObject(*this);
    const Tree& name = (TreeOf(value).MemberBegin() + index)->name;
    return {name.GetString(), name.GetStringLength()};
}

Node Node::ValueAt(int index) const {
    NeedObject(*this);
    return Node(&(TreeOf(value).MemberBegin() + index)->value);
}

// --- reading

void Reader::Fail(const std::string& reason) const {
    // Joins the steps that are open now. An index follows its list without a dot; at the root
    // there are none, and the reason stands alone.
    std::string text;
    for (const Place& place : path) {
        if (place.index >= 0)
            text += "[" + std::to_string(place.index) + "]";
        else
            text += (text.empty() ? "" : ".") + std::string(place.name);
    }
    throw Error(text.empty() ? reason : text + ": " + reason);
}

static bool IsNumber(Node node) {
    return node.GetKind() == Node::Kind::Integer || node.GetKind() == Node::Kind::Number;
}

// Too large a number becomes infinity of the same sign: -1e39 gives -infinity.
static float ToFloat(double wide) {
    // Beyond the range of a float a plain conversion is undefined.
    const double most = std::numeric_limits<float>::max();
    return float(std::abs(wide) <= most ? wide
                                        : std::copysign(std::numeric_limits<double>::infinity(), wide));
}

// Narrowing and widening again changes a number that does not fit: 2147483648 comes back as
// -2147483648, so there is no value.
static std::optional<int> FitInt(std::int64_t number) {
    return number == std::int64_t(int(number)) ? std::optional(int(number)) : std::nullopt;
}

// Fills `count` floats that lie one after the other from `to`, so the callers rely on x, y, z, w
// and r, g, b, a being declared in that order. A wrong count changes nothing, but a wrong entry
// leaves those before it already set.
static bool ReadFloats(Node node, float* to, int count) {
    // An object with as many members would pass the count alone.
    if (node.Count() != count || !node.IsArray()) return false;
    for (int i = 0; i < count; ++i) {
        if (!IsNumber(node[i])) return false;
        to[i] = ToFloat(node[i].Number());
    }
    return true;
}

/// By its name, or by its number, which may stand in quotes.
static std::optional<int> ReadMember(const EnumInfo& members, Node node) {
    // A number is not checked against the members, so one that no member has is taken as it is.
    if (node.GetKind() == Node::Kind::Integer) return FitInt(node.Integer());
    if (node.GetKind() != Node::Kind::Text) return std::nullopt;
    const std::string_view text = node.Text();
    if (const std::optional<int> member = members.Find(text)) return member;
    int number = 0;
    const char* const end = text.data() + text.size();
    // The digits must reach the end of the text: "12" is a number, "12a" is not.
    const bool isNumber = !text.empty() && std::from_chars(text.data(), end, number).ptr == end;
    return isNumber ? std::optional(number) : std::nullopt;
}

// `value` must point to an object of just this type, since the casts below trust `type`. Values
// are set on the way, so an Error leaves behind what was read before it.
void Reader::Read(const Type& type, void* value, Node node) {
    using Kind = Type::Kind;
    const Node::Kind has = node.GetKind();
    if (path.size() > 200) throw Error("nested too deeply");  // a record that holds its own kind has no end
    // Depends on the order of Type::Kind: what stands before Vec2, and Record, never reaches
    // ReadSpecial. Moving an enumerator changes what a derived Reader is asked.
    if (type.kind >= Kind::Vec2 && type.kind != Kind::Record && ReadSpecial(type, value, node)) return;

    switch (type.kind) {
        case Kind::Bool:
            if (has != Node::Kind::Bool) Fail("not true or false");
            *static_cast<bool*>(value) = node.Bool();
            return;
        case Kind::Int:
            if (has != Node::Kind::Integer || !FitInt(node.Integer())) Fail("no 32-bit integer");
            *static_cast<int*>(value) = int(node.Integer());
            return;
        case Kind::Long:
            if (has != Node::Kind::Integer) Fail("no 64-bit integer");
            *static_cast<std::int64_t*>(value) = node.Integer();
            return;
        case Kind::Float:
        case Kind::Double:
            // A whole number is fine for a Float or Double; the reverse, 3.0 for an Int, is
            // refused above.
            if (!IsNumber(node)) Fail("no number");
            if (type.kind == Kind::Double)
                *static_cast<double*>(value) = node.Number();
            else
                *static_cast<float*>(value) = ToFloat(node.Number());
            return;
        case Kind::Text:
            // null becomes the empty text, the counterpart of isNullWhenEmpty in WriteFields.
            if (has != Node::Kind::Text && has != Node::Kind::Null) Fail("no text");
            *static_cast<std::string*>(value) = node.Text();
            return;
        case Kind::Enum: {
            const EnumInfo& members = type.enumeration();
            const std::optional<int> number = ReadMember(members, node);
            // A wrong name is quoted in the message; a node of another kind has no name to quote.
            if (!number && has == Node::Kind::Text)
                Fail(members.Name() + " has no member '" + std::string(node.Text()) + "'");
            if (!number) Fail("no " + members.Name());
            type.assign(value, &*number);  // every described enumeration is as large as an int
            return;
        }
        case Kind::Date: {
            const std::optional<DateTime> date = DateTime::Parse(node.Text());
            if (!date) Fail("no date and time");
            *static_cast<DateTime*>(value) = *date;
            return;
        }
        case Kind::Vec2:
            if (!ReadFloats(node, &static_cast<Vec2*>(value)->x, 2)) Fail("not [x, y]");
            return;
        case Kind::Vec3:
            if (!ReadFloats(node, &static_cast<Vec3*>(value)->x, 3)) Fail("not [x, y, z]");
            return;
        case Kind::Quat:
            if (!ReadFloats(node, &static_cast<Quat*>(value)->x, 4)) Fail("not [x, y, z, w]");
            return;
        case Kind::Color:
            if (!ReadFloats(node, &static_cast<Color*>(value)->r, 4)) Fail("not [r, g, b, a]");
            return;
        case Kind::Record:
            if (has != Node::Kind::Object) Fail("no object");
            ReadFields(type.record(), value, node);
            return;
        case Kind::Shared:
            // null and an empty value are told apart: null clears with true, while lists and dicts
            // clear with false before they are filled. Write asks isNone for the same difference.
            if (has == Node::Kind::Null) return type.clear(value, true);
            if (has != Node::Kind::Object) Fail("no object");
            ReadFields(type.record(), type.make(value), node);
            return;
        case Kind::List:
            if (has == Node::Kind::Null) return type.clear(value, true);
            if (has != Node::Kind::Array) Fail("no list");
            // The text replaces the entries and does not add to them, unlike a record, whose
            // fields keep their value when their key is missing.
            type.clear(value, false);
            for (int i = 0; i < node.Count(); ++i) {
                // Must live until Read returns, so that a failure inside the entry names its
                // index.
                const Step step(*this, {}, i);
                Read(type.item(), type.add(value), node[i]);
            }
            return;
        case Kind::Dict:
            if (has == Node::Kind::Null) return type.clear(value, true);
            if (has != Node::Kind::Object) Fail("no object");
            type.clear(value, false);
            for (int i = 0; i < node.Count(); ++i) {
                const std::string_view key = node.KeyAt(i);
                void* entry = type.addKey(value, key);
                // No entry means that the key is there already. The first value stays and the rest
                // is read on: {"a": 1, "a": 2} keeps 1 and logs a warning.
                if (!entry) {
                    Log::Warning("Loi trung` code name :" + std::string(key));
                    continue;
                }
                const Step step(*this, key);
                Read(type.item(), entry, node.ValueAt(i));
            }
            return;
        case Kind::Reference:
        case Kind::Event:
        case Kind::Asset:
        // Reached only when ReadSpecial has declined, as the plain Reader does.
        case Kind::Custom: Fail("a " + std::string(type.name) + " cannot stand here");
    }
}

// Goes by the keys of the text, not by the fields, so missing keys cost nothing and a repeated one
// is simply set again.
void Reader::ReadFields(const ClassInfo& info, void* record, Node node) {
    const std::vector<FieldInfo>& fields = info.Fields();
    std::size_t next = 0;  // texts mostly keep the order of the description
    for (int i = 0, count = node.Count(); i < count; ++i) {
        const std::string_view key = node.KeyAt(i);
        const FieldInfo* field =
            next < fields.size() && fields[next].name == key ? &fields[next] : info.FindField(key);
        // FindField must point into this same vector, or the difference means nothing. Read-only
        // fields move the guess on too.
        if (field) next = std::size_t(field - fields.data()) + 1;
        if (field && !field->isReadOnly)
            ReadField(*field, record, node.ValueAt(i));
        else
            OnSkipped(info, key);
    }
}

// OnRead runs while the step is still open, so a Fail from there names this field as well.
void Reader::ReadField(const FieldInfo& field, void* record, Node node) {
    const Step step(*this, field.name);
    Read(*field.type, field.In(record), node);
    OnRead(field, record);
}

void ReadInto(const Type& type, void* value, std::string_view text) {
    // Declared out here because `text` comes to view it until the end of the function.
    std::string expanded;
    // Only the very first character decides: JSON that begins with a space or is a bare number
    // would be taken for compact text.
    if (!text.starts_with('{') && !text.starts_with('[')) {
        try {
            expanded = StringCompressor::Decompress(text);
        } catch (const StringCompressor::Error& error) {
            // Passed on as this namespace's Error, so that callers have one type to catch.
            throw Error(error.what());
        }
        text = expanded;
    }
    const Document document(text);
    Reader().Read(type, value, document.Root());
}

// --- writing

using Writer = rapidjson::Writer<rapidjson::StringBuffer>;

// RapidJSON's Double refuses NaN and infinity by default, which would leave a key without a value.
static void WriteNumber(Writer& writer, double number) {
    if (std::isfinite(number))
        writer.Double(number);
    else
        writer.Null();  // JSON has no word for it
}

static void WriteFloats(Writer& writer, const float* from, int count) {
    writer.StartArray();
    for (int i = 0; i < count; ++i) WriteNumber(writer, from[i]);
    writer.EndArray();
}

// Needed ahead, as WriteFields and Write call each other.
static void Write(Writer& writer, const Type& type, const void* value);

// Writes each field in the order of the description, read-only ones too. That is the order which
// ReadFields guesses first.
static void WriteFields(Writer& writer, const ClassInfo& info, const void* record) {
    writer.StartObject();
    for (const FieldInfo& field : info.Fields()) {
        writer.Key(field.name.data(), rapidjson::SizeType(field.name.size()));
        const void* value = field.In(record);
        // The cast holds only for text fields, so isNullWhenEmpty must not be set on a field of
        // another type.
        if (field.isNullWhenEmpty && static_cast<const std::string*>(value)->empty())
            writer.Null();
        else
            Write(writer, *field.type, value);
    }
    writer.EndObject();
}

static void Write(Writer& writer, const Type& type, const void* value) {
    using Kind = Type::Kind;
    switch (type.kind) {
        case Kind::Bool: writer.Bool(*static_cast<const bool*>(value)); return;
        case Kind::Int:
        case Kind::Enum: {
            int number;
            // Copies the bytes, since an enumeration may not be read through a pointer to int. It
            // relies on each being as large as an int.
            __builtin_memcpy(&number, value, sizeof number);
            writer.Int(number);
            return;
        }
        case Kind::Long: writer.Int64(*static_cast<const std::int64_t*>(value)); return;
        case Kind::Float: return WriteNumber(writer, *static_cast<const float*>(value));
        case Kind::Double: return WriteNumber(writer, *static_cast<const double*>(value));
        case Kind::Text: writer.String(*static_cast<const std::string*>(value)); return;
        case Kind::Date: writer.String(static_cast<const DateTime*>(value)->ToText()); return;
        case Kind::Vec2: return WriteFloats(writer, &static_cast<const Vec2*>(value)->x, 2);
        case Kind::Vec3: return WriteFloats(writer, &static_cast<const Vec3*>(value)->x, 3);
        case Kind::Quat: return WriteFloats(writer, &static_cast<const Quat*>(value)->x, 4);
        case Kind::Color: return WriteFloats(writer, &static_cast<const Color*>(value)->r, 4);
        case Kind::Record: return WriteFields(writer, type.record(), value);
        case Kind::Shared:
            // Tested first, because there is no record to write behind an empty pointer.
            if (type.isNone(value))
                writer.Null();
            else
                WriteFields(writer, type.record(), type.get(value));
            return;
        case Kind::List:
            if (type.isNone(value)) return void(writer.Null());
            writer.StartArray();
            for (int i = 0; i < type.count(value); ++i) Write(writer, type.item(), type.at(value, i));
            writer.EndArray();
            return;
        case Kind::Dict:
            if (type.isNone(value)) return void(writer.Null());
            writer.StartObject();
            for (int i = 0; i < type.count(value); ++i) {
                const std::string_view key = type.keyAt(value, i);
                writer.Key(key.data(), rapidjson::SizeType(key.size()));
                Write(writer, type.item(), type.at(value, i));
            }
            writer.EndObject();
            return;
        case Kind::Reference:
        case Kind::Event:
        case Kind::Asset:
        // The key is already written by now, so something must follow it to keep the object
        // well-formed.
        case Kind::Custom: writer.Null(); return;
    }
}

std::string WriteValue(const Type& type, const void* value) {
    rapidjson::StringBuffer buffer;
    Writer writer(buffer);
    Write(writer, type, value);
    return {buffer.GetString(), buffer.GetSize()};
}

// Goes through the same Writer as whole values, so the escapes match: a"b becomes "a\"b".
std::string Quote(std::string_view text) {
    rapidjson::StringBuffer buffer;
    Writer writer(buffer);
    writer.String(text.data(), rapidjson::SizeType(text.size()));
    return {buffer.GetString(), buffer.GetSize()};
}

}  // namespace rovane::Json

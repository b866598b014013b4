/*
 * Fills C++ fields from the JSON of object files where a value means more than itself: an id, a
 * path, a colour, a layer or a list of calls. ReadMember finds the field and starts the general
 * Json::Reader, which comes back through the overridden methods for special types, for judging
 * what was read and for keys it cannot place. Ids are looked up in the file's References, so the
 * objects must stand before their fields are read; paths are looked up in OpenContent. A fault is
 * thrown with its place, which the Step objects on the stack describe.
 */
#include "engine/resources/FieldReader.h"

#include "core/ContentCheck.h"
#include "core/Host.h"
#include "core/Maths.h"
#include "core/Nearest.h"
#include "engine/physics/LayerMask.h"
#include "engine/render/Theme.h"
#include "engine/resources/OpenContent.h"
#include "engine/scene/Event.h"

namespace rovane {

namespace {

/// "@gate/BoxTrigger.onEnter" in its parts.
struct MemberPath {
    std::string_view id, className, member;

    // The parts are views into the given text and live no longer than it does. If the "@", the
    // slash or the dot is missing, all three stay empty, so callers need to test only the member.
    explicit MemberPath(std::string_view text) {
        const std::size_t slash = text.rfind('/');
        const std::size_t dot = slash == text.npos ? slash : text.find('.', slash);
        if (!text.starts_with('@') || dot == text.npos) return;
        id = text.substr(1, slash - 1);
        className = text.substr(slash + 1, dot - slash - 1);
        member = text.substr(dot + 1);
    }
};

// A part that is not a component is the object itself and answers with the class of Object.
const ClassInfo& InfoOf(const Ref<Referable>& part) {
    const Component* component = dynamic_cast<const Component*>(part.Get());
    return component ? component->GetClass().Info() : ClassOf<Object>();
}

// Two types give "[a, b]" and none gives "[]", the way "args" would be written.
std::string NamesOf(const std::vector<const Type*>& types) {
    std::string names;
    for (const Type* type : types) names += (names.empty() ? "[" : ", ") + std::string(type->name);
    return names.empty() ? "[]" : names + "]";
}

/// The object itself or its first component that a reference of this type can hold.
bool SetToPart(const Type& type, void* value, const Ref<Object>& object) {
    // The object comes before its components, so a reference that could hold either gets the
    // object.
    if (type.setReference(value, object.Get())) return true;
    for (Component* component : object->Components())
        if (type.setReference(value, component)) return true;
    return false;
}

}  // namespace

int FindLayer(std::string_view name) {
    if (const int layer = GetLayer(name); layer >= 0) return layer;
    // Reached only for an unknown name; all 32 layer names are compared to offer the closest one.
    Nearest nearest(name);
    for (int i = 0; i < 32; ++i) nearest.Consider(NameOfLayer(i));
    throw Json::Error("there is no layer '" + std::string(name) + "'" + nearest.Hint());
}

FieldReader::FieldReader(const AssetFile& file, const References& references)
    : file(file), references(references), content(Single<OpenContent>()) {}

void FieldReader::ReadMember(const ClassInfo& info, void* record, std::string_view name, Json::Node node) {
    const FieldInfo* field = info.FindField(name);
    // Unknown and read-only fields take the same way out, and OnSkipped tells them apart. Neither
    // returns normally.
    if (!field || field->isReadOnly) return OnSkipped(info, name);
    const Step step(*this, info.Name());
    ReadField(*field, record, node);
}

// Returning false means the value was not handled here and is left to the general reader.
bool FieldReader::ReadSpecial(const Type& type, void* value, Json::Node node) {
    using Kind = Type::Kind;
    switch (type.kind) {
        case Kind::Quat: {
            Vec3 angles;
            // Files hold angles, not the four numbers of a quaternion, so they are read like any
            // other Vec3 and then converted.
            Read(TypeFor<Vec3>::Get(), &angles, node);
            *static_cast<Quat*>(value) = Euler(angles);
            return true;
        }
        case Kind::Color: {
            // Only text is special here; a colour in another form goes to the general reader.
            if (!node.IsText()) return false;
            const std::string_view text = node.Text();
            const std::optional<Color> color = ParseHexColor(text);
            // Hex digits are tried first and the theme's names second, so GetColor below is asked
            // only for a name the theme has.
            if (!color && !Theme::HasColor(text))
                Fail("'" + std::string(text) + "' is neither #rrggbb nor a colour of the theme");
            *static_cast<Color*>(value) = color ? *color : Theme::GetColor(text);
            return true;
        }
        case Kind::Reference:
        case Kind::Asset:
            if (!node.IsText() && node.GetKind() != Json::Node::Kind::Null)
                Fail(type.kind == Kind::Asset ? "no resource path" : "neither \"@id\" nor a resource path");
            // Empty text clears the field by assigning a fresh value of its type. It is tested
            // first because front() needs at least one character.
            if (node.Text().empty())
                type.assign(value, Value(type).Data());
            else if (type.kind == Kind::Reference && node.Text().front() == '@')
                ReadReference(type, value, node.Text());
            else
                ReadPath(type, value, node.Text());
            return true;
        case Kind::Event:
            if (!node.IsArray()) Fail("no list of calls");
            ReadCalls(*static_cast<const EventKind*>(type.custom), *static_cast<EventBase*>(value), node);
            return true;
        case Kind::Custom: {
            // Compared by address, which works because TypeFor hands out one Type object for each
            // type.
            if (&type != &TypeFor<LayerMask>::Get()) return false;
            if (!node.IsArray()) Fail("no list of layers");
            // Starts from an empty mask, so the list replaces what the field held before and []
            // leaves no layer.
            auto& mask = *static_cast<LayerMask*>(value) = {};
            for (int i = 0; i < node.Count(); ++i)
                mask = mask | LayerMask::OfLayer(Try([&] { return FindLayer(node[i].Text()); }));
            return true;
        }
        default: return false;
    }
}

void FieldReader::OnRead(const FieldInfo& field, const void* record) {
    // The check is set only while CheckContent runs; an ordinary load skips the judging.
    if (!content.check) return;
    if (const std::string fault = content.check->Judge(field, record); !fault.empty()) Fail(fault);
}

void FieldReader::OnSkipped(const ClassInfo& info, std::string_view key) {
    // A field that exists and still came here is one that data may not set, which deserves a
    // different message from a misspelt name.
    if (info.FindField(key))
        Fail(std::string(info.Name()) + "." + std::string(key) + " cannot be set by data");
    FailForField(info, key);
}

void FieldReader::FailForField(const ClassInfo& info, std::string_view name) const {
    Nearest nearest(name);
    for (const FieldInfo& field : info.Fields()) nearest.Consider(field.name);
    Fail(std::string(info.Name()) + " has no field '" + std::string(name) + "'" + nearest.Hint());
}

void FieldReader::ReadReference(const Type& type, void* value, std::string_view text) {
    // In "@gate/BoxTrigger" the slash is at 5, so the id is the 4 characters from 1 on, "gate".
    // Without a slash the length is so large that substr takes all the rest.
    const std::size_t slash = text.find('/');
    const Ref<Object> object = Try([&] { return references.Find(text.substr(1, slash - 1)); });
    if (slash == text.npos) {
        if (!SetToPart(type, value, object)) Fail("'" + object->name + "' has no " + std::string(type.name));
        return;
    }
    const std::string_view part = text.substr(slash + 1);
    if (!type.setReference(value, Try([&] { return FindPart(object, part); }).Get()))
        Fail(std::string(part) + " is no " + std::string(type.name));
}

void FieldReader::ReadPath(const Type& type, void* value, std::string_view path) {
    // A reference that is given a path means a template. An asset's type carries its own AssetKind
    // instead.
    const bool isTemplate = type.kind == Type::Kind::Reference;
    const AssetKind& kind = isTemplate ? AssetKindOf<Object>() : *static_cast<const AssetKind*>(type.custom);
    const void* found = content.Find(kind, path, file.pack);
    if (!found) Fail(content.Missing(kind, path));
    if (!isTemplate) return type.assign(value, found);

    // A template may refer to itself or to one that is still being read, once all its objects and
    // components stand. Before that SetToPart could miss a component: if A uses B and a field of B
    // names A, B is read while A is half built, and this fails.
    const ReadingFile* reading = content.FindReading(found);
    if (reading && !reading->isBuilt) Fail("'" + std::string(path) + "' is made from this template itself");
    const Ref<Object> original = *static_cast<const Ref<Object>*>(found);
    if (original && !SetToPart(type, value, original))  // none: a broken file, which has been reported
        Fail("the template '" + std::string(path) + "' has no " + std::string(type.name));
}

void FieldReader::ReadCalls(const EventKind& kind, EventBase& event, Json::Node node) {
    // Calls from the file replace those already there, such as the ones a copied template brought
    // along.
    if (event.Count() > 0) event.Clear();
    for (int i = 0; i < node.Count(); ++i) {
        const Step step(*this, {}, i);
        event.AddCall(ReadCall(kind, node[i]));
    }
}

BoundCall FieldReader::ReadCall(const EventKind& kind, Json::Node node) {
    // An unknown key is a fault, so a misspelt "once" is not silently ignored.
    for (int i = 0; i < node.Count(); ++i)
        if (const std::string_view key = node.KeyAt(i); key != "call" && key != "args" && key != "once")
            Fail("a call has no '" + std::string(key) + "', only call, args and once");
    const MemberPath path(node["call"].Text());
    // Also catches a call without "call" and one whose text lacks a part.
    if (path.member.empty()) Fail("no \"call\": \"@id/Class.Method\"");

    BoundCall call;
    call.target = Try([&] { return FindPart(references.Find(path.id), path.className); });
    const ClassInfo& info = InfoOf(call.target);
    call.method = info.FindMethod(path.member);
    if (!call.method) {
        Nearest nearest(path.member);
        for (const MethodInfo& method : info.Methods()) nearest.Consider(method.name);
        Fail(std::string(info.Name()) + " has no method '" + std::string(path.member) + "'" + nearest.Hint());
    }
    call.once = node["once"].Bool();

    const std::vector<const Type*>& wanted = call.method->parameters;
    const Json::Node arguments = node["args"];
    // Without "args" the method gets the event's own values, so each parameter needs a value at
    // the same position that can serve as its type. The event may carry more values than the
    // method takes; "args": [] is the way to call a method that takes none without relying on
    // them.
    call.takesEventValues = !arguments;
    if (!arguments) {
        for (std::size_t i = 0; i < wanted.size(); ++i)
            if (i >= kind.values.size() || !kind.values[i] || !CanServeAs(*kind.values[i], *wanted[i]))
                Fail(call.method->name + " needs \"args\": " + NamesOf(wanted));
        return call;
    }
    if (!arguments.IsArray() || arguments.Count() != int(wanted.size()))
        Fail(call.method->name + " takes " + NamesOf(wanted));
    for (int i = 0; i < arguments.Count(); ++i) {
        // Two steps, one for the key and one for the position, so a message can say which argument
        // is wrong.
        const Step step(*this, "args", -1), place(*this, {}, i);
        call.arguments.push_back(ReadArgument(*wanted[std::size_t(i)], arguments[i]));
    }
    return call;
}

CallArgument FieldReader::ReadArgument(const Type& wanted, Json::Node node) {
    CallArgument argument;
    // An object with "read" names a field to take the value from; everything else, other objects
    // included, is a fixed value of the wanted type.
    if (!node.IsObject() || !node["read"]) {
        argument.value = Value(wanted);
        Read(wanted, argument.value.Data(), node);
        return argument;
    }
    const MemberPath path(node["read"].Text());
    if (path.member.empty()) Fail("no \"read\": \"@id/Class.field\"");
    // Only the source and its field are noted here, not the value the field has now. The types are
    // compared at once, so a mismatch shows when the file is read.
    argument.source = Try([&] { return FindPart(references.Find(path.id), path.className); });
    const ClassInfo& info = InfoOf(argument.source);
    argument.field = info.FindField(path.member);
    if (!argument.field) FailForField(info, path.member);
    if (!CanServeAs(*argument.field->type, wanted))
        Fail(std::string(path.member) + " is no " + std::string(wanted.name));
    return argument;
}

}  // namespace rovane

/*
 * Reaches into the running game by a written path such as Class.member[2].name, to read a value,
 * compare it or call a method. The part before the first dot after the last slash names the owner;
 * Find then goes on member by member, with type and data standing for the value reached so far.
 * Data points into the live object or into a result kept in held, so it is good only while that
 * exists. Words from the script are turned into typed values by way of JSON, and a path or word
 * that does not fit throws RunError.
 */
#include "engine/runs/Property.h"

#include <charconv>

#include "core/Host.h"
#include "core/Json.h"
#include "engine/runs/Script.h"
#include "engine/runs/Sight.h"
#include "engine/scene/World.h"

namespace rovane {

// The first component of this class wins, in the order of the objects and of their components.
// Info is set only when one is found and belongs to the address returned: fields and methods are
// later applied to that address through it.
static void* FindComponent(const std::vector<Ref<Object>>& objects, std::string_view className,
                           const ClassInfo*& info) {
    for (const Ref<Object>& object : objects) {
        for (Component* const component : object->Components()) {
            if (component->GetClass().Name() != className) continue;
            info = &component->GetClass().Info();
            return component->Whole();
        }
    }
    return nullptr;
}

Property::Owner Property::FindOwner(std::string_view name) {
    Owner owner{nullptr, nullptr};
    // The last slash parts object and class, so the object's own path may hold slashes:
    // "Panel/Row/Label" is the class Label on "Panel/Row".
    const std::size_t slash = name.rfind('/');
    if (slash != name.npos) {
        const std::vector<Ref<Object>> objects = Sight::FindAll(name.substr(0, slash));
        const std::string_view className = name.substr(slash + 1);
        if (objects.empty())
            throw RunError("no active object is called " + std::string(name.substr(0, slash)));
        // "Object" stands for the game object itself instead of one of its components; with
        // several of the name it is the first.
        if (className == "Object") return {objects[0].Get(), &ClassOf<Object>()};
        owner.object = FindComponent(objects, className, owner.info);
    } else {
        // A single of the host goes before a component of the same class name.
        const Host::Found single = Host::Current().FindSingle(name);
        if (single.object) return {single.object, single.info};
        owner.object = FindComponent(Sight::FindAll(""), name, owner.info);
    }
    if (!owner.object) throw RunError("there is no " + std::string(name));
    return owner;
}

void Property::Hold(Value value) {
    held.push_back(std::move(value));
    // Type and data are taken from the stored value, since the parameter is gone after the call.
    // Earlier results stay in held because the path may still lead through them.
    type = held.back().GetType();
    data = held.back().Data();
}

/// The class itself may well have it.
static RunError NotDescribed(const ClassInfo& info, const std::string& kind, std::string_view name) {
    const std::string nearest = info.Nearest(name);
    return RunError(std::string(info.Name()) + " describes no " + kind + " '" + std::string(name) + "'" +
                    (nearest.empty() ? "" : "; the nearest is '" + nearest + "'"));
}

void Property::GoTo(Owner owner, std::string_view member) {
    // A field goes before a method of the same name. A method without parameters that gives a
    // result can be read like a field, but reading it runs it, with whatever it changes in the
    // game.
    if (const FieldInfo* const field = owner.info->FindField(member)) {
        type = field->type;
        data = field->In(owner.object);
        return;
    }
    const MethodInfo* const method = owner.info->FindMethod(member);
    if (!method) throw NotDescribed(*owner.info, "member", member);
    if (!method->parameters.empty() || !method->result)
        throw RunError(std::string(member) + " takes values or gives none: it can only be called");
    Hold(method->Call(owner.object, {}));
}

// Turns the value reached into something with members. A record is used where it lies, while a
// shared record or a reference is followed and must not be none; the path is there for the
// messages.
Property::Owner Property::AsOwner(std::string_view path) const {
    const auto orNone = [path](void* object) {
        if (!object) throw RunError(std::string(path) + " is none");
        return object;
    };
    switch (type->kind) {
        case Type::Kind::Record: return {data, &type->record()};
        case Type::Kind::Shared: return {orNone(type->get(data)), &type->record()};
        case Type::Kind::Reference: {
            Referable* const target = type->getReference(data);
            orNone(target);
            // The class is asked of the component itself and not of the declared type, so members
            // that only the actual class has are found too.
            if (auto* const component = dynamic_cast<Component*>(target))
                return {component->Whole(), &component->GetClass().Info()};
            return {dynamic_cast<void*>(target), &ClassOf<Object>()};
        }
        default: throw RunError(std::string(path) + " is a " + std::string(type->name) + ", without members");
    }
}

void Property::GoToEntry(std::string_view key) {
    if (type->kind != Type::Kind::List && type->kind != Type::Kind::Dict)
        throw RunError("[" + std::string(key) + "] of a " + std::string(type->name));
    const int count = type->count(data);
    const Type& item = type->item();
    // Stays -1 when a list's key is no number or a dictionary lacks the key, and the check below
    // then refuses it. List entries count from 0.
    int index = -1;
    if (type->kind == Type::Kind::Dict) {
        for (int i = 0; i < count; ++i)
            if (type->keyAt(data, i) == key) index = i;
    } else {
        std::from_chars(key.data(), key.data() + key.size(), index);
    }
    if (index < 0 || index >= count)
        throw RunError("no entry [" + std::string(key) + "] among " + std::to_string(count));
    // Data has to move first, as the old type is needed to find the entry.
    data = type->at(data, index);
    type = &item;
}

Property Property::Find(std::string_view path) {
    const std::size_t slash = path.rfind('/');
    // Looked for after the last slash, so names of objects may hold dots: in "Level.1/Unit.health"
    // the owner is "Level.1/Unit".
    const std::size_t dot = path.find('.', slash == path.npos ? 0 : slash);
    if (dot == path.npos) throw RunError("write Class.member, not " + std::string(path));
    Property found;
    Owner owner = FindOwner(path.substr(0, dot));
    // At always stands on a dot or bracket. "Team.units[0].name" goes to the field units of Team,
    // then to entry 0, and then takes that entry as the owner of name.
    for (std::size_t at = dot; at < path.size();) {
        const std::size_t end = std::min(path.find_first_of(".[", at + 1), path.size());
        const std::string_view part = path.substr(at + 1, end - at - 1);
        if (path[at] == '[') {
            // A key reaches to the closing bracket, so it may hold dots of its own.
            const std::size_t close = path.find(']', at);
            if (close == path.npos) throw RunError("']' is missing");
            found.GoToEntry(path.substr(at + 1, close - at - 1));
            at = close + 1;
            continue;
        }
        // At the first dot the owner is known already; later it comes from the value reached so
        // far.
        if (at != dot) {
            const bool isList = found.type->kind == Type::Kind::List || found.type->kind == Type::Kind::Dict;
            // Lists and dictionaries have no members, and AsOwner would refuse them, so their
            // Count is answered here.
            if (isList && part == "Count") {
                found.Hold(found.type->count(found.data));
                at = end;
                continue;
            }
            owner = found.AsOwner(path.substr(0, at));
        }
        found.GoTo(owner, part);
        at = end;
    }
    return found;
}

/// A word of the script as a value of some type.
static Value ToValue(const Type& type, const std::string& text) {
    Value value(type);
    // For a reference the word is the name of an object. The object itself is tried first, then
    // its components in order, and the first that the type accepts is taken.
    if (type.kind == Type::Kind::Reference) {
        const Ref<Object> object = Sight::Find(text);
        if (!object) throw RunError("no object on screen is called " + text);
        if (type.setReference(value.Data(), object.Get())) return value;
        for (Component* const component : object->Components())
            if (type.setReference(value.Data(), component)) return value;
        throw RunError(text + " is no " + std::string(type.name));
    }
    // These are written in the script without quotes, so they are quoted before the JSON reader
    // sees them. Anything else has to be JSON already, such as 5 or true.
    const bool isBare =
        type.kind == Type::Kind::Text || type.kind == Type::Kind::Enum || type.kind == Type::Kind::Date;
    try {
        const Json::Document document(isBare ? Json::Quote(text) : text);
        Json::Reader().Read(type, value.Data(), document.Root());
    } catch (const Json::Error& error) {
        throw RunError("'" + text + "' is no " + std::string(type.name) + ": " + error.what());
    }
    return value;
}

void Property::Call(std::string_view path, std::span<const std::string> arguments) {
    // The last dot parts the method from the way to its owner.
    const std::size_t dot = path.rfind('.');
    if (dot == path.npos) throw RunError("write Class.Method, not " + std::string(path));
    const std::string_view before = path.substr(0, dot), name = path.substr(dot + 1);
    Property holder;  // what the way leads through must live until the call is over
    Owner owner;
    // Without a further dot after the last slash, as in "Panel/Label.Clear", the rest is an owner
    // by itself. With one, as in "Team.leader.Rest", it is a value that Find has to reach first.
    if (before.find('.', before.rfind('/') == before.npos ? 0 : before.rfind('/')) == before.npos) {
        owner = FindOwner(before);
    } else {
        holder = Find(before);
        owner = holder.AsOwner(before);
    }
    const MethodInfo* const method = owner.info->FindMethod(name);
    if (!method) throw NotDescribed(*owner.info, "method", name);
    if (method->parameters.size() != arguments.size())
        throw RunError(std::string(name) + " takes " + std::to_string(method->parameters.size()) + " values");
    // All words are converted before the call, so a bad one throws while the method has not run
    // yet. The result of the method is dropped.
    std::vector<Value> values;
    for (std::size_t i = 0; i < arguments.size(); ++i)
        values.push_back(ToValue(*method->parameters[i], arguments[i]));
    method->Call(owner.object, values);
}

std::string Property::ToText() const {
    // References are written as the names of object and class, the others as JSON. Thus a text
    // comes out with its quotes.
    if (type->kind != Type::Kind::Reference) return Json::WriteValue(*type, data);
    Referable* const target = type->getReference(data);
    if (const auto* const component = dynamic_cast<const Component*>(target))
        return component->GetObject().name + "/" + std::string(component->GetClass().Name());
    const auto* const object = dynamic_cast<const Object*>(target);
    return object ? object->name : "null";
}

bool Property::Is(std::string_view comparison, const std::string& value) const {
    const bool isNumber = type->kind == Type::Kind::Int || type->kind == Type::Kind::Long ||
                          type->kind == Type::Kind::Float || type->kind == Type::Kind::Double;
    if (isNumber) {
        double wanted = 0;
        // The whole word must be a number, so "5s" throws instead of being compared as 5.
        const auto [end, error] = std::from_chars(value.data(), value.data() + value.size(), wanted);
        if (error != std::errc() || end != value.data() + value.size())
            throw RunError("'" + value + "' is no number to compare with");
        // As the game holds it: 0.1 in single precision is not 0.1 in double.
        const double held = type->kind == Type::Kind::Float    ? double(*static_cast<float*>(data))
                            : type->kind == Type::Kind::Double ? *static_cast<double*>(data)
                            : type->kind == Type::Kind::Long   ? double(*static_cast<std::int64_t*>(data))
                                                               : double(*static_cast<int*>(data));
        if (type->kind == Type::Kind::Float) wanted = double(float(wanted));
        if (comparison == "<") return held < wanted;
        if (comparison == ">") return held > wanted;
        // Whatever is not "<", ">" or "=" is taken as unequal.
        return (held == wanted) == (comparison == "=");
    }
    if (comparison == "<" || comparison == ">") {
        if (type->kind != Type::Kind::Date) throw RunError("only numbers and dates can be compared by size");
        // Dates are compared as dates, since their written form need not sort by time.
        const auto date = ToValue(*type, value).As<DateTime>();
        const auto held = *static_cast<const DateTime*>(data);
        return comparison == "<" ? held < date : held > date;
    }
    // A list or record that is none, and a reference to nothing, is written "null".
    const bool isText =
        type->kind == Type::Kind::Text || type->kind == Type::Kind::Enum || type->kind == Type::Kind::Date;
    // The wanted word is read and written again, so both sides have the same form: hello becomes
    // "hello" with quotes, as ToText gives it. For other types the script must write exactly what
    // ToText gives, such as true or Panel/Label.
    const std::string wanted = isText ? Property(ToValue(*type, value)).ToText() : value;
    return (ToText() == wanted) == (comparison == "=");
}

}  // namespace rovane

/*
 * Keeps the lists behind events and fires them. An entry is either a listener from code or a call
 * bound by data; values travel as untyped places with their types beside them. FireAll walks one
 * version of the list, while changes made meanwhile go into a new one. For bound calls, Call
 * gathers the arguments and CallWith checks and converts them to what the method wants. What an
 * entry throws is caught in FireEntry. Object::SendValues uses CallWith, too, to reach described
 * methods by name.
 */
#include "engine/scene/Event.h"

#include "engine/scene/Object.h"
#include "engine/scene/World.h"

namespace rovane {

// --- values that serve as others

static bool IsNumber(const Type& type) {
    return type.kind == Type::Kind::Int || type.kind == Type::Kind::Long || type.kind == Type::Kind::Float ||
           type.kind == Type::Kind::Double;
}

// Numbers go only towards wider use: an int 3 serves as a float 3.0, but a float 2.5 does not
// serve as an int. Any reference passes for any other here; whether the target really fits shows
// only in Convert.
bool CanServeAs(const Type& from, const Type& to) {
    if (&from == &to) return true;
    if (from.kind == Type::Kind::Int) return IsNumber(to);
    if (from.kind == Type::Kind::Float) return to.kind == Type::Kind::Double;
    return from.kind == Type::Kind::Reference && to.kind == Type::Kind::Reference;
}

/// Sets `to`, which holds its initial value, from a value that can serve as it.
static void Convert(const Type& fromType, const void* from, const Type& toType, void* to) {
    if (toType.kind != Type::Kind::Reference) {
        // The source is an int or a float here: equal types are not converted, and CanServeAs lets
        // no other number through. A double holds both exactly.
        const double number = fromType.kind == Type::Kind::Int ? *static_cast<const int*>(from)
                                                               : *static_cast<const float*>(from);
        switch (toType.kind) {
            case Type::Kind::Long: *static_cast<std::int64_t*>(to) = std::int64_t(number); return;
            case Type::Kind::Float: *static_cast<float*>(to) = float(number); return;
            case Type::Kind::Double: *static_cast<double*>(to) = number; return;
            default: return;
        }
    }
    // An object serves as its component, a component as its object or as another of its components.
    Referable* const target = fromType.getReference(from);
    // With no target, `to` keeps its initial value. Otherwise setReference tells whether the
    // target itself fits.
    if (!target || toType.setReference(to, target)) return;
    auto* object = dynamic_cast<Object*>(target);
    if (!object) object = &dynamic_cast<Component&>(*target).GetObject();
    if (toType.setReference(to, object)) return;
    // The first component that fits wins, in the order they were added. If none fits, `to` keeps
    // its initial value and the method is still called.
    for (Component* const component : object->Components())
        if (toType.setReference(to, component)) return;
}

/// Calls a described method with as many of the values as it has parameters.
static void CallWith(Referable& target, const MethodInfo& method, const EventValues& values) {
    const std::size_t count = method.parameters.size();
    // Spare values are left out: a method with one parameter takes the first of an event's two.
    if (count > std::size_t(values.count))
        throw NoneError("takes " + std::to_string(count) + " values, but there are " +
                        std::to_string(values.count));
    std::vector<void*> places(count);
    std::vector<Value> converted;
    // `places` points at the data of these values, so the vector must not move them while it
    // grows.
    converted.reserve(count);
    for (std::size_t i = 0; i < count; ++i) {
        const Type& wanted = *method.parameters[i];
        const Type* const given = values.types[i];
        places[i] = values.places[i];
        if (given == &wanted) continue;
        // No given type means that the event hands over something data cannot take. That matters
        // only if the method has a parameter at this place.
        if (!given || !CanServeAs(*given, wanted))
            throw NoneError("takes a " + std::string(wanted.name) + " as value " + std::to_string(i + 1) +
                            ", not a " + std::string(given ? given->name : "value of its own kind"));
        places[i] = converted.emplace_back(wanted).Data();
        Convert(*given, values.places[i], wanted, places[i]);
    }
    // Gives the method room for its result, which is then dropped.
    const Value result = method.result ? Value(*method.result) : Value();
    // Described methods count from the start of the whole object, which a Referable base need not
    // share.
    method.Run(dynamic_cast<void*>(&target), places.data(), result.Data());
}

static void Call(const BoundCall& call, const EventValues& values) {
    if (call.takesEventValues) return CallWith(*call.target, *call.method, values);
    std::vector<void*> places;
    std::vector<const Type*> types;
    std::vector<Value> missing;  // what stood on something that is gone
    missing.reserve(call.arguments.size());
    for (const CallArgument& argument : call.arguments) {
        if (!argument.field) {
            types.push_back(argument.value.GetType());
            places.push_back(argument.value.Data());
        } else {
            types.push_back(argument.field->type);
            // The field is read now, at the firing, not when the call was bound. If its source is
            // gone, a fresh value of the field's type takes its place.
            places.push_back(argument.source ? argument.field->In(dynamic_cast<void*>(argument.source.Get()))
                                             : missing.emplace_back(*argument.field->type).Data());
        }
    }
    CallWith(*call.target, *call.method, {places.data(), types.data(), int(places.size())});
}

// --- the list

struct EventBase::Entry {
    Ref<Referable> owner;
    std::unique_ptr<Listener> listener;  // none: `call` holds
    BoundCall call;
    bool isRunning = false;

    Entry(const Ref<Referable>& owner, std::unique_ptr<Listener> listener)
        : owner(owner), listener(std::move(listener)) {}
    // `owner` is declared before `call`, so it reads the target before the move empties it.
    explicit Entry(BoundCall call) : owner(call.target), call(std::move(call)) {}
};

/// Who walks a version of the list holds it; a change meanwhile makes a new version.
struct EventBase::Entries {
    struct Version {
        std::vector<Shared<Entry>> all;
        int walks = 0;
    };
    Shared<Version> version = New<Version>();

    // If A removes B while [A, B, C] is walked, the new version is [A, C], but this walk still
    // reaches B. What is added meanwhile waits for the next firing. The versions share their
    // entries, so isRunning is seen from both.
    std::vector<Shared<Entry>>& ForChange() {
        if (version->walks > 0) {
            const Shared<Version> changed = New<Version>();
            changed->all = version->all;
            version = changed;
        }
        return version->all;
    }
};

EventBase::EventBase(const EventBase& other) : entries(other.Share()) {}

// From here on both events use one list: what is added to either is called by both. The former
// list is let go.
EventBase& EventBase::operator=(const EventBase& other) {
    entries = other.Share();
    return *this;
}

/// An event makes its list when somebody is added, or when another event shares it.
const Shared<EventBase::Entries>& EventBase::Share() const {
    if (!entries) entries = New<Entries>();
    return entries;
}

int EventBase::Count() const {
    return entries ? int(entries->version->all.size()) : 0;
}

void EventBase::Clear() {
    if (Count() > 0) entries->ForChange().clear();
}

void EventBase::RemoveAt(int index) {
    if (index < 0 || index >= Count()) ThrowOutside("event entries", index, Count());
    std::vector<Shared<Entry>>& all = entries->ForChange();
    all.erase(all.begin() + index);
}

// Also takes out calls bound by data whose target is this owner, as their entries have the target
// as owner.
void EventBase::Remove(const Ref<Referable>& owner) {
    if (Count() == 0) return;
    std::erase_if(entries->ForChange(), [&](const Shared<Entry>& entry) { return entry->owner == owner; });
}

void EventBase::AddListener(const Ref<Referable>& owner, std::unique_ptr<Listener> listener) {
    if (!owner) ThrowNone("the owner of an event's listener");
    std::vector<Shared<Entry>>& all = Share()->ForChange();
    // An event that outlives its listeners must not gather them.
    std::erase_if(all, [](const Shared<Entry>& other) { return other->owner.IsGone(); });
    all.push_back(New<Entry>(owner, std::move(listener)));
}

void EventBase::AddCall(BoundCall call) {
    Share()->ForChange().push_back(New<Entry>(std::move(call)));
}

std::vector<BoundCall> EventBase::GetCalls() const {
    std::vector<BoundCall> calls;
    if (entries)
        for (const Shared<Entry>& entry : entries->version->all)
            if (!entry->listener) calls.push_back(entry->call);
    return calls;
}

// The new list can change on its own, but the entries in it are shared.
EventBase EventBase::CopyList() const {
    EventBase copy;
    if (Count() > 0) copy.Share()->version->all = entries->version->all;
    return copy;
}

void EventBase::FireEntry(const Shared<Entry>& entry, const EventValues& values) {
    if (!entry->owner) return;
    try {
        if (entry->listener)
            entry->listener->Call(values.places);
        else
            Call(entry->call, values);
    } catch (...) {
        // Asked again, because the call itself may have ended the owner.
        if (entry->owner)
            LogEscaped(*entry->owner, entry->listener ? "a listener" : entry->call.method->name);
    }
}

void EventBase::FireAll(const EventValues& values) {
    if (Count() == 0) return;
    const Shared<Entries> list = entries;  // an entry may end the event's owner
    const Shared<Entries::Version> walked = list->version;
    // A count, not a flag: an entry may fire the event again, and the end of that inner walk must
    // not open this version to changes.
    ++walked->walks;
    for (const Shared<Entry>& entry : walked->all) {
        if (!entry->call.once) {
            FireEntry(entry, values);
        } else if (!entry->isRunning) {  // it may fire the event again
            entry->isRunning = true;
            FireEntry(entry, values);
            entry->isRunning = false;
            // Walks are still counted, so this changes a new version and leaves the loop's list
            // alone. If a once-entry A in [A, B] fires the event again, the inner walk skips A and
            // calls B, then A is taken out and B is called a second time.
            std::erase(list->ForChange(), entry);
        }
    }
    --walked->walks;
}

void EventBase::FireOne(int index, const EventValues& values) {
    if (index < 0 || index >= Count()) ThrowOutside("event entries", index, Count());
    // Held here, as the entry may remove itself while it runs.
    const Shared<Entry> entry = entries->version->all[std::size_t(index)];
    FireEntry(entry, values);
}

// --- messages

void Object::SendValues(std::string_view message, std::span<const Value> values, bool alsoBelow) {
    std::vector<const Type*> types;
    std::vector<void*> places;
    for (const Value& value : values) {
        types.push_back(value.GetType());
        places.push_back(value.Data());
    }
    const EventValues all{places.data(), types.data(), int(values.size())};

    std::vector<Component*> receivers;
    if (alsoBelow)
        FindAllInChildren(QueryFor<Component>, true, receivers);
    else
        receivers = components;
    // Each receiver that describes a method of this name gets the message; the others are passed
    // over.
    for (Component* const receiver : receivers)
        if (const MethodInfo* const method = receiver->GetClass().Info().FindMethod(message))
            Guarded(*receiver, message, [&] { CallWith(*receiver, *method, all); });
}

}  // namespace rovane

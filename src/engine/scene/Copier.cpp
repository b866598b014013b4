/*
 * Copies an object tree in two passes. Build makes the objects and components first and notes in
 * each original its copy, the twin. Then the described fields are copied, so that a reference to a
 * part further down the tree already finds its twin. CopyValue works by the kind of type and goes
 * down into records, lists and event calls. The twin marks sit on the originals, so they must be
 * wiped before the next copy.
 */
#include "engine/scene/Copier.h"

#include "engine/scene/Event.h"
#include "engine/scene/World.h"

namespace rovane {

Object& Copier::Copy(Object& original) {
    Copier copier;
    copier.Build(original, nullptr);
    for (Component* const from : copier.components)
        copier.CopyFields(from->GetClass().Info(), from->Whole(), from->twin->Whole());
    // Taken out of `unfinished`, or the destructor would delete the finished copy.
    return *std::exchange(copier.unfinished, nullptr);
}

// Runs after an exception, too; then the half-built tree is deleted from its root.
Copier::~Copier() {
    for (Object* const object : objects) object->twin = nullptr;
    for (Component* const component : components) component->twin = nullptr;
    if (unfinished) World::DeleteDormant(*unfinished);
}

Object* Copier::Build(Object& from, Object* parent) {
    Object* const to = new Object;
    if (parent) {
        to->parent = parent;
        parent->children.push_back(to);
    } else {
        unfinished = to;
    }
    from.twin = to;
    objects.push_back(&from);

    to->name = from.name;
    to->tag = from.tag;
    to->isActiveSelf = from.isActiveSelf;
    // The parent's value is already set, as parents are built first. Under an inactive parent a
    // child with isActiveSelf true still gets isActive false.
    to->isActive = to->isActiveSelf && (!parent || parent->isActive);
    to->hasOwnLayer = from.hasOwnLayer;
    to->layer = from.layer;
    to->localPosition = from.localPosition;
    to->localRotation = from.localRotation;
    to->localScale = from.localScale;

    to->components.reserve(from.components.size());
    for (Component* const component : from.components) {
        // Append makes the component without telling the World, so no hook is called from here.
        Component& twin = to->Append(component->GetClass());
        twin.isEnabled = component->isEnabled;
        component->twin = &twin;
        components.push_back(component);
    }
    to->children.reserve(from.children.size());
    for (const Ref<Object>& child : from.children) Build(*child, to);
    return to;
}

void Copier::CopyFields(const ClassInfo& info, const void* from, void* to) {
    for (const FieldInfo& field : info.Fields())
        if (!field.isReadOnly) CopyValue(*field.type, field.In(from), field.In(to));
}

// A twin of null means that the target lies outside the tree being copied.
Referable* Copier::TwinOf(Referable* original) {
    if (auto* const component = dynamic_cast<Component*>(original)) return component->twin;
    if (auto* const object = dynamic_cast<Object*>(original)) return object->twin;
    return nullptr;
}

void Copier::CopyValue(const Type& type, const void* from, void* to) {
    switch (type.kind) {
        case Type::Kind::Record: return CopyFields(type.record(), from, to);
        case Type::Kind::Shared:
            if (type.isNone(from)) return type.clear(to, true);
            // The record is copied field by field; the copy does not share the original's.
            return CopyFields(type.record(), type.get(from), type.make(to));
        case Type::Kind::List:
            // The component's constructor may have filled the list already. Without clearing, 2
            // items from there and 3 from the original would make 5.
            type.clear(to, type.isNone(from));
            for (int i = 0, count = type.count(from); i < count; ++i)
                CopyValue(type.item(), type.at(from, i), type.add(to));
            return;
        case Type::Kind::Dict:
            type.clear(to, type.isNone(from));
            for (int i = 0, count = type.count(from); i < count; ++i)
                CopyValue(type.item(), type.at(from, i), type.addKey(to, type.keyAt(from, i)));
            return;
        case Type::Kind::Reference: {
            Referable* const target = type.getReference(from);
            Referable* const twin = target ? TwinOf(target) : nullptr;
            if (twin)
                type.setReference(to, twin);
            else
                type.assign(to, from);
            return;
        }
        case Type::Kind::Event: return CopyCalls(from, to);
        default: return type.assign(to, from);
    }
}

// GetCalls returns copies, so they can be aimed anew without touching the original event. A call
// to an object's own child goes to the copied child, a call to something elsewhere stays.
void Copier::CopyCalls(const void* from, void* to) {
    auto& copies = *static_cast<EventBase*>(to);
    copies = EventBase();  // a list of its own; what code has added hangs on the original
    for (BoundCall& call : static_cast<const EventBase*>(from)->GetCalls()) {
        const auto aim = [](Ref<Referable>& at) {
            if (Referable* const twin = at ? TwinOf(at.Get()) : nullptr) at = twin;
        };
        aim(call.target);
        for (CallArgument& argument : call.arguments) {
            aim(argument.source);
            if (const Type* const type = argument.value.GetType()) {
                Value copy(*type);
                // Through CopyValue, so that a reference inside the argument is aimed into the
                // copy as well.
                CopyValue(*type, argument.value.Data(), copy.Data());
                argument.value = std::move(copy);
            }
        }
        copies.AddCall(std::move(call));
    }
}

}  // namespace rovane

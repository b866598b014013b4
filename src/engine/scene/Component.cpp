/*
 * Links components to the World and keeps the list of component classes. Switching a component
 * sets its flag and, when it lives in a scene, lets the World act on it. Each class has an id and
 * a store of query answers, which Ask fills and IsOf reads. Classes named by COMPONENT stay
 * sorted, so a search by name can halve the list.
 */
#include "engine/scene/Component.h"

#include <algorithm>

#include "engine/scene/Object.h"
#include "engine/scene/World.h"

namespace rovane {

Component::Component() = default;
Component::~Component() = default;

bool Component::IsLiving() const {
    return owner && !isDying && owner->state == Object::State::Living;
}

bool Component::IsActiveAndEnabled() const {
    return isEnabled && IsLiving() && owner->isActive;
}

void Component::SetEnabled(bool enabled) {
    if (isEnabled == enabled) return;
    isEnabled = enabled;
    // On a dormant object the flag alone changes.
    if (IsLiving()) Single<World>().Switch(*this);
}

RoutineRef Component::Run(Routine routine) {
    return Single<World>().GetRoutines().Start(*this, std::move(routine));
}

void Component::StopRoutines() {
    Routines::StopOwned(*this);
}

// --- classes

static int classCount = 0;
static int queryCount = 0;

int NewQueryId() {
    return queryCount++;
}

// "rovane::Door" becomes "Door": the last colon is at 7, so the name starts at 8. Without a colon,
// npos + 1 wraps to 0 and the whole name stays. The view copies nothing, so the text must outlive
// the class.
ComponentClass::ComponentClass(std::string_view name, const ClassInfo& (*info)(), Component* (*make)(),
                               unsigned hooks)
    : name(name.substr(name.rfind(':') + 1)), info(info), make(make), hooks(hooks), id(classCount++) {}

Component* ComponentClass::Make() const {
    return make();
}

bool ComponentClass::Ask(const Component& component, ClassQuery& query) const {
    if (query.id < 0) query.id = NewQueryId();
    // New places hold 0, which means not asked yet; hence a no is stored as -1.
    if (query.id >= int(answers.size())) answers.resize(std::size_t(query.id) + 1);
    const bool matches = query.matches(component);
    answers[std::size_t(query.id)] = matches ? 1 : -1;
    return matches;
}

// Made on first use, because COMPONENT registers during static initialisation, whose order across
// files is not fixed.
static std::vector<const ComponentClass*>& KnownClasses() {
    static std::vector<const ComponentClass*> known;
    return known;
}

bool ComponentClass::Register(const ComponentClass& known) {
    std::vector<const ComponentClass*>& all = KnownClasses();
    all.insert(std::ranges::lower_bound(all, known.Name(), {}, &ComponentClass::Name), &known);
    return true;
}

const std::vector<const ComponentClass*>& ComponentClass::GetAll() {
    return KnownClasses();
}

const ComponentClass* ComponentClass::Find(std::string_view name) {
    const std::vector<const ComponentClass*>& all = KnownClasses();
    const auto found = std::ranges::lower_bound(all, name, {}, &ComponentClass::Name);
    // The search gives the first name not below the wanted one, which may be another name.
    return found != all.end() && (*found)->Name() == name ? *found : nullptr;
}

const ClassInfo& NothingDescribed() {
    struct Nothing {};
    static const Class<Nothing> nothing("nothing");
    return nothing;
}

}  // namespace rovane

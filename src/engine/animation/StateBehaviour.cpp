/*
 * Keeps the list of behaviour classes that animator files can name, and makes each animator's own
 * copy of a behaviour from the one that the file set up.
 */
#include "engine/animation/StateBehaviour.h"

#include <algorithm>

#include "engine/animation/AnimatorAsset.h"

namespace rovane {

static std::vector<BehaviourClass>& AllBehaviours() {
    // Made on first use, because classes register during static initialisation, whose order
    // between source files is not fixed.
    static std::vector<BehaviourClass> all;
    return all;
}

const BehaviourClass* BehaviourClass::Find(std::string_view name) {
    const auto found = std::ranges::find(AllBehaviours(), name, &BehaviourClass::name);
    // Points into the vector, so a later `Register` may invalidate it.
    return found == AllBehaviours().end() ? nullptr : &*found;
}

const std::vector<BehaviourClass>& BehaviourClass::GetAll() {
    return AllBehaviours();
}

bool BehaviourClass::Register(const BehaviourClass& known) {
    AllBehaviours().push_back(known);
    return true;
}

Shared<StateBehaviour> AnimatorAsset::Behaviour::Copy() const {
    const Shared<StateBehaviour> copy = type->make();
    // Fields are found from the start of the whole object, which this cast yields whatever the
    // base.
    void* const to = dynamic_cast<void*>(copy.Get());
    const void* const from = dynamic_cast<void*>(original.Get());
    for (const FieldInfo& field : type->info().Fields()) field.type->assign(field.In(to), field.In(from));
    return copy;
}

}  // namespace rovane

#pragma once

#include "engine/scene/Object.h"

namespace rovane {

/// Copies an object with all below it: described fields deeply, references inside the tree aimed into the
/// copy. The copy is dormant and stands nowhere yet.
class Copier {
public:
    static Object& Copy(Object& original);

private:
    Copier() = default;
    ~Copier();
    Object* Build(Object& from, Object* parent);
    void CopyFields(const ClassInfo& info, const void* from, void* to);
    void CopyValue(const Type& type, const void* from, void* to);
    void CopyCalls(const void* from, void* to);
    static Referable* TwinOf(Referable* original);  // none outside the tree

    // The originals; each knows its copy until this ends.
    std::vector<Object*> objects;
    std::vector<Component*> components;
    Object* unfinished = nullptr;
};

}  // namespace rovane

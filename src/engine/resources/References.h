#pragma once

#include <string>
#include <unordered_map>
#include <vector>

#include "engine/resources/Asset.h"
#include "engine/scene/Object.h"

namespace rovane {

/// Where the named objects of a template stand, so that whoever uses it can name them inside the copy.
struct TemplateShape {
    struct Place {
        std::vector<int> way;         // from the root: its second child's first child ...
        Shared<TemplateShape> inner;  // when it is itself made from a template
    };
    std::unordered_map<std::string, Place> places;
    int size = 0;  // objects

    /// "door" or "door.knob" below the root of a copy. Throws Json::Error.
    Ref<Object> Find(Ref<Object> root, std::string_view path) const;
};

/// The ids of the file that is being read.
class References {
public:
    struct Target {
        Ref<Object> object;
        Shared<TemplateShape> inner;
    };
    /// False when the id is taken. The text of the id must outlive this.
    bool Add(std::string_view id, Target target) { return targets.emplace(id, std::move(target)).second; }
    /// "gate", or "gate1.door" for an object inside an instance. Throws Json::Error.
    Ref<Object> Find(std::string_view path) const;
    TemplateShape MakeShape(const Ref<Object>& root) const;

private:
    std::unordered_map<std::string_view, Target> targets;
};

/// The component or, for "Object", the object itself. Throws Json::Error.
Ref<Referable> FindPart(const Ref<Object>& object, std::string_view className);

}  // namespace rovane

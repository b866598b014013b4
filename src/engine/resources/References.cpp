/*
 * Turns dotted names such as "gate1.door" into objects, and records where named objects stand so
 * that copies can be searched in the same way. References looks up the first name among its ids;
 * whatever follows the dot goes through FindInside to the shape of a template, whose Find comes
 * back to FindInside for a template within a template. An unknown id throws Json::Error with a
 * hint drawn from the known ones.
 */
#include "engine/resources/References.h"

#include <algorithm>

#include "core/Json.h"
#include "core/Nearest.h"

namespace rovane {

template <class Map>
static const typename Map::mapped_type& FindId(const Map& map, std::string_view id) {
    const auto found = map.find(typename Map::key_type(id));
    if (found != map.end()) return found->second;
    Nearest nearest(id);
    for (const auto& [known, target] : map) nearest.Consider(known);
    throw Json::Error("there is no id '" + std::string(id) + "'" + nearest.Hint());
}

static Ref<Object> FindInside(const Shared<TemplateShape>& shape, const Ref<Object>& root,
                              std::string_view path, std::size_t dot) {
    if (!shape) throw Json::Error("'" + std::string(path.substr(0, dot)) + "' is no instance of a template");
    return shape->Find(root, path.substr(dot + 1));
}

Ref<Object> TemplateShape::Find(Ref<Object> root, std::string_view path) const {
    const std::size_t dot = path.find('.');
    const Place& place = FindId(places, path.substr(0, dot));
    // Child indices instead of objects let one shape serve any copy with the same order of
    // children: {1, 0} leads to the root's second child, then to its first.
    for (int child : place.way) root = root->Children().at(std::size_t(child));
    return dot == path.npos ? root : FindInside(place.inner, root, path, dot);
}

Ref<Object> References::Find(std::string_view path) const {
    const std::size_t dot = path.find('.');
    const Target& target = FindId(targets, path.substr(0, dot));
    return dot == path.npos ? target.object : FindInside(target.inner, target.object, path, dot);
}

TemplateShape References::MakeShape(const Ref<Object>& root) const {
    TemplateShape shape;
    for (const auto& [id, target] : targets) {
        TemplateShape::Place place{{}, target.inner};
        // Climbs up to the root, so the indices come out backwards and are reversed below. Each
        // target must be the root, which gets an empty way, or stand below it.
        for (Ref<Object> each = target.object; each != root; each = each->GetParent()) {
            const std::vector<Ref<Object>>& siblings = each->GetParent()->Children();
            place.way.push_back(int(std::find(siblings.begin(), siblings.end(), each) - siblings.begin()));
        }
        std::reverse(place.way.begin(), place.way.end());
        shape.places.emplace(id, std::move(place));
    }
    return shape;
}

Ref<Referable> FindPart(const Ref<Object>& object, std::string_view className) {
    if (className == "Object") return object;
    Nearest nearest(className);
    for (Component* component : object->Components()) {
        if (component->GetClass().Name() == className) return component;
        nearest.Consider(component->GetClass().Name());
    }
    throw Json::Error("'" + object->name + "' has no " + std::string(className) + nearest.Hint());
}

}  // namespace rovane

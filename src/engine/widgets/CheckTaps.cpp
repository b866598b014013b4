/*
 * Reports objects on which a tap would run a component's OnClick twice: once because the object is
 * tapped, once because an `onClick` list on the same object calls it.
 */
#include "core/Format.h"
#include "engine/resources/CheckContent.h"

namespace rovane {

namespace {

bool Has(Json::Node components, std::string_view className) {
    for (int i = 0; i < components.Count(); ++i)
        if (components[i]["is"].Text() == className) return true;
    return false;
}

/// A tapped object tells all its components. Bound to its Button as well, OnClick would run twice.
void FindDoubleTaps(ContentCheck& check, const std::string& place, Json::Node node) {
    const Json::Node components = node["components"];
    // For the object `shop`, the call `@shop/Offer.OnClick` is cut down to `Offer`. The start ends
    // with a slash and the end has none, so the two cuts cannot overlap.
    const std::string start = Format("@{0}/", node["id"].Text()), end = ".OnClick";
    for (int i = 0; i < components.Count(); ++i) {
        const Json::Node calls = components[i]["set"]["onClick"];
        for (int j = 0; j < calls.Count(); ++j) {
            std::string_view call = calls[j]["call"].Text();
            if (!call.starts_with(start) || !call.ends_with(end)) continue;
            call.remove_prefix(start.size());
            call.remove_suffix(end.size());
            // Only a class that stands among this object's own components counts.
            if (Has(components, call))
                check.Fault(place,
                            Format("'{0}': {1} hears taps without being called", node["id"].Text(), call));
        }
    }
    // A scene keeps its nodes under `objects`, a node its own under `children`; both are searched.
    for (const char* key : {"objects", "children"})
        for (int i = 0; i < node[key].Count(); ++i) FindDoubleTaps(check, place, node[key][i]);
}

const ContentCheck::Rule taps([](ContentCheck& check) {
    ReadObjectFiles(check,
                    [&](const std::string& place, Json::Node root) { FindDoubleTaps(check, place, root); });
});

}  // namespace

}  // namespace rovane

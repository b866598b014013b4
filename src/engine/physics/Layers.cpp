/*
 * Turns layer names into numbers and back by their place in one table, and builds masks from
 * names. The place is the number, so an entry put in the middle renumbers all that follow it.
 */
#include <string>

#include "core/Log.h"
#include "engine/physics/LayerMask.h"

namespace rovane {

namespace {

// An object's layer decides which queries find it and which cameras draw it. At most 32.
constexpr std::string_view LayerNames[] = {
    "Default",         "UI",         "GUIPopup",    "OnTopPopup",
    "GUIRaycastOnly",  "Background", "Solider",     "Zombie",
    "Vehicle",         "Target",     "Tru",         "Wall",
    "ObstacleGunFire", "Trigger",    "ProjectTile", "SelectVehicle",
    "VehiclePreview",
};
static_assert(std::size(LayerNames) <= 32);

}  // namespace

// Compares exactly, letter case included: "Zombie" stands at place 7 and gives 7, a name that is
// not in the table gives -1.
int GetLayer(std::string_view name) {
    for (int i = 0; i < int(std::size(LayerNames)); ++i)
        if (LayerNames[i] == name) return i;
    return -1;
}

std::string_view NameOfLayer(int layer) {
    // A number outside the table gives an empty name instead of reading past the end.
    return layer >= 0 && layer < int(std::size(LayerNames)) ? LayerNames[layer] : "";
}

LayerMask LayerMask::Of(std::initializer_list<std::string_view> names) {
    LayerMask mask;
    for (std::string_view name : names) {
        const int layer = GetLayer(name);
        if (layer < 0) Log::Error("There is no layer '" + std::string(name) + "'");
        mask = mask | OfLayer(layer);
    }
    return mask;
}

const Type& TypeFor<LayerMask>::Get() {
    static const Type type = PlainType<LayerMask>(Type::Kind::Custom);
    return type;
}

}  // namespace rovane

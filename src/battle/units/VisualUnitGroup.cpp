/*
 * Registers ListMeshes, the models among which UnitVisual::LoadVisualMesh picks.
 */
#include "battle/units/VisualUnitGroup.h"

namespace rovane {

void VisualUnitGroup::Describe(Class<VisualUnitGroup>& c) {
    FIELD(ListMeshes);
}
COMPONENT(VisualUnitGroup);

}  // namespace rovane

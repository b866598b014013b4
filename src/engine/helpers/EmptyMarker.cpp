/*
 * Registers a component that has no fields or methods to describe.
 */
#include "engine/helpers/EmptyMarker.h"

namespace rovane {

void EmptyMarker::Describe(Class<EmptyMarker>&) {}
COMPONENT(EmptyMarker);

}  // namespace rovane

/*
 * Registers Body as a component that has no fields to describe.
 */
#include "engine/physics/Body.h"

namespace rovane {

void Body::Describe(Class<Body>&) {}
COMPONENT(Body);

}  // namespace rovane

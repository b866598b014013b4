#include "ui/Gadget.h"

namespace rovane {

void Gadget::Describe(Class<Gadget>&) {}

}  // namespace rovane

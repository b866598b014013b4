#include "battle/fog/FogOfWarRevealer.h"

namespace rovane {

void FogOfWarRevealer::Describe(Class<FogOfWarRevealer>& c) {
    FIELD(RevealerType);
    FIELD(m_Geometry);
    FIELD(radius).Range(0, 100);
    FIELD(height).Range(0, 100);
    METHOD(Active);
    METHOD(Deactive);
    METHOD(SetToBlackRevealer);
    METHOD(SetToGrayRevealer);
    METHOD(SetToNoneRevealer);
}
COMPONENT(FogOfWarRevealer);

}  // namespace rovane

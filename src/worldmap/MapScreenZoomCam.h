#pragma once

#include "engine/camera/TouchCamera.h"

namespace rovane {

/// The camera over the world map. Parts of the screen that belong to something else do not move it.
class MapScreenZoomCam final : public TouchCamera {
public:
    static void Describe(Class<MapScreenZoomCam>& c);

protected:
    bool CheckMouseClickInsideBlockCam(Vec2 point) const override;
};

}  // namespace rovane

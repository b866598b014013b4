/*
 * Reports whether a point lies in any of the rectangles kept in ScreenManager's ListRect, where
 * the map camera must stay put.
 */
#include "worldmap/MapScreenZoomCam.h"

#include "engine/helpers/SceneGameUtils.h"
#include "ui/ScreenManager.h"

namespace rovane {

bool MapScreenZoomCam::CheckMouseClickInsideBlockCam(Vec2 point) const {
    return GameUtils::IsInsideAnyRect(point, ScreenManager::instance().ListRect);
}

void MapScreenZoomCam::Describe(Class<MapScreenZoomCam>& c) {
    c.Base<TouchCamera>();
}
COMPONENT(MapScreenZoomCam);

}  // namespace rovane

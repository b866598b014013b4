#pragma once

#include "engine/camera/MultiBoundaries.h"

namespace rovane {

class TouchCamera;

/// The settings and the place of a touch camera at one moment.
struct CameraViewState {
    MultiBoundaries Boundaries;
    float CamZoom = 0;  // not captured
    float CamZoomMin = 0, CamZoomMax = 0;
    float CamOverzoomMargin = 0, CamOverdragMargin = 0;
    float FOV = 0;
    Vec3 WPos{0};
    Quat WRot;

    CameraViewState() = default;
    explicit CameraViewState(const TouchCamera& camera);
    void ApplyTo(TouchCamera& camera) const;  // but for the place: the caller flies there; called by nothing
};

}  // namespace rovane

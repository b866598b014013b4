/*
 * Takes down the limits, field of view and place of a touch camera, and can write all but the
 * place back. The list of boundaries goes through Copy in both directions.
 */
#include "engine/camera/CameraViewState.h"

#include "engine/camera/TouchCamera.h"
#include "engine/render/Camera.h"

namespace rovane {

CameraViewState::CameraViewState(const TouchCamera& camera)
    : Boundaries{camera.Boundaries.ListBoundaries.Copy()},
      CamZoomMin(camera.camZoomMin),
      CamZoomMax(camera.camZoomMax),
      CamOverzoomMargin(camera.camOverzoomMargin),
      CamOverdragMargin(camera.camOverdragMargin),
      WPos(camera.GetObject().GetPosition()),
      WRot(camera.GetObject().GetRotation()) {
    // Without a Camera on the same object, FOV stays 0.
    if (const Ref<Camera> lens = camera.GetObject().Get<Camera>()) FOV = lens->fieldOfView;
}

void CameraViewState::ApplyTo(TouchCamera& camera) const {
    camera.Boundaries.ListBoundaries = Boundaries.ListBoundaries.Copy();
    camera.camZoomMin = CamZoomMin;
    camera.camZoomMax = CamZoomMax;
    camera.camOverzoomMargin = CamOverzoomMargin;
    camera.camOverdragMargin = CamOverdragMargin;
    // The field of view belongs to the Camera beside the touch camera, and is left out if there is
    // none.
    if (const Ref<Camera> lens = camera.GetObject().Get<Camera>()) lens->fieldOfView = FOV;
}

void MultiBoundaries::Describe(Class<MultiBoundaries>& c) {
    FIELD(ListBoundaries);
}

}  // namespace rovane

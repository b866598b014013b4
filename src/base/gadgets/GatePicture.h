#pragma once

#include "engine/scene/Object.h"

namespace rovane {

class Label;
class PopupBase;
class View3D;
class Widget;

/// The live picture of those who wait at the gate, which the gate's own camera takes. There is one camera, so
/// whoever shows it takes it from others.
struct GatePicture {
    void Show(const Ref<Widget>& frame, bool isCovered);  // it would lie above what covers the frame
    void Hide();
    /// By a popup in front of `owner`; none: by any. Notices at the border cover nothing.
    static bool IsCovered(const Ref<PopupBase>& owner);
    /// Those beyond the five in the picture.
    static void ShowFurther(const Ref<Label>& label, int waiting);

private:
    void UpdateViewportCam();

    Ref<View3D> mViewportCam;
};

}  // namespace rovane

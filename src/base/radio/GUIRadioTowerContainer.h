#pragma once

#include "engine/scene/Object.h"

namespace rovane {

class Label;

/// What the panel of a tapped building shows for the radio tower.
class GUIRadioTowerContainer final : public Component {
public:
    void Show();
    void OnUpgradeBtnClick();
    void OnCallBtnClick();

    static void Describe(Class<GUIRadioTowerContainer>& c);

private:
    Ref<Label> GemLabel;  // what a call costs at least
};

}  // namespace rovane

#pragma once

#include "engine/scene/Object.h"
#include "ui/tools/Ticker.h"

namespace rovane {

class Label;

/// On the radio tower's screen: the people in the base, those whom the tower has brought to the gate, and the
/// button that lets them in.
class SurvivorWaitContainer final : public Component {
public:
    void Set();
    void OnAddSurBtnClick();

    void OnEnable() override { Set(); }
    void OnFrame() override;
    static void Describe(Class<SurvivorWaitContainer>& c);

private:
    void UpdateSur();

    Ref<Label> SurvivorLabel, SurvivorWaitLabel;
    Ref<Object> AddSurBtn;
    Ticker beat{.period = 5, .carries = true};
};

}  // namespace rovane

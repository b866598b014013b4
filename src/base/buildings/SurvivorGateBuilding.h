#pragma once

#include "core/List.h"
#include "engine/scene/Object.h"
#include "ui/tools/Ticker.h"

namespace rovane {

class Camera;

/// The gate, and the people who wait in front of it. Its own camera films the first row for the survivors'
/// bar.
class SurvivorGateBuilding final : public Component {
public:
    void Init();
    void LayoutSurvivors();
    void OnClick();          // lets them in
    void WalkIn(int count);  // shows how they go to their tents

    Ref<Object> ItemRoot;            // the figures stand below it
    List<Ref<Object>> SurvivorObjs;  // templates of figures
    Ref<Camera> survivorCam;

    void OnCreate() override;
    void OnFrame() override;
    static void Describe(Class<SurvivorGateBuilding>& c);

private:
    List<Ref<Object>> ListSurvivorObj = List<Ref<Object>>::Empty();
    Ticker refresh{.period = 5, .carries = true};
};

}  // namespace rovane
